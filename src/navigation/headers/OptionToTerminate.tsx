import { useNavigation } from '@react-navigation/native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { RADON_DETAILS } from '@/foundation/constants/routeNames';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { useWayOut } from '@/navigation/leaving/useWayOut';
import { moveTo, type Navigation } from '@/navigation/moves';
import { returnToRadon } from '@/navigation/navigationHelpers';
import { useAppDispatch, useEditRadon } from '@/store/selectors';

export interface OptionToTerminateProps {
  /** The route of the flow. */
  screenType: string;
  /** Where the cross leads at once, such as the flow's summary. */
  redirectToScreen?: string;
}

/** The cross above the steps of a flow that changes something. */
export function OptionToTerminate({ screenType, redirectToScreen }: OptionToTerminateProps) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useAppDispatch();
  const { RADON_REDIRECT_DETAIL: radon } = useEditRadon();

  const discard = () => {
    dispatch(discardDrafts(screenType));
    navigation.goBack();
  };
  const leave = () => {
    if (redirectToScreen === RADON_DETAILS) void dispatch(returnToRadon(navigation, radon));
    else if (redirectToScreen) moveTo(navigation, redirectToScreen);
    else askToLeave('changes', discard);
  };
  useWayOut(leave);
  return <CrossButton onPress={leave} />;
}
