/*
 * Joins the parts of the camera screen and holds the state they share. The viewfinder reports what
 * the camera can do, and until then the shutter is off and there are no lens buttons. A press on
 * the shutter goes through `capture`, which waits for the photo or for the end of the recording
 * and then stores the file. Both ways out, the back arrow and "Done", use the same `leave`, which
 * stops a recording first.
 */
import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CameraHandle, CameraInfo } from '@/platform/CameraView/types';
import { notices } from '@/platform/notices';
import { mediaRoutes } from '../../../Components/media/mediaRoutes';
import { useCountAsOpenSheet } from '../../../Components/modals/openSheets';
import { useInsets } from '../../../Components/page/useInsets';
import { holdsOne } from '../../../document/media/targets';
import { useParams, useReportNavigation } from '../../../navigation/hooks';
import { useListedMedia } from '../useListedMedia';
import { Blink } from './Blink';
import { BottomBar, LensRow } from './BottomBar';
import { boundedZoom, type CameraMode, lensButtons, shownFlash, toggleFlash } from './cameraRules';
import { Header, VideoTimer } from './Header';
import { useCaptures } from './useCaptures';
import { useFlash } from './useFlash';
import { useRecording } from './useRecording';
import { useTurn } from './useTurn';
import { Viewfinder } from './Viewfinder';

/** The camera. Each capture is saved by itself, so closing it writes nothing. */
export function Media() {
  const { target, mode: firstMode = 'photo' } = useParams<'Media'>();
  const navigation = useReportNavigation();
  const { top, right, bottom, left } = useInsets();
  // A window of 844 by 390 puts the controls beside the picture; one of 1024 by 768 is too high
  // for that and keeps them below.
  const window = useWindowDimensions();
  // Only a browser turns this screen with the phone.
  const isBeside = window.height < 500 && window.width > window.height;
  const turn = useTurn();
  useCountAsOpenSheet();
  const recent = useListedMedia(target, 'recent');
  const { recording, seconds, watch } = useRecording();
  // Before a recording has started there is nothing to stop, and the callback does nothing.
  const { isBusy, isCompressing, isClosing, capture, pickGallary, leave } = useCaptures(target, () =>
    recording?.stop(),
  );
  const [flash, setFlash] = useFlash();
  const [mode, setMode] = useState<CameraMode>(firstMode);
  const [info, setInfo] = useState<CameraInfo>();
  // The factor of the lens button last pressed. A pinch leaves it alone, so the same button stays
  // lit while the zoom moves away from it.
  const [lens, setLens] = useState<number>();
  // Serves as the key of `Blink`: a new number mounts it afresh, which starts its fading again for
  // each photo.
  const [shots, setShots] = useState(0);
  const cameraRef = useRef<CameraHandle>(null);
  // The zoom now in force, in a ref because a pinch changes it often and nothing drawn depends on
  // it.
  const zoom = useRef<number>(undefined);

  // Stores the bounded value, so a pinch past the limit doesn't add up: at a limit of 10, a
  // further 1.5 stays at 10, and 0.9 then gives 9 at once.
  const zoomTo = (factor: number) => {
    if (!info) return;
    zoom.current = boundedZoom(info, factor);
    cameraRef.current?.setZoom(zoom.current);
  };
  const onClickCamera = () => {
    const view = cameraRef.current;
    if (!view) return;
    // This must come before the look at the mode, or the second press in video mode would start
    // another recording. The first `capture` is still waiting for the file and stores it once the
    // recording ends.
    if (recording) recording.stop();
    else if (mode === 'video') void capture('video', () => watch(view.record(flash.video)));
    else
      void capture('image', () => {
        // Counted inside the callback, so a press that `capture` ignores doesn't darken the
        // picture.
        setShots((count) => count + 1);
        return view.takePhoto(flash.photo);
      });
  };
  // Only for show: `flash` keeps the chosen setting even while the camera has no light for the
  // mode.
  const light = shownFlash(flash, mode, info);

  return (
    <View
      style={[
        styles.page,
        { paddingTop: top, paddingRight: right, paddingBottom: bottom, paddingLeft: left },
      ]}
    >
      <Header
        flash={light}
        turn={turn}
        goBack={leave}
        toggleFlash={() =>
          light === 'unavailable'
            ? notices.toast('No flash available', 'short')
            : setFlash(toggleFlash(flash, mode))
        }
        pickGallary={() => void pickGallary()}
      />
      <View style={[styles.page, isBeside && styles.row]}>
        <View style={styles.page}>
          <Viewfinder
            cameraRef={cameraRef}
            onInfo={setInfo}
            onPinch={(factor) => zoomTo((zoom.current ?? info?.neutralZoom ?? 1) * factor)}
          />
          {shots > 0 && <Blink key={shots} />}
          {mode === 'video' && <VideoTimer time={seconds} turn={turn} />}
          <LensRow
            lenses={info ? lensButtons(info, lens ?? info.neutralZoom) : []}
            isCompressing={isCompressing}
            turn={turn}
            onLens={(factor) => {
              setLens(factor);
              zoomTo(factor);
            }}
          />
        </View>
        <BottomBar
          isBeside={isBeside}
          mode={mode}
          isSingle={holdsOne(target)}
          isReady={info !== undefined}
          isRecording={recording !== undefined}
          isBusy={isBusy}
          isClosing={isClosing}
          recent={recent}
          turn={turn}
          changeMode={setMode}
          onShutter={onClickCamera}
          openGallary={() => navigation.navigate(mediaRoutes(target).gallery, { target, mode: 'recent' })}
          Done={leave}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'black' },
  row: { flexDirection: 'row' },
});
