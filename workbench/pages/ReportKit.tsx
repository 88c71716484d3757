/*
 * Opens a sample report from local storage and draws the kit's samples over its store. The sample
 * is built once, when the module loads, and written only if no document with its id exists. The
 * store is filled before the component receives it, so the samples never mount without one.
 */
import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { network } from '@/platform/network';
import { createDocument, readDocument } from '../../report_writer/reports/documents';
import { ReportStoreContext } from '../../report_writer/store/hooks';
import { initPropsOf } from '../../report_writer/store/initProps';
import { type Opening, openReport, showStoredReport } from '../../report_writer/store/opening';
import { category, GUID, line, reportOf, template } from '../../tests/support/sampleReport';
import { KitSamples } from '../kit/KitSamples';

/**
 * Each name also serves as its flag's guid. The category below lists the same keys, so a flag
 * added here reaches both the category and the report's flag list.
 */
const COLORS = { Safety: '#E02020', Repair: '#F5B800', Monitor: '#44C4A1', Ask: '#B620E0', Later: '#252525' };
const LINES = ['Shingles', 'Flashing', 'Gutters', 'Chimney'];

const report = reportOf(
  [
    template('Home', [
      category(
        'Roof',
        LINES.map((name) => line(name)),
        { inspector_flagging_guids: Object.keys(COLORS) },
      ),
    ]),
  ],
  {
    inspectorFlagList: Object.entries(COLORS).map(([name, color_code]) => ({ guid: name, name, color_code })),
  },
);

async function open() {
  network.start({ timeoutMs: 3000, intervalMs: 60_000 });
  // An existing document is kept, so edits survive a reload, but changes to the sample above do
  // not show while the old one is stored.
  if (!(await readDocument(GUID))) await createDocument(report);
  const opening = openReport(initPropsOf({ id: GUID, orderId: 1001 }, { intId: 1 }, false));
  // Awaited before returning, so the component stays empty until this has finished.
  await showStoredReport(opening.store);
  return opening;
}

/** All that the report writer's screens are drawn with, over a report that is stored in this browser. */
export function ReportKit() {
  const [opening, setOpening] = useState<Opening>();
  useEffect(() => void open().then(setOpening), []);
  if (!opening) return null;
  return (
    <Provider store={opening.store} context={ReportStoreContext}>
      <KitSamples />
    </Provider>
  );
}
