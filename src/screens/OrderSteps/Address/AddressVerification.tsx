import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavButtonWithMinimumWidth as Button } from '@/components/buttons/QavButtonWithMinimumWidth';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useSpoken } from '@/components/hooks/useSpoken';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { displayLoader } from '@/foundation/actions';
import { BODY_BOLD, BODY_REGULAR, OUTLINE, SOLID } from '@/foundation/constants/componentTypes';
import { type VerifiedAddress, verifyAddress } from '@/orders/requests/addressRequests';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import type { OrderAddress } from './useOrderAddress';

type Verification = 'open' | 'notFound' | 'applied' | 'declined' | VerifiedAddress;

/** What VoiceOver reads. */
const ENDS = { open: undefined, notFound: 'No address found', applied: 'Applied', declined: undefined };

/** Lets the office check a typed address. Its owner gives it a new `key` when the user changes the address. */
export function AddressVerification({ address, isFilled, change, takeVerified }: OrderAddress) {
  const dispatch = useAppDispatch();
  const { isOnline } = use(GlobalContext);
  const [state, setState] = useState<Verification>('open');

  const validate = async () => {
    dispatch(displayLoader(true));
    const verified = await verifyAddress({ ...address, state: address.state?.label, zip: address.zipcode });
    dispatch(displayLoader(false));
    setState(verified ?? 'notFound');
  };
  const heading = state === 'notFound' ? 'No address found' : 'Validate the address';
  const found = typeof state === 'object' && `${state.address}\n${state.city}, ${state.state} ${state.zip}`;
  useSpoken(typeof state === 'object' ? `${heading}: ${found}` : ENDS[state]);
  const title = (
    <QavText type={BODY_BOLD} style={styles.title}>
      {heading}
    </QavText>
  );

  if (typeof state === 'object')
    return (
      <View aria-live="polite" style={styles.banner}>
        {title}
        <QavText type={BODY_REGULAR}>{found}</QavText>
        <View style={[styles.row, styles.answers]}>
          <Button
            type={OUTLINE}
            text="No, Use Mine"
            onPress={() => {
              change({ latitude: 0, longitude: 0 });
              setState('declined');
            }}
          />
          <Button
            type={SOLID}
            text="APPLY"
            onPress={() => {
              takeVerified(state);
              setState('applied');
            }}
          />
        </View>
      </View>
    );
  if (state === 'declined' || (state === 'open' && !isFilled)) return null;
  return (
    <View aria-live="polite" style={[styles.banner, styles.row]}>
      {title}
      {state === 'open' && (
        <Button type={SOLID} text="VALIDATE" disabled={!isOnline} onPress={() => void validate()} />
      )}
      {state === 'applied' && (
        <>
          <Icon name="MaterialIcons/check" color={siteColors.qavGreen} />
          <QavText type={BODY_BOLD} style={styles.applied}>
            Applied
          </QavText>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { gap: 8, minHeight: 60, padding: 12, borderRadius: 8, backgroundColor: siteColors.veryLightBlue },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  answers: { justifyContent: 'flex-end' },
  title: { flexGrow: 1 },
  applied: { textTransform: 'uppercase' },
});
