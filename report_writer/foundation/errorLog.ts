import { files } from '@/platform/files';
import { crash } from '@/platform/telemetry';
import type { FormFile } from '@/platform/transfer/types';
import { newUuid } from '@/platform/uuid';

interface ErrorLogInfo {
  /** "(RW) " and the module's name. */
  fileName: string;
  methodName: string;
  /** A short description and the error's message. */
  otherDetails: string;
}

/** The longest text, in characters, that the crash reporter takes. */
export const LONGEST_REPORT = 63_488;

export const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : String((error as { message?: unknown } | null)?.message ?? error);

/** Gives the address of the stored file, or "". */
type Uploader = (file: FormFile, signal?: AbortSignal) => Promise<string>;
let upload: Uploader = async () => '';

/** `api/` lies above this layer, so it registers its upload request here. */
export function setErrorFileUploader(uploader: Uploader): void {
  upload = uploader;
}

/** Sends a text that is too long for the crash reporter to the service, and notes its address. */
export async function reportAsFile(text: string, signal?: AbortSignal): Promise<void> {
  const name = `errorlog_${newUuid()}_${Date.now()}.txt`;
  const path = `${files.documents}/${name}`;
  try {
    await files.writeText(path, text);
    const errorFileUrl = await upload({ url: `file://${path}`, name, type: 'txt/plain' }, signal);
    crash.setAttributes({ errorFileUrl });
    crash.log(`Error log file created and uploaded at: ${errorFileUrl}`);
  } finally {
    // A report that fails again and again is sent every few seconds: kept files would fill the device.
    await files.remove(path);
  }
}

/** Reports a caught failure to the crash reporter. Never fails. */
function LogErrorToFirebase(error: unknown, info: ErrorLogInfo): void {
  try {
    const isTooLong = typeof error === 'string' && error.length > LONGEST_REPORT;
    crash.setAttributes({ ...info });
    crash.log(`An error occurred in ${info.fileName} ${isTooLong ? '' : messageOf(error)}`);
    if (isTooLong) reportAsFile(JSON.stringify(error)).catch(crash.record);
    else crash.record(error);
  } catch (failure) {
    crash.record(failure);
  }
}

/** `LogErrorToFirebase` for the usual case: the details are a lead-in and the error's message. */
export const logFailure = (error: unknown, fileName: string, methodName: string, leadIn = ''): void =>
  LogErrorToFirebase(error, { fileName, methodName, otherDetails: leadIn + messageOf(error) });
