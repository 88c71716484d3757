import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, sampleReport } from '../../../tests/support/sampleReport';
import { completeDocument } from '../../reports/documents';
import { Intermediary } from './Intermediary';

test('the address of the uploaded media follows the report, which may get it later', async () => {
  const { store } = await showReportScreens({ Intermediary }, { report: sampleReport({ bucket_url: null }) });
  const baseUrl = () => store.getState().SharedReducer.baseUrl;
  expect(baseUrl()).toBeUndefined();
  await act(() => completeDocument(GUID, (report) => ({ ...report, bucket_url: 'https://files/' })));
  expect(baseUrl()).toBe('https://files/');
});
