/*
 * Holds the flash settings in state and in storage: they start as the defaults, and the stored
 * ones replace them once read.
 */
import { useEffect, useState } from 'react';
import { rwStorage } from '../../../foundation/rwStorage';
import { Strings } from '../../../foundation/strings';
import { DEFAULT_FLASH, type FlashSettings } from './cameraRules';

/** The flash settings, which outlast the screen. */
export function useFlash() {
  const [settings, setSettings] = useState(DEFAULT_FLASH);
  // Shows the change at once, without waiting for storage.
  const save = (next: FlashSettings) => {
    setSettings(next);
    void rwStorage.storeItem(Strings.CAM_FLASH_MODE, next);
  };
  useEffect(() => {
    void rwStorage.getItem<FlashSettings>(Strings.CAM_FLASH_MODE).then((stored) => {
      if (stored) setSettings({ ...DEFAULT_FLASH, ...stored });
      else void rwStorage.storeItem(Strings.CAM_FLASH_MODE, DEFAULT_FLASH);
    });
  }, []);
  return [settings, save] as const;
}
