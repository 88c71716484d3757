/*
 * Draws the controls around the camera's picture and keeps no state: what is shown comes in as
 * props, and each press goes out through a callback. LensRow lies over the foot of the picture,
 * with the zoom buttons and the notice shown while a file is being stored. BottomBar stands below
 * the picture or at its right, with the mode buttons, the gallery button, the shutter and the
 * button that closes the screen. Both use one style sheet, in which `lit` marks what is selected.
 */
import { Animated, StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../../Assets/theme';
import { Touchable } from '../../../Components/buttons/Touchable';
import { ImageViewer } from '../../../Components/media/ImageViewer';
import type { MediaItem } from '../../../document/types';
import type { CameraMode, Lens } from './cameraRules';
import type { Turn } from './useTurn';

interface LensRowProps {
  /**
   * Empty while the camera is not ready; the strip below the buttons keeps its place even then.
   */
  lenses: Lens[];
  isCompressing: boolean;
  turn: Turn;
  /**
   * Gets the zoom factor, not the label: on some phones the button "0.5" stands for the factor 1.
   */
  onLens: (zoom: number) => void;
}

/** Lies over the foot of the picture, so that the picture keeps its size when the strip comes and goes. */
export const LensRow = ({ lenses, isCompressing, turn, onLens }: LensRowProps) => (
  <View style={styles.foot}>
    <View role="radiogroup" aria-label="Zoom" style={styles.lenses}>
      {lenses.map(({ label, zoom, isSelected }) => (
        <Touchable
          key={label}
          role="radio"
          aria-checked={isSelected}
          hitSlop={4}
          onPress={() => onLens(zoom)}
          style={[styles.lens, isSelected && styles.lit]}
        >
          <Animated.View style={turn}>
            <PlainText style={[styles.label, isSelected && styles.litLabel]}>{label}</PlainText>
          </Animated.View>
        </Touchable>
      ))}
    </View>
    <View role="status" style={[styles.strip, isCompressing && styles.lit]}>
      {isCompressing && (
        <>
          <Spinner aria-hidden size="small" color={Theme.ERROR_RED} />
          <PlainText style={styles.compressing}>{'Compressing . . . '}</PlainText>
        </>
      )}
    </View>
  </View>
);

interface BottomBarProps {
  /** It stands at the right of the picture. */
  isBeside: boolean;
  mode: CameraMode;
  /** One photo: neither "Video" nor the gallery. */
  isSingle: boolean;
  /**
   * While it is false, the shutter is dimmed and takes no press.
   */
  isReady: boolean;
  /**
   * While it is true, the mode buttons are disabled and the shutter offers to stop.
   */
  isRecording: boolean;
  /** A capture is being taken or stored. */
  isBusy: boolean;
  /** "Done" has been pressed. */
  isClosing: boolean;
  /** What was added since the camera opened. */
  recent: readonly MediaItem[];
  turn: Turn;
  changeMode: (mode: CameraMode) => void;
  /**
   * Called for a photo and for both the start and the stop of a recording; the caller tells them
   * apart.
   */
  onShutter: () => void;
  openGallary: () => void;
  Done: () => void;
}

/**
 * The order matters: when only one photo is wanted, `slice(1)` drops the first entry and leaves
 * "Photo".
 */
const MODES = [
  ['video', 'Video'],
  ['photo', 'Photo'],
] as const;

export function BottomBar(props: BottomBarProps) {
  const { isBeside, mode, isSingle, isReady, isRecording, isClosing, recent, turn } = props;
  // `isBusy` also covers a running recording, so that is taken out here: the spinner shows only
  // once a photo is being taken or a file stored. The shutter stays enabled meanwhile, so a
  // further press still reaches the caller.
  const isSaving = props.isBusy && !isRecording;
  // The last entry counts as the newest. An empty list gives `undefined`, and the gallery button
  // is then an empty frame without a badge.
  const newest = recent.at(-1);
  const shutter = mode === 'photo' ? 'Take photo' : isRecording ? 'Stop recording' : 'Start recording';
  return (
    <View style={isBeside && styles.beside}>
      <View role="radiogroup" aria-label="Mode" style={[styles.modes, isBeside && styles.column]}>
        {MODES.slice(isSingle ? 1 : 0).map(([each, name]) => (
          <Touchable
            key={each}
            role="radio"
            aria-checked={each === mode}
            disabled={isRecording}
            hitSlop={6}
            onPress={() => props.changeMode(each)}
            style={[styles.mode, each === mode && styles.lit]}
          >
            <PlainText style={[styles.label, each === mode && styles.litLabel]}>{name}</PlainText>
          </Touchable>
        ))}
      </View>
      <View style={[styles.actions, isBeside && styles.actionsBeside]}>
        <Animated.View style={[styles.side, turn]}>
          {!isSingle && (
            <Touchable aria-label={`Gallery, ${recent.length}`} onPress={props.openGallary}>
              <View style={styles.last}>
                {newest && <ImageViewer item={newest} imageStyle={styles.fill} />}
              </View>
              {newest && <PlainText style={styles.badge}>{recent.length}</PlainText>}
            </Touchable>
          )}
        </Animated.View>
        <Touchable
          aria-label={shutter}
          aria-busy={isSaving}
          disabled={!isReady}
          onPress={props.onShutter}
          style={[styles.shutter, !isReady && styles.waiting]}
        >
          <View style={[styles.ring, isRecording && styles.recording]}>
            {isSaving && <Spinner aria-hidden size="small" color="black" />}
          </View>
        </Touchable>
        <Animated.View style={[styles.side, turn]}>
          <Touchable aria-label="Done" aria-busy={isClosing} onPress={props.Done} style={styles.done}>
            {isClosing ? (
              <Spinner aria-hidden size="small" color={Theme.White} />
            ) : (
              <Icon name="MaterialIcons/check" size={28} color={Theme.White} />
            )}
          </Touchable>
        </Animated.View>
      </View>
    </View>
  );
}

/**
 * `as const` keeps the literal types; as plain strings these values would not fit the style types
 * where they are spread in.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * `foot` is "box-none", so touches beside the buttons reach the picture and a pinch can start
 * there. `strip` has a fixed height, so the lens buttons don't jump when the notice appears.
 * `side` keeps its width of 54 even without the gallery button, which holds the shutter in the
 * middle. `recording` thickens the border of the ring from 3 to 14, so its open centre shrinks
 * from 56 to 34. `column-reverse` puts "Done" at the top and the gallery at the bottom.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  foot: { position: 'absolute', right: 0, bottom: 0, left: 0, pointerEvents: 'box-none' },
  lenses: { marginBottom: 8, alignSelf: 'center', flexDirection: 'row', gap: 10 },
  lens: { ...centred, width: 38, height: 38, borderRadius: 19, backgroundColor: 'rgba(0, 0, 0, 0.55)' },
  lit: { backgroundColor: Theme.White },
  label: { fontFamily: Fonts.SemiBold, fontSize: 14, color: Theme.White },
  litLabel: { color: 'black' },
  strip: { ...centred, height: 28, flexDirection: 'row', gap: 8 },
  compressing: { fontSize: 14, color: Theme.ERROR_RED },
  modes: { ...centred, paddingTop: 12, flexDirection: 'row', gap: 12 },
  mode: { ...centred, height: 32, paddingHorizontal: 16, borderRadius: 16 },
  actions: {
    width: '100%',
    maxWidth: 480,
    paddingHorizontal: 32,
    paddingVertical: 16,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  beside: { flexDirection: 'row' },
  column: { paddingTop: 0, paddingLeft: 12, flexDirection: 'column' },
  actionsBeside: { width: 'auto', height: '100%', paddingHorizontal: 16, flexDirection: 'column-reverse' },
  side: { width: 54, height: 54 },
  last: {
    width: 54,
    height: 54,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.White,
    overflow: 'hidden',
  },
  badge: {
    position: 'absolute',
    top: -8,
    right: -8,
    minWidth: 22,
    paddingHorizontal: 5,
    borderRadius: 11,
    overflow: 'hidden',
    fontFamily: Fonts.Bold,
    fontSize: 12,
    lineHeight: 22,
    textAlign: 'center',
    color: Theme.White,
    backgroundColor: Theme.SECONDARY_BLUE,
  },
  shutter: { ...centred, width: 74, height: 74, borderRadius: 37, backgroundColor: Theme.White },
  waiting: { opacity: 0.4 },
  ring: { ...centred, width: 62, height: 62, borderWidth: 3, borderRadius: 31, borderColor: 'black' },
  recording: { borderWidth: 14, borderColor: Theme.ERROR_RED },
  done: { ...centred, width: 54, height: 54, borderRadius: 27, backgroundColor: Theme.SECONDARY_BLUE },
});
