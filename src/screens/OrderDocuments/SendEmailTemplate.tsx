import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { SmallButton } from '@/components/buttons/SmallButton';
import { TextLink } from '@/components/buttons/TextLink';
import { LoadFailed } from '@/components/display/LoadFailed';
import { OutcomeMessage } from '@/components/display/OutcomeMessage';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { useFetched } from '@/components/hooks/useFetched';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { CheckBox } from '@/components/inputs/CheckBox';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import type { InputHandle } from '@/components/inputs/QavInput';
import { SelectField } from '@/components/inputs/SelectField';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SOLID, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { getEmailTemplateService, sendEmailTemplate } from '@/orders/documents/emailTemplates';
import { tickedAddresses } from '@/orders/documents/recipients';
import { notices } from '@/platform/notices';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';
import { sheetCorners } from '@/styles/sheetCorners';
import { StepPage } from '../shared/StepPage';
import { OrderPage, type OrderPageProps } from './KnownOrder';
import { useOfficeAction } from './useOfficeAction';
import { type Recipients, useRecipients } from './useRecipients';

export const SendEmailTemplate = () => <OrderPage page={NewEmail} />;

function NewEmail({ order }: OrderPageProps) {
  const navigation = useNavigation();
  const { answer: templates = [], hasFailed, retry } = useFetched(getEmailTemplateService, order.id);
  const [chosen, setChosen] = useState<string>();
  const [message, setMessage] = useState('');
  const [isSent, setSent] = useState(false);
  const recipients = useRecipients(order.id);
  const run = useOfficeAction();
  const hasInput = chosen !== undefined || message !== '' || recipients.isChanged;
  const { noteSaved: noteSent } = useAskBeforeLoss(hasInput, (leave) => askToLeave('changes', leave));

  const send = async () => {
    const list = recipients.finish();
    if (!list) return;
    const template = chosen === undefined ? undefined : templates[Number(chosen)];
    if (!template) return notices.toast('Please select a template', 'long');
    const emails = tickedAddresses(list);
    if (typeof emails === 'string') return notices.toast(emails, 'long');
    const { success } = await run(`template ${order.id}`, 'Send Email', () =>
      sendEmailTemplate(order.id, template.id, emails, message),
    );
    if (success) noteSent();
    setSent(success);
  };
  const leave = () => {
    setSent(false);
    navigation.goBack();
  };

  return (
    <>
      <StepPage
        title="Send Email"
        label="Send Email"
        background={siteColors.lightGreyF7}
        onFinish={() => void send()}
      >
        {hasFailed && <LoadFailed onRetry={retry} />}
        <SelectField
          label="Email Template"
          placeholder="---"
          items={templates.map(({ name }, index) => ({ label: name, value: String(index) }))}
          value={chosen}
          onValueChange={setChosen}
        />
        <LabelledInputText
          label="Message"
          placeholder="---"
          multiline
          numberOfLines={5}
          text={message}
          onChangeText={setMessage}
          textStyle={styles.message}
        />
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Recipients
        </QavText>
        <RecipientList recipients={recipients} />
      </StepPage>
      <SlideUpModal
        aria-label="Email Sent!"
        visible={isSent}
        onDismiss={leave}
        panEnable={false}
        backgroundCSS={sheetCorners}
      >
        <View style={styles.sent}>
          <OutcomeMessage success message="Email Sent!" />
          <QavButton type={SOLID} buttonStyle={styles.ok} onPress={leave}>
            OK
          </QavButton>
        </View>
      </SlideUpModal>
    </>
  );
}

function RecipientList({ recipients }: { recipients: Recipients }) {
  const { list, field, refusals } = recipients;
  const input = useRef<InputHandle>(null);
  const opened = field && (field.edited ?? '');
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a refusal the field takes the focus again
  useEffect(() => {
    if (opened !== undefined) input.current?.focus();
  }, [opened, refusals]);
  return (
    <View style={styles.list}>
      {list.map(({ name, email, checked }) => (
        <View key={name ?? email} style={[styles.row, checked && styles.ticked]}>
          <CheckBox
            label={name ?? email}
            isChecked={checked}
            onChange={() => recipients.toggle(email)}
            style={styles.box}
          >
            <QavText type={BODY_REGULAR} selectable={false} style={styles.name}>
              {name ?? email}
            </QavText>
          </CheckBox>
          {!name && (
            <SmallButton aria-label={`Edit ${email}`} onPress={() => recipients.edit(email)}>
              <SvgIcon xml={svgIcons.pencilSVG} />
            </SmallButton>
          )}
        </View>
      ))}
      {field ? (
        <LabelledInputText
          label="Email"
          keyboardType="email-address"
          inputRef={input}
          text={field.text}
          onChangeText={recipients.type}
          returnKeyEventHandler={recipients.confirm}
          submitBehavior="submit"
        />
      ) : (
        <TextLink text="Add Recipient" icon={<SvgIcon xml={svgIcons.bluePlus} />} onPress={recipients.add} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  message: { minHeight: 100, textAlignVertical: 'top' },
  list: { gap: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    borderRadius: 9,
    backgroundColor: siteColors.white,
  },
  ticked: { backgroundColor: siteColors.veryLightBlue },
  box: { flex: 1, minHeight: 52 },
  name: { flexShrink: 1 },
  sent: { gap: 16, padding: 24 },
  ok: { width: '100%' },
});
