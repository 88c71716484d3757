/*
 * Runs one report with its sync and offers two edits to try it with: renaming a line and adding a
 * photo. Opening starts the network watch, prepares the database and configuration, and fetches
 * the report only when it is not stored yet. The edits go through the report store's hooks, and a
 * counter shows how many were saved. The prompts and the init process are mounted beside them
 * under the same store.
 */
import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { PlainText } from '@/components/text/PlainText';
import { updateDB } from '@/database/updateDB';
import { initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { files } from '@/platform/files';
import { network } from '@/platform/network';
import { newUuid } from '@/platform/uuid';
import { signIn } from '@/store/session/signIn';
import { store } from '@/store/store';
import { AddButton } from '../../report_writer/Components/buttons/buttons';
import { Page } from '../../report_writer/Components/page/Page';
import { WorkModePrompts } from '../../report_writer/Components/workMode/WorkModePrompts';
import { changeControl, changeLine } from '../../report_writer/document/change';
import { findLine, listOf, type Place } from '../../report_writer/document/find';
import type { Report } from '../../report_writer/document/types';
import { queueUpload } from '../../report_writer/media/uploadQueue';
import { InitProcess } from '../../report_writer/Root/InitProcess';
import { readDocument } from '../../report_writer/reports/documents';
import { ReportStoreContext, useDocument, useEdit } from '../../report_writer/store/hooks';
import { initPropsOf } from '../../report_writer/store/initProps';
import { type Opening, openReport, showStoredReport } from '../../report_writer/store/opening';
import { BulkSync } from '../../report_writer/sync';
import { photo } from '../../tests/support/sampleReport';

/** Today's running inspection of the local services. */
const GUID = '00001001-874e-4001-8000-5eed00000000';
const ONE_PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

async function open() {
  network.start({ timeoutMs: 3000, intervalMs: 60_000 });
  // The two do not wait for each other, but both must finish before the stored report is looked
  // up.
  await Promise.all([updateDB(), initializeFirebaseConfig()]);
  // Sign-in and download happen only for a missing report. With a stored one, the page opens
  // without dispatching a sign-in.
  if (!(await readDocument(GUID))) {
    await store.dispatch(signIn({ ck: 'harborview', username: 'owner@example.com', password: 'password' }));
    await BulkSync(() => {}, 'Main Office', [GUID]);
  }
  const opening = openReport(initPropsOf({ id: GUID, orderId: 1001 }, { intId: 11 }, false));
  await showStoredReport(opening.store);
  return opening;
}

/**
 * Points at the first line of the second category in the first template. Where one of these is
 * missing it gives an empty or undefined id instead of throwing.
 */
function firstLine({ inspectiontemplates: [template] }: Report): Place {
  const category = template?.categories?.[1];
  return {
    template: template?.template_guid ?? '',
    category: category?.uuid,
    line: category?.lines?.[0]?.uuid,
  };
}

function Edits() {
  const at = useDocument(firstLine);
  // Finds the place again from the report it is given, so the name on screen follows each rename.
  const name = useDocument((report) => findLine(report, firstLine(report))?.prompt);
  const edit = useEdit('ReportSync');
  const [saves, setSaves] = useState(0);
  // A saved edit adds 1 and an unsaved one adds 0. Counting from the previous value keeps edits
  // that finish close together from losing a count.
  const count = (isSaved: boolean) => setSaves((before) => before + Number(isSaved));

  // Builds on the prompt the line has when the change is applied, so "Roof" becomes "Roof again"
  // and then "Roof again again".
  const rename = () =>
    edit(changeLine(at, (line) => ({ ...line, prompt: `${line.prompt} again` }))).then(count);
  async function addPhoto() {
    // One id names both the photo and its file, so repeated presses neither overwrite a file nor
    // repeat an item.
    const id = newUuid();
    const newUrl = `file://${files.documents}/${id}.png`;
    // Written before the edit, so the report and the upload queue never name a file that has yet
    // to be created.
    await files.writeBase64(newUrl, ONE_PIXEL);
    const item = photo(id, { name: `${id}.png`, type: 'image/png', newUrl, description: 'A new photo' });
    // Keeps the photos already in the control and puts the new one last. The optional access
    // covers a line that has no such control yet.
    const place = changeControl(at, { type: 'Media' }, (old) => ({ data: [...listOf(old?.data), item] }));
    // The upload entry is handed over together with the change, so a single call covers both the
    // report and its queue.
    count(await edit(place, [queueUpload({ guid: GUID, item, mediatype: 'details' })]));
  }

  return (
    <Page title="Sync">
      <PlainText>{`Line: ${name}`}</PlainText>
      <PlainText>{`Saves: ${saves}`}</PlainText>
      <AddButton name="Rename" onItemClick={rename} />
      <AddButton name="Add photo" onItemClick={addPhoto} />
    </Page>
  );
}

/** A report with its live sync, opened in offline mode. It needs the local services, and signs in by itself. */
export function ReportSync() {
  const [opening, setOpening] = useState<Opening>();
  useEffect(() => void open().then(setOpening), []);
  if (!opening) return null;
  return (
    <Provider store={opening.store} context={ReportStoreContext}>
      <Edits />
      <WorkModePrompts />
      <InitProcess />
    </Provider>
  );
}
