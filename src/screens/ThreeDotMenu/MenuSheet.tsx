import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';
import { sheetCorners } from '@/styles/sheetCorners';
import type { MenuAction, VisibleItem } from './menuItems';

interface MenuSheetProps {
  isOpen: boolean;
  items: readonly VisibleItem[];
  onChoose: (action: MenuAction) => void;
  onClose: () => void;
}

/** The menu of an appointment, as high as its items. */
export function MenuSheet({ isOpen, items, onChoose, onClose }: MenuSheetProps) {
  const { height } = useWindowDimensions();
  return (
    <SlideUpModal
      aria-label="More actions"
      visible={isOpen}
      onDismiss={onClose}
      panEnable={false}
      backgroundCSS={sheetCorners}
    >
      <View style={styles.head}>
        <CrossButton onPress={onClose} />
      </View>
      <ScrollView style={{ maxHeight: height * 0.8 }} contentContainerStyle={styles.items}>
        {items.map(({ action, label, icon }) =>
          icon ? (
            <Pressable
              key={action}
              role="button"
              onPress={() => onChoose(action)}
              style={({ pressed }) => [styles.item, pressed && styles.pressed]}
            >
              <View style={styles.icon}>
                <SvgIcon xml={svgIcons[icon]} width={20} height={20} />
              </View>
              <QavText type={BODY_REGULAR} selectable={false} style={styles.label}>
                {label}
              </QavText>
            </Pressable>
          ) : (
            <QavText key={action} type={LABEL_REGULAR_ITALIC} style={styles.note}>
              {label}
            </QavText>
          ),
        )}
      </ScrollView>
    </SlideUpModal>
  );
}

const styles = StyleSheet.create({
  items: { paddingBottom: 16 },
  head: { alignItems: 'flex-end', paddingHorizontal: 16, paddingBottom: 4 },
  item: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 20 },
  pressed: { backgroundColor: siteColors.lighterBlue },
  icon: { width: 24, alignItems: 'center' },
  label: { flex: 1, fontSize: 16 },
  note: { paddingVertical: 12, paddingHorizontal: 20 },
});
