import type { FileUrl } from '../types';

/** A copy of what was picked, in the temporary folder. */
export interface Picked {
  url: FileUrl;
  name: string;
  type: string;
  size?: number;
}

export type PickResult =
  { kind: 'picked'; files: Picked[] } | { kind: 'cancelled' } | { kind: 'error'; code: string };

export interface Pickers {
  media(options: { type: 'photo' | 'mixed'; limit: number }): Promise<PickResult>;
  /** An empty list allows every type. */
  document(types: string[]): Promise<PickResult>;
}
