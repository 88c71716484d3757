/*
 * Opens the report of one order while its screen is mounted and closes it afterwards. The route's
 * order, the user and the connection become the opening properties, from which `openReport` gives
 * a store, an interaction handler and `close`. Navigator, media cover, prompts and background
 * process stand under one provider and so share that store.
 */
import { useRoute } from '@react-navigation/native';
import { use, useLayoutEffect, useState } from 'react';
import { StatusBar, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { Provider } from 'react-redux';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { AddingMedia } from '../Components/media/waitCovers';
import { WorkModePrompts } from '../Components/workMode/WorkModePrompts';
import { ReportStoreContext } from '../store/hooks';
import {
  initPropsOf,
  type OpenedOrder,
  type OpeningUser,
  type ReportWriterInitProps,
} from '../store/initProps';
import { type Opening, openReport } from '../store/opening';
import { GlobalTouchWrapper } from './GlobalTouchWrapper';
import { InitProcess } from './InitProcess';
import { RootNavigation } from './RootNavigation';

/** The app's route "ReportWriter". Its parameter `data` is the order. */
export function ReportScreen({ user }: { user: OpeningUser }) {
  const { data: order } = useRoute().params as { data: OpenedOrder };
  const { isOnline } = use(GlobalContext);
  // The key ties a `ReportWriter` to one order: another id unmounts the old one, which closes its
  // report, and mounts a new one. A connection state other than true counts as offline.
  return <ReportWriter key={order.id} data={initPropsOf(order, user, isOnline === true)} />;
}

function ReportWriter({ data }: { data: ReportWriterInitProps }) {
  // What changes later, such as the connection, does not open the report again.
  const [atEntry] = useState(data);
  const [opening, setOpening] = useState<Opening>();
  // Opening in an effect pairs each `openReport` with its `close`, even if React runs the effect
  // twice in strict mode. As a layout effect it sets the state before the browser or device paints
  // the empty first render.
  useLayoutEffect(() => {
    const opened = openReport(atEntry);
    setOpening(opened);
    return opened.close;
  }, [atEntry]);
  if (!opening) return null;
  return (
    <Provider store={opening.store} context={ReportStoreContext}>
      <StatusBar barStyle="light-content" />
      <GestureHandlerRootView style={styles.fill}>
        <GlobalTouchWrapper onInteraction={opening.handleInteraction}>
          <RootNavigation />
          <AddingMedia />
          <WorkModePrompts />
          <InitProcess />
        </GlobalTouchWrapper>
      </GestureHandlerRootView>
    </Provider>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
