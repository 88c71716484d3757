import { useNavigation } from '@react-navigation/native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { pageInput } from '@/navigation/leaving/pageInput';
import { useWayOut } from '@/navigation/leaving/useWayOut';
import { moveTo, type Navigation } from '@/navigation/moves';
import { useAppDispatch } from '@/store/selectors';

export interface OptionToTerminateProps {
  /** The route of the flow. */
  screenType: string;
  /** Where the cross leads at once, such as the flow's summary. Without it the cross ends the flow. */
  redirectToScreen?: string;
}

/** The cross above the steps of a flow that changes something. It asks only when a change would be lost. */
export function OptionToTerminate({ screenType, redirectToScreen }: OptionToTerminateProps) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();
  const discard = () => {
    dispatch(discardDrafts(screenType));
    // not only this step
    (navigation.getParent<Navigation>() ?? navigation).goBack();
  };
  const leave = () => {
    if (redirectToScreen) moveTo(navigation, redirectToScreen);
    else if (pageInput.size > 0) askToLeave('changes', discard);
    else discard();
  };
  useWayOut(leave);
  return <CrossButton onPress={leave} />;
}
