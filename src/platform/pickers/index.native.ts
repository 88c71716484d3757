import { File } from 'expo-file-system';
import { launchImageLibraryAsync, UIImagePickerPreferredAssetRepresentationMode } from 'expo-image-picker';
import { folderAt, type PhoneFile, temporary } from '../files/phoneFiles';
import { systemScreens } from '../systemScreens';
import type { MediaPick, Pickers, PickResult } from './types';

const MEDIA_TYPES = { photo: ['images'], video: ['videos'], mixed: ['images', 'videos'] } as const;

/**
 * Copies the file into a folder of its own. The copy has the real file name, which Android's "content:" address lacks.
 */
async function copyOf(picked: PhoneFile): Promise<PhoneFile | undefined> {
  const folder = folderAt(`${temporary}/picked-${Date.now()}`);
  folder.create({ intermediates: true });
  await picked.copy(folder);
  return folder.list()[0] as PhoneFile | undefined;
}

/** Where expo-image-picker puts its copies. */
const copies = () => {
  const folder = folderAt(`${temporary}/ImagePicker`);
  return folder.exists ? folder.list().map(({ name }) => name) : [];
};
const LOOK_AGAIN_MS = 250;

/**
 * The photo library closes at once, but its answer waits until every file is copied, which takes long for many. The
 * first copy is the only sign in between: from then on the app's overlays can show that it works.
 */
async function untilCopied<Result>(work: Promise<Result>, onFirst: () => void): Promise<Result> {
  const before = new Set(copies());
  const timer = setInterval(() => copies().some((name) => !before.has(name)) && onFirst(), LOOK_AGAIN_MS);
  return work.finally(() => clearInterval(timer));
}

async function pickMedia({ type, limit, onCopying }: MediaPick): Promise<PickResult> {
  onCopying?.();
  const { assets } = await systemScreens.during((onClosed) =>
    untilCopied(
      launchImageLibraryAsync({
        mediaTypes: [...MEDIA_TYPES[type]],
        allowsMultipleSelection: limit > 1,
        selectionLimit: limit,
        orderedSelection: true,
        // Otherwise an iPhone hands over HEIC, which reports do not take.
        preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
      }),
      onClosed,
    ),
  );
  if (!assets) return { kind: 'cancelled' };
  return {
    kind: 'picked',
    files: assets.map(({ uri, fileName, mimeType, type: kind, fileSize }) => ({
      url: uri,
      name: fileName ?? uri.slice(uri.lastIndexOf('/') + 1),
      type: mimeType ?? (kind === 'video' ? 'video/mp4' : 'image/jpeg'),
      size: fileSize,
    })),
  };
}

async function pickDocument(types: string[]): Promise<PickResult> {
  const { result } = await systemScreens.during(() =>
    File.pickFileAsync({ mimeTypes: types.length > 0 ? types : ['*/*'] }),
  );
  if (!result) return { kind: 'cancelled' };
  const picked = result as unknown as PhoneFile;
  const copy = await copyOf(picked);
  if (!copy) return { kind: 'error', code: 'others' };
  return {
    kind: 'picked',
    files: [{ url: copy.uri, name: copy.name, type: picked.type || copy.type, size: copy.size }],
  };
}

const failed = (): PickResult => ({ kind: 'error', code: 'others' });

let isPicking = false;

export const pickers: Pickers = {
  async media(options) {
    // An iPhone would never answer the first of two requests.
    if (isPicking) return { kind: 'cancelled' };
    isPicking = true;
    const result = await pickMedia(options).catch(failed);
    isPicking = false;
    return result;
  },
  document: (types) => pickDocument(types).catch(failed),
};
