import { useNavigation } from '@react-navigation/native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { RADON_DETAILS } from '@/foundation/constants/routeNames';
import { useAppDispatch, useEditRadon } from '@/store/selectors';
import { askToLeave } from './askToLeave';
import { discardDrafts } from './discardDrafts';
import { moveTo, type Navigation } from './moves';
import { returnToRadon } from './navigationHelpers';

export interface OptionToTerminateProps {
  /** The route of the flow. */
  screenType: string;
  /** Leaves without asking and keeps everything. */
  hardCancel?: boolean;
  /** Where the cross leads at once, such as the flow's summary. */
  redirectToScreen?: string;
}

/** The cross above the steps of a flow that changes something. */
export function OptionToTerminate({ screenType, hardCancel, redirectToScreen }: OptionToTerminateProps) {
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
    else if (hardCancel) navigation.goBack();
    else askToLeave('changes', discard);
  };
  return <CrossButton onPress={leave} />;
}
