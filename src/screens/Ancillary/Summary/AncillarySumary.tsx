import { useNavigation } from '@react-navigation/native';
import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { visitText } from '@/calendar/radon/radonDraft';
import { TextLink } from '@/components/buttons/TextLink';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import * as sections from '@/foundation/constants/flowSteps';
import * as routes from '@/foundation/constants/routeNames';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { type Navigation, showAlone } from '@/navigation/moves';
import { changedSteps } from '@/orders/drafts/changedSteps';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { FeeBox } from '@/screens/NewAppointment/Summary/summaryBoxes';
import { payAtClose } from '@/screens/NewAppointment/Summary/summarySections';
import { useRadonSave, useRadonStep } from '@/screens/Radon/useRadonStep';
import { StepPage } from '@/screens/shared/StepPage';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { Fact, type FactProps, SectionPicker, Subtitle } from '@/screens/shared/summaryParts';
import { bookAncillaryService, bookRadon } from '@/store/calendar/services/bookService';
import { useAppDispatch, useCreateAncillary, useEquipmentList } from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { ancillaryFacts, radonFacts } from './serviceFacts';
import { useResendReminder } from './useResendReminder';

/** The last step of a new service or of new radon visits, and the first page of a visit's edit. */
export function AncillarySumary() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { globalDateFormat: dateFormat, globalTimeFormat: timeFormat } = use(GlobalContext);
  const { isEdit, isRadon, order, radon, goTo } = useRadonStep();
  const { error, setError, submitEditHandler } = useRadonSave();
  const ancillary = useCreateAncillary();
  const [opened] = useState(() => visitText(radon));
  const areFeesChanged = changedSteps(ancillary.LOADED_ORDER ?? order, order).FEES !== undefined;
  useSheetInput(isEdit && (areFeesChanged || visitText(radon) !== opened));
  const equipment = useEquipmentList() ?? [];
  const denied = useDenyFeeVisibility();
  useResendReminder(isEdit && order.EDIT_SETTINGS?.hasSignature === true);

  const submitHandler = async () => {
    setError('');
    const { success, message } = await dispatch(isRadon ? bookRadon() : bookAncillaryService());
    if (!success) return setError(message);
    showAlone(navigation, routes.CREATE_ANCILLARY_SERVICE_CONFIRMATION);
    dispatch(discardDrafts(routes.CREATE_ANCILLARY));
  };

  const { service } = ancillary.ANCILLARY_SERVICE;
  const ofEdit = radon.EDIT_SETTINGS?.isPickup
    ? sections.EDIT_RADON_PICKUP_SCREEN_ARRAY
    : sections.EDIT_RADON_DROPOFF_SCREEN_ARRAY;
  return (
    <StepPage
      title="Service Details"
      error={error}
      label={isRadon ? 'SAVE UPDATES' : 'CREATE ANCILLARY'}
      buttonStyle={styles.button}
      onFinish={() => void (isEdit ? submitEditHandler() : submitHandler())}
    >
      {isRadon ? (
        <SectionPicker
          subtitle="Appointment details"
          link="Edit appointment details"
          sections={isEdit ? ofEdit : sections.CREATE_RADON_SCREEN_ARRAY}
        />
      ) : (
        <SectionPicker
          subtitle="Ancillary details"
          link="Edit details"
          sections={sections.EDIT_ANCILLARY_SCREEN_ARRAY}
        />
      )}
      <Facts
        facts={
          isRadon
            ? radonFacts({ service, radon, equipment, dateFormat, timeFormat })
            : ancillaryFacts(ancillary)
        }
      />
      <PayAtClose order={order} dateFormat={dateFormat} />
      {denied !== undefined && denied !== 1 && (
        <>
          <View style={styles.feesHead}>
            <Subtitle text="Fees" />
            {isRadon && (
              <TextLink text="Edit fees" onPress={() => goTo(isEdit ? routes.EDIT_FEE : routes.CREATE_FEE)} />
            )}
          </View>
          <FeeBox title="FEES" fees={order.FEES.orderFees ?? []} />
        </>
      )}
    </StepPage>
  );
}

const Facts = ({ facts }: { facts: FactProps[] }) => facts.map((fact) => <Fact key={fact.title} {...fact} />);

function PayAtClose(sources: { order: OrderFilledData; dateFormat: string }) {
  const all = payAtClose(sources).flatMap(({ columns }) => columns);
  if (all.length === 0) return null;
  const known = all.filter(({ lines }) => lines[0]);
  return (
    <>
      <Subtitle text="Pay at close" />
      {known.length === 0 && <QavText type={BODY_REGULAR}>Closing information not provided</QavText>}
      <Facts facts={known.map(({ title, lines }) => ({ title: title.toUpperCase(), lines }))} />
    </>
  );
}

const styles = StyleSheet.create({
  button: { backgroundColor: siteColors.qavGreen },
  feesHead: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
