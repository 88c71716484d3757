import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it } from 'vitest';
import * as routes from '@/foundation/constants/routeNames';
import { createStore } from '@/store/createStore';
import { openPhone, type Phone } from '../../../tests/support/phone';
import { SendSampleReport } from './SendSampleReport';
import { SendSampleReportConfirmation } from './SendSampleReportConfirmation';
import { SendSampleReportSelectUser } from './SendSampleReportSelectUser';

let phone: Phone;
beforeEach(async () => {
  phone = await openPhone({ scenario: 'standard' });
});
afterEach(() => phone.close());

const { Navigator, Screen } = createNativeStackNavigator();
const press = (text: string) => act(async () => void fireEvent.click(screen.getAllByText(text).at(-1)!));
const type = (index: number, value: string) =>
  fireEvent.change(screen.getAllByLabelText('Email')[index]!, { target: { value } });

it('sends a report without a key to several people; a refusal leaves them as entered', async () => {
  const store = createStore();
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Navigator>
          <Screen name={routes.SEND_SAMPLE_REPORT_TEMPLATE} component={SendSampleReport} />
          <Screen name={routes.SEND_SAMPLE_REPORT_SEND_USER} component={SendSampleReportSelectUser} />
          <Screen name={routes.SEND_SAMPLE_REPORT_CONFIRMATION} component={SendSampleReportConfirmation} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await expect.poll(() => store.getState().loader.isLoading).toBe(false);
  await press('Select a template...');
  await press('Residential');
  screen.getByLabelText('The first page of the report');
  await press('Send Report');

  type(0, 'ann+home@example.com');
  await press('Add Recipient');
  type(1, 'ben@example.com');
  await phone.fault('GET', '/send-sample-report', {
    fault: 'status',
    status: 200,
    body: { status: 'error' },
  });
  await press('Send Report');
  await screen.findByText('The report was not sent. Please try again later.');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));
  await phone.fault('GET', '/send-sample-report', { fault: 'lost-answer' });
  await press('Send Report');
  await screen.findByText('The e-mail may have been sent. Please check before you try again.');
  await act(async () => void fireEvent.click(screen.getAllByLabelText('Close')[0]!));
  await press('Send Report');
  await screen.findByText(/^ann\+home@example.com\s+ben@example.com$/);
  expect((await phone.services.requests()).at(-1)).toMatch(
    /send-sample-report\?to=ann\+home@example.com,ben@example.com$/,
  );
});
