import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ClearOfEdges } from '@/components/display/ClearOfEdges';
import { KeyboardRoom } from '@/components/display/KeyboardRoom';
import { FormScroll } from '@/components/inputs/FormScroll';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { Theme } from '../../Assets/theme';
import { FullScreenLoader } from '../display/FullScreenLoader';
import { Headers, type HeadersProps } from './Headers';

interface PageProps extends Omit<HeadersProps, 'style'> {
  children?: ReactNode;
  /** Stays in view under the header: breadcrumbs, tabs, a search box. */
  top?: ReactNode;
  /** Stays in view at the bottom, above the keyboard. */
  footer?: ReactNode;
  /** The body scrolls. Leave it off where the body brings a list of its own. */
  scroll?: boolean;
  /** Veils the body; the header stays usable. */
  loading?: boolean;
  bodyStyle?: StyleProp<ViewStyle>;
}

/** The frame of a screen: header, body and footer, clear of the device's edges and of the keyboard. */
export function Page({
  children,
  top,
  footer,
  scroll = false,
  loading = false,
  bodyStyle,
  ...header
}: PageProps) {
  return (
    <View style={[styles.fill, { backgroundColor: Theme.White }]}>
      <Headers {...header} />
      <KeyboardRoom>
        <ClearOfEdges fills>
          {top}
          {scroll ? (
            <FormScroll style={styles.fill} contentContainerStyle={[styles.grow, bodyStyle]}>
              {children}
            </FormScroll>
          ) : (
            <View style={[styles.fill, bodyStyle]}>{children}</View>
          )}
          {footer ? <Footer>{footer}</Footer> : null}
          {loading && <FullScreenLoader />}
        </ClearOfEdges>
      </KeyboardRoom>
    </View>
  );
}

const Footer = ({ children }: { children: ReactNode }) => (
  <View ref={useKeptClear()} style={styles.footer}>
    {children}
  </View>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  grow: { flexGrow: 1 },
  footer: { borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER, backgroundColor: Theme.White },
});
