import { use, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { addAnalytics } from '@/foundation/analytics';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { WebPage } from '@/platform/WebPage';
import { siteColors } from '@/styles/appColors';

interface CustomWebViewProps {
  url: string;
  /** What screen readers call the page. */
  title?: string;
  style?: StyleProp<ViewStyle>;
}

/** A page of a web site. One that has been opened stays when the connection goes: the user may be writing in it. */
export function CustomWebView({ url, title, style }: CustomWebViewProps) {
  const isOnline = use(GlobalContext).isOnline !== false;
  const [wasOpened, setWasOpened] = useState(isOnline);
  if (isOnline && !wasOpened) setWasOpened(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: counted once for each showing
  useEffect(() => addAnalytics('custom_web_view', { url }), []);

  return (
    <View style={styles.page}>
      {wasOpened ? (
        <WebPage url={url} title={title} style={style} />
      ) : (
        <View style={styles.notice}>
          <Icon name="MaterialIcons/cloud-off" size={45} color={siteColors.mediumGrey} />
          <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.text}>
            This page needs an internet connection.
          </QavText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  text: { textAlign: 'center', color: siteColors.darkGrey },
});
