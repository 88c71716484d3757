import type { FileUrl } from '../types';

/** A copy of the picked file in the temporary folder. The caller moves or deletes it. */
export interface Picked {
  url: FileUrl;
  name: string;
  type: string;
  size?: number;
}

/** Also "cancelled" when there was no room for the files. The user has seen a message then. */
export type PickResult =
  { kind: 'picked'; files: Picked[] } | { kind: 'cancelled' } | { kind: 'error'; code: string };

type MediaKind = 'photo' | 'video' | 'mixed';

export interface MediaPick {
  type: MediaKind;
  limit: number;
  /**
   * Called before the files are copied, which takes long for many. On phones that is before the picker opens. In a
   * browser it is after files were chosen, since its dialog may close without an event.
   */
  onCopying?(): void;
}

export interface Pickers {
  media(options: MediaPick): Promise<PickResult>;
  /** One file. An empty list of types allows every type. */
  document(types: string[]): Promise<PickResult>;
}
