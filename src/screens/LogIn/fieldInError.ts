import { siteColors } from '@/styles/appColors';

export const fieldInError = { borderColor: siteColors.darkRed };
