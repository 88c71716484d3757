import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { fileAt } from '../files/phoneFiles';
import type { Album } from './types';

const WRITE_ONLY = true;

export const album: Album = {
  async save(file) {
    const { granted } = await requestPermissionsAsync(WRITE_ONLY, []);
    if (granted) await Asset.create(fileAt(file).uri);
    return granted;
  },
};
