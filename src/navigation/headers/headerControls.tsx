import { useDrawerStatus } from '@react-navigation/drawer';
import { useNavigation } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { BackArrowButton } from '@/components/buttons/BackArrowButton';
import { CrossButton } from '@/components/buttons/CrossButton';
import { Hamburger } from '@/components/buttons/Hamburger';
import { SmallButton } from '@/components/buttons/SmallButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { type Navigation, openMenu } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';

/** What a control does, given the navigation of the screen under the header. */
type Move = (navigation: Navigation) => void;

const goBack: Move = (navigation) => navigation.goBack();

/** The press of a control, for the screen under whose header it stands. */
function useMove(move: Move): () => void {
  const navigation = useNavigation<Navigation>();
  return () => move(navigation);
}

interface BackProps {
  move?: Move;
  icon?: IconName;
  color?: string;
  hasLabel?: boolean;
}

export const Back = ({
  move = goBack,
  icon = 'MaterialIcons/keyboard-arrow-left',
  color = siteColors.blue500,
  hasLabel = true,
}: BackProps) => (
  <SmallButton
    aria-label="Back"
    onPress={useMove(move)}
    style={({ pressed }) => [styles.back, pressed && styles.pressed]}
  >
    <Icon name={icon} size={24} color={color} />
    {hasLabel && (
      <QavText selectable={false} style={[styles.label, { color }]}>
        Back
      </QavText>
    )}
  </SmallButton>
);

export const LightBack = ({ move }: { move?: Move }) => (
  <Back move={move} icon="MaterialIcons/arrow-back-ios" color={siteColors.white} />
);

export const BackArrow = () => <BackArrowButton onPress={useMove(goBack)} />;

export const Cross = ({ move = goBack }: { move?: Move }) => <CrossButton onPress={useMove(move)} />;

export const MenuButton = () => (
  <Hamburger isOpen={useDrawerStatus() === 'open'} onPress={useMove(openMenu)} />
);

export const TextAction = ({ label, move }: { label: string; move: Move }) => (
  <SmallButton onPress={useMove(move)}>
    <QavText selectable={false} type={ORDER_DETAILS_CARD_VALUE} style={[styles.label, styles.action]}>
      {label}
    </QavText>
  </SmallButton>
);

const styles = StyleSheet.create({
  back: { flexDirection: 'row', alignItems: 'center', marginLeft: -8 },
  pressed: { opacity: 0.5 },
  label: { fontSize: 16, fontWeight: '600' },
  action: { color: siteColors.blue500 },
});
