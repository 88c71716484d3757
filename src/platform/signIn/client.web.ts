import { settings } from '../settings';

export const client = {
  id: settings.signInClients.web,
  // a page of its own: the app itself must not start a second time in the small window
  redirect: `${globalThis.location?.origin}/signed-in.html`,
};
