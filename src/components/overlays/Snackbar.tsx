import { useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { SpokenBox } from '@/components/display/SpokenBox';
import { CheckCircleSvg } from '@/components/icons/CheckCircleSvg';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

export interface Notice {
  success: boolean;
  message: string;
}

const SHOWN_MS = 5000;

/** The state of a `Snackbar`. A notice without a message closes it. */
export function useSnackbar() {
  const [notice, setNotice] = useState<Notice>();
  useEffect(() => {
    if (!notice) return;
    const timer = setTimeout(() => setNotice(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [notice]);
  const showSnackBar = useCallback((next: Notice) => setNotice(next.message ? next : undefined), []);
  return { notice, showSnackBar, dismiss: () => setNotice(undefined) };
}

/** Tells briefly how an action has ended, over the lower edge of the page. */
export function Snackbar({ notice, onDismiss }: { notice: Notice | undefined; onDismiss: () => void }) {
  return notice ? (
    <SpokenBox message={notice.message} style={styles.bar}>
      {notice.success ? (
        <CheckCircleSvg />
      ) : (
        <Icon name="MaterialIcons/cancel" size={20} color={siteColors.darkRed} />
      )}
      <QavText type={BODY_REGULAR} style={styles.text}>
        {notice.message}
      </QavText>
      <CrossButton iconSize={20} onPress={onDismiss} />
    </SpokenBox>
  ) : null;
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    bottom: 12,
    left: 12,
    right: 12,
    maxWidth: 560,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 16,
    marginHorizontal: 'auto',
    borderRadius: 8,
    backgroundColor: siteColors.white,
    boxShadow: '0 2px 10px rgba(37,37,37,0.3)',
  },
  text: { flex: 1, lineHeight: 20 },
});
