import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StatusBar, type StatusBarStyle, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';

type HeaderLook = 'blue' | 'blueBordered' | 'white' | 'whiteBordered';

export interface ScreenHeaderProps {
  look: HeaderLook;
  /** A text or a drawing. */
  title?: ReactNode;
  /** Takes the place of the title and the controls. */
  children?: ReactNode;
  left?: ReactNode;
  right?: ReactNode;
  /** Instead of white. */
  background?: string;
  /** Instead of the text that suits the look. */
  barStyle?: StatusBarStyle;
}

/** The bar above a screen: a title in the middle, a control at each side. */
export function ScreenHeader({
  look,
  title,
  children,
  left,
  right,
  background,
  barStyle,
}: ScreenHeaderProps) {
  const insets = useSafeAreaInsets();
  // several screens stay mounted, but only one has the device's bar above it
  const isFocused = useIsFocused();
  const isBlue = look === 'blue' || look === 'blueBordered';
  return (
    <View
      style={[
        { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right },
        { backgroundColor: isBlue ? siteColors.blue500 : (background ?? siteColors.white) },
        look.endsWith('Bordered') && styles.border,
      ]}
    >
      {isFocused && <StatusBar barStyle={barStyle ?? (isBlue ? 'light-content' : 'dark-content')} />}
      {children ?? (
        <View style={styles.row}>
          <View style={styles.side}>{left}</View>
          {typeof title !== 'string' ? (
            title
          ) : (
            <QavText
              role="heading"
              selectable={false}
              numberOflines={1}
              style={[styles.title, isBlue && styles.onBlue]}
            >
              {title}
            </QavText>
          )}
          <View style={[styles.side, styles.right]}>{right}</View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  border: { borderBottomWidth: 1, borderBottomColor: siteColors.lighterGrey },
  row: { height: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  side: { flexGrow: 1, flexShrink: 0, flexBasis: 0, minWidth: 'auto', flexDirection: 'row' },
  right: { justifyContent: 'flex-end' },
  title: { flexShrink: 1, fontSize: fontSize.heading8, fontWeight: '600', color: siteColors.black },
  onBlue: { color: siteColors.white },
});
