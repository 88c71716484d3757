import { useNavigation } from '@react-navigation/native';
import { ScrollView } from 'react-native';
import { FAQS, PRIVACY, TERMS } from '@/foundation/constants/routeNames';
import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { moveTo, type Navigation } from '@/navigation/moves';
import { links } from '@/platform/links';
import { settings } from '@/platform/settings';
import { ListSection } from './ListSection';
import { pageStyles } from './pageStyles';

const writeToSupport = () => tellIfNotOpened('writeToSupport', links.open(`mailto:${settings.supportEmail}`));

export function Support() {
  const navigation = useNavigation<Navigation>();
  const open = (route: string) => () => moveTo(navigation, route);
  return (
    <ScrollView style={pageStyles.page}>
      <ListSection
        title="HELP AND SUPPORT"
        rows={[
          { label: "Articles, Tutorials, & FAQ's", onPress: open(FAQS) },
          ...(settings.supportEmail ? [{ label: 'Send An Email', onPress: writeToSupport }] : []),
        ]}
      />
      <ListSection
        title="MORE RESOURCES"
        rows={[
          { label: 'Privacy Policy', onPress: open(PRIVACY) },
          { label: 'Terms and Conditions', onPress: open(TERMS) },
        ]}
      />
    </ScrollView>
  );
}
