import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { HorizontalProgressBar } from '@/components/display/HorizontalProgressBar';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD, BODY_SEMI_BOLD, SUB_TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { blockerSyncQAVLogo, CloudDownload } from './drawings';

interface SyncProgressProps {
  message: string;
  /** 0 to 100, perhaps with decimals. */
  percentage: number;
}

export function SyncProgress({ message, percentage }: SyncProgressProps) {
  const whole = Math.trunc(percentage);
  return (
    <SafeAreaView edges={['left', 'right']} style={styles.page}>
      <View style={styles.logo}>
        <SvgIcon xml={blockerSyncQAVLogo} />
      </View>
      <View style={styles.column}>
        <SvgIcon xml={CloudDownload} />
        <QavText type={BODY_SEMI_BOLD} role="heading" style={styles.title}>
          Syncing your QAV information
        </QavText>
        <QavText type={SUB_TITLE_REGULAR} style={styles.text}>
          We need to do a one-time data sync with your QAV account to ensure accuracy of your data.
        </QavText>
        <QavText type={SUB_TITLE_REGULAR} style={styles.text}>
          This initial sync may take several minutes and only happens the first time you log in.
        </QavText>
        <QavText type={BODY_BOLD} aria-live="polite">
          {message}
        </QavText>
        <HorizontalProgressBar
          aria-label="Sync progress"
          progress={whole / 100}
          duration={1}
          height={8}
          borderWidth={0}
          fillColor={siteColors.blue500}
          unfilledColor={siteColors.lighterGrey}
        />
        <QavText type={BODY_BOLD}>{`${whole}%`}</QavText>
      </View>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', backgroundColor: siteColors.white },
  logo: { height: '20%', justifyContent: 'center' },
  column: { width: '80%', alignItems: 'center', gap: 16 },
  title: { fontSize: 20, lineHeight: 24, textAlign: 'center' },
  text: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
});
