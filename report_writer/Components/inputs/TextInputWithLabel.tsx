/*
 * Puts a label above a bordered input and an error message below it. The text is held by the
 * parent and goes out through `onChange`; the only state here is whether the input has the focus,
 * which colours the box. An `errorMsg` does three things at once: it turns the box red, marks the
 * input as invalid for screen readers and fills the line underneath.
 */
import { type ReactNode, useState } from 'react';
import { Platform, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { useFirstFocus } from '@/components/hooks/useFirstFocus';
import { inputStyles } from '@/components/inputs/inputStyles';
import { QavInput, type QavInputProps } from '@/components/inputs/QavInput';
import { PlainText } from '@/components/text/PlainText';
import { SpokenText } from '@/components/text/SpokenText';
import { Fonts, Theme } from '../../Assets/theme';

/**
 * The omitted props are those this component takes over. `onChange` returns here with the plain
 * text as its argument, and the focus handlers return without an event. The other input props pass
 * straight through and override the defaults for correction, completion and spelling.
 */
interface TextInputWithLabelProps
  extends Omit<QavInputProps, 'onChange' | 'onChangeText' | 'style' | 'ref' | 'onFocus' | 'onBlur'> {
  /**
   * Also the name for screen readers. Without a label, or with an empty one, the placeholder is
   * read instead.
   */
  label?: string;
  onChange: (text: string) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /**
   * Its style comes last in the box's list, so a field that is both focused and wrong is red, not
   * blue.
   */
  errorMsg?: string;
  /** Inside the box, after the text. */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  /** Of the field's box; a `minHeight` makes it a text area. */
  inputViewStyle?: StyleProp<ViewStyle>;
}

/** Unless told otherwise it takes the focus, line breaks and 256 characters. It grows with its text. */
export function TextInputWithLabel({
  label,
  onChange,
  onFocus,
  onBlur,
  errorMsg,
  right,
  style,
  labelStyle,
  inputViewStyle,
  maxLength = 256,
  multiline = true,
  autoFocus = true,
  ...rest
}: TextInputWithLabelProps) {
  const [isFocused, setFocused] = useState(false);
  // The input must carry this ref. It is set after the passed-through props, as are `maxLength`,
  // `multiline` and `autoFocus`, so that their defaults hold.
  const input = useFirstFocus(autoFocus);
  return (
    <View style={style}>
      {label ? <PlainText style={[styles.label, labelStyle]}>{label}</PlainText> : null}
      <View
        style={[
          styles.box,
          rest.editable === false && styles.readOnly,
          inputViewStyle,
          isFocused && styles.focused,
          errorMsg ? styles.wrong : null,
        ]}
      >
        <QavInput
          aria-label={label || rest.placeholder}
          aria-invalid={Boolean(errorMsg)}
          autoCorrect={false}
          autoComplete="off"
          spellCheck={false}
          placeholderTextColor={Theme.LIGHT_TEXT}
          textAlignVertical={multiline ? 'top' : 'center'}
          {...rest}
          {...{ maxLength, multiline, autoFocus }}
          ref={input}
          onChangeText={onChange}
          onFocus={() => {
            // The wrapper keeps its own flag and then tells the parent, because handing the
            // parent's handler directly to the input would lose the highlight.
            setFocused(true);
            onFocus?.();
          }}
          onBlur={() => {
            setFocused(false);
            onBlur?.();
          }}
          style={[inputStyles.bare, styles.input, multiline && growing]}
        />
        {right}
      </View>
      <View style={styles.below}>
        {errorMsg ? <SpokenText style={styles.error}>{errorMsg}</SpokenText> : null}
      </View>
    </View>
  );
}

// Phones do this by themselves.
const growing = (Platform.OS === 'web' ? { fieldSizing: 'content' } : {}) as TextStyle;

/**
 * `below` keeps a height of 20 even without an error, so a message of one line appears without
 * pushing down what follows. The box grows from 45 up to 220, unless `inputViewStyle` says
 * otherwise.
 */
const styles = StyleSheet.create({
  label: { marginBottom: 6, fontSize: 14, color: Theme.DARK_GREY },
  box: {
    minHeight: 45,
    maxHeight: 220,
    flexDirection: 'row',
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.GREY,
    backgroundColor: Theme.White,
  },
  focused: { borderColor: Theme.SECONDARY_BLUE, boxShadow: `0 0 0 1px ${Theme.SECONDARY_BLUE}` },
  wrong: { borderColor: Theme.ERROR_RED, boxShadow: `0 0 0 1px ${Theme.ERROR_RED}` },
  readOnly: { borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.BG_GREY },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 12,
    paddingVertical: 11,
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
  },
  below: { minHeight: 20, marginTop: 3 },
  error: { fontSize: 15, color: Theme.ERROR_RED },
});
