import { type ComponentType, use } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { AncillaryServicesSvg, CalendarSvg, HomeSvg } from '@/components/icons/appointmentIcons';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SUB_TITLE, TITLE } from '@/foundation/constants/componentTypes';
import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import { useCanUserCreateInspections } from '@/navigation/privilegeHooks';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../shared/stepStyles';
import { useAppointmentOptions } from './useAppointmentOptions';

const inspection = {
  icon: HomeSvg,
  color: siteColors.veryLightBlue,
  description: 'Residential & Commercial',
};

/** The first screen of a booking: what is to be booked. */
export function AppointmentOptions() {
  const { isOnline } = use(GlobalContext);
  const canCreateInspections = useCanUserCreateInspections();
  const options = useAppointmentOptions();
  useNoWayBack('stack');
  return (
    <ScrollView style={stepStyles.page} contentContainerStyle={stepStyles.content}>
      <QavText role="heading" type={TITLE}>
        Inspection, Ancillary Service and Other Event
      </QavText>
      {canCreateInspections && (
        <>
          <OptionCard {...inspection} title="Inspection" onPress={options.openWizard} />
          <OptionCard {...inspection} title="New Inspection" onPress={options.openForm} />
        </>
      )}
      {isOnline && (
        <>
          <OptionCard
            icon={AncillaryServicesSvg}
            color={siteColors.green100}
            title="Ancillary Service"
            description="Radon, Sewer Scope, Termite, Consultation, Other"
            onPress={options.openAncillaryService}
          />
          <OptionCard
            icon={CalendarSvg}
            color={siteColors.lighterYellow}
            title="Other Event"
            description="Meeting, etc"
            onPress={options.openOtherEvent}
          />
        </>
      )}
    </ScrollView>
  );
}

interface OptionCardProps {
  icon: ComponentType;
  color: string;
  title: string;
  description: string;
  onPress: () => void;
}

const OptionCard = ({ icon: Drawing, color, title, description, onPress }: OptionCardProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    <View style={[styles.badge, { backgroundColor: color }]}>
      <Drawing />
    </View>
    <View style={styles.texts}>
      <QavText type={SUB_TITLE} selectable={false}>
        {title}
      </QavText>
      <QavText type={BODY_REGULAR} selectable={false}>
        {description}
      </QavText>
    </View>
    <Icon name="MaterialIcons/arrow-forward" color={siteColors.darkGrey} />
  </Pressable>
);

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 9,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  badge: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 24 },
  texts: { flex: 1 },
});
