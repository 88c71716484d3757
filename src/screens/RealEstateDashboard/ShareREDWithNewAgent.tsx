import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { FooterButton } from '@/components/buttons/FooterButton';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { CustomMaskInputText } from '@/components/inputs/CustomMaskInputText';
import { FormScroll } from '@/components/inputs/FormScroll';
import { applyMask, phoneMask } from '@/components/inputs/mask';
import type { InputHandle } from '@/components/inputs/QavInput';
import { TextField } from '@/components/inputs/TextField';
import { styleProp } from '@/components/inputs/typedText';
import { QavText } from '@/components/text/QavText';
import { displayLoader } from '@/foundation/actions';
import { NO, YES } from '@/foundation/constants/appConstants';
import { BODY_REGULAR, LABEL_REGULAR_ITALIC, SUB_TITLE } from '@/foundation/constants/componentTypes';
import { AGENT_SMS_OPT_OUT_WARNING } from '@/foundation/constants/texts';
import type { Outcome } from '@/orders/outcome';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { sendDashboardLink } from './sendDashboardLink';

const answers = [YES, NO].map((label) => ({ id: label, label, selected: false }));
const empty = { firstName: '', lastName: '', mobileNumber: '', sendSMS: YES as string };

const nameFields = [
  ['firstName', 'First Name'],
  ['lastName', 'Last Name'],
] as const;

/** Texts the link to the dashboard to an agent whom the company does not know yet. */
export function ShareREDWithNewAgent() {
  const dispatch = useAppDispatch();
  const [agent, setAgent] = useState(empty);
  const [outcome, setOutcome] = useState<Outcome>();
  const [isOpen, setOpen] = useState(false);
  const phone = useRef<InputHandle>(null);
  const set = (field: keyof typeof empty) => (value: string) =>
    setAgent((known) => ({ ...known, [field]: value }));

  const { firstName, lastName, mobileNumber, sendSMS } = agent;
  const isComplete = Boolean(firstName && lastName && mobileNumber) && sendSMS === YES;
  const send = async () => {
    dispatch(displayLoader(true));
    const result = await sendDashboardLink(`${firstName} ${lastName}`, agent);
    dispatch(displayLoader(false));
    if (result.success) setAgent(empty);
    setOutcome(result);
    setOpen(true);
  };
  return (
    <View style={styles.page}>
      <FormScroll contentContainerStyle={styles.form}>
        <QavText role="heading" type={SUB_TITLE}>
          Enter New Agent Info
        </QavText>
        <View style={styles.names}>
          {nameFields.map(([field, label]) => (
            <TextField
              key={field}
              isFocused
              label={label}
              defaultValue={agent[field]}
              onChange={set(field)}
              containerStyle={styles.name}
            />
          ))}
        </View>
        <CustomMaskInputText
          label="Mobile Phone"
          labelStyle={styleProp[BODY_REGULAR]}
          mask={phoneMask}
          text={mobileNumber}
          keyboardType="numeric"
          returnKeyType="done"
          inputRef={phone}
          onChangeText={(digits) => set('mobileNumber')(applyMask(digits, phoneMask).masked)}
        />
        <View style={styles.question}>
          <QavText type={SUB_TITLE}>Send SMS events</QavText>
          <QavText type={LABEL_REGULAR_ITALIC}>{AGENT_SMS_OPT_OUT_WARNING}</QavText>
          <ButtonGroup
            aria-label="Send SMS events"
            buttons={answers}
            defaultSelect={sendSMS}
            onPress={(entries) => set('sendSMS')(entries.find(({ selected }) => selected)?.id ?? YES)}
          />
        </View>
      </FormScroll>
      <FooterButton label="Send Via Text" disabled={!isComplete} action={() => void send()} />
      <MessageSuccessFail
        visibleModal={isOpen}
        messageTypeSuccess={outcome?.success}
        message={outcome?.message}
        onClickCloseButton={() => setOpen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  form: { gap: 16, padding: 16, paddingBottom: 40 },
  names: { flexDirection: 'row', gap: 12 },
  name: { flex: 1, paddingVertical: 8, paddingHorizontal: 12, borderRadius: 8 },
  question: { gap: 8, marginTop: 8 },
});
