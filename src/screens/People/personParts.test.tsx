import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { clipboard } from '@/platform/clipboard';
import { createStore } from '@/store/createStore';
import { NewInspectionClientView } from './Card/orderViews';
import { ClientForm } from './Form/orderForms';

vi.mock('@/platform/clipboard', () => ({ clipboard: { write: vi.fn() } }));
const drawn = vi.hoisted((): (string | undefined)[] => []);
vi.mock('@/components/inputs/LabelledField', async (original) => {
  const { LabelledField } = await original<typeof import('@/components/inputs/LabelledField')>();
  return {
    LabelledField: (props: Parameters<typeof LabelledField>[0]) => {
      drawn.push(props.label);
      return <LabelledField {...props} />;
    },
  };
});

const show = (part: ReactNode) =>
  render(
    <Provider store={createStore()}>
      <NavigationContainer>{part}</NavigationContainer>
    </Provider>,
  );
const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
const client = { id: 'c', first: 'Ann', email: 'ann@example.com', sendSMS: 'No', stateId: 44 };

it('draws only the typed field again, and hands back what has changed', async () => {
  const onSaveClick = vi.fn();
  show(<ClientForm clientData={client} onSaveClick={onSaveClick} />);
  drawn.length = 0;
  fireEvent.change(screen.getByLabelText('Last Name'), { target: { value: 'Lee' } });
  expect(drawn).toEqual(['Last Name']);
  await press('Done');
  // without the state list the state is kept, and "No" stays a no
  expect(onSaveClick).toHaveBeenCalledWith(
    expect.objectContaining({ ...client, last: 'Lee', sendSMS: false }),
    ['last'],
  );
});

it('confirms only what was copied, and copies no empty value', async () => {
  const write = vi.mocked(clipboard.write).mockRejectedValueOnce(new Error('refused')).mockResolvedValue();
  show(<NewInspectionClientView clientData={client} onEditClick={() => {}} />);
  const copy = async (row: string, action: string) => {
    await press(row);
    await press(action);
    return screen.queryByText('copied successfully!') !== null;
  };
  expect(await copy('Mobile Phone', 'Copy Phone Number')).toBe(false);
  expect(await copy(client.email, 'Copy email address')).toBe(false);
  expect(await copy(client.email, 'Copy email address')).toBe(true);
  expect(write.mock.calls).toEqual([[client.email], [client.email]]);
});
