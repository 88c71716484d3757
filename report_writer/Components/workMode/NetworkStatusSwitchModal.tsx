/*
 * Asks for consent before the work mode is switched and passes the answer on through callbacks; it
 * does not change the mode itself. The current mode picks the text and the buttons. "Continue"
 * calls `onDone` directly, because going offline needs no connection. "Yes", and closing the modal
 * while online, first go through a connection check.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { AddButton, ButtonRow, PlainColorButton } from '../buttons/buttons';
import { CustomModal } from '../modals/CustomModal';
import { requireInternet } from './switchRules';

interface NetworkStatusSwitchModalProps {
  /** The work mode now: true is online. */
  currentStatus: boolean;
  onDone: () => void;
  close: () => void;
}

/**
 * Keyed by the mode now, not by the one to come: `online` holds the text about the lost
 * connection.
 */
const FORMS = {
  online: {
    icon: 'MaterialIcons/wifi-off',
    heading: 'You have no internet connection',
    text: 'The app is currently offline, but you can still work in this mode. Collected data will automatically sync when you reconnect.',
  },
  offline: {
    icon: 'MaterialIcons/wifi',
    heading: 'The internet is now available',
    text: 'Would you like to go online and sync your data? This may take a few minutes.',
  },
} as const;

/** Asks before the work mode changes. An answer that leads to online mode is taken only with a connection. */
export function NetworkStatusSwitchModal({
  currentStatus: isOnline,
  onDone,
  close,
}: NetworkStatusSwitchModalProps) {
  const [isChecking, setChecking] = useState(false);
  const ifConnected = async (then: () => void) => {
    // Once the modal has been drawn with a check running, further presses are dropped, so `then`
    // does not run again for them.
    if (isChecking) return;
    setChecking(true);
    const isConnected = await requireInternet();
    // Reset before `then`, which may unmount the modal, and also without a connection, so that the
    // user can try again.
    setChecking(false);
    if (isConnected) then();
  };
  // Closing while online means staying online, so without a connection the alert shows and the
  // modal stays. Offline, closing changes nothing and needs no check, but it is ignored while the
  // check for "Yes" runs.
  const dismiss = () => {
    if (isOnline) void ifConnected(close);
    else if (!isChecking) close();
  };
  const { icon, heading, text } = FORMS[isOnline ? 'online' : 'offline'];
  return (
    <CustomModal
      isVisible
      isNetworkModal
      aria-label={heading}
      showCloseIcon={!isOnline}
      onClose={dismiss}
      footer={
        <ButtonRow>
          {isOnline ? (
            <PlainColorButton name="Continue" onItemClick={onDone} />
          ) : (
            <>
              <PlainColorButton
                name="Yes"
                loading={isChecking}
                onItemClick={() => void ifConnected(onDone)}
              />
              <AddButton name="No" disabled={isChecking} onItemClick={close} />
            </>
          )}
        </ButtonRow>
      }
    >
      <View style={styles.content}>
        <View style={styles.badge}>
          <Icon name={icon} size={28} color={Theme.SECONDARY_BLUE} />
        </View>
        <PlainText role="heading" style={[styles.text, styles.heading]}>
          {heading}
        </PlainText>
        <PlainText style={styles.text}>{text}</PlainText>
      </View>
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: 12, paddingHorizontal: 24, paddingVertical: 8 },
  badge: { padding: 14, borderRadius: 28, backgroundColor: Theme.LIGHT_BLUE },
  text: { maxWidth: 520, fontSize: 18, textAlign: 'center', color: Theme.BLACK },
  heading: { fontFamily: Fonts.SemiBold },
});
