import { useNavigation } from '@react-navigation/native';
import { type ComponentType, use, useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { AncillaryServicesSvg, CalendarSvg, HomeSvg } from '@/components/icons/appointmentIcons';
import { QavText } from '@/components/text/QavText';
import { TITLE_SEMI_BOLD16 } from '@/foundation/constants/componentTypes';
import * as routes from '@/foundation/constants/routeNames';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { moveTo, type Navigation } from '@/navigation/moves';
import { useCanUserCreateInspections } from '@/navigation/privilegeHooks';
import { startAncillaryService, startNewOrder, startOtherEvent } from '@/navigation/startNewOrder';
import { isHandOverWaiting } from '@/store/orders/handOver';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';

interface CreateOptionsProps {
  /** Closes the sheet that holds them. */
  onCloseBs: () => void;
}

/** The kinds of appointments that the user can create now. Each flow starts with an empty draft. */
export function CreateOptions({ onCloseBs }: CreateOptionsProps) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const canCreateInspections = useCanUserCreateInspections();
  const { isOnline } = use(GlobalContext);

  const open = (route: string) => {
    onCloseBs();
    moveTo(navigation, route);
  };
  const openInspection = () => {
    onCloseBs();
    void dispatch(startNewOrder(navigation, routes.NEW_INSPECTION));
  };
  const openAncillaryServices = () => {
    onCloseBs();
    dispatch(startAncillaryService(navigation, routes.NEW_ANCILLARY_SERVICES));
  };
  const openOtherEvent = () => {
    onCloseBs();
    dispatch(startOtherEvent(navigation, routes.NEW_OTHER_SERVICES));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the sheet opens
  useEffect(() => {
    dispatch(discardDrafts(routes.CREATE_ORDER));
    // another page has stored a client or agent for a new order, which NEW_APPOINTMENT takes over
    void isHandOverWaiting().then((isWaiting) => isWaiting && open(routes.NEW_APPOINTMENT));
  }, []);

  return (
    <View style={styles.options}>
      <View style={styles.close}>
        <CrossButton onPress={onCloseBs} />
      </View>
      {canCreateInspections && (
        <Option label="Inspection" icon={HomeSvg} color={siteColors.veryLightBlue} onPress={openInspection} />
      )}
      <Option
        label="Ancillary Services"
        icon={AncillaryServicesSvg}
        color={siteColors.green100}
        onPress={openAncillaryServices}
      />
      {isOnline === true && (
        <Option
          label="Other Event"
          icon={CalendarSvg}
          color={siteColors.lighterYellow}
          onPress={openOtherEvent}
        />
      )}
    </View>
  );
}

interface OptionProps {
  label: string;
  icon: ComponentType;
  color: string;
  onPress: () => void;
}

const Option = ({ label, icon: Drawing, color, onPress }: OptionProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.option, pressed && styles.pressed]}
  >
    <View style={[styles.square, { backgroundColor: color }]}>
      <Drawing />
    </View>
    <QavText type={TITLE_SEMI_BOLD16} selectable={false}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  options: { gap: 8 },
  close: { alignItems: 'flex-end', paddingBottom: 8 },
  option: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 8, borderRadius: 8 },
  pressed: { backgroundColor: siteColors.lighterBlue },
  square: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
});
