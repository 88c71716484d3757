import { useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { Icon } from '@/components/icons/Icon';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { FieldBox } from './FieldBox';
import { inputStyles } from './inputStyles';

interface SelectItem {
  label: string;
  value: string;
}

interface SelectFieldProps {
  label: string;
  placeholder: string;
  items: readonly SelectItem[];
  value?: string;
  onValueChange: (value: string) => void;
  /** Shown when the value is not among the items. Without it the placeholder is shown. */
  otherText?: string;
  /** Where a list without a chosen item opens. */
  openAt?: string;
}

const ROW_HEIGHT = 48;

/** A field whose value is picked from a list. The list opens over the screen, and over a sheet. */
export function SelectField({
  label,
  placeholder,
  items,
  value,
  onValueChange,
  otherText,
  openAt,
}: SelectFieldProps) {
  const [isOpen, setOpen] = useState(false);
  const chosen = items.find((item) => item.value === value);
  const shown = chosen?.label ?? otherText;
  return (
    <>
      <FieldBox
        buttonLabel={`${label}, ${shown ?? placeholder}`}
        onClick={() => setOpen(true)}
        style={[inputStyles.box, styles.box]}
      >
        <View style={styles.texts}>
          <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
            {`${label} `}
          </QavText>
          <PlainText selectable={false} style={[styles.value, !shown && styles.placeholder]}>
            {shown ?? placeholder}
          </PlainText>
        </View>
        <Icon name="MaterialIcons/arrow-drop-down" color={siteColors.darkGrey} />
      </FieldBox>
      <SelectList
        {...{ label, items, value, onValueChange, openAt, isOpen }}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

interface SelectListProps extends Omit<SelectFieldProps, 'placeholder' | 'otherText'> {
  isOpen: boolean;
  onClose: () => void;
}

/** The list without the field, to be opened by another control. */
export function SelectList({ label, items, value, onValueChange, openAt, isOpen, onClose }: SelectListProps) {
  const chosen = items.find((item) => item.value === value);
  return (
    <SlideUpModal aria-label={label} visible={isOpen} onDismiss={onClose} panEnable={false}>
      <View style={styles.head}>
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          {label}
        </QavText>
        <CrossButton onPress={onClose} />
      </View>
      <Choices
        items={items}
        value={value}
        openAt={items.findIndex((item) => item.value === (chosen?.value ?? openAt))}
        onChoose={(picked) => {
          onClose();
          onValueChange(picked);
        }}
      />
    </SlideUpModal>
  );
}

interface ChoicesProps extends Pick<SelectFieldProps, 'items' | 'value'> {
  openAt: number;
  onChoose: (value: string) => void;
}

function Choices({ items, value, openAt, onChoose }: ChoicesProps) {
  const list = useRef<ScrollViewInstance>(null);
  const { height } = useWindowDimensions();
  // Leaves the row above `openAt` visible, to show that the list can be scrolled up.
  const scrollToStart = () =>
    list.current?.scrollTo({ y: Math.max(openAt - 1, 0) * ROW_HEIGHT, animated: false });
  return (
    <ScrollView
      ref={list}
      role="radiogroup"
      style={{ maxHeight: height * 0.5 }}
      contentContainerStyle={styles.list}
      onContentSizeChange={scrollToStart}
    >
      {items.map((item) => {
        const isChosen = item.value === value;
        return (
          <PressableChoice
            key={item.value}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(item.value)}
            style={({ pressed }) => [styles.row, (isChosen || pressed) && styles.chosen]}
          >
            <PlainText selectable={false} style={styles.value}>
              {item.label}
            </PlainText>
            {isChosen && <Icon name="MaterialIcons/check" size={20} color={siteColors.blue500} />}
          </PressableChoice>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', paddingVertical: 8, paddingHorizontal: 12 },
  texts: { flex: 1 },
  value: { flexShrink: 1, color: siteColors.black, fontSize: 16, lineHeight: 24 },
  placeholder: { color: siteColors.darkGrey },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  list: { paddingBottom: 16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: ROW_HEIGHT,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lightGrey,
  },
  chosen: { backgroundColor: siteColors.veryLightBlue },
});
