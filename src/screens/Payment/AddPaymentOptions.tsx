import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { WideButton } from '@/components/buttons/WideButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { useFetched } from '@/components/hooks/useFetched';
import { FormScroll } from '@/components/inputs/FormScroll';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { SpokenText } from '@/components/text/SpokenText';
import { BODY_REGULAR, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { toCents } from '@/foundation/format/cents';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { centsText } from '@/orders/documents/amounts';
import {
  getPaymentDetailsByOrderId,
  PAYMENT_METHODS,
  type PaymentMethod,
  paidTotal,
} from '@/orders/documents/payments';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { KnownOrder } from '../OrderDocuments/KnownOrder';
import { PaymentFields } from './PaymentFields';
import { type PaymentSheet, usePaymentSheet } from './usePaymentSheet';

interface AddPaymentOptionsProps {
  order: InspectionDetail;
  isOpen: boolean;
  onClose: () => void;
  /** `isInView` is false when the order's page has gone while the payment was on its way. */
  onAddPayment: (message: string, isInView: boolean) => void;
}

const methods = Object.entries(PAYMENT_METHODS).map(([id, title]) => ({ id: id as PaymentMethod, title }));

/** The sheet that logs a payment. It needs the order's id as its `key`. */
export function AddPaymentOptions({ order, isOpen, onClose, onAddPayment }: AddPaymentOptionsProps) {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  const sheet = usePaymentSheet(order, isOpen, (message) => onAddPayment(message, isMounted.current));
  const { method } = sheet.input;
  return (
    <Sheet
      title={method ? PAYMENT_METHODS[method] : 'Add Payment'}
      isOpen={isOpen}
      onClose={onClose}
      onCross={() => {
        sheet.clear();
        onClose();
      }}
      share={0.85}
    >
      <KnownOrder order={order}>
        {(orderId) => <Content orderId={orderId} grandTotal={order.grandTotal} sheet={sheet} />}
      </KnownOrder>
    </Sheet>
  );
}

function Content({
  orderId,
  grandTotal,
  sheet,
}: {
  orderId: number;
  grandTotal?: number;
  sheet: PaymentSheet;
}) {
  const currencyLabel = useCurrencyLabel();
  const denied = useDenyFeeVisibility();
  const showsTotal = denied !== undefined && denied !== 1;
  const payments = useFetched(getPaymentDetailsByOrderId, orderId);
  const { input, isLocked, problem } = sheet;
  // A payment was logged, possibly from an earlier sheet: the total is loaded again, or it would still contain that
  // amount.
  const wasLocked = useRef(isLocked);
  useEffect(() => {
    if (wasLocked.current && !isLocked) payments.retry();
    wasLocked.current = isLocked;
  }, [isLocked, payments.retry]);
  const paid = payments.isLoading || payments.hasFailed ? undefined : payments.answer;
  const totalDue = showsTotal && paid ? toCents(grandTotal) - paidTotal(paid) : undefined;
  return (
    <>
      <FormScroll contentContainerStyle={styles.content}>
        {payments.hasFailed && <LoadFailed onRetry={payments.retry} />}
        {showsTotal && !payments.hasFailed && (
          <QavText type={SUB_TITLE_SEMI_BOLD}>
            {totalDue === undefined
              ? ' '
              : `Total Due: ${totalDue < 0 ? '-' : ''}${currencyLabel}${centsText(Math.abs(totalDue))}`}
          </QavText>
        )}
        {input.method ? (
          <PaymentFields sheet={sheet} totalDue={totalDue} />
        ) : (
          !isLocked && (
            <TitleCardList
              label="Payment method"
              items={methods}
              onPress={(method) => sheet.change({ method })}
            />
          )
        )}
        {isLocked && <BlankComponent />}
      </FormScroll>
      {problem !== '' && (
        <SpokenText type={BODY_REGULAR} style={styles.problem}>
          {problem}
        </SpokenText>
      )}
      {input.method && (
        <WideButton text="Log Payment" disabled={isLocked} onPress={() => void sheet.submit(totalDue)} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: 16 },
  problem: { color: siteColors.darkRed, fontWeight: 'bold', textAlign: 'center' },
});
