import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { SpokenText } from '@/components/text/SpokenText';
import { BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { type PersonForm, personForms } from '@/people/personForms';
import { BODY_KEYS, bodyOf, type ContactFormResult, type PersonData } from '@/people/personValues';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { siteColors } from '@/styles/appColors';
import { type FormState, useEntry, useFormState } from './formState';
import { PersonFields } from './PersonFields';

export interface OrderFormProps {
  /** `changed` names the fields that differ from what the form opened with. */
  onSaveClick: (result: ContactFormResult, changed: (keyof ContactFormResult)[]) => void;
  /** For a stored person whose notes could not be loaded. */
  hidesNotes?: boolean;
}

/** An order request has no fields for them, so offline they can't be queued with the order, as a client's are. */
const AGENT_DETAILS_OFFLINE =
  "An agent's address and notes need a connection. You can add them under People when you are online.";

/** A person of an order. It sends nothing: "Done" hands the entries to its owner. */
function OrderForm({
  form,
  record,
  onSaveClick,
  hidesNotes,
}: OrderFormProps & { form: PersonForm; record?: PersonData }) {
  const state = useFormState(form, record);
  const [error, setError] = useState<string>();
  const isOfflineAgent = use(GlobalContext).isOnline === false && form === personForms.orderAgent;
  const onSave = () => {
    const fault = state.fault();
    if (fault) return setError(fault);
    const result = bodyOf('contact', state.toSend(), state.record?.id);
    onSaveClick(
      result,
      BODY_KEYS.contact.filter((key) => result[key] !== state.start[key]),
    );
  };
  return (
    <View style={styles.fill}>
      <ChangeWatch state={state} />
      <PersonFields
        state={state}
        hidesNotes={hidesNotes}
        detailsNotice={isOfflineAgent ? AGENT_DETAILS_OFFLINE : undefined}
      />
      <View style={styles.footer}>
        {error && (
          <SpokenText type={BODY_SEMI_BOLD} style={styles.error}>
            {error}
          </SpokenText>
        )}
        <WideButton text="Done" onPress={onSave} />
      </View>
    </View>
  );
}

/** Draws nothing, so that the first change doesn't draw all fields again. */
function ChangeWatch({ state }: { state: FormState }) {
  useSheetInput(useEntry(state, 'isChanged'));
  return null;
}

export const BuyerAgentForm = ({
  buyerAgentData,
  ...rest
}: OrderFormProps & { buyerAgentData?: PersonData }) => (
  <OrderForm {...rest} form={personForms.orderAgent} record={buyerAgentData} />
);

export const SellerAgentForm = ({
  sellerAgentData,
  ...rest
}: OrderFormProps & { sellerAgentData?: PersonData }) => (
  <OrderForm {...rest} form={personForms.orderAgent} record={sellerAgentData} />
);

export const ClientForm = ({ clientData, ...rest }: OrderFormProps & { clientData?: PersonData }) => (
  <OrderForm {...rest} form={personForms.orderClient} record={clientData} />
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  footer: { gap: 12, paddingVertical: 12, paddingHorizontal: 16 },
  error: {
    padding: 8,
    borderRadius: 5,
    textAlign: 'center',
    color: siteColors.darkRed,
    backgroundColor: siteColors.lighterRed,
  },
});
