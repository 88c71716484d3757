import { memo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { OutcomeMessage } from '@/components/display/OutcomeMessage';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { QavText } from '@/components/text/QavText';
import { LABEL_REGULAR_ITALIC, SOLID, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { notices } from '@/platform/notices';
import { newAppFeedback, processAppFeedbackPost } from '@/session/processAppFeedbackPost';
import { type AppFeedbackProps, FeedbackSheet } from './FeedbackSheet';

/** A form for what a user misses in the app, and the thanks for it. */
export const AppInternalFeedback = memo(function AppInternalFeedback({
  refRBBottomSheetAppFeedback: form,
  onClickCloseButton,
}: AppFeedbackProps) {
  const [feedback, setFeedback] = useState('');
  const thanks = useRef<SheetHandle>(null);
  const submit = async () => {
    form.current?.close();
    try {
      await processAppFeedbackPost(await newAppFeedback(feedback));
    } catch {
      // the request has logged it; the form comes back with its text, or the user could not send it again
      notices.toast('Your feedback was not sent.', 'long');
      form.current?.open();
      return;
    }
    thanks.current?.open();
  };
  return (
    <>
      <FeedbackSheet name="Help us improve the app" sheet={form} height={400} onDismiss={onClickCloseButton}>
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Help us improve the app
        </QavText>
        <QavText type={LABEL_REGULAR_ITALIC}>Submit feedback, suggestions, etc</QavText>
        <View style={styles.field}>
          <LabelledInputText
            label="Feedback"
            multiline
            numberOfLines={4}
            text={feedback}
            onChangeText={setFeedback}
          />
        </View>
        <QavButton type={SOLID} buttonStyle={styles.submit} onPress={() => void submit()}>
          Submit
        </QavButton>
      </FeedbackSheet>
      <FeedbackSheet name="Thank you for submitting feedback!" sheet={thanks} height={210}>
        <OutcomeMessage success message="Thank you for submitting feedback!" />
      </FeedbackSheet>
    </>
  );
});

const styles = StyleSheet.create({
  field: { alignSelf: 'stretch' },
  submit: { width: '100%' },
});
