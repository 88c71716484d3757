import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import type { ComponentType, ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { BOTTOM_SHEET } from '@/foundation/constants/stepKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { createStore } from '@/store/createStore';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { fetchListValues, onFetchAgentsList } from '@/store/slices';
import { PropertyAddress } from './Address/PropertyAddress';
import { PeopleSearch } from './People/PeopleSearch';
import { AgentInfo, ClientInfo } from './People/peopleSteps';
import { PropertyInfo } from './Property/PropertyInfo';
import { PropertyInfoStep } from './Property/PropertyInfoStep';
import { FoundationType } from './Types/FoundationType';
import type { OrderStepProps } from './useOrderStep';

// Without a layout the list would draw no row.
vi.mock('@shopify/flash-list', () => ({
  FlashList: ({ data, renderItem }: { data: { id: string }[]; renderItem: (row: object) => ReactNode }) =>
    data.map((item) => <div key={item.id}>{renderItem({ item })}</div>),
}));
vi.mock('@/session/optionLists', () => ({ fetchOrderTypesFromLocal: async () => [] }));
afterEach(() => vi.unstubAllGlobals());

const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
const open = (label: string | RegExp) => act(async () => void fireEvent.click(screen.getByLabelText(label)));
const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label, { selector: 'input' });
const type = (label: string, value: string) =>
  act(async () => void fireEvent.change(field(label), { target: { value } }));
const isDisabled = (label: string) =>
  screen.getByText(label).closest('[role=button]')?.getAttribute('aria-disabled') === 'true';

