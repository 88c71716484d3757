import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { project, type Services, startServices } from '../../support/servers';
import { startApp } from './app';
import { createScreen } from './display';
import { type Hands, handsOf } from './hands';
import { createKeyboard } from './keyboard';
import type { Device, NativeHalf, System } from './types';
import { createWebViews, type WebViews } from './webViews';

export interface Phone extends Hands {
  system: System;
  services: Services;
  setOnline(isOnline: boolean): void;
  /** What the camera records from now on: an MP4 file. */
  setFilmed(video: Buffer): void;
  /** The system ends the app, and the user opens it again. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

const WINDOWS: Record<System, Device['window']> = {
  // With the three buttons of Android's navigation bar.
  android: { width: 412, height: 915, insets: { top: 24, right: 0, bottom: 48, left: 0 } },
  ios: { width: 390, height: 844, insets: { top: 47, right: 0, bottom: 34, left: 0 } },
};

function createDevice(system: System): Device & { remove(): void } {
  const home = mkdtempSync(join(tmpdir(), 'phone-'));
  const folders = { documents: join(home, 'files'), cache: join(home, 'cache') };
  for (const folder of Object.values(folders)) mkdirSync(folder, { recursive: true });
  return {
    system,
    folders,
    window: WINDOWS[system],
    secrets: new Map(),
    isOnline: true,
    aheadMs: new Date(NOW).getTime() - Date.now(),
    samplePhoto: join(project, 'assets/icon.png'),
    sampleVideo: join(home, 'sample.mp4'),
    remove: () => rmSync(home, { recursive: true, force: true }),
  };
}

/** When each journey begins: the sample company's schedule depends on the weekday, and the app syncs by day. */
const NOW = '2026-05-14 14:00:00';

/** A new phone with the app just opened, beside local services of its own. */
export async function openPhone(system = process.env.PHONE as System): Promise<Phone> {
  const services = await startServices({ app: null });
  const device = createDevice(system);
  const faults: string[] = [];
  const fault = (text: string) => void (faults.includes(text) || faults.push(text));
  let native: NativeHalf | undefined;
  let webViews: WebViews | undefined;
  const start = () => {
    const keyboard = createKeyboard(device, () => native!);
    const screen = createScreen(device, keyboard, () => native!);
    native = startApp({
      device,
      display: screen,
      services: services.url,
      fault,
    });
    webViews = createWebViews(screen, fault);
    screen.onDrawn = webViews.update;
    return handsOf(screen, webViews, faults);
  };
  const end = async () => {
    native?.stop();
    await webViews?.close();
  };
  const close = async () => {
    await end();
    device.remove();
    await services.stop();
  };
  try {
    await services.control('POST', '/reset', { scenario: 'standard', now: NOW });
    const phone: Phone = {
      ...start(),
      system,
      services,
      setOnline: (isOnline) => native?.setOnline(isOnline),
      setFilmed: (video) => writeFileSync(device.sampleVideo, video),
      async restart() {
        await end();
        Object.assign(phone, start());
      },
      async close() {
        await close();
        // Those that came after the last step.
        if (faults.length > 0) throw new Error(faults.join('\n\n'));
      },
    };
    return phone;
  } catch (error) {
    await close();
    throw error;
  }
}
