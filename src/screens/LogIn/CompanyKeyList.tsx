import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD, BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface CompanyKeyListProps {
  keys: string[];
  /** "" while none is picked. */
  picked: string;
  onPick: (companyKey: string) => void;
}

/** The choice among the companies of an e-mail address: a box that opens downwards. */
export function CompanyKeyList({ keys, picked, onPick }: CompanyKeyListProps) {
  const [isOpen, setOpen] = useState(false);
  const pick = (companyKey: string) => {
    setOpen(false);
    onPick(companyKey);
  };
  return (
    <View style={styles.box}>
      <Pressable role="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)} style={styles.head}>
        <View style={styles.texts}>
          <QavText type={BODY_REGULAR} selectable={false}>
            Company Key
          </QavText>
          {picked ? (
            <QavText type={BODY_BOLD} selectable={false} style={styles.value}>
              {picked}
            </QavText>
          ) : (
            <QavText type={BODY_REGULAR} selectable={false} style={styles.placeholder}>
              Select Company key
            </QavText>
          )}
        </View>
        <Icon name={isOpen ? 'Ionicons/caret-up' : 'Ionicons/caret-down'} size={16} />
      </Pressable>
      {isOpen && (
        <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
          {keys.map((key) => (
            <Pressable
              key={key}
              role="button"
              aria-pressed={key === picked}
              onPress={() => pick(key)}
              style={({ pressed }) => [styles.item, (pressed || key === picked) && styles.pickedItem]}
            >
              <QavText type={BODY_REGULAR} selectable={false}>
                {key}
              </QavText>
            </Pressable>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderColor: siteColors.lighterGrey, borderRadius: 5, overflow: 'hidden' },
  head: { flexDirection: 'row', alignItems: 'center', padding: '2%' },
  texts: { flex: 1 },
  value: { fontSize: 16 },
  placeholder: { color: siteColors.darkGrey, fontSize: 16 },
  list: { maxHeight: 300, borderTopWidth: 1, borderColor: siteColors.lighterGrey },
  item: { minHeight: 48, justifyContent: 'center', paddingHorizontal: '2%' },
  pickedItem: { backgroundColor: siteColors.veryLightBlue },
});
