import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { emailEventAction } from '@/orders/documents/emailEvents';
import { sendEmailTemplate } from '@/orders/documents/emailTemplates';
import { deleteReport } from '@/orders/documents/reportFiles';
import { uploadReport } from '@/orders/documents/reportUpload';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { sendAgreementLink, sendPaymentLink, textToClient } from '@/orders/requests/clientLinks';
import { sendSampleReport } from '@/orders/requests/sampleReports';
import { addTimeClock } from '@/orders/timeClock/timeClockRequests';
import { bodyOf, valuesOf } from '@/people/personValues';
import { sendREDLinkV2 } from '@/people/sendREDLinkV2';
import { shareRedLink } from '@/people/shareRedLink';
import { files } from '@/platform/files';
import { newAppFeedback, processAppFeedbackPost } from '@/session/processAppFeedbackPost';
import { type OrderDesk, openOrderDesk } from '../../tests/support/orderDesk';
import { deleteInspectionHandler } from './calendar/events/deleteAppointment';
import { reActivateInspection, scheduleInspection } from './orders/changes/changeSchedule';
import { logPayment } from './orders/changes/logPayment';
import { addNote, updateNote } from './orders/changes/orderNotes';
import { deletePropertyPhoto, uploadPropertyPhoto } from './orders/changes/propertyPhoto';
import { reassignOrder } from './orders/changes/reassignOrder';
import { removeAgent, savePerson } from './people/savePerson';
import type { AppThunk } from './thunks';

/** What a hotel's Wi-Fi, a proxy or an office out of order may answer with status 200. */
const foreignAnswers = ['<!doctype html><title>Log in</title>', '', {}, { message: 'login' }];
const answers = (body: unknown) => ({ fault: 'status', status: 200, body });

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
let agent = { id: '' };
const image = { url: '', name: 'house.png', type: 'image/png' };
beforeAll(async () => {
  desk = await openOrderDesk();
  [order] = await desk.orders();
  [agent] = await desk.office('agent', 'isActive=true');
  image.url = `${files.temporary}/house.png`;
  await files.writeBase64(image.url, Buffer.from('picture').toString('base64'));
});
afterAll(async () => {
  await files.remove(image.url);
  await desk.close();
});
beforeEach(() => desk.open(order.id));

const dispatch = <Result>(action: AppThunk<Result>): Result => desk.store().dispatch(action);
const resolves = (sent: Promise<unknown>) =>
  sent.then(
    () => true,
    () => false,
  );
const client = { id: order.id, client: { id: 'c', display: 'Ann Lee' } } as never;
const note = { text: 'Gate fixed', owner: false, inspector: false, manager: false };

/** Each says whether it counts as done. */
const writes: Record<string, () => Promise<boolean>> = {
  'delete an agent': async () => (await dispatch(removeAgent(agent.id))).success,
  'create a client': async () =>
    (await dispatch(savePerson('client', bodyOf('client', valuesOf({ first: 'Nell', last: 'Hay' })))))
      .success,
  'change an agent': async () =>
    (await dispatch(savePerson('agent', bodyOf('agent', valuesOf({ first: 'Nell' }), agent.id)))).success,
  'delete a photo': async () => (await deletePropertyPhoto(order)).success,
  'upload a photo': async () => (await dispatch(uploadPropertyPhoto(order, image))).success,
  'send a queued e-mail': async () => (await emailEventAction(7, 'Send')).success,
  'send an e-mail': async () => (await sendEmailTemplate(order.id, 1, ['ann@example.com'], '')).success,
  'delete a report file': async () => (await deleteReport({ intId: 7 })).success,
  'add a report link': async () =>
    (await uploadReport(order, { source: 'https://example.com/a.pdf', title: 'A', keepsOpen: true })).success,
  'log a payment': async () =>
    (await dispatch(logPayment(order, { method: 'cash', amount: '5', notes: '', attempt: {} }))).success,
  'text a payment link': async () => (await textToClient(sendPaymentLink, client)).success,
  'text an agreement link': async () => (await textToClient(sendAgreementLink, client)).success,
  'text a dashboard link': async () =>
    (await shareRedLink({ channel: 'SMS', agentUUID: agent.id })).status !== 'error',
  'text an agent his link': async () => (await sendREDLinkV2(agent.id, [1], '')).status !== 'error',
  'send a sample report': async () =>
    (await sendSampleReport('', 'ann@example.com').catch(() => undefined))?.status === 'success',
  'send feedback': async () => resolves(processAppFeedbackPost(await newAppFeedback('More colours'))),
  'add a note': async () => (await dispatch(addNote(order, note))).success,
  'change a note': async () => (await dispatch(updateNote(order, { intId: 1 }, 'New'))).success,
  'clock in': async () => isAccepted(await addTimeClock({ userId: 1 } as never).catch(() => undefined), 'id'),
  'put an order on the schedule': async () => (await dispatch(scheduleInspection(order.id))).success,
  're-activate an order': async () => (await dispatch(reActivateInspection(order.id))).success,
  'reassign an order': async () => (await dispatch(reassignOrder(order.id, { intId: 3 } as never))).success,
  'delete an order': async () => (await dispatch(deleteInspectionHandler(order))).success,
};

describe.each(foreignAnswers.map((body) => [JSON.stringify(body), body]))(
  'where everything is answered %s',
  (_, body) => {
    it.each(Object.entries(writes))('%s: is not done', async (_name, write) => {
      await desk.services.control('POST', '/faults', {
        match: { service: 'office' },
        times: 99,
        ...answers(body),
      });
      expect(await write()).toBe(false);
      expect(desk.store().getState().loader.isLoading).toBe(false);
      expect(await desk.rows('SELECT id FROM TOrder WHERE id = ?', order.id)).toHaveLength(1);
    });
  },
);

it.each(foreignAnswers)(
  'the office’s own lists decide over a deletion that was answered %j',
  async (body) => {
    await desk.fault('DELETE', '/agent', answers(body));
    expect(await dispatch(removeAgent(agent.id))).toMatchObject({ success: false });
    await dispatch(uploadPropertyPhoto(order, image));
    await desk.fault('GET', '/delete-property-photo', answers(body));
    expect(await deletePropertyPhoto(order)).toMatchObject({ success: false });

    const [, { id: gone }] = await desk.office('agent', 'isActive=true');
    const deletion = { as: 'owner@example.com', method: 'DELETE', path: `/agent/${gone}` };
    await desk.services.control('POST', '/act', deletion);
    await desk.fault('DELETE', '/agent', answers(body));
    expect(await dispatch(removeAgent(gone))).toMatchObject({ success: true });
  },
);

it('an answer that says nothing is the office’s as long as that can be reached', async () => {
  for (const [path, name] of [
    ['/send-email-template', 'send an e-mail'],
    ['/delete-inspection-report', 'delete a report file'],
    ['/send-payment-link', 'text a payment link'],
    ['/user-in-app-rating', 'send feedback'],
  ] as const) {
    await desk.services.control('POST', '/faults', { match: { path }, ...answers({}) });
    expect(await writes[name]?.(), name).toBe(true);
  }
});
