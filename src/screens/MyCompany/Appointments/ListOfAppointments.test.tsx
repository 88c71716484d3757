import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { StackParams } from '@/navigation/stackParams';
import { createStore } from '@/store/createStore';
import { ListOfAppointments } from './ListOfAppointments';

const office = vi.hoisted(() => ({ denied: 0, waiting: [] as ((answer: object) => void)[] }));

// Without a layout the list would draw no row.
vi.mock('@shopify/flash-list', () => ({
  FlashList: ({ data, renderItem }: { data: { id: number }[]; renderItem: (row: object) => ReactNode }) =>
    data.map((item) => <div key={item.id}>{renderItem({ item })}</div>),
}));
vi.mock('react-native-safe-area-context', async (original) => ({
  ...(await original<object>()),
  SafeAreaView: ({ children }: { children: ReactNode }) => children,
}));
vi.mock('@/store/session/useDenyFeeVisibility', () => ({ useDenyFeeVisibility: () => office.denied }));
vi.mock('@/figures/ownerStats', async (original) => ({
  ...(await original<object>()),
  fetchMyCompanyAppointmentDates: async () => [],
  loadMyAppointments: () => new Promise((resolve) => office.waiting.push(resolve)),
}));

async function show(denied: number) {
  Object.assign(office, { denied, waiting: [] });
  await act(async () =>
    render(
      <Provider store={createStore()}>
        <NavigationContainer>
          <StackParams value={{ nameOfStat: 'year' }}>
            <ListOfAppointments />
          </StackParams>
        </NavigationContainer>
      </Provider>,
    ),
  );
}

const answer = (request: number, inspectorName: string) =>
  act(async () =>
    office.waiting[request]?.({
      appointments: [{ id: 1001, inspectorName, date: '2026-05-14 09:00:00', totalFees: 0 }],
      totals: { revenue: 460, inspections: 1, avgFee: 460 },
    }),
  );

it("keeps the chosen chip's rows when an earlier answer comes late", async () => {
  await show(0);
  await act(
    async () => void fireEvent.click(screen.getAllByRole('radio', { checked: false })[0] as HTMLElement),
  );
  await answer(1, 'Anna');
  await answer(0, 'Ben');
  expect(document.body.textContent).toMatch(/\$460.*Anna.*\$0\.00/);
  expect(screen.queryByText('Ben')).toBeNull();
});

it('shows no amount to a user from whom fees are hidden', async () => {
  await show(1);
  await answer(0, 'Anna');
  expect(document.body.textContent).toContain('Anna');
  expect(document.body.textContent).not.toMatch(/\$|Revenue|Fee/);
});
