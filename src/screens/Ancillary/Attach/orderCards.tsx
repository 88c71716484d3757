import { use, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { Collapsible } from '@/components/display/Collapsible';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { BUYER_AGENT, CLIENT, PAC_SERVICE_NAME, SELLER_AGENT } from '@/foundation/constants/appConstants';
import { BODY_BOLD, BODY_REGULAR, LABEL_REGULAR, SOLID } from '@/foundation/constants/componentTypes';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { DATE_IN_A_SENTENCE_FORMAT, NOTES_DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { formatAddress } from '@/foundation/format/formatters';
import { shownPhone } from '@/foundation/format/phones';
import { openMapApp } from '@/foundation/maps';
import type { InspectionDetail, InspectionNote } from '@/orders/details/inspectionDetail';
import type { PacDetail, PayAtClose } from '@/orders/details/pacDetail';
import { ContactNumber, Email } from '@/screens/EventDetails/ContactDetails';
import { acceptsTexts } from '@/screens/InspectionDetails/acceptsTexts';
import { AgreementSheet } from '@/screens/InspectionDetails/OrderSummary';
import { UserActionMenu, type UserType } from '@/screens/InspectionDetails/UserActionMenu';
import { stepStyles } from '@/screens/shared/stepStyles';
import { Fact } from '@/screens/shared/summaryParts';
import { useStateList } from '@/store/selectors';

const shown = (date: string | undefined, format: string) => (date ? dayjs(date).format(format) : '');

export function InspectionDetailsCard({ order }: { order: InspectionDetail }) {
  const { globalDateTimeFormat } = use(GlobalContext);
  const [isSheetOpen, setSheetOpen] = useState(false);
  const { addressLine1, addressLine2, city, zip, stateAbbreviation, latitude, longitude } = order;
  const inspectors = INSPECTOR_FIELDS.flatMap((field, index) => {
    const name = order[`${field}DisplayName`];
    return name ? name + (index === 0 ? ' (Primary)' : '') : [];
  });
  return (
    <>
      <Fact
        title="ADDRESS"
        lines={[formatAddress(addressLine1, addressLine2, city, zip, stateAbbreviation)]}
        contentStyle={styles.address}
        onClickContent={latitude && longitude ? () => openMapApp('', `${latitude},${longitude}`) : undefined}
      />
      <Fact title="INSPECTION DATE" lines={[shown(order.date, globalDateTimeFormat)]} />
      <Fact title="TYPE OF INSPECTION" lines={[order.orderTypeName]} />
      <Fact title="SERVICES" bullet lines={order.orderServices} />
      <Fact title="INSPECTOR(S)" bullet lines={inspectors} />
      {acceptsTexts(order) && (
        <QavButton type={SOLID} buttonStyle={styles.wide} onPress={() => setSheetOpen(true)}>
          SEND INSPECTION AGREEMENT
        </QavButton>
      )}
      <AgreementSheet order={order} isOpen={isSheetOpen} onClose={() => setSheetOpen(false)} />
    </>
  );
}

export function PacDetails({ pacDetail: { pac, closingDate } }: { pacDetail: PacDetail }) {
  const { statusText, titleCompany }: PayAtClose = Array.isArray(pac) ? {} : pac;
  const { name, addressLine1, addressLine2, city, postalCode, stateId, contact, phoneNumber, email } =
    titleCompany ?? {};
  const state = useStateList()?.find(({ intId }) => stateId && Number(intId) === Number(stateId));
  return (
    <Collapsible title={PAC_SERVICE_NAME} collapsed>
      <Fact title="STATUS" lines={[statusText]} />
      <Fact title="CLOSING DATE" lines={[shown(closingDate, DATE_IN_A_SENTENCE_FORMAT)]} />
      <Fact title="TITLE COMPANY OR CLOSING ENTITY" lines={[name]} />
      <Fact
        title="TITLE COMPANY OR CLOSING ENTITY ADDRESS"
        lines={[formatAddress(addressLine1, addressLine2, city, postalCode, state?.name)]}
      />
      <Fact title="OFFICER NAME" lines={[contact]} />
      <View>
        {phoneNumber ? <ContactNumber prefix="CELL" contactNumber={shownPhone(phoneNumber)} /> : null}
        {email ? <Email email={email} /> : null}
      </View>
    </Collapsible>
  );
}

export const Notes = ({ notes }: { notes: readonly InspectionNote[] }) => (
  <Collapsible title={`Notes (${notes.length} Total)`} collapsed>
    {notes.map(({ id, intId, date, userDisplayName, text }) => (
      <View key={intId ?? id}>
        <QavText type={LABEL_REGULAR}>{shown(date, NOTES_DATETIME_FORMAT).toUpperCase()}</QavText>
        <QavText type={BODY_BOLD}>{userDisplayName}</QavText>
        <QavText type={BODY_REGULAR} checkHTML>
          {text}
        </QavText>
      </View>
    ))}
  </Collapsible>
);

const PEOPLE = [
  { type: CLIENT, title: 'Customer', field: 'client' },
  { type: BUYER_AGENT, title: "Buyer's Agent", field: 'buyersAgent' },
  { type: SELLER_AGENT, title: "Seller's Agent", field: 'sellersAgent' },
] as const;

const LINES = [
  'display',
  'email',
  'workPhone',
  'homePhone',
  'mobilePhone',
  'mobilePhone2',
  'mobilePhone3',
] as const;

export function ClientAndAgentDetails({ order, onView }: { order: InspectionDetail; onView: () => void }) {
  const [chosen, setChosen] = useState<UserType>();
  return (
    <>
      {PEOPLE.filter(({ type, field }) => type === CLIENT || order[field]?.id).map(
        ({ type, title, field }) => (
          <Pressable
            key={type}
            role="button"
            onPress={() => setChosen(type)}
            style={[stepStyles.card, styles.person]}
          >
            <QavText type={BODY_BOLD} selectable={false}>
              {title}
            </QavText>
            {LINES.filter((line) => order[field]?.[line]).map((line) => (
              <QavText key={line} type={BODY_REGULAR} selectable={false}>
                {order[field]?.[line]}
              </QavText>
            ))}
          </Pressable>
        ),
      )}
      <UserActionMenu
        inspectionDetail={order}
        userType={chosen}
        handleActionCloseClick={() => setChosen(undefined)}
        onView={onView}
      />
    </>
  );
}

const styles = StyleSheet.create({
  address: { textDecorationLine: 'underline' },
  wide: { width: '100%' },
  person: { flexDirection: 'column', alignItems: 'stretch', gap: 2 },
});
