import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { siteColors } from '@/styles/appColors';
import { SearchBar } from './SearchBar';

interface SearchListProps {
  /** Called by the keyboard's search key, not by typing. */
  onSearchText: (text: string) => void;
  onCancel: () => void;
  /** "Cancel" shows only from the field's focus on. Without it, always. */
  cancelButtonDynamic?: boolean;
  autoFocus?: boolean;
}

/** A search field that is submitted, with its "Cancel". */
export function SearchList({
  onSearchText,
  onCancel,
  cancelButtonDynamic = true,
  autoFocus,
}: SearchListProps) {
  const text = useRef('');
  // Not cleared by a blur: in the browser a click on "Cancel" takes the focus from the field first.
  const [isActive, setActive] = useState(false);
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <SearchBar
          placeholder="Search"
          maxLength={256}
          autoFocus={autoFocus}
          showClearIcon={false}
          onSearch={(typed) => {
            text.current = typed;
          }}
          onSubmit={() => onSearchText(text.current)}
          onFocus={() => setActive(true)}
          style={styles.bar}
        />
      </View>
      {(isActive || !cancelButtonDynamic) && (
        <View>
          <TextLink
            text="Cancel"
            onPress={() => {
              setActive(false);
              onCancel();
            }}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: siteColors.white,
  },
  field: { flex: 1 },
  bar: { marginVertical: 8 },
});
