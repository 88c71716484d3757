import { mkdirSync } from 'node:fs';

/**
 * Where the ports keep their data when the app runs in Node; without it they keep it in memory. Read
 * once, when the module loads: a test plays several phones and restarts by changing it and loading the
 * app again.
 */
export const deviceFolder: string | undefined = process.env.DEVICE_FOLDER;

if (deviceFolder) mkdirSync(deviceFolder, { recursive: true });
