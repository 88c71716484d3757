import { FlashList } from '@shopify/flash-list';
import { Pressable, StyleSheet, View } from 'react-native';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { NothingFound } from '@/components/display/NothingFound';
import { QAVChip } from '@/components/display/QAVChip';
import { useFetched } from '@/components/hooks/useFetched';
import { useNow } from '@/components/hooks/useNow';
import { GreyLabel } from '@/components/text/GreyLabel';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, BODY_SEMI_BOLD, LABEL_BODY } from '@/foundation/constants/componentTypes';
import { fetchInspectionDetailsOffline } from '@/orders/details/offlineOrderDetails';
import {
  actionOfEmail,
  type EmailEvent,
  type EmailStatus,
  emailEventAction,
  getEmailEvents,
  statusOfEmail,
} from '@/orders/documents/emailEvents';
import { siteColors } from '@/styles/appColors';
import { OrderPage, type OrderPageProps } from './KnownOrder';
import { useOfficeAction } from './useOfficeAction';

/** The office takes a moment to update its list of e-mails after a request. */
const RELOAD_AFTER_MS = 500;

export const EmailEvents = () => <OrderPage page={Queue} />;

function Queue({ order }: OrderPageProps) {
  const { answer: events, hasFailed, retry: reload } = useFetched(getEmailEvents, order.orderId);
  const { answer: held } = useFetched(fetchInspectionDetailsOffline, order.id);
  const run = useOfficeAction();
  const act = async ({ Id }: EmailEvent, action: 'Send' | 'Resend') => {
    const { success, unanswered } = await run(`email ${Id}`, 'Email Event', () =>
      emailEventAction(Id, action),
    );
    if (success || unanswered) setTimeout(reload, RELOAD_AFTER_MS);
  };
  return (
    <View style={styles.page}>
      {hasFailed && <LoadFailed onRetry={reload} />}
      {!events && !hasFailed && <BlankComponent />}
      {events && (
        <FlashList
          data={events}
          extraData={held}
          keyExtractor={({ Id }) => String(Id)}
          renderItem={({ item }) => (
            <EmailCard
              event={item}
              clientUUID={held?.clientUUID}
              onAct={(action) => void act(item, action)}
            />
          )}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<NothingFound text="No email events found" />}
        />
      )}
    </View>
  );
}

const Chip = ({ chip, look }: Pick<EmailStatus, 'chip' | 'look'>) => (
  <QAVChip
    text={chip}
    chipStyle={{ backgroundColor: siteColors[`status${look}Background`] }}
    textStyle={{ color: siteColors[`status${look}Text`] }}
  />
);

interface EmailCardProps {
  event: EmailEvent;
  clientUUID?: string;
  onAct: (action: 'Send' | 'Resend') => void;
}

function EmailCard({ event, clientUUID, onAct }: EmailCardProps) {
  const now = useNow();
  const [recipient] = event.recipients ?? [];
  const status = statusOfEmail(event, now);
  const { action, label, isRead, isDue } = actionOfEmail(event, now);
  return (
    <View role="group" aria-label={event.schema?.Name} style={styles.card}>
      <View>
        <QavText type={LABEL_BODY}>To</QavText>
        <View style={styles.row}>
          <QavText type={BODY_SEMI_BOLD}>{recipient?.name}</QavText>
          {clientUUID && recipient?.uuid === clientUUID ? <GreyLabel text="Client" /> : null}
        </View>
        <QavText type={BODY_REGULAR}>{recipient?.email}</QavText>
      </View>
      <View>
        <QavText type={LABEL_BODY}>Email Event</QavText>
        <QavText type={BODY_SEMI_BOLD}>{event.schema?.Name}</QavText>
      </View>
      <View>
        <QavText type={LABEL_BODY}>Status</QavText>
        <View style={styles.statusLine}>
          <View style={[styles.row, styles.status]}>
            {status.before ? <QavText type={BODY_REGULAR}>{status.before}</QavText> : null}
            <Chip {...status} />
            {status.after ? <QavText type={BODY_REGULAR}>{status.after}</QavText> : null}
          </View>
          {isRead && <Chip chip="Read" look="Signed" />}
          <Pressable
            role="button"
            disabled={isDue}
            onPress={() => onAct(action)}
            style={({ pressed }) => [styles.button, (isDue || pressed) && styles.dimmed]}
          >
            <QavText type={BODY_SEMI_BOLD} selectable={false}>
              {label}
            </QavText>
          </Pressable>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.statusUnscheduledBackground },
  list: { paddingHorizontal: 16, paddingBottom: 32 },
  card: { gap: 12, marginBottom: 12, padding: 16, borderRadius: 10, backgroundColor: siteColors.white },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  statusLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  status: { flex: 1 },
  button: {
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 5,
    borderColor: siteColors.mediumGrey,
  },
  dimmed: { opacity: 0.5 },
});
