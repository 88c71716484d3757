import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/styles/glyphs';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface ToggleProps {
  /** What screen readers call it. */
  label: string;
  value: boolean;
  /** The switch moves only when `value` changes. */
  onValueChange: (value: boolean) => void;
  /** Of the track while it is on. */
  color?: string;
  /** Drawn on the thumb. */
  icon?: IconName;
}

/** A switch that looks the same on every platform. */
export const Toggle = ({ label, value, onValueChange, color = Theme.SECONDARY_BLUE, icon }: ToggleProps) => (
  <Touchable
    role="switch"
    aria-label={label}
    aria-checked={value}
    onPress={() => onValueChange(!value)}
    style={styles.area}
  >
    <View style={[styles.track, value && { alignItems: 'flex-end', backgroundColor: color }]}>
      <View style={[styles.thumb, value && { backgroundColor: Theme.White }]}>
        {icon && <Icon name={icon} size={13} color={value ? color : Theme.PRIMARY_GREY} />}
      </View>
    </View>
  </Touchable>
);

const styles = StyleSheet.create({
  area: { width: 52, height: 44, alignItems: 'center', justifyContent: 'center' },
  track: {
    width: 44,
    padding: 2,
    borderRadius: 13,
    borderWidth: 1,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.GREY_LIGHT,
  },
  thumb: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#f4f3f4',
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.4)',
  },
});
