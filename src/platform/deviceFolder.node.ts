import { mkdirSync } from 'node:fs';

/**
 * The folder in which `src/platform/` stores its data when the app runs in Node. Without it the data is in memory.
 * It is read once, when the module loads: a test simulates several phones, or a restart, by changing it and loading the
 * app again.
 */
export const deviceFolder: string | undefined = process.env.DEVICE_FOLDER;

if (deviceFolder) mkdirSync(deviceFolder, { recursive: true });
