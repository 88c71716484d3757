import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ask } from '@/foundation/ask';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';
import type { FileUrl } from '@/platform/types';
import { useDevicePick } from '../../../Components/media/useDevicePick';
import { mediaOf } from '../../../document/media/items';
import { holdsOne, type MediaTarget } from '../../../document/media/targets';
import { logFailure } from '../../../foundation/errorLog';
import { addCapture } from '../../../media/captures';
import { UnlinkFile } from '../../../media/folders';
import type { FileKind } from '../../../media/intake';
import { useReportNavigation } from '../../../navigation/hooks';
import { ClearRecentFile, SaveRecentFile } from '../../../store/actions';
import { documentOf, useGuid, useReportStore } from '../../../store/hooks';

const LONGEST_WAIT_MS = 5000;

const askToReplace = () =>
  ask('Are you sure you want to replace the current signature ?', undefined, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Replace', agrees: true },
  ]);

function sayFailed(error: unknown, kind: FileKind): undefined {
  logFailure(error, '(RW) Media index', 'Media()-->onClickCamera()', 'onClickCamera error  ===> ');
  notices.toast(kind === 'video' ? 'The recording failed.' : 'The photo could not be taken.', 'long');
}

/** Stores the files of the camera and of the picker. That goes on when the screen has closed. */
export function useCaptures(target: MediaTarget, stopRecording: () => void) {
  const navigation = useReportNavigation();
  const store = useReportStore();
  const guid = useGuid();
  const [storing, setStoring] = useState(0);
  const [underWayCount, setUnderWayCount] = useState(0);
  const [isClosing, setClosing] = useState(false);
  const isResting = useRef(false);
  const underWay = useRef<Promise<unknown>>(undefined);
  const hasLeft = useRef(false);
  useEffect(() => void store.dispatch(ClearRecentFile()), [store]);

  const isSingle = holdsOne(target);
  const isSigned = () => target.type === 'sign' && mediaOf(documentOf(store.getState()), target).length > 0;

  const leave = (screens = 1) => {
    if (hasLeft.current || !navigation.isFocused()) return;
    hasLeft.current = true;
    navigation.pop(screens);
  };
  // A signature photo also closes the signature screen below.
  const leaveWithPhoto = () => leave(target.type === 'sign' ? 2 : 1);

  /**
   * Waits for the capture under way: when its view is removed, a phone's camera drops the photo that it is taking and
   * cuts a recording off.
   */
  const close = async () => {
    stopRecording();
    setClosing(true);
    const patience = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS));
    await Promise.race([underWay.current, patience]);
    leave();
    setClosing(false);
  };
  const onBackKey = useEffectEvent(() => {
    if (navigation.isFocused()) void close();
    return navigation.isFocused();
  });
  useEffect(() => device.onBack(onBackKey), []);

  const save = async (file: FileUrl, kind: FileKind) => {
    const isReplacing = isSigned();
    if (isReplacing && !(await askToReplace())) return void UnlinkFile(file);
    setStoring((count) => count + 1);
    const id = await addCapture(guid, target, file, kind, { toAlbum: !isReplacing });
    setStoring((count) => count - 1);
    if (id) store.dispatch(SaveRecentFile([id]));
    return id;
  };

  /** `take` is not called while the one photo of a cover, nameplate or signature is under way. */
  const capture = async (kind: FileKind, take: () => Promise<FileUrl>) => {
    if (isResting.current) return;
    isResting.current = isSingle;
    const taking = take().catch((error) => sayFailed(error, kind));
    underWay.current = Promise.all([underWay.current, taking]);
    setUnderWayCount((count) => count + 1);
    const file = await taking;
    const id = file && (await save(file, kind));
    setUnderWayCount((count) => count - 1);
    if (!id) isResting.current = false;
    else if (isSingle) leaveWithPhoto();
  };

  const pick = useDevicePick(target, async () => !isSigned() || askToReplace());
  const pickGallary = async () => {
    if (isResting.current) return;
    stopRecording();
    if ((await pick()).length > 0 && isSingle) leaveWithPhoto();
  };

  return {
    /** From the press to the stored file; a recording counts while it runs, too. */
    isBusy: underWayCount > 0,
    isCompressing: storing > 0,
    /** The screen closes as soon as the camera has given its files. */
    isClosing,
    capture,
    pickGallary,
    leave: () => void close(),
  };
}
