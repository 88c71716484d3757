import { displayLoader } from '@/foundation/actions';
import { logError } from '@/foundation/logger';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { fetchAnsweredOrder } from '@/orders/requests/orderDetailRequests';
import { ADDRESS_AND_NOTES, filledFields } from '@/orders/requests/requestFields';
import { getAgent } from '@/people/personRequests';
import { agentUpdateOf, fullName } from '@/people/personValues';
import { notices } from '@/platform/notices';
import { holderOfEdit } from '@/store/orders/drafts/loadOrderDraft';
import type { AppThunk } from '@/store/thunks';
import { savePerson } from './savePerson';

const SIDES = [
  ['buyer', 'buyersAgent'],
  ['seller', 'sellersAgent'],
] as const;

/** While the order waits on the phone, the office's version of it may still name another agent. */
async function agentAtOffice(orderUUID: string, field: (typeof SIDES)[number][1]) {
  try {
    if ((await holderOfEdit(orderUUID)) !== 'office') return undefined;
    const id = (await fetchAnsweredOrder(orderUUID))?.[field]?.id;
    return id ? await getAgent(id) : undefined;
  } catch (error) {
    logError(`in saveAgentDetails, order ${orderUUID}: ${error}`);
    return undefined;
  }
}

/**
 * Sends the address and notes that were typed for the agents of a saved order: no order request has a place for
 * them. An alert names the agents for whom that fails.
 */
export const saveAgentDetails =
  (orderUUID: string, agents: OrderFilledData['AGENT_INFO']): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const unsaved: string[] = [];
    for (const [side, field] of SIDES) {
      const changes = filledFields(agents[side], ADDRESS_AND_NOTES);
      if (Object.keys(changes).length === 0) continue;
      dispatch(displayLoader(true));
      const record = await agentAtOffice(orderUUID, field);
      const outcome = record?.id
        ? await dispatch(savePerson('agent', agentUpdateOf(record, changes), record))
        : undefined;
      dispatch(displayLoader(false));
      if (!outcome?.success) unsaved.push(fullName(agents[side] ?? {}));
    }
    if (unsaved.length > 0)
      notices.alert(
        'Agent details not saved',
        `The order is saved, but the address and notes of ${unsaved.join(' and ')} were not. Please enter them under People when you are online.`,
      );
  };
