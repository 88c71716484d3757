import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { Icon } from '@/components/icons/Icon';
import { CheckBox } from '@/components/inputs/CheckBox';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { appointmentFilterMyCompanyStatusOptions } from '@/figures/ownerStats';
import { ORDER_DETAILS_CARD_VALUE, OUTLINE, SUB_BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { ALL_KINDS } from './useAppointments';

interface AppointmentFilterProps {
  /** Missing until the sheet was applied. */
  applied?: readonly string[];
  onApply: (kinds: readonly string[]) => void;
}

/** The Filter button with its sheet. */
export function AppointmentFilter({ applied, onApply }: AppointmentFilterProps) {
  const [isOpen, setOpen] = useState(false);
  const [ticked, setTicked] = useState(ALL_KINDS);
  const tick = (kind: string, isOn: boolean) =>
    setTicked(ALL_KINDS.filter((other) => (other === kind ? isOn : ticked.includes(other))));
  return (
    <>
      <Pressable
        role="button"
        aria-label={applied ? 'Filter, applied' : 'Filter'}
        onPress={() => {
          setTicked(applied ?? ALL_KINDS);
          setOpen(true);
        }}
        style={[styles.button, applied && styles.applied]}
      >
        <Icon
          name="MaterialIcons/filter-list"
          color={applied ? siteColors.darkBlue : siteColors.mediumGrey}
        />
        <QavText
          type={SUB_BODY_REGULAR}
          selectable={false}
          style={{ color: applied ? siteColors.darkBlue : siteColors.black }}
        >
          Filter
        </QavText>
      </Pressable>
      <Sheet title="Filter" isOpen={isOpen} onClose={() => setOpen(false)} share={0.5} fits="atLeast">
        <View style={styles.options}>
          {appointmentFilterMyCompanyStatusOptions.map(({ label, value }) => (
            <CheckBox
              key={value}
              label={label}
              isChecked={ticked.includes(value)}
              onChange={(isOn) => tick(value, isOn)}
            >
              <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false}>
                {label}
              </QavText>
            </CheckBox>
          ))}
        </View>
        <View style={styles.footer}>
          <View style={styles.third}>
            <WideButton type={OUTLINE} text="RESET" onPress={() => setTicked(ALL_KINDS)} />
          </View>
          <View style={styles.twoThirds}>
            <WideButton
              text="APPLY FILTERS"
              onPress={() => {
                setOpen(false);
                onApply(ticked);
              }}
            />
          </View>
        </View>
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', width: 52, height: 52, borderRadius: 8 },
  applied: { backgroundColor: siteColors.veryLightBlue },
  options: { flexGrow: 1 },
  footer: {
    flexDirection: 'row',
    gap: 12,
    paddingTop: 16,
    borderTopWidth: 1,
    borderColor: siteColors.borderGreyE9,
  },
  third: { flex: 1 },
  twoThirds: { flex: 2 },
});
