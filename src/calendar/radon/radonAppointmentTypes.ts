import {
  RADON_DROP_AT_THE_INSPECTION,
  RADON_DROP_BEFORE_THE_INSPECTION,
  RADON_PICKUP_AFTER_THE_INSPECTION,
  RADON_PICKUP_AT_THE_INSPECTION,
} from '@/foundation/constants/appConstants';

export interface RadonAppointmentType {
  typeId: number;
  name: string;
}

type Types = readonly RadonAppointmentType[] | null | undefined;

const named = (name: string) => (types: Types) => types?.find((type) => type.name === name);

export const getRadonDropOffBeforeInspectionTypeAvailable = named(RADON_DROP_BEFORE_THE_INSPECTION);
export const getRadonDropOffAtInspectionTypeAvailable = named(RADON_DROP_AT_THE_INSPECTION);
export const getRadonPickupAfterInspectionTypeAvailable = named(RADON_PICKUP_AFTER_THE_INSPECTION);
export const getRadonPickupAtInspectionTypeAvailable = named(RADON_PICKUP_AT_THE_INSPECTION);

const idsOf =
  (...finders: ReturnType<typeof named>[]) =>
  (types: Types): number[] =>
    finders.flatMap((find) => find(types)?.typeId || []);

export const getRadonDropOffTypeIds = idsOf(
  getRadonDropOffBeforeInspectionTypeAvailable,
  getRadonDropOffAtInspectionTypeAvailable,
);
export const getRadonPickupTypeIds = idsOf(
  getRadonPickupAtInspectionTypeAvailable,
  getRadonPickupAfterInspectionTypeAvailable,
);
export const getKnownRadonTypeIds = (types: Types): number[] => [
  ...getRadonPickupTypeIds(types),
  ...getRadonDropOffTypeIds(types),
];
