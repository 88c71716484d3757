import { analytics } from '@/platform/telemetry';
import { reportCrashlyticsError } from './crashReporting';

export const setEnableAnalytics = (on: boolean): void => analytics.setEnabled(on);

export function addAnalytics(event: string, parameters: object): void {
  try {
    analytics.event(event, parameters);
  } catch (error) {
    reportCrashlyticsError(error);
  }
}
