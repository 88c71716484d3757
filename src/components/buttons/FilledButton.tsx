import { type ComponentRef, type ReactNode, type Ref, useState } from 'react';
import {
  type FocusEvent,
  Platform,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { LINK, OUTLINE, OUTLINE_BLUE, SOLID } from '@/foundation/constants/componentTypes';
import { appTheme, siteColors } from '@/styles/appColors';

export type ButtonType = typeof SOLID | typeof OUTLINE | typeof OUTLINE_BLUE | typeof LINK;

export interface ButtonProps {
  ref?: Ref<ComponentRef<typeof View>>;
  onPress?: () => void;
  disabled?: boolean;
  type?: ButtonType;
  buttonStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  /** For a button whose label is a drawing. */
  'aria-label'?: string;
}

interface FilledButtonProps extends ButtonProps {
  children?: ReactNode;
  areaStyle?: StyleProp<ViewStyle>;
  /** How far the button fades while it is pressed. */
  pressedOpacity: number;
}

/** Draws the ring of the keyboard's focus around the button's body: the area that takes presses may be far wider. */
function useFocusRing() {
  const [hasRing, setRing] = useState(false);
  return {
    hasRing,
    watch: Platform.OS === 'web' && {
      onFocus: ({ currentTarget }: FocusEvent) =>
        setRing((currentTarget as unknown as Element).matches(':focus-visible')),
      onBlur: () => setRing(false),
    },
  };
}

/** The button under the app's buttons: a press area around a body with a label. */
export function FilledButton({
  children,
  onPress,
  disabled = false,
  type,
  buttonStyle,
  labelStyle,
  areaStyle,
  pressedOpacity,
  ...rest
}: FilledButtonProps) {
  const { hasRing, watch } = useFocusRing();
  return (
    <Pressable
      {...rest}
      {...watch}
      role="button"
      disabled={disabled}
      onPress={() => onPress?.()}
      style={({ pressed }) => [styles.area, areaStyle, pressed && { opacity: pressedOpacity }]}
    >
      <View
        style={[
          styles.body,
          type && bodies[type],
          buttonStyle,
          disabled && styles.disabled,
          hasRing && styles.ring,
        ]}
      >
        <PlainText selectable={false} style={[styles.label, type && labels[type], labelStyle]}>
          {children}
        </PlainText>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  area: { outlineStyle: 'solid', outlineWidth: 0 },
  ring: { outlineColor: siteColors.black, outlineStyle: 'solid', outlineWidth: 2, outlineOffset: 2 },
  body: {
    minWidth: 64,
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: appTheme.colors.primary,
    elevation: 2,
  },
  label: {
    width: '100%',
    paddingVertical: 9,
    paddingHorizontal: 16,
    textAlign: 'center',
    color: siteColors.white,
    fontFamily: appTheme.fontFamily,
    fontSize: 14,
  },
  disabled: { opacity: 0.5 },
});

const outline: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  alignSelf: 'center',
  borderRadius: 5,
  borderWidth: 1,
  borderColor: siteColors.blue500,
  shadowRadius: 0,
  shadowOpacity: 0,
};

const bodies = StyleSheet.create({
  [SOLID]: { justifyContent: 'center' },
  [OUTLINE]: { ...outline, backgroundColor: siteColors.white },
  [OUTLINE_BLUE]: { ...outline, backgroundColor: siteColors.blue500 },
  [LINK]: {
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
    backgroundColor: siteColors.white,
    elevation: 0,
  },
});

const labels = StyleSheet.create({
  [SOLID]: { color: siteColors.white, fontWeight: 'bold' },
  [OUTLINE]: { color: siteColors.blue500, fontWeight: 'bold' },
  [OUTLINE_BLUE]: { color: siteColors.white, fontWeight: 'bold' },
  [LINK]: { color: siteColors.blue500, fontWeight: 'bold', letterSpacing: 0 },
});
