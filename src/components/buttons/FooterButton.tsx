import { use } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { QavText } from '@/components/text/QavText';
import { SOLID } from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';
import { QavButton } from './QavButton';

interface FooterButtonProps {
  label?: string;
  action?: () => void;
  disabled?: boolean;
  /** Shown beside the button, but only while the office can be reached. */
  totalFee?: number;
  currencyLabel?: string;
  /** Shown above the button while the office can't be reached. */
  offlineMessage?: string;
  style?: StyleProp<ViewStyle>;
}

/** A step's main button, at the lower edge of the page, below what scrolls. */
export function FooterButton({
  label,
  action,
  disabled = false,
  totalFee,
  currencyLabel = '$',
  offlineMessage = '',
  style,
}: FooterButtonProps) {
  const { isOnline } = use(GlobalContext);
  const insets = use(SafeAreaInsetsContext);
  const isOffline = isOnline === false;
  const isTotalShown = totalFee !== undefined && !isOffline;
  return (
    <View ref={useKeptClear()} style={[styles.footer, { paddingBottom: 12 + (insets?.bottom ?? 0) }]}>
      {isOffline && offlineMessage ? (
        <View style={styles.banner}>
          <QavText style={[styles.message, styles.bannerText]}>{offlineMessage}</QavText>
        </View>
      ) : null}
      <View style={styles.row}>
        {isTotalShown && (
          <View style={styles.total}>
            <QavText style={styles.totalTitle}>TOTAL FEE(S)</QavText>
            <QavText style={styles.message}>{showNegativePriceFormat(totalFee, currencyLabel)}</QavText>
          </View>
        )}
        <View style={styles.main}>
          <QavButton
            type={SOLID}
            disabled={disabled}
            onPress={action}
            buttonStyle={[styles.button, isTotalShown ? styles.besideTotal : styles.alone, style]}
            labelStyle={styles.label}
          >
            {label}
          </QavButton>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    marginTop: 'auto',
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
    backgroundColor: siteColors.white,
  },
  banner: {
    marginHorizontal: 10,
    marginBottom: 12,
    padding: 8,
    borderRadius: 5,
    backgroundColor: siteColors.statusSignedBackground,
  },
  bannerText: { color: siteColors.statusSignedText },
  message: { fontSize: 16, textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center' },
  total: { flex: 1, alignItems: 'center' },
  totalTitle: { color: siteColors.black, fontWeight: 'bold' },
  main: { flex: 2 },
  button: { height: 56, borderRadius: 5 },
  alone: { width: '95%', alignSelf: 'center' },
  besideTotal: { width: '85%', alignSelf: 'flex-end', marginRight: 10 },
  label: { fontSize: 16, letterSpacing: 0 },
});
