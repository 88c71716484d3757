import { useRef } from 'react';
import {
  type KeyboardTypeOptions,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { appTheme, siteColors } from '@/styles/appColors';
import { FieldBox } from './FieldBox';
import { inputStyles, useFieldFocus } from './inputStyles';
import { type InputHandle, QavInput, type QavInputProps } from './QavInput';

interface TextFieldProps {
  label?: string;
  /** The value shown. `onChange` must update it. */
  defaultValue?: string;
  onChange: (text: string) => void;
  /** Draws the label above the field, instead of a label that moves up when there is a value. */
  isFocused?: boolean;
  multiline?: boolean;
  keyboardType?: KeyboardTypeOptions;
  /** Only without `isFocused`. */
  disabled?: boolean;
  /** These two only with `isFocused`. */
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /** Hides what is typed. */
  secureTextEntry?: boolean;
  /** How the device may fill the field by itself. */
  autoComplete?: QavInputProps['autoComplete'];
  onSubmitEditing?: () => void;
}

const common = ({
  label,
  defaultValue = '',
  onChange,
  multiline = false,
  keyboardType,
  ...rest
}: Pick<
  TextFieldProps,
  | 'label'
  | 'defaultValue'
  | 'onChange'
  | 'multiline'
  | 'keyboardType'
  | 'secureTextEntry'
  | 'autoComplete'
  | 'onSubmitEditing'
>): QavInputProps => ({
  ...rest,
  'aria-label': label,
  value: defaultValue,
  onChangeText: onChange,
  multiline,
  keyboardType,
  autoCapitalize: 'none',
  textAlignVertical: 'top',
  underlineColorAndroid: 'transparent',
  returnKeyType: multiline ? 'none' : 'done',
});

function BoxedField({ containerStyle, inputStyle, disabled, ...field }: TextFieldProps) {
  const input = useRef<InputHandle>(null);
  const focus = useFieldFocus();
  return (
    <FieldBox inputRef={input} style={[styles.box, focus.boxStyle, containerStyle]}>
      <QavText type={BODY_REGULAR} selectable={false}>
        {field.label}
      </QavText>
      <QavInput
        {...common(field)}
        ref={input}
        onFocus={focus.onFocus}
        onBlur={focus.onBlur}
        style={[inputStyles.bare, styles.boxedInput, inputStyle]}
      />
    </FieldBox>
  );
}

function FloatingLabelField({ containerStyle, inputStyle, disabled, ...field }: TextFieldProps) {
  const focus = useFieldFocus();
  const isRaised = focus.isFocused || Boolean(field.defaultValue);
  const accent = focus.isFocused && appTheme.colors.primary;
  return (
    <View style={[styles.floatingBox, focus.boxStyle]}>
      <QavText
        aria-hidden
        selectable={false}
        numberOflines={1}
        style={[styles.label, isRaised && styles.raisedLabel, accent && { color: accent }]}
      >
        {field.label}
      </QavText>
      <QavInput
        {...common(field)}
        editable={!disabled}
        onFocus={focus.onFocus}
        onBlur={focus.onBlur}
        style={[
          { backgroundColor: disabled ? siteColors.lightGrey : siteColors.white },
          inputStyles.value,
          styles.floatingInput,
        ]}
      />
    </View>
  );
}

/** The labelled field of the sign-in and data-entry forms. */
export const TextField = ({ isFocused = false, ...rest }: TextFieldProps) =>
  isFocused ? <BoxedField {...rest} /> : <FloatingLabelField {...rest} />;

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderColor: siteColors.lighterGrey, borderRadius: 5, padding: '2%' },
  boxedInput: {
    paddingVertical: '1%',
    color: siteColors.darkerGrey,
    fontWeight: 'bold',
    fontFamily: appTheme.fontFamily,
    fontSize: 16,
  },
  label: {
    position: 'absolute',
    zIndex: 1,
    top: 18,
    left: 12,
    right: 12,
    color: siteColors.darkGrey,
    fontFamily: appTheme.fontFamily,
    fontSize: 16,
    lineHeight: 22,
    pointerEvents: 'none',
  },
  raisedLabel: { top: 8, fontSize: 12, lineHeight: 16 },
  floatingBox: {
    width: '100%',
    height: 60,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 5,
    borderColor: siteColors.lighterGrey,
    backgroundColor: siteColors.white,
  },
  floatingInput: {
    height: 60,
    overflow: 'hidden',
    outlineStyle: 'solid',
    outlineWidth: 0,
    paddingTop: 26,
    paddingBottom: 8,
    paddingHorizontal: 12,
    fontWeight: 'normal',
  },
});
