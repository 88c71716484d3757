import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject, unchecked } from '@/foundation/office/officeRequest';

/** A report that the company shows to people who are thinking of an inspection. */
export interface SampleReport {
  sampleReportSelectOptions: string;
  /** May be blank: the office then sends its usual one. */
  sampleReportSelectedKey: string;
  /** Address of a picture. */
  sampleReportThumb: string;
}

export const getEmailTemplates = (): Promise<SampleReport[]> =>
  officeGet('getEmailTemplate', (key) => `${getApiBaseUrl(key)}/get-send-sample-report-id`, {
    read: ({ data }: { data: SampleReport[] }) => data,
    onFailure: reject,
  });

/** `to` holds e-mail addresses with commas between them. Only the status "success" says that it was sent. */
export const sendSampleReport = (templateId: string, to: string): Promise<{ status?: string }> =>
  officeGet(
    'sendSampleReport',
    (key) =>
      `${getApiBaseUrl(key)}/send-sample-report?${queryOf({ templateId: templateId || undefined, to: to || undefined })}`,
    { read: unchecked, onFailure: reject, logText: 'process sendSampleReport api call error => ' },
  );
