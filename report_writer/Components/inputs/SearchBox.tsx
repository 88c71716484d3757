/*
 * Draws a search field as a pill with a magnifier in front of the input. The text belongs to the
 * parent, which gets each change through `onChangeText`, while the search itself is a separate
 * callback without arguments. That callback is reached from the magnifier and from either the
 * search key or the blur, depending on `searchesOnBlur`.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { inputStyles, useFieldFocus } from '@/components/inputs/inputStyles';
import { QavInput } from '@/components/inputs/QavInput';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';

interface SearchBoxProps {
  value?: string;
  /**
   * Runs on each edit. The parent must store the text and pass it back as `value`, since the
   * search callback does not carry it.
   */
  onChangeText: (text: string) => void;
  /** The magnifier or the keyboard's search key was pressed. */
  onpressSearchIcon?: () => void;
  /** Leaving the field searches too. */
  searchesOnBlur?: boolean;
  customStyle?: StyleProp<ViewStyle>;
}

export function SearchBox({
  value = '',
  onChangeText,
  onpressSearchIcon,
  searchesOnBlur = false,
  customStyle,
}: SearchBoxProps) {
  // Drives only the blue border of the pill. Both of its handlers have to be wired to the input,
  // or the border would stick.
  const focus = useFieldFocus();
  return (
    <View style={[styles.band, customStyle]}>
      <View style={[styles.pill, focus.isFocused && styles.focused]}>
        <IconButton
          icon="MaterialIcons/search"
          label="Start search"
          size={18}
          tabIndex={-1}
          onPress={onpressSearchIcon}
          style={styles.magnifier}
        />
        <QavInput
          role="searchbox"
          aria-label="Search"
          placeholder="Search"
          placeholderTextColor={Theme.PRIMARY_GREY}
          returnKeyType="search"
          autoCorrect={false}
          value={value}
          onChangeText={onChangeText}
          onFocus={focus.onFocus}
          // Submitting takes the focus away, so a blur covers both ends of editing.
          onSubmitEditing={searchesOnBlur ? undefined : onpressSearchIcon}
          onBlur={() => {
            focus.onBlur();
            // With `searchesOnBlur` the submit handler is left out, so that pressing the search
            // key searches once, through the blur it causes, and not twice.
            if (searchesOnBlur) onpressSearchIcon?.();
          }}
          style={[inputStyles.bare, styles.input]}
        />
      </View>
    </View>
  );
}

/**
 * The pill is 40 high with a border of 1 above and below, which leaves 38 for the magnifier.
 */
const styles = StyleSheet.create({
  band: { padding: 15, borderBottomWidth: 1, borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.BG_GREY },
  pill: {
    height: 40,
    paddingRight: 16,
    flexDirection: 'row',
    borderRadius: 20,
    borderWidth: 1,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.White,
  },
  focused: { borderColor: Theme.SECONDARY_BLUE },
  magnifier: { width: 40, height: 38 },
  input: { flex: 1, minWidth: 0, fontFamily: Fonts.Regular, fontSize: 16, color: Theme.BLACK },
});
