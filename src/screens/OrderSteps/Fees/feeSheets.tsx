import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { discountText } from '@/components/display/feeTableRows';
import { TextField } from '@/components/inputs/TextField';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { LABEL_REGULAR_ITALIC, LINK, SOLID } from '@/foundation/constants/componentTypes';
import { removeCoupon, removeFee, setFee } from '@/orders/fees/feeList';
import { type AppliedCoupon, type FeeSummaryItem, getPrice } from '@/orders/fees/priceHelpers';
import { notices } from '@/platform/notices';
import { FeeSheetPage, SheetButton } from './FeeSheetPage';
import type { FeeEditorProps } from './useFeeEditor';

/** The one sheet that is open over the fee list. */
export type FeeSheet = { isAdding: true } | { feeId: string } | AppliedCoupon;

interface FeeSheetsProps {
  sheet: FeeSheet | undefined;
  setSheet: (sheet: FeeSheet | undefined) => void;
  fees: FeeSummaryItem[];
  setFees: (fees: FeeSummaryItem[]) => void;
  currencyLabel: string;
  renderEditor: (props: FeeEditorProps) => ReactNode;
}

/** Chooses an additional fee, edits a fee or removes a coupon. One modal, so that iOS can go from one to the next. */
export function FeeSheets({ sheet, setSheet, fees, setFees, currencyLabel, renderEditor }: FeeSheetsProps) {
  if (!sheet) return null;
  const close = () => setSheet(undefined);
  const change = (changed: FeeSummaryItem[]) => {
    setFees(changed);
    close();
  };
  const fee = 'feeId' in sheet && fees.find(({ id }) => id === sheet.feeId);
  return (
    <SlideUpModal
      aria-label={'coupon' in sheet ? 'Coupon' : 'Fee'}
      visible
      panEnable={false}
      onDismiss={close}
    >
      {'isAdding' in sheet && (
        <AdditionalFees fees={fees} onChoose={(feeId) => setSheet({ feeId })} onClose={close} />
      )}
      {fee &&
        renderEditor({
          fee,
          onSubmit: (...entered) => change(setFee(fees, fee.id, ...entered)),
          onRemove: () => change(removeFee(fees, fee.id)),
          onCancel: close,
        })}
      {'coupon' in sheet && (
        <DeleteCoupon
          {...sheet}
          currencyLabel={currencyLabel}
          onRemove={() => change(removeCoupon(fees, sheet.fee.id, sheet.coupon.id))}
          onClose={close}
        />
      )}
    </SlideUpModal>
  );
}

interface AdditionalFeesProps {
  fees: FeeSummaryItem[];
  onChoose: (id: string) => void;
  onClose: () => void;
}

function AdditionalFees({ fees, onChoose, onClose }: AdditionalFeesProps) {
  const [chosen, setChosen] = useState<string>();
  return (
    <FeeSheetPage
      title="Add Additional Fee"
      onClose={onClose}
      footer={
        <SheetButton
          type={SOLID}
          text="ADD AMOUNT"
          disabled={!chosen}
          onPress={() => chosen && onChoose(chosen)}
        />
      }
    >
      <QavText type={LABEL_REGULAR_ITALIC} style={styles.centred}>
        Available fees based on your settings
      </QavText>
      <TitleCardList
        label="Additional fee"
        items={fees.filter((fee) => getPrice(fee) === 0).map(({ id, name }) => ({ id, title: name ?? '' }))}
        selectedTypeId={chosen}
        onPress={setChosen}
      />
    </FeeSheetPage>
  );
}

interface DeleteCouponProps extends AppliedCoupon {
  currencyLabel: string;
  onRemove: () => void;
  onClose: () => void;
}

function DeleteCoupon({ coupon, discount, currencyLabel, onRemove, onClose }: DeleteCouponProps) {
  const ask = () =>
    notices.alert('Remove Coupon?', 'Are you sure you want to remove this coupon from your order?', [
      { text: 'Remove Coupon', onPress: onRemove },
      { text: 'Cancel', style: 'destructive' },
    ]);
  return (
    <FeeSheetPage
      title={coupon.name ?? ''}
      onClose={onClose}
      footer={<SheetButton type={LINK} text="REMOVE COUPON" onPress={ask} />}
    >
      <TextField
        label={`Price (${currencyLabel})`}
        defaultValue={discountText(discount, currencyLabel)}
        disabled
        onChange={() => {}}
      />
    </FeeSheetPage>
  );
}

const styles = StyleSheet.create({ centred: { textAlign: 'center' } });
