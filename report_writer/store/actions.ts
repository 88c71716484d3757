import { creator } from '@/foundation/sliceKinds';
import type { Report } from '../document/types';

// Only `opening.ts` dispatches these three. To change the report use `useEdit`, and to change the mode `setWorkMode`.
export const sendDataToReadSection = creator<Report | undefined>('SEND_DATA_TO_READ_SECTION');
export const networkCheckRequest = creator<{ isNetworkStatus: boolean }>('NETWORK_CHECK_REQUEST');
export const networkStatusCheck = creator<boolean | undefined>('NETWORK_STATUS_REQUEST');

export const networkStatusCheckOnIntermediary = creator<boolean>('ENABLE_NETWORK_CHECK_ON_INTERMEDIARY');
export const setFetchUpdateFlag = creator<boolean>('SET_FETCH_LIVE_UPDATES');

/** Takes the address below which the report's uploaded media lie. */
export const setMediaURL = creator<string>('SET_BASE_URL');

/** Hands another order's report from the search to the import sheet. */
export const setPreviousOrder = creator<Report | undefined>('SET_PREVIOUS_ORDER');

export const CheckMasterTemplatesList = creator<{ guid: string }>('CHECK_MASTER_TEMPLATES_REQUEST');
export const CheckMasterTemplatesListClear = () => ({ type: 'CHECK_MASTER_TEMPLATES_CLEAR' });
export const MasterTemplateList = () => ({ type: 'MASTER_TEMPLATE_LIST_REQUEST' });

/** Takes the ids of media items. */
export const SaveRecentFile = creator<readonly string[]>('SAVE_RECENT_ITEM');
export const ClearRecentFile = () => ({ type: 'CLEAR_RECENT_ITEM' });
/** A text says how far it has come: "2/4". */
export const setMediaAddingStatus = creator<boolean | string>('ADDING_MEDIA');
