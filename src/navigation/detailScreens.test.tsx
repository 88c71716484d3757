import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { QavText } from '@/components/text/QavText';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { createStore } from '@/store/createStore';
import { useInspectionDetailById } from '@/store/selectors';
import { onFetchInspectionDetailById, setMessage } from '@/store/slices';
import { useArrivedMessage } from './useArrivedMessage';
import { useOwnRecord } from './useOwnRecord';

const { Navigator, Screen } = createBottomTabNavigator();
const container = createNavigationContainerRef<ParamListBase>();

const pageOf = (uuid: string) => () => {
  const order = useOwnRecord(useInspectionDetailById(), uuid, onFetchInspectionDetailById);
  const [message] = useArrivedMessage(['addPayment']);
  return <QavText testID={uuid}>{`${order?.city ?? 'nothing'}, ${message?.message ?? 'quiet'}`}</QavText>;
};
const Home = () => null;
const pages = { a: pageOf('a'), b: pageOf('b') };

it('two orders stay open side by side; what is told and what is acted on belongs to the one in view', () => {
  const store = createStore();
  const open = (id: string, city: string) =>
    act(() => {
      store.dispatch(onFetchInspectionDetailById({ id, city } as InspectionDetail));
      container.navigate(id);
    });
  const show = (id: string) => act(() => container.navigate(id));
  const shown = (id: string) => screen.getByTestId(id).textContent;
  const held = () => store.getState().inspectionDetailById.data?.id;
  render(
    <Provider store={store}>
      <NavigationContainer ref={container}>
        <Navigator>
          <Screen name="home" component={Home} />
          <Screen name="a" component={pages.a} />
          <Screen name="b" component={pages.b} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  open('a', 'Austin');
  open('b', 'Boston');
  expect([shown('a'), shown('b'), held()]).toEqual(['Austin, quiet', 'Boston, quiet', 'b']);

  // left before the user returns
  show('home');
  act(() => void store.dispatch(setMessage({ reference: 'addPayment', success: true, message: 'paid' })));
  show('a');
  expect([shown('a'), shown('b'), held()]).toEqual(['Austin, paid', 'Boston, quiet', 'a']);
  show('b');
  expect([shown('b'), held()]).toEqual(['Boston, quiet', 'b']);
});
