import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Animated, Platform, Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { setParams } from '@/foundation/actions';
import { BODY_BOLD } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { SYNC_FAILED } from '@/foundation/storage/storageKeys';
import { network } from '@/platform/network';
import { checkHeldChanges, HELD_CHANGES, showHeldChanges } from '@/store/orders/heldChanges';
import { useAppDispatch, useLoggedInUser, useParams } from '@/store/selectors';
import { getParamValue } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { syncDatabase } from '@/sync/syncDatabase';
import { type Strip, settlingTime, stripFor } from './syncStrip';

const FADE_MS = 2000;

/**
 * The strip above every screen. It shows a missing connection, a failed sync with a button to repeat it, a running sync,
 * or that a change can't be sent. A failed sync leaves the latter its button.
 */
export function SyncStatus() {
  const { strip, isLeaving, hasHeld } = useStrip();
  if (strip === 'none') return null;
  return (
    <SyncStrip strip={strip} isLeaving={isLeaving}>
      {strip === 'failed' && <StripButton icon={SYNC_ICON} text="SYNC" action={retrySync} />}
      {(strip === 'held' || (strip === 'failed' && hasHeld)) && (
        <StripButton text="SHOW" action={showHeldChanges} />
      )}
    </SyncStrip>
  );
}

const retrySync = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const user = getState().loggedInUser;
  const { reachable } = network.current();
  if (reachable === false || !user.id) {
    console.info('Cannot retry sync: offline or user not available', reachable, user.id);
    return;
  }
  try {
    await syncDatabase.retrySync(dispatch, user);
  } catch (error) {
    logError(`Retry sync failed: ${error}`);
    dispatch(setParams({ label: 'isSyncing', value: 'failed' }));
  }
};

function useStrip(): { strip: Strip; isLeaving: boolean; hasHeld: boolean } {
  const params = useParams();
  const { isOnline } = useContext(GlobalContext);
  const isSignedIn = Boolean(useLoggedInUser().id);
  const isSyncing = String(getParamValue(params, 'isSyncing'));
  const hasFailedBefore = useFailureMark(isSyncing);
  const isShown = getParamValue(params, 'manualSync') === 'true';
  const held = String(getParamValue(params, HELD_CHANGES) ?? '');
  const next = stripFor({ isSyncing, isShown, isOnline, hasFailedBefore, held });
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (isSignedIn && isSyncing !== 'true') void dispatch(checkHeldChanges());
  }, [isSignedIn, isSyncing, dispatch]);

  const [strip, setStrip] = useState<Strip>('none');
  const isLeaving = strip === 'synced' && next === 'none';
  useEffect(() => {
    const timer = setTimeout(() => setStrip(next), isLeaving ? FADE_MS : settlingTime[next]);
    return () => clearTimeout(timer);
  }, [next, isLeaving]);
  return { strip: isSignedIn ? strip : 'none', isLeaving, hasHeld: held !== '' };
}

/** Stores whether the last sync failed. Gives whether the last sync before this start did. */
function useFailureMark(isSyncing: string): boolean {
  const [hasFailed, setHasFailed] = useState(false);
  useEffect(() => {
    if (isSyncing === 'failed') setObjectData(SYNC_FAILED, true);
    if (isSyncing === 'completed') setObjectData(SYNC_FAILED, false);
    if (!isSyncing) void getObjectData(SYNC_FAILED).then((mark) => setHasFailed(mark === true));
  }, [isSyncing]);
  return hasFailed;
}

interface Look {
  text: string;
  color: string;
  backgroundColor: string;
  icon?: IconName;
}

const { statusUnpaidBackground, statusUnsignedText } = siteColors;
const looks: Record<Exclude<Strip, 'none'>, Look> = {
  held: {
    text: 'A change can’t be sent',
    color: statusUnsignedText,
    backgroundColor: statusUnpaidBackground,
  },
  failed: { text: 'Data failed to sync', color: statusUnsignedText, backgroundColor: statusUnpaidBackground },
  syncing: { text: 'Syncing...', color: statusUnsignedText, backgroundColor: statusUnpaidBackground },
  offline: {
    text: '   OFFLINE',
    color: siteColors.statusSignedText,
    backgroundColor: siteColors.statusSignedBackground,
    icon: 'MaterialIcons/cloud-off',
  },
  synced: {
    text: '   SYNCED',
    color: siteColors.statusCompletedText,
    backgroundColor: siteColors.statusCompletedBackground,
    icon: 'Ionicons/cloud-done-outline',
  },
};

const SYNC_ICON = 'Feather/refresh-ccw';

interface SyncStripProps {
  strip: Exclude<Strip, 'none'>;
  /** It fades away. */
  isLeaving: boolean;
  /** Its buttons. */
  children: ReactNode;
}

function SyncStrip({ strip, isLeaving, children }: SyncStripProps) {
  const { text, color, backgroundColor, icon } = looks[strip];
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isLeaving) return opacity.setValue(1);
    Animated.timing(opacity, {
      toValue: 0,
      duration: FADE_MS,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
  }, [isLeaving, opacity]);
  return (
    <Animated.View style={{ opacity }}>
      <SafeAreaView edges={['top', 'left', 'right']} style={{ backgroundColor }}>
        <View role="status" style={styles.strip}>
          {icon && <Icon name={icon} size={20} color={color} />}
          <QavText type={BODY_BOLD} selectable={false} style={{ color }}>
            {text}
          </QavText>
          {children}
          {strip === 'syncing' && <Pill color={siteColors.yellow700} icon={SYNC_ICON} text="SYNCING" />}
        </View>
      </SafeAreaView>
    </Animated.View>
  );
}

interface StripButtonProps {
  icon?: IconName;
  text: string;
  action: () => AppThunk<Promise<void>>;
}

function StripButton({ action, ...look }: StripButtonProps) {
  const dispatch = useAppDispatch();
  return (
    <Pressable role="button" onPress={() => void dispatch(action())} style={styles.button}>
      <Pill color={siteColors.orange500} {...look} />
    </Pressable>
  );
}

const Pill = ({ color, icon, text }: { color: string; icon?: IconName; text: string }) => (
  <View style={[styles.pill, { backgroundColor: color }]}>
    {icon && <Icon name={icon} size={16} color={siteColors.white} />}
    <QavText type={BODY_BOLD} selectable={false} style={styles.pillText}>
      {text}
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  strip: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
  },
  button: { minHeight: 44, justifyContent: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginLeft: 12,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 16,
  },
  pillText: { color: siteColors.white },
});
