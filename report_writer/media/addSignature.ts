import type { KindOfSign } from '../document/forms/signatures';
import type { FormTarget } from '../document/media/targets';
import { UnlinkFile } from './folders';
import { compressandSave, inIntakeLane } from './intake';
import { placeNew } from './placeNew';

/** Makes a temporary picture the element's signature, and removes it. Resolves only when that is on disk. */
export async function addSignature(
  guid: string,
  target: FormTarget,
  picture: string,
  typeOfSign: KindOfSign,
): Promise<void> {
  try {
    const item = await inIntakeLane(() => compressandSave(picture, 'image', guid));
    if (!(await placeNew(guid, target, [{ ...item, typeOfSign }]))) throw new Error('Report not stored.');
  } finally {
    await UnlinkFile(picture);
  }
}
