/** An order's places for inspectors, as the office service and the columns name them. */
export const INSPECTOR_FIELDS = [
  'inspector1',
  'inspector2',
  'inspector3',
  'inspector4',
  'inspector5',
  'inspector6',
  'inspector7',
  'inspector8',
  'inspector9',
  'inspector10',
] as const;
export type InspectorField = (typeof INSPECTOR_FIELDS)[number];
