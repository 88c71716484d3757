import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { smartInsertAgent } from '@/database/tables/agentTable';
import { setNetwork } from '@/platform/network/index.node';
import { createStore } from '@/store/createStore';
import { openPhone, type Phone } from '../../../tests/support/phone';
import { ShareREDWithExistingAgents } from './ShareREDWithExistingAgents';
import { ShareREDWithNewAgent } from './ShareREDWithNewAgent';

let phone: Phone;
beforeEach(async () => {
  phone = await openPhone();
});
afterEach(() => phone.close());

const show = (page: ReactNode) =>
  render(
    <Provider store={createStore()}>
      <NavigationContainer>{page}</NavigationContainer>
    </Provider>,
  );
const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
const share = (name: string) => act(async () => void fireEvent.click(screen.getByLabelText(`share ${name}`)));
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const refuse = (message: string) =>
  phone.fault('GET', '/send-red-dashboard-link', {
    fault: 'status',
    status: 200,
    body: { status: 'error', message },
  });

it('offers the agents on the phone, and texts those who accept it', async () => {
  const agent = (id: string, first: string, sendSMS: boolean) => ({
    id,
    first,
    last: 'Moss',
    mobilePhone: '512-555-0123',
    sendSMS,
  });
  await smartInsertAgent([agent('a', 'Joanna', true), agent('b', 'Ben', false)] as never);
  show(<ShareREDWithExistingAgents />);
  await screen.findByLabelText('share Ben Moss');
  type('Search for agents (Min 3 characters)', 'jo');
  screen.getByLabelText('share Ben Moss');
  type('Search for agents (Min 3 characters)', 'ANN');
  expect(screen.queryByLabelText('share Ben Moss')).toBeNull();

  await refuse('There is no mobile phone to send to');
  await share('Joanna Moss');
  await press('Send Via Text Message');
  await screen.findByText('There is no mobile phone to send to');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));
  await phone.fault('GET', '/send-red-dashboard-link', { fault: 'lost-answer' });
  await share('Joanna Moss');
  await press('Send Via Text Message');
  await screen.findByText('The text message may have been sent. Please check before you try again.');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));
  await share('Joanna Moss');
  setNetwork(false);
  await press('Send Via Text Message');
  await screen.findByText('Failed to send text message, please try again later.');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));

  type('Search for agents (Min 3 characters)', '');
  await share('Ben Moss');
  screen.getByText(/Agent not opted in for receiving text messages/);
  expect(screen.queryByText('Send Via Text Message')).toBeNull();
});

it('keeps what was entered about a new agent until the link is sent', async () => {
  show(<ShareREDWithNewAgent />);
  type('First Name', 'Ann+Co');
  type('Last Name', 'Lee');
  type('Mobile Phone', '5125550123');
  await press('No');
  await press('Send Via Text');
  await press('Yes');
  await refuse('Not today');
  await press('Send Via Text');
  await screen.findByText('Not today');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));

  await press('Send Via Text');
  await screen.findByText('Text message sent to Ann+Co Lee');
  expect(screen.getByLabelText<HTMLInputElement>('First Name').value).toBe('');
  const sent = (await phone.services.requests()).filter((request) => /dashboard-link/.test(request));
  expect(sent).toHaveLength(2);
  expect(sent[1]).toContain(
    '?channel=SMS&firstName=Ann+Co&lastName=Lee&mobileNumber=(512) 555-0123&sendSMS=Yes',
  );
});
