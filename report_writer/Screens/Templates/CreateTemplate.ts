/*
 * Turns a choice of master template guids into a set-up for one order and sends it down one of two
 * paths: a request to the service, or a report created on the device with the same set-up queued.
 * A failure on either path ends in the alert of `setUpFailed` and not in a rejection, which
 * `TemplateSheet` counts on.
 */
import { notices } from '@/platform/notices';
import { hasInternet } from '../../Components/workMode/switchRules';
import { isOnlineMode } from '../../foundation/workMode';
import { offlineSyc, setUpRequest } from '../../library/setUps';
import { createRWData } from '../../reports/createRWData';
import { queueSetUp } from '../../reports/outboxes';
import { postSetUp } from '../../sync/send/postSetUp';
import { setUpFailed } from './setUpFailed';

/** Starts the order's report from master templates: at the service, or offline on the device. */
export async function CreateTemplate(guid: string, masterGuids: string[]): Promise<void> {
  if (masterGuids.length === 0)
    return notices.alert('Select a template', 'Select one or more templates to begin editing the report.', [
      { text: 'Close' },
    ]);
  const templates = masterGuids.map((template_guid) => ({ template_guid }));
  try {
    // In offline mode the connection check is skipped. Online mode without internet takes the
    // device path too.
    if (isOnlineMode() && (await hasInternet())) {
      await postSetUp(setUpRequest(guid, templates));
      notices.toast('Template Selected.', 'long');
    } else await createRWData(guid, masterGuids, [queueSetUp(offlineSyc(guid, templates))]);
  } catch (error) {
    setUpFailed(error, '(RW) Templates index', 'CreateTemplate');
  }
}
