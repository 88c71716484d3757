import { useDeferredValue, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { RadonAppointment } from '@/calendar/radon/orderRadon';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { RevampTitleAndContent } from '@/components/text/RevampTitleAndContent';
import {
  BUYER_AGENT,
  CLIENT,
  GATE_CODE_CONTROL,
  OCCUPIED_CONTROL,
  SELLER_AGENT,
} from '@/foundation/constants/appConstants';
import {
  APPOINTMENT_DATE_TIME,
  PACKAGES_AND_SERVICES,
  PROPERTY_ADDRESS,
} from '@/foundation/constants/stepKeys';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import type { InspectionDetail, InspectionNote } from '@/orders/details/inspectionDetail';
import { nameOf } from '@/people/personValues';
import type { OrderControl } from '@/store/records';
import { useLoggedInUser } from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { Appointment } from './Appointment';
import { acceptsTexts } from './acceptsTexts';
import { Card, Heading } from './Card';
import { FeesPanel } from './FeesPanel';
import { AccessBoxes, InfoRow } from './infoRows';
import { inspectorRows } from './inspectorRows';
import { Notes, noteLine } from './Notes/Notes';
import { OrderSummary } from './OrderSummary';
import { PropertyDetails } from './Property/PropertyDetails';
import { controlValue } from './Property/propertyLines';
import { QuickActions } from './QuickActions';
import type { UserType } from './UserActionMenu';
import type { OrderActions } from './useOrderActions';

export type OpenedSheet = 'note' | 'photo' | 'payment';

interface OrderSectionsProps {
  order: InspectionDetail;
  controls: readonly OrderControl[];
  radon: readonly RadonAppointment[];
  actions: OrderActions;
  openSheet: (sheet: OpenedSheet) => void;
  openPerson: (person: UserType) => void;
  editNote: (note: InspectionNote) => void;
  scrollTo: (y: number) => void;
}

/** The scrolling part of an order's page, top down. */
export function OrderSections(props: OrderSectionsProps) {
  const { order, controls, radon, actions, editNote, scrollTo } = props;
  const { onBoxClick } = actions;
  // what lies below the fold is drawn after the first frame
  const isWhole = useDeferredValue(true, false);
  const notesAt = useRef(0);
  const [firstNote] = order.notes;
  return (
    <>
      <OrderSummary inspectionDetail={order} onPress={() => onBoxClick(PROPERTY_ADDRESS)} />
      <People {...props} />
      <AccessBoxes
        occupied={controlValue(controls, OCCUPIED_CONTROL)}
        gateCode={controlValue(controls, GATE_CODE_CONTROL)}
      />
      {firstNote && (
        <InfoRow
          label={`Notes (${order.notes.length})`}
          value={noteLine(firstNote)}
          isShort
          onPress={() => scrollTo(notesAt.current)}
        />
      )}
      <SectionHeading title="Appointments" />
      <Appointment
        inspectionDetail={order}
        radonDetail={radon}
        onInspectionClick={() => onBoxClick(APPOINTMENT_DATE_TIME)}
        goToRadon={actions.goToRadon}
      />
      {isWhole && <LowerSections {...props} />}
      <View
        onLayout={({ nativeEvent }) => {
          notesAt.current = nativeEvent.layout.y;
        }}
      >
        {isWhole && <Notes notes={order.notes} setNote={editNote} />}
      </View>
    </>
  );
}

function LowerSections(props: OrderSectionsProps) {
  const { order, controls } = props;
  const { onBoxClick } = props.actions;
  const countryCurrencyLabel = useCurrencyLabel();
  const denied = useDenyFeeVisibility();
  return (
    <>
      <SectionHeading title="Quick Actions" />
      <Actions {...props} />
      <View style={styles.divider} />
      <PropertyDetails inspectionDetail={order} controls={controls} onBoxClick={onBoxClick} />
      <View style={styles.divider} />
      <Card title="Packages & Services" onPress={() => onBoxClick(PACKAGES_AND_SERVICES)}>
        {order.orderPackages.map(({ id, package: chosen }) => (
          <RevampTitleAndContent key={id} title="Package" content={chosen?.name || NOT_APPLICABLE_STRING} />
        ))}
        {order.orderServicesWithId.map(({ id, name }) => (
          <RevampTitleAndContent key={id} title="Service" content={name || NOT_APPLICABLE_STRING} />
        ))}
      </Card>
      {denied !== undefined && denied !== 1 && (
        <>
          <View style={styles.divider} />
          <FeesPanel
            inspectionDetail={order}
            countryCurrencyLabel={countryCurrencyLabel}
            onBoxClick={onBoxClick}
          />
        </>
      )}
    </>
  );
}

const SectionHeading = ({ title }: { title: string }) => (
  <View style={styles.heading}>
    <Heading>{title}</Heading>
  </View>
);

function People({ order, openPerson }: OrderSectionsProps) {
  const { intId } = useLoggedInUser();
  const { client, buyersAgent, sellersAgent } = order;
  return (
    <>
      {inspectorRows(order, intId).map(({ label, name }) => (
        <InfoRow key={label + name} label={label} value={name} />
      ))}
      {client && <InfoRow label="Client" value={nameOf(client)} onPress={() => openPerson(CLIENT)} />}
      {buyersAgent?.first && (
        <InfoRow label="Buyer's Agent" value={nameOf(buyersAgent)} onPress={() => openPerson(BUYER_AGENT)} />
      )}
      {sellersAgent?.first && (
        <InfoRow
          label="Seller's Agent"
          value={nameOf(sellersAgent)}
          onPress={() => openPerson(SELLER_AGENT)}
        />
      )}
    </>
  );
}

const Actions = ({ order, actions, openSheet }: OrderSectionsProps) => (
  <QuickActions
    actions={[
      { label: 'Add Note', icon: 'addNoteSVG', onPress: () => openSheet('note') },
      { label: 'Sign Agreement', icon: 'signAgreementSVG', onPress: actions.handleSignAgreement },
      { label: 'View and Upload Reports', icon: 'uploadReportSVG', onPress: actions.openReports },
      { label: 'View Email Events', icon: 'emailEventSVG', onPress: actions.openEmailEvents },
      { label: 'Send Email', icon: 'sendEmail', onPress: actions.openEmailTemplates },
      { label: 'Add Property Photo', icon: 'cameraDarkGrey', onPress: () => openSheet('photo') },
      {
        label: 'Unschedule Order',
        icon: 'unscheduleSVG',
        onPress: actions.unschedule,
        isShown: Boolean(order.scheduledDate),
      },
      {
        label: 'Send Payment Request',
        icon: 'dollarBlack',
        onPress: () => openSheet('payment'),
        isShown: acceptsTexts(order),
      },
    ]}
  />
);

const styles = StyleSheet.create({
  heading: { marginTop: 24, marginBottom: 10, marginHorizontal: 16 },
  divider: { height: 1, marginTop: 16, marginHorizontal: 16, backgroundColor: siteColors.lighterGrey },
});
