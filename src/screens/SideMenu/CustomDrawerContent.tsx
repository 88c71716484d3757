import { DrawerActions } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import type { ButtonProps } from '@/components/buttons/FilledButton';
import { QavButton } from '@/components/buttons/QavButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, OUTLINE, OUTLINE_BLUE, TITLE } from '@/foundation/constants/componentTypes';
import { moveTo, type Navigation } from '@/navigation/moves';
import { useAppDispatch, useAppSettings, useCompanyKeys, useLoggedInUser } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';
import { DrawerPanel } from './DrawerPanel';
import { DrawerRow } from './DrawerRow';
import { drawerItems } from './drawerItems';
import { askOffline, logOut, switchCompanyKey } from './logOut';
import { useBiometricSwitch } from './useBiometricSwitch';
import { useCanUserAccessContactsFromDB } from './useCanUserAccessContactsFromDB';

/** The menu at the side of the home screens: who is signed in, the tools, and the ways out. */
export function CustomDrawerContent({ navigation }: { navigation: Navigation }) {
  const dispatch = useAppDispatch();
  const canAccessContacts = useCanUserAccessContactsFromDB();
  const biometrics = useBiometricSwitch();
  const { available } = useCompanyKeys();
  const { version, build } = useAppSettings();

  const close = () => navigation.dispatch(DrawerActions.closeDrawer());
  const open = (route: string) => {
    close();
    moveTo(navigation, route);
  };
  return (
    <DrawerPanel onClose={close}>
      <Header />
      {drawerItems.map((group) => (
        <View key={group[0]?.route} style={styles.group}>
          {group
            .filter(({ needsContacts }) => !needsContacts || canAccessContacts)
            .map((item) => (
              <DrawerRow key={item.route} {...item} onPress={() => open(item.route)} />
            ))}
        </View>
      ))}
      <View style={styles.buttons}>
        <PanelButton
          label={`${biometrics.isEnabled ? 'DISABLE' : 'ENABLE'} BIOMETRIC LOGIN`}
          onPress={biometrics.change}
        />
        {available.length > 0 && (
          <PanelButton
            label="SWITCH COMPANY KEY"
            onPress={() => askOffline('Switch company key?', () => switchCompanyKey(dispatch))}
          />
        )}
        <PanelButton
          label="LOG OUT"
          type={OUTLINE_BLUE}
          onPress={() => askOffline('Log out?', () => logOut(dispatch))}
        />
      </View>
      <QavText style={styles.version}>{`${build} Version ${version}`}</QavText>
    </DrawerPanel>
  );
}

function Header() {
  const { display, office } = useLoggedInUser();
  const { selected } = useCompanyKeys();
  return (
    <View style={styles.header}>
      <QavText type={TITLE} role="heading" numberOflines={2}>
        {display}
      </QavText>
      <View style={styles.company}>
        <QavText type={BODY_REGULAR} style={styles.grey}>
          {selected}
        </QavText>
        {office?.name ? (
          <>
            <Icon name="Entypo/dot-single" size={fontSize.heading10} color={siteColors.darkGrey} />
            <QavText type={BODY_REGULAR} numberOflines={1} style={[styles.grey, styles.office]}>
              {office.name}
            </QavText>
          </>
        ) : null}
      </View>
    </View>
  );
}

const PanelButton = ({ label, type = OUTLINE, onPress }: ButtonProps & { label: string }) => (
  <QavButton type={type} buttonStyle={styles.button} labelStyle={styles.buttonLabel} onPress={onPress}>
    {label}
  </QavButton>
);

const styles = StyleSheet.create({
  header: { gap: 4, paddingHorizontal: 12, paddingBottom: 16 },
  company: { flexDirection: 'row', alignItems: 'center' },
  grey: { color: siteColors.darkGrey },
  office: { flexShrink: 1 },
  group: { borderTopWidth: 2, borderTopColor: siteColors.lighterGrey, paddingVertical: 8 },
  buttons: { gap: 12, paddingTop: 16 },
  button: { width: '95%', height: 40 },
  buttonLabel: { fontWeight: 'bold' },
  version: { paddingTop: 20, textAlign: 'center', color: siteColors.darkGrey, fontSize: fontSize.heading10 },
});
