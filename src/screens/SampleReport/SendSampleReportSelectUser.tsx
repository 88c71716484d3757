import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { Icon } from '@/components/icons/Icon';
import { FormScroll } from '@/components/inputs/FormScroll';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { displayLoader } from '@/foundation/actions';
import { KEYBOARD_EMAIL } from '@/foundation/constants/appConstants';
import { ORDER_DETAILS_CARD_VALUE, TITLE } from '@/foundation/constants/componentTypes';
import { SEND_SAMPLE_REPORT_CONFIRMATION } from '@/foundation/constants/routeNames';
import * as steps from '@/foundation/constants/stepKeys';
import { mayBeDone } from '@/foundation/office/officeRequest';
import { moveTo, type Navigation } from '@/navigation/moves';
import { MAY_BE_SENT } from '@/orders/documents/emailEvents';
import { sendSampleReport } from '@/orders/requests/sampleReports';
import { sendSampleReportStep } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch, useSendSampleReport } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { areRecipientsValid, joinRecipients } from './recipients';
import { sampleReportStyles } from './sampleReportStyles';

/** The second step: who gets the report. */
export function SendSampleReportSelectUser() {
  const [entries, setEntries] = useState(['']);
  const isKeyboardShown = useKeyboardHeight() > 0;
  const { send, problem, forgetProblem } = useSending(joinRecipients(entries));
  return (
    <View style={sampleReportStyles.page}>
      <FormScroll contentContainerStyle={sampleReportStyles.content}>
        <QavText role="heading" type={TITLE}>
          Add recipients
        </QavText>
        {entries.map((entry, index) => (
          <TextField
            // biome-ignore lint/suspicious/noArrayIndexKey: a field keeps its place
            key={index}
            isFocused
            label="Email"
            keyboardType={KEYBOARD_EMAIL}
            defaultValue={entry}
            onChange={(text) => setEntries(entries.map((old, at) => (at === index ? text : old)))}
          />
        ))}
        <Pressable
          role="button"
          onPress={() => setEntries([...entries, ''])}
          style={({ pressed }) => [styles.add, pressed && styles.pressed]}
        >
          <Icon name="MaterialIcons/add" color={siteColors.blue500} />
          <QavText selectable={false} type={ORDER_DETAILS_CARD_VALUE} style={styles.addLabel}>
            Add Recipient
          </QavText>
        </Pressable>
      </FormScroll>
      {!isKeyboardShown && (
        <FooterButton
          label="Send Report"
          disabled={!areRecipientsValid(entries)}
          action={() => void send()}
        />
      )}
      <MessageSuccessFail
        visibleModal={problem !== ''}
        messageTypeSuccess={false}
        message={problem}
        onClickCloseButton={forgetProblem}
      />
    </View>
  );
}

const NOT_SENT = 'The report was not sent. Please try again later.';

/** Sends the chosen report and opens the confirmation. `problem` says why it was not sent. */
function useSending(emails: string) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();
  const { template = '' } = useSendSampleReport().SEND_SAMPLE_REPORT_TEMPLATE;
  const [problem, setProblem] = useState('');

  const send = async () => {
    dispatch(displayLoader(true));
    const failure = await sendSampleReport(template, emails).then(
      ({ status }) => (status === 'success' ? undefined : NOT_SENT),
      (error) => {
        if (error === 'Offline') return 'The report was not sent, because there is no internet connection.';
        return mayBeDone(error) ? MAY_BE_SENT : NOT_SENT;
      },
    );
    dispatch(displayLoader(false));
    if (failure) return setProblem(failure);
    dispatch(sendSampleReportStep({ orderStep: steps.SEND_SAMPLE_REPORT_EMAIL, data: { emails } }));
    moveTo(navigation, SEND_SAMPLE_REPORT_CONFIRMATION);
  };
  return { send, problem, forgetProblem: () => setProblem('') };
}

const styles = StyleSheet.create({
  add: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    height: 56,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: siteColors.blue500,
    borderRadius: 8,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  addLabel: { color: siteColors.blue500 },
});
