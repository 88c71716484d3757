import { notificationColors } from '@/styles/appColors';

export const fieldInError = { borderColor: notificationColors.darkRed };
