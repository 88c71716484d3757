import { expect, it } from 'vitest';
import { getAppointmentStatus, getAppointmentStatusFromSearch } from './inspectionStatusHelpers';

it('the furthest state of an order names it, the same for an order and for a search result', () => {
  const date = '2026-03-02 09:00:00';
  expect([
    getAppointmentStatus({ isCancelled: true, isCompleted: true, scheduledDate: date }),
    getAppointmentStatus({ isCompleted: true, scheduledDate: date }),
    getAppointmentStatus({ isCancelled: false, scheduledDate: date }),
    getAppointmentStatus({}),
  ]).toEqual(['Cancelled', 'Completed', 'Scheduled', 'Unscheduled']);
  expect([
    getAppointmentStatusFromSearch({ canceledDate: date, completedDate: date }),
    getAppointmentStatusFromSearch({ canceledDate: '', completedDate: date }),
    getAppointmentStatusFromSearch({ canceledDate: '', completedDate: '', scheduledDate: date }),
    getAppointmentStatusFromSearch({ scheduledDate: '' }),
  ]).toEqual(['Cancelled', 'Completed', 'Scheduled', 'Unscheduled']);
});
