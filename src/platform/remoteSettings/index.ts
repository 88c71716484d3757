import { privateKeyValue } from '../keyValue';
import { settings } from '../settings';
import { createRemoteSettings } from './remoteSettings';

export const remoteSettings = createRemoteSettings(privateKeyValue('remoteSettings'), async () => {
  const response = await fetch(settings.remoteConfig, { cache: 'no-store' });
  if (!response.ok) throw new Error(`The remote configuration answers with status ${response.status}`);
  return response.json();
});
