import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { darkContentStatusBarScreen } from '@/components/display/statusBarScreens';
import { MeCompanyTabs } from '@/navigation/headers/MeCompanyTabs';
import { canViewCompanyCalendar } from '@/store/session/rights';
import { siteColors } from '@/styles/appColors';
import { CalendarDetails, MyCompanyCalendarDetails } from './CalendarDetails';

/** The signed-in user's calendar and, for users with the right to see it, the company's in a second tab. */
export function Calendar() {
  const [hasCompany, setHasCompany] = useState<boolean>();
  useEffect(() => {
    void canViewCompanyCalendar().then(setHasCompany);
  }, []);
  return darkContentStatusBarScreen(
    <SafeAreaView edges={['top', 'left', 'right']} style={styles.page}>
      {hasCompany === true && <MeCompanyTabs me={CalendarDetails} company={MyCompanyCalendarDetails} />}
      {hasCompany === false && <CalendarDetails />}
    </SafeAreaView>,
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: siteColors.white } });
