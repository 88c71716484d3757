import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import { useArrivedMessage } from '@/navigation/useArrivedMessage';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';

interface EventPageProps {
  /** The edit whose outcome the page shows. */
  reference?: 'editRadon' | 'editEvent';
  /** Empty until the event is loaded. */
  children: ReactNode;
}

/** The page around the details of an event. The device's back button is off: only the header's arrow leads back. */
export function EventPage({ reference, children }: EventPageProps) {
  useNoWayBack();
  const [message, forget] = useArrivedMessage(reference ? [reference] : []);
  return (
    <SafeAreaView edges={['bottom']} style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>{children}</ScrollView>
      <MessageSuccessFail
        visibleModal={message !== undefined}
        onClickCloseButton={forget}
        messageTypeSuccess={message?.success}
        message={message?.message}
      />
    </SafeAreaView>
  );
}

interface EventKindProps {
  icon: IconName;
  color: string;
  background: string;
  text: string;
}

/** The kind of an appointment, beside its icon. */
export const EventKind = ({ icon, color, background, text }: EventKindProps) => (
  <View style={styles.kind}>
    <View style={[styles.badge, { backgroundColor: background }]}>
      <Icon name={icon} size={16} color={color} />
    </View>
    <QavText type={BODY_REGULAR} style={styles.kindText}>
      {text}
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', paddingBottom: 40 },
  kind: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  badge: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  kindText: { color: siteColors.darkGrey, textTransform: 'capitalize' },
});
