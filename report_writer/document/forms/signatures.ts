import type { Change } from '../change';
import { type FormTarget, storedMedia, withFormValue } from '../media/targets';
import type { MediaItem, Report } from '../types';

export type KindOfSign = 'touchPad' | 'photo' | 'keyboard';
export type SignatureValue = MediaItem & { typeOfSign: string };

/** Null, an empty record and a record without `typeOfSign` are no signature. */
export const asSignature = (value: unknown): SignatureValue | undefined =>
  (value as MediaItem | null | undefined)?.typeOfSign ? (value as SignatureValue) : undefined;

export const signatureAt = (report: Report, target: FormTarget): SignatureValue | undefined =>
  asSignature(storedMedia(report, target)[0]);

/** The signature's file and its queue row stay. */
export const clearSignature = (target: FormTarget, value: null | Record<string, never>): Change =>
  withFormValue(target, { value });
