import { type ReactNode, type RefObject, useRef } from 'react';
import {
  type KeyboardTypeOptions,
  type ReturnKeyTypeOptions,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { FieldBox } from './FieldBox';
import { inputStyles, useFieldFocus } from './inputStyles';
import { type InputHandle, QavInput, type QavInputProps } from './QavInput';

/** What the boxed fields of the forms have in common. */
export interface BoxedFieldProps {
  label?: string;
  labelStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  returnKeyType?: ReturnKeyTypeOptions;
  returnKeyEventHandler?: () => void;
  submitBehavior?: QavInputProps['submitBehavior'];
  multiline?: boolean;
  numberOfLines?: number;
  maxLength?: number;
  selectTextOnFocus?: boolean;
  /** Less room above and below. */
  dense?: boolean;
  focusable?: boolean;
  inputRef?: RefObject<InputHandle | null>;
  onClick?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
}

interface LabelledFieldProps extends BoxedFieldProps {
  value?: string;
  onChangeText?: (text: string) => void;
  tapFocuses: boolean;
  isReadOnly: boolean;
  right?: ReactNode;
}

/** A label above a field, in a box that can be tapped. */
export function LabelledField({
  value = '',
  label,
  labelStyle,
  textStyle,
  returnKeyEventHandler,
  numberOfLines = 1,
  dense = false,
  inputRef: givenRef,
  tapFocuses,
  isReadOnly,
  onClick,
  right,
  containerStyle,
  ...input
}: LabelledFieldProps) {
  const focus = useFieldFocus();
  const ownRef = useRef<InputHandle>(null);
  const inputRef = givenRef ?? ownRef;
  const name = label ?? input.placeholder;
  const shown = value || input.placeholder;
  const isButton = isReadOnly && onClick !== undefined;
  return (
    <FieldBox
      {...(tapFocuses && { inputRef })}
      {...(isButton && { buttonLabel: [label, shown].filter(Boolean).join(', ') })}
      onClick={onClick}
      style={[inputStyles.box, styles.box, dense && styles.dense, focus.boxStyle, containerStyle]}
    >
      <View style={styles.column}>
        {label ? (
          <QavText type={ORDER_DETAILS_CARD_KEY} selectable={!isButton} style={labelStyle}>
            {isButton ? `${label} ` : label}
          </QavText>
        ) : null}
        {isButton ? (
          <PlainText
            selectable={false}
            numberOfLines={input.multiline ? undefined : 1}
            style={[inputStyles.value, !value && styles.placeholder, textStyle]}
          >
            {shown || ' '}
          </PlainText>
        ) : (
          <QavInput
            {...input}
            ref={inputRef}
            {...(input.keyboardType === 'email-address' && { autoCapitalize: 'none', autoCorrect: false })}
            aria-label={name}
            value={value}
            numberOfLines={numberOfLines}
            editable={!isReadOnly}
            onSubmitEditing={returnKeyEventHandler}
            onFocus={focus.onFocus}
            onBlur={focus.onBlur}
            selectionColor={siteColors.darkGrey}
            placeholderTextColor={siteColors.darkGrey}
            underlineColorAndroid="transparent"
            style={[inputStyles.bare, inputStyles.value, isReadOnly && styles.untouchable, textStyle]}
          />
        )}
      </View>
      {right}
    </FieldBox>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', paddingVertical: 8, paddingHorizontal: 12 },
  dense: { paddingVertical: 4 },
  column: { flex: 1 },
  placeholder: { color: siteColors.darkGrey },
  untouchable: { pointerEvents: 'none' },
});
