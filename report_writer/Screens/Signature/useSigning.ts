import { useRef, useState } from 'react';
import { notices } from '@/platform/notices';
import type { FileUrl } from '@/platform/types';
import type { KindOfSign } from '../../document/forms/signatures';
import type { FormTarget } from '../../document/media/targets';
import { logFailure } from '../../foundation/errorLog';
import { addSignature } from '../../media/addSignature';
import { useReportNavigation } from '../../navigation/hooks';
import { useGuid } from '../../store/hooks';

/** The pad, or the chosen font's tile. */
export interface SignatureSource {
  /** Gives a temporary picture. */
  capture(): Promise<FileUrl>;
}

/** Saves what `source` shows, once at a time, and leaves when it is on disk. After a failure the screen stays. */
export function useSigning(target: FormTarget) {
  const guid = useGuid();
  const navigation = useReportNavigation();
  const source = useRef<SignatureSource>(null);
  const isBusy = useRef(false);
  const [isSaving, setSaving] = useState(false);

  // Only while this screen is on top: otherwise `goBack` would close the form below it.
  const leave = () => navigation.isFocused() && navigation.goBack();
  const save = (kind: KindOfSign) => {
    if (isBusy.current || !source.current) return;
    isBusy.current = true;
    setSaving(true);
    source.current
      .capture()
      .then((picture) => addSignature(guid, target, picture, kind))
      .then(leave, (error) => {
        logFailure(
          error,
          '(RW) PDFSignatureScreen',
          'PDFSignatureScreen()-->compressSave()',
          'compressSave error  ===> ',
        );
        notices.toast('The signature could not be saved.', 'long');
        isBusy.current = false;
        setSaving(false);
      });
  };
  return { source, isSaving, save, leave };
}
