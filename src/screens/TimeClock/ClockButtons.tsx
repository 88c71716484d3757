import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import * as views from '@/foundation/constants/appConstants';
import type { TimeClockView } from '@/orders/timeClock/timeClock';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';

type ClockActions = Record<
  'submitClockIn' | 'submitStartLunch' | 'submitStopLunch' | 'submitClockOut',
  () => Promise<void>
>;

interface Action {
  label: string;
  press: (clock: ClockActions) => Promise<void>;
  color: string;
  background?: string;
  icon?: IconName;
}

const startBreak: Action = {
  label: 'START BREAK',
  press: (clock) => clock.submitStartLunch(),
  color: siteColors.orange700,
};
const clockOut: Action = {
  label: 'CLOCK OUT',
  press: (clock) => clock.submitClockOut(),
  color: siteColors.red700,
  background: siteColors.lightRed,
};

/** What can be pressed in each state of the clock. */
const actions: Record<TimeClockView, Action[]> = {
  [views.CLOCK_IN_VIEW]: [
    {
      label: 'CLOCK IN',
      press: (clock) => clock.submitClockIn(),
      color: siteColors.white,
      background: siteColors.darkerGreen,
      icon: 'MaterialIcons/access-time',
    },
  ],
  [views.BREAK_START_VIEW]: [startBreak, clockOut],
  [views.BREAK_STOP_VIEW]: [
    { label: 'STOP BREAK', press: (clock) => clock.submitStopLunch(), color: siteColors.orange700 },
  ],
  [views.CLOCK_OUT_VIEW]: [clockOut],
};

export const ClockButtons = ({
  view,
  clock,
  style,
}: {
  view: TimeClockView;
  clock: ClockActions;
  style?: StyleProp<ViewStyle>;
}) =>
  actions[view].map((action) => (
    <ActionButton key={action.label} {...action} style={style} onPress={() => void action.press(clock)} />
  ));

export const ActionButton = ({
  label,
  color,
  background,
  icon,
  style,
  onPress,
}: Omit<Action, 'press'> & { style?: StyleProp<ViewStyle>; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [
      styles.button,
      { backgroundColor: background },
      style,
      pressed && styles.pressed,
    ]}
  >
    {icon && <Icon name={icon} size={20} color={color} />}
    <QavText selectable={false} style={[styles.label, { color }]}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 5,
  },
  pressed: { opacity: 0.5 },
  label: { fontSize: 16, fontWeight: 'bold' },
});
