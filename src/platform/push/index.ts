import { device } from '../device';
import { privateKeyValue } from '../keyValue';
import { settings } from '../settings';
import { createPush } from './push';

export const push = createPush(() => settings.push, privateKeyValue('push'), device);
