import type { Album } from './types';

export const album: Album = { save: async () => false };