async function show(Step: ComponentType<OrderStepProps>, steps: Partial<OrderFilledData> = {}) {
  const store = createStore();
  store.dispatch(fillDraft(createOrder, steps));
  store.dispatch(fetchListValues({ option: 'STATE_LIST', data: [{ id: 'tx', name: 'Texas' }] }));
  store.dispatch(fetchListValues({ option: 'FOUNDATION_LIST', data: [{ id: 'slab', name: 'Slab' }] }));
  const quiet = {
    id: 'ben',
    first: 'Ben',
    last: 'Ray',
    email: 'ben@example.com',
    mobilePhone: '',
    sendSMS: false,
  };
  store.dispatch(onFetchAgentsList([quiet]));
  const page = (isOnline: boolean) => (
    <Provider store={store}>
      <GlobalContext
        value={{ isOnline, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
      >
        <NavigationContainer>
          <Step calledFrom={BOTTOM_SHEET} />
        </NavigationContainer>
      </GlobalContext>
    </Provider>
  );
  const { rerender } = await act(async () => render(page(true)));
  return {
    draft: () => store.getState().createOrder.filledData,
    goOffline: () => act(async () => rerender(page(false))),
  };
}

it('the search shows the answer to the newest text; without a connection the form takes over', async () => {
  const waiting = new Map<string, (features: object[]) => void>();
  vi.stubGlobal(
    'fetch',
    (url: string) =>
      new Promise((resolve) =>
        waiting.set(/places\/(.*)\.json/.exec(url)?.[1] ?? '', (features) =>
          resolve({ ok: true, json: async () => ({ features }) }),
        ),
      ),
  );
  const context = [
    { id: 'postcode.1', text: '78701' },
    { id: 'place.2', text: 'Austin' },
    { id: 'region.3', text: 'TEXAS', short_code: 'US-TX' },
  ];
  const { draft, goOffline } = await show(PropertyAddress);
  await type('Search address', '12');
  await type('Search address', '120 Oak');
  await act(async () =>
    waiting.get('120%20Oak')?.([
      { place_name: '120 Oak Street, Austin', center: [-97, 30], context },
      { place_name: 'Nowhere' },
    ]),
  );
  await act(async () => waiting.get('12')?.([{ place_name: '12 Elm Street', context }]));
  expect(screen.queryByText(/Elm|Nowhere/)).toBeNull();
  expect(isDisabled('Next')).toBe(true);

  await press('Austin, TX 78701');
  expect(draft().PROPERTY_ADDRESS).toMatchObject({
    address1: '120 Oak Street',
    state: { value: 'tx' },
    latitude: 30,
  });
  await goOffline();
  expect([isDisabled('VALIDATE'), isDisabled('Next')]).toEqual([true, false]);
  await type('Apartment, Suite, Floor', '4');
  expect(draft().PROPERTY_ADDRESS).toMatchObject({ address2: '4', latitude: 30, longitude: -97 });
  await type('ZIP Code', '7870');
  await type('ZIP Code', '7870x');
  expect(draft().PROPERTY_ADDRESS).toMatchObject({ zipcode: '7870', latitude: 0, longitude: 0 });
  expect(isDisabled('Next')).toBe(true);
});

it('a tap on the chosen foundation leaves an empty record', async () => {
  const { draft } = await show(FoundationType, { FOUNDATION_TYPE: { id: 'slab', title: 'Slab' } });
  await press('Slab');
  expect(draft().FOUNDATION_TYPE).toEqual({});
});

it('both property editors keep the price that was not touched, and write the year as text', async () => {
  const PROPERTY_INFO = { sqft: '1850', salesPrice: '$450000' };
  const step = await show(PropertyInfoStep, { PROPERTY_INFO });
  for (const text of ['2100', '2,100.']) await type('Square feet', text);
  expect(step.draft().PROPERTY_INFO).toEqual({ sqft: '2,100', yearBuilt: '', salesPrice: '$450,000' });
  for (const text of ['1234.', '$1,234.5', '$1,234.5.']) await type('Sales price', text);
  expect(field('Sales price').value).toBe('$1,234.5');

  const editor = await show(PropertyInfo, { PROPERTY_INFO });
  for (const text of ['30', '30x']) await type('Age', text);
  expect(editor.draft().PROPERTY_INFO).toEqual(PROPERTY_INFO);
  await press('Done');
  const yearBuilt = String(new Date().getFullYear() - 30);
  expect(editor.draft().PROPERTY_INFO).toEqual({ sqft: '1,850', yearBuilt, salesPrice: '$450,000' });
});

it('a stored client is changed in what was touched alone; once removed, the step waits for another', async () => {
  const stored = {
    id: 'ann',
    first: 'Ann',
    last: 'Lee',
    email: 'ann@example.com',
    mobilePhone: '+1 (555) 123-4567',
  };
  const { draft } = await show(ClientInfo, { CUSTOMER_INFO: { ...stored, sendSMS: 'No' } });
  await press('Ann Lee');
  expect([field('Mobile Phone').value, isDisabled('UPDATE')]).toEqual(['(555) 123-4567', true]);
  await type('Last Name', 'Li');
  await press('UPDATE');
  expect(draft().CUSTOMER_INFO).toEqual({ ...stored, last: 'Li', sendSMS: false });

  await press('Ann Li');
  await press('Remove');
  expect(isDisabled('Next')).toBe(true);
});

it('a chosen agent keeps his own flag, a typed one gets a UUID, and the cross writes nothing', async () => {
  const { draft } = await show(AgentInfo);
  const add = (whose: string) =>
    act(async () => void fireEvent.click(within(screen.getByLabelText(whose)).getByText('Add an agent')));
  await add("Buyer's agent");
  await press('Yes');
  await open('Close');
  expect(draft().AGENT_INFO).toEqual({});

  await add("Buyer's agent");
  await press('Ben Ray');
  screen.getByRole('button', { name: /^Ben Ray ?Edit$/ });
  await add("Seller's agent");
  const typed = {
    'First Name': 'Cy',
    'Last Name': 'Orr',
    Email: 'cy@example.com',
    'Mobile Phone': '512555010',
  };
  for (const [label, text] of Object.entries(typed)) await type(label, text);
  expect(isDisabled('SAVE')).toBe(true);
  await type('Mobile Phone', '(512) 555-0101');
  await press('SAVE');
  expect(draft().AGENT_INFO).toMatchObject({
    addAgentToInspection: 'Yes',
    buyer: { id: 'ben', first: '', email: '', sendSMS: false },
    seller: { id: expect.stringMatching(/^[\da-f-]{36}$/), first: 'Cy', phone: '(512) 555-0101' },
  });
});

it('people with the same name are listed with what tells them apart', async () => {
  const person = (id: string, last: string) => ({ id, first: 'Ben', last, email: `${id}@example.com` });
  const onChoose = vi.fn();
  const people = [person('one', 'Ray'), person('two', 'Ray'), person('three', 'Lee')];
  render(<PeopleSearch people={people} kind="clients" onChoose={onChoose} />);
  expect(screen.getAllByRole('button', { name: /^Ben/ }).map((row) => row.textContent)).toEqual([
    'Ben Ray\none@example.com',
    'Ben Ray\ntwo@example.com',
    'Ben Lee',
  ]);
  await open('Ben Ray, two@example.com');
  expect(onChoose).toHaveBeenCalledWith(people[1]);
});
