import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { CrossButton } from '@/components/buttons/CrossButton';
import { grayBackgroundStatusBarScreen } from '@/components/display/statusBarScreens';
import { BOTTOM_SHEET, FEES } from '@/foundation/constants/stepKeys';
import { useFreshFees } from '@/screens/OrderSteps/Fees/useFreshFees';
import { PropertyInfo } from '@/screens/OrderSteps/Property/PropertyInfo';
import { FormSheet } from '@/screens/shared/FormSheet';
import { StepPage } from '@/screens/shared/StepPage';
import { stepStyles } from '@/screens/shared/stepStyles';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { NewInspectionFee } from './Fees/NewInspectionFee';
import { boxesOf, canSubmit } from './formRules';
import { NewInspectionPackagesAndServices } from './NewInspectionPackagesAndServices';
import { NewInspectionPropertyAddress } from './NewInspectionPropertyAddress';
import { NewInspectionAgentInfo, NewInspectionClientInfo } from './People/peopleSections';
import { FeeRows, LabelValueRow, SectionBox } from './SectionBox';
import { NewInspectionBookingDuration } from './Time/NewInspectionBookingDuration';
import { useFormSubmit } from './useFormSubmit';

const editors = {
  PROPERTY_ADDRESS: NewInspectionPropertyAddress,
  PROPERTY_INFO: PropertyInfo,
  CUSTOMER_INFO: NewInspectionClientInfo,
  AGENT_INFO: NewInspectionAgentInfo,
  PACKAGES_AND_SERVICES: NewInspectionPackagesAndServices,
  APPOINTMENT_DATE_TIME: NewInspectionBookingDuration,
  FEES: NewInspectionFee,
};
type Section = keyof typeof editors;

/** The single page on which an inspection is booked or edited. */
export function NewInspection() {
  const { isEdit, order, people, error, submit, cancel } = useFormSubmit();
  const top = use(SafeAreaInsetsContext)?.top ?? 0;
  const denied = useDenyFeeVisibility();
  const showsFees = !isEdit || (denied !== undefined && denied !== 1);
  const fees = order.FEES.orderFees;

  // The section stays while its sheet closes.
  const [{ section, isOpen }, setSheet] = useState({ section: FEES as Section, isOpen: false });
  const areFeesLoading = useFreshFees(isOpen);
  const open = (wanted: Section) => setSheet({ section: wanted, isOpen: true });
  const close = () => setSheet({ section, isOpen: false });
  const Editor = editors[section];

  return grayBackgroundStatusBarScreen(
    <View style={[styles.page, { paddingTop: top }]}>
      <View style={styles.head}>
        <CrossButton onPress={cancel} />
      </View>
      <StepPage
        title="Order Summary"
        background={siteColors.lightGreyF7}
        error={error}
        label={isEdit ? 'SAVE UPDATES' : 'Schedule Order'}
        canFinish={canSubmit(order, people) && !areFeesLoading}
        onFinish={submit}
      >
        <View style={stepStyles.cards}>
          {boxesOf(order, people).map(({ section: opens, title, isEmpty, rows }) => (
            <SectionBox key={opens} title={title} isEmpty={isEmpty} onPress={() => open(opens)}>
              {rows.map(([label, value], index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: labels repeat, and rows have no state
                <LabelValueRow key={index} label={label} value={value} />
              ))}
            </SectionBox>
          ))}
          {showsFees && (
            <SectionBox title="Fees" isEmpty={!fees} onPress={() => open(FEES)}>
              {fees ? <FeeRows fees={fees} /> : <LabelValueRow />}
            </SectionBox>
          )}
        </View>
      </StepPage>
      <FormSheet name="Edit order" isOpen={isOpen} onClose={close} head={null}>
        <Editor calledFrom={BOTTOM_SHEET} callbackFunction={close} />
      </FormSheet>
    </View>,
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.lightGreyF7 },
  head: { alignItems: 'flex-end', paddingTop: 12, paddingHorizontal: 16 },
});
