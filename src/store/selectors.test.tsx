import { act, render } from '@testing-library/react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { setParams } from '@/foundation/actions';
import { createStore } from './createStore';
import { create, resetAllLocalStores } from './resettableStores';
import { useParams } from './selectors';
import { setMessage } from './slices';

interface Chips {
  chips: string;
  choose(chips: string): void;
}
const useChips = create<Chips>((set) => ({ chips: 'none', choose: (chips) => set({ chips }) }));
let drawn = 0;

function Screen() {
  const { isSyncing } = useParams();
  const { chips } = useChips();
  drawn += 1;
  return <Text>{`${isSyncing ?? 'idle'}, ${chips}`}</Text>;
}

it('draws a screen again only when what it reads changes', () => {
  const store = createStore();
  const { container } = render(
    <Provider store={store}>
      <Screen />
    </Provider>,
  );
  act(() => void store.dispatch(setMessage({ reference: 'editEvent' })));
  expect([container.textContent, drawn]).toEqual(['idle, none', 1]);
  act(() => {
    store.dispatch(setParams({ label: 'isSyncing', value: 'true' }));
    useChips.getState().choose('mine');
  });
  expect(container.textContent).toBe('true, mine');
  act(resetAllLocalStores);
  expect(container.textContent).toBe('true, none');
});
