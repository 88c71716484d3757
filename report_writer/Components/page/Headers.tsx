import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, use, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { device } from '@/platform/device';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import type { Place } from '../../document/find';
import { useDocument } from '../../store/hooks';
import { IconButton } from '../buttons/IconButton';
import { Touchable } from '../buttons/Touchable';
import { FlagDots } from '../display/FlagDots';
import { WorkModeSwitch } from '../workMode/WorkModeSwitch';
import { headerDots } from './headerDots';
import { useInsets } from './useInsets';

/** Each control at the right is there when its action is given. */
export interface HeadersProps {
  title: string;
  /** The screen's own way back, for the arrow and the back key. Without it the screen is closed. */
  goBack?: () => void;
  /** "DONE" takes the place of the switch and of all icons. */
  onPressDone?: () => void;
  isDoneDisabled?: boolean;
  MicAction?: () => void;
  editIntroductory?: () => void;
  /** The pencil of the category list. */
  openTemplateMenu?: () => void;
  /** The three dots. */
  openMenu?: () => void;
  /** The category whose colour indicators stand before the title. */
  flagsOf?: Place;
  /** False or 0 puts a crossed-out printer after the title. */
  is_printable?: boolean | number;
  /** A control of the screen's own, after the switch. */
  right?: ReactNode;
}

const ICONS = [
  ['MicAction', 'Ionicons/mic-sharp', 'Voice command'],
  ['editIntroductory', 'MaterialIcons/edit', 'Edit'],
  ['openTemplateMenu', 'MaterialCommunityIcons/pencil', 'Edit template'],
  ['openMenu', 'Ionicons/ellipsis-horizontal-sharp', 'More options'],
] as const satisfies [keyof HeadersProps, IconName, string][];

/** The title bar, which also covers the status bar. Most screens get it through `Page`. */
export function Headers(props: HeadersProps) {
  const { title, goBack, onPressDone, isDoneDisabled, flagsOf, is_printable = true, right } = props;
  const navigation = use(NavigationContext);
  const insets = useInsets();
  useOwnBackKey(goBack);
  return (
    <View
      style={[
        styles.ground,
        { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right },
      ]}
    >
      <View style={styles.bar}>
        <IconButton
          icon="MaterialIcons/arrow-back"
          label="Back"
          color={Theme.HEADER_TINT}
          onPress={goBack ?? (() => navigation?.goBack())}
        />
        <View style={styles.middle}>
          {flagsOf && <CategoryDots at={flagsOf} />}
          <PlainText role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </PlainText>
          {!is_printable && (
            <View accessible role="img" aria-label="Not printed">
              <Icon name="MaterialCommunityIcons/printer-off-outline" size={22} color={Theme.HEADER_TINT} />
            </View>
          )}
        </View>
        {onPressDone ? (
          <Touchable
            disabled={isDoneDisabled}
            onPress={onPressDone}
            style={[styles.done, isDoneDisabled && styles.disabled]}
          >
            <PlainText style={styles.doneText}>DONE</PlainText>
          </Touchable>
        ) : (
          <>
            <WorkModeSwitch />
            {right}
            {ICONS.map(
              ([action, icon, label]) =>
                props[action] && (
                  <IconButton
                    key={action}
                    icon={icon}
                    label={label}
                    size={20}
                    color={Theme.HEADER_TINT}
                    onPress={props[action]}
                    style={[styles.icon, action === 'MicAction' && styles.mic]}
                  />
                ),
            )}
          </>
        )}
      </View>
    </View>
  );
}

const CategoryDots = ({ at }: { at: Place }) => (
  <FlagDots flags={useDocument((report) => headerDots(report, at))} />
);

/** Registered once, at mounting: the back key asks the newest handler first, which is that of a sheet opened later. */
function useOwnBackKey(goBack: (() => void) | undefined) {
  const navigation = use(NavigationContext);
  const press = useRef((): boolean => false);
  useEffect(() => {
    press.current = () => {
      if (!goBack || navigation?.isFocused() === false) return false;
      goBack();
      return true;
    };
  });
  useEffect(() => device.onBack(() => press.current()), []);
}

const styles = StyleSheet.create({
  ground: { borderBottomWidth: 1, borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.HEADER_BG },
  bar: { height: 56, paddingLeft: 4, paddingRight: 8, flexDirection: 'row', alignItems: 'center' },
  middle: { flex: 1, marginRight: 4, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1, fontFamily: Fonts.SemiBold, fontSize: 18, color: Theme.HEADER_TINT },
  icon: { width: 40, height: 40 },
  mic: { marginLeft: 4, backgroundColor: 'rgba(0, 0, 0, 0.1)' },
  done: { height: 44, paddingHorizontal: 12, justifyContent: 'center' },
  disabled: { opacity: 0.5 },
  doneText: { fontFamily: Fonts.SemiBold, fontSize: 14, letterSpacing: 0.5, color: Theme.White },
});
