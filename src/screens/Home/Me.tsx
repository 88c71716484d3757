import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { FloatingButton } from '@/components/buttons/FloatingButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { useNow } from '@/components/hooks/useNow';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, TITLE, TITLE_REGULAR16 } from '@/foundation/constants/componentTypes';
import { LANDING_PAGE_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { siteColors } from '@/styles/appColors';
import { NewAppointmentSheet } from './NewAppointmentSheet';
import { NextInspection } from './NextInspection';
import { SyncBand } from './SyncBand';
import { useNextInspection } from './useNextInspection';

/** The signed-in user's own home page. */
export function Me() {
  const now = useNow();
  const [isInUse, setInUse] = useState(false);
  const next = useNextInspection(now, isInUse);
  const [isCreating, setCreating] = useState(false);
  const clickedFab = () => setCreating(true);
  return (
    <View style={styles.page}>
      <View style={styles.page}>
        <ScrollView contentContainerStyle={styles.content}>
          <QavText type={TITLE} role="heading">
            {now.format(LANDING_PAGE_DATE_FORMAT)}
          </QavText>
          {next === undefined && (
            <View style={styles.loading}>
              <BlankComponent />
            </View>
          )}
          {next?.date && <NextInspection key={next.id} order={next} now={now} onUse={setInUse} />}
          <CreateRow onPress={clickedFab} />
        </ScrollView>
        <FloatingButton label="Create" onPress={clickedFab} />
      </View>
      <SyncBand />
      <NewAppointmentSheet isOpen={isCreating} onClose={() => setCreating(false)} />
    </View>
  );
}

const CreateRow = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.create, pressed && styles.pressed]}
  >
    <View style={styles.circle}>
      <Icon name="MaterialCommunityIcons/calendar-month-outline" color={siteColors.darkPurple} />
    </View>
    <View style={styles.texts}>
      <QavText type={TITLE_REGULAR16} selectable={false}>
        Create a New Appointment
      </QavText>
      <QavText type={BODY_REGULAR} selectable={false} style={styles.grey}>
        Inspection, Ancillary or Other Event
      </QavText>
    </View>
    <Icon name="MaterialIcons/arrow-forward-ios" size={16} color={siteColors.darkGrey} />
  </Pressable>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  // the last row can be scrolled clear of the floating button
  content: {
    width: '100%',
    maxWidth: 760,
    alignSelf: 'center',
    gap: 16,
    padding: 16,
    paddingBottom: 84,
  },
  // as high as most inspections
  loading: {
    height: 203,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: siteColors.white,
  },
  create: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 8,
    backgroundColor: siteColors.white,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  circle: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: siteColors.lightPurple,
  },
  texts: { flex: 1 },
  grey: { color: siteColors.darkGrey },
});
