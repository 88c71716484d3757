import { useNavigation } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { REAL_ESTATE_DASHBOARD_NEW_AGENT } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';

/** The button in the header of the list of agents. It opens the form for an agent who is not in the list. */
export function HeaderRightButton() {
  const navigation = useNavigation<Navigation>();
  return (
    <SmallButton
      aria-label="Add Agent"
      onPress={() => moveTo(navigation, REAL_ESTATE_DASHBOARD_NEW_AGENT)}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name="MaterialIcons/add" size={20} color={siteColors.blue500} />
      <QavText selectable={false} style={styles.label}>
        Agent
      </QavText>
    </SmallButton>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.5 },
  label: { fontSize: fontSize.heading9, fontWeight: 'bold', color: siteColors.blue500 },
});
