import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { Icon } from '@/components/icons/Icon';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { REPORT_WRITER_ACCESS } from '@/foundation/constants/settingKeys';
import type { Navigation } from '@/navigation/moves';
import { navigateToAgentScreen, navigateToClientScreen } from '@/navigation/navigationHelpers';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { useAppDispatch, useOfficeSettings } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { OrderStepSheet } from '../OrderSteps/OrderStepSheet';
import { SyncingDialog } from '../WriteReport/SyncingDialog';
import { useWriteReport } from '../WriteReport/useWriteReport';
import { useReschedule } from './useReschedule';

export interface NextInspectionMenuProps {
  inspectionDetail: InspectionDetail;
  /** Called when the menu or something that it has opened begins and ends to lie over the page. */
  onUse?: (isInUse: boolean) => void;
  isOpen: boolean;
  onClose: () => void;
}

/** What can be done with the inspection of a card. */
export function NextInspectionMenu({
  inspectionDetail: order,
  onUse,
  isOpen,
  onClose,
}: NextInspectionMenuProps) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { writeReport, isWaiting } = useWriteReport(1000);
  const { handleReschedule, isRescheduling, sheet } = useReschedule(order);
  const isInUse = isOpen || isRescheduling || isWaiting;
  const tell = useEffectEvent((isUsed: boolean) => onUse?.(isUsed));
  useEffect(() => {
    tell(isInUse);
    return () => tell(false);
  }, [isInUse]);
  const hasReportWriter = useOfficeSettings().some(
    ({ key, value }) => key === REPORT_WRITER_ACCESS && value === 'yes',
  );

  const item = (label: string, icon: IconName, act: () => void) => (
    <Item
      label={label}
      icon={icon}
      onPress={() => {
        onClose();
        act();
      }}
    />
  );
  const contact = (label: string, open: typeof navigateToAgentScreen, uuid: string | undefined) =>
    uuid && item(label, 'MaterialIcons/person-outline', () => void dispatch(open(navigation, uuid)));
  return (
    <>
      <SlideUpModal aria-label="Inspection options" visible={isOpen} onDismiss={onClose}>
        <View style={styles.close}>
          <CrossButton onPress={onClose} />
        </View>
        <View style={styles.items}>
          {hasReportWriter &&
            item('Write Report', 'MaterialIcons/drive-file-rename-outline', () => void writeReport(order))}
          {item('Reschedule Inspection', 'MaterialCommunityIcons/calendar-edit', handleReschedule)}
          {contact('Contact Customer', navigateToClientScreen, order.clientUUID)}
          {contact('Contact Buyer Agent', navigateToAgentScreen, order.buyersAgent?.id)}
          {contact('Contact Seller Agent', navigateToAgentScreen, order.sellersAgent?.id)}
        </View>
      </SlideUpModal>
      <OrderStepSheet {...sheet} />
      <SyncingDialog visible={isWaiting} />
    </>
  );
}

interface ItemProps {
  label: string;
  icon: IconName;
  onPress: () => void;
}

const Item = ({ label, icon, onPress }: ItemProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.item, pressed && styles.pressed]}
  >
    <Icon name={icon} />
    <QavText type={SUB_TITLE_REGULAR} selectable={false}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  close: { alignItems: 'flex-end', paddingHorizontal: 16 },
  items: { paddingBottom: 24 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 16, minHeight: 48, paddingHorizontal: 20 },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
