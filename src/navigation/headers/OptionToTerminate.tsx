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
  /** Where the cross leads, such as the flow's summary. Without it the cross ends the flow. */
  redirectToScreen?: string;
  /** The page has no back arrow: Back does the same as the cross. */
  hideBackButton?: boolean;
}

/** The cross above the steps of a flow that changes something. It asks only when a change would be lost. */
export function OptionToTerminate({
  screenType,
  redirectToScreen,
  hideBackButton = false,
}: OptionToTerminateProps) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();
  const discard = () => {
    dispatch(discardDrafts(screenType));
    // not only this step
    (navigation.getParent<Navigation>() ?? navigation).goBack();
  };
  const end = () => (redirectToScreen ? moveTo(navigation, redirectToScreen) : discard());
  const leave = () => (pageInput.size > 0 ? askToLeave('changes', end) : end());
  useWayOut(leave, hideBackButton);
  return <CrossButton onPress={leave} />;
}
