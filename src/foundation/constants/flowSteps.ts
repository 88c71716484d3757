import * as routes from './routeNames';

/** A step that a flow's summary offers to go back to. */
export interface FlowStep {
  label: string;
  value: string;
}

export const CREATE_RADON_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Service', value: routes.SELECT_ANCILLARY_SERVICE },
  { label: 'Attach To Order', value: routes.ATTACH_TO_ORDER },
  { label: 'Drop Off', value: routes.CREATE_RADON_DROP_OFF },
  { label: 'Pick Up', value: routes.CREATE_RADON_DROP_PICK_UP },
  { label: 'Other Info', value: routes.CREATE_RADON_OTHER_RADON_INFO },
];

export const EDIT_RADON_DROPOFF_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Drop Off Select User', value: routes.EDIT_RADON_DROP_OFF_SELECT_USER },
  { label: 'Drop Off', value: routes.EDIT_RADON_DROP_OFF_SCREEN },
  { label: 'Other Info', value: routes.EDIT_RADON_OTHER_RADON_INFO },
];

export const EDIT_RADON_PICKUP_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Pick Up Select User', value: routes.EDIT_RADON_PICK_UP_SELECT_USER },
  { label: 'Pick Up', value: routes.EDIT_RADON_PICKUP_SCREEN },
  { label: 'Other Info', value: routes.EDIT_RADON_OTHER_RADON_INFO },
];

export const EDIT_ANCILLARY_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Service', value: routes.SELECT_ANCILLARY_SERVICE },
  { label: 'Attach To Order', value: routes.ATTACH_TO_ORDER },
  { label: 'Ancillary Inspector', value: routes.SELECT_ANCILLARY_INSPECTOR },
  { label: 'Appointment Datetime', value: routes.SELECT_ANCILLARY_DATE_TIME },
];

export const OTHER_EVENT_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Event Description', value: routes.CREATE_OTHER_EVENT_DESCRIPTION },
  { label: 'Event Date and Time', value: routes.CREATE_OTHER_EVENT_SCHEDULES },
  { label: 'Recurrence', value: routes.CREATE_OTHER_EVENT_RECURRENCE },
];

export const OTHER_EVENT_EDIT_NONRECURRENCE_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Event Description', value: routes.EDIT_OTHER_EVENT_DESCRIPTION },
  { label: 'Event Date and Time', value: routes.EDIT_OTHER_EVENT_SCHEDULES },
];

export const OTHER_EVENT_RECURRENCE_EDIT_SCREEN_ARRAY: FlowStep[] = [
  { label: 'Event Description', value: routes.EDIT_OTHER_EVENT_DESCRIPTION },
  { label: 'Event Date and Time', value: routes.EDIT_OTHER_EVENT_SCHEDULES },
  { label: 'Recurrence', value: routes.EDIT_OTHER_EVENT_RECURRENCE },
];
