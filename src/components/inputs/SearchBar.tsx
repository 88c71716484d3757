import { useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';
import { inputStyles, useFieldFocus } from './inputStyles';
import { type InputHandle, QavInput } from './QavInput';

interface SearchBarProps {
  /** Called at every change. */
  onSearch: (text: string) => void;
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
  /** 30 unless given. */
  maxLength?: number;
  autoFocus?: boolean;
  /** False where the owner has a control of its own. */
  showClearIcon?: boolean;
  /** The return key. */
  onSubmit?: () => void;
  onFocus?: () => void;
}

export function SearchBar({
  onSearch,
  placeholder,
  style,
  maxLength = 30,
  autoFocus,
  showClearIcon = true,
  onSubmit,
  onFocus,
}: SearchBarProps) {
  const [text, setText] = useState('');
  const input = useRef<InputHandle>(null);
  const focus = useFieldFocus();
  const change = (next: string) => {
    onSearch(next);
    setText(next);
  };
  return (
    <View style={styles.strip}>
      <View style={[styles.bar, focus.boxStyle, style]}>
        <Icon name="MaterialIcons/search" color={siteColors.darkGrey} />
        <QavInput
          ref={input}
          role="searchbox"
          aria-label={placeholder || 'Search'}
          value={text}
          onChangeText={change}
          onFocus={() => {
            focus.onFocus();
            onFocus?.();
          }}
          onBlur={focus.onBlur}
          onSubmitEditing={onSubmit}
          autoFocus={autoFocus}
          autoCorrect={false}
          placeholder={placeholder}
          placeholderTextColor={siteColors.darkGrey}
          keyboardType="default"
          returnKeyType={onSubmit ? 'search' : 'done'}
          maxLength={maxLength}
          style={[inputStyles.bare, inputStyles.value, styles.input]}
        />
        {text && showClearIcon ? (
          <SmallButton
            aria-label="Clear search"
            onPress={() => {
              change('');
              input.current?.focus();
            }}
          >
            <Icon name="MaterialIcons/cancel" color={siteColors.mediumGrey} />
          </SmallButton>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { width: '100%' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    marginVertical: '5%',
    paddingHorizontal: 10,
    borderWidth: 2,
    borderColor: siteColors.lighterGrey,
    borderRadius: 3,
    backgroundColor: siteColors.white,
  },
  input: { flex: 1, height: 40, marginLeft: 5, textAlign: 'left' },
});
