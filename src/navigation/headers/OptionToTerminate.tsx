import { useNavigation } from '@react-navigation/native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { useWayOut } from '@/navigation/leaving/useWayOut';
import { moveTo, type Navigation } from '@/navigation/moves';
import { useAppDispatch } from '@/store/selectors';

export interface OptionToTerminateProps {
  /** The route of the flow. */
  screenType: string;
  /** Where the cross leads at once, such as the flow's summary. Without it the cross ends the flow, after a question. */
  redirectToScreen?: string;
}

/** The cross above the steps of a flow that changes something. */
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
    else askToLeave('changes', discard);
  };
  useWayOut(leave);
  return <CrossButton onPress={leave} />;
}
