import { useNavigation } from '@react-navigation/native';
import { ScrollView } from 'react-native';
import { ACCOUNT } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { ListSection } from './ListSection';
import { pageStyles } from './pageStyles';

export function Settings() {
  const navigation = useNavigation<Navigation>();
  return (
    <ScrollView style={pageStyles.page}>
      <ListSection
        title="ACCOUNT SETTINGS"
        rows={[{ label: 'Manage Account', onPress: () => moveTo(navigation, ACCOUNT) }]}
      />
    </ScrollView>
  );
}
