import type { InputControl, NameplateData } from '../types';

/** A nameplate that was never filled in has an empty list or text as its `data`. */
export function nameplateOf(control: InputControl | undefined): NameplateData {
  const data = control?.data;
  return data && typeof data === 'object' && !Array.isArray(data) ? data : {};
}

/**
 * For whoever fills it in. Templates hold empty texts, which would count as numbers that were emptied by hand, and take away
 * those that a colleague enters.
 */
export function plateToFill(control: InputControl | undefined): NameplateData {
  const plate = nameplateOf(control);
  const isFromTemplate = plate.serialNumber === '' && plate.modelNumber === '' && !plate.image;
  return { serialNumber: null, modelNumber: null, image: null, ...(!isFromTemplate && plate) };
}
