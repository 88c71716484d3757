import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { BackArrowButton } from '@/components/buttons/BackArrowButton';
import { CrossButton } from '@/components/buttons/CrossButton';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { useWayOut } from '@/navigation/leaving/useWayOut';
import { moveTo, type Navigation } from '@/navigation/moves';
import { createOrderClear } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';

export interface ProgressbarHeaderProps {
  /** How far the user has come; without it there is no bar. */
  processPercent?: number;
  /** The route of the flow. */
  screenType: string;
  hideBackButton?: boolean;
  /** Where a discarded flow ends. */
  redirectToScreen: string;
}

/** Above the steps of a flow that creates something: how far it has come, one step back, and out. */
export function ProgressbarHeader({
  processPercent,
  screenType,
  hideBackButton,
  redirectToScreen,
}: ProgressbarHeaderProps) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();

  const leave = () =>
    askToLeave('order', () => {
      dispatch(discardDrafts(screenType));
      dispatch(createOrderClear());
      moveTo(navigation, redirectToScreen);
    });
  useWayOut(leave);
  return (
    <View>
      {processPercent !== undefined && (
        <View
          role="progressbar"
          aria-label="Progress"
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={processPercent}
          style={styles.track}
        >
          <View style={[styles.bar, { width: `${processPercent}%` }]} />
        </View>
      )}
      <View style={styles.row}>
        {hideBackButton ? <View /> : <BackArrowButton onPress={() => navigation.goBack()} />}
        <CrossButton onPress={leave} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 15 },
  bar: { height: 15, backgroundColor: siteColors.blue500 },
  row: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
  },
});
