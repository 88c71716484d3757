import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officePost, reject } from '@/foundation/office/officeRequest';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { device } from '@/platform/device';
import { fromOffice } from './fromOffice';

/** The request body for the feedback of a user who is not happy with the app. */
interface AppFeedback {
  platform: 'Android';
  appVersion: string;
  /** The app's build number, despite the name. */
  osVersion: string;
  reviewOnStore: boolean;
  userHappy: boolean;
  rating: number;
  feedback: string;
  remindLater: boolean;
  createdBy: string;
}

export const newAppFeedback = async (feedback: string): Promise<AppFeedback> => ({
  platform: 'Android',
  appVersion: device.version,
  osVersion: device.build,
  reviewOnStore: false,
  userHappy: false,
  rating: 0,
  feedback,
  remindLater: false,
  createdBy: await getUserId(),
});

export const processAppFeedbackPost = (record: AppFeedback): Promise<unknown> =>
  officePost('processAppFeedback', (key) => `${getApiBaseUrl(key)}/user-in-app-rating`, record, {
    read: fromOffice,
    onFailure: reject,
  });
