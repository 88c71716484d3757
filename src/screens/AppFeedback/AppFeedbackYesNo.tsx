import { memo, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { storeReview } from '@/platform/storeReview';
import { appFeedbackDisplayedReview } from '@/session/appFeedback';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { AppInternalFeedback } from './AppInternalFeedback';
import { type AppFeedbackProps, FeedbackSheet } from './FeedbackSheet';

/** Asks whether the user enjoys the app. "Yes" leads to a review in the app store, "no" to the feedback form. */
export const AppFeedbackYesNo = memo(function AppFeedbackYesNo({
  refRBBottomSheetAppFeedback: sheet,
  onClickCloseButton,
}: AppFeedbackProps) {
  const form = useRef<SheetHandle>(null);
  const criticise = async () => {
    sheet.current?.close();
    await appFeedbackDisplayedReview(true);
    form.current?.open();
  };
  // without an app store, as in the browser, the answer is not recorded, and the question comes again
  const praise = async () => {
    if (!(await storeReview.hasAction()) || !(await storeReview.isAvailable())) return sheet.current?.close();
    await appFeedbackDisplayedReview(true);
    await storeReview.request();
  };
  const run = (work: () => Promise<void>) =>
    void work().catch((error) => logError(`in AppFeedbackYesNo: ${error}`));
  return (
    <>
      <FeedbackSheet name="Enjoying the QAV App?" sheet={sheet} height={210} onDismiss={onClickCloseButton}>
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Enjoying the QAV App?
        </QavText>
        <View style={styles.choices}>
          <AnswerButton icon="MaterialIcons/thumb-down" label="Not so much" onPress={() => run(criticise)} />
          <AnswerButton icon="MaterialIcons/thumb-up" label="Yes, I like it" onPress={() => run(praise)} />
        </View>
      </FeedbackSheet>
      <AppInternalFeedback refRBBottomSheetAppFeedback={form} />
    </>
  );
});

const AnswerButton = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
  >
    <Icon name={icon} size={32} color={siteColors.blue500} />
    <QavText selectable={false} type={ORDER_DETAILS_CARD_VALUE}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', alignSelf: 'stretch', justifyContent: 'space-evenly' },
  choice: { alignItems: 'center', gap: 8, padding: 12, borderRadius: 8 },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
