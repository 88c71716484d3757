import type { FileUrl } from '../types';

/** A copy of what was picked, in the temporary folder: it belongs to whoever asked for it. */
export interface Picked {
  url: FileUrl;
  name: string;
  type: string;
  size?: number;
}

export type PickResult =
  { kind: 'picked'; files: Picked[] } | { kind: 'cancelled' } | { kind: 'error'; code: string };

export type MediaKind = 'photo' | 'video' | 'mixed';

export interface Pickers {
  media(options: { type: MediaKind; limit: number }): Promise<PickResult>;
  /** One file. An empty list of types allows every type. */
  document(types: string[]): Promise<PickResult>;
}
