import { settings } from '../settings';

export const client = {
  id: settings.signInClients.web,
  // A small page of its own, so that the app does not start a second time in the sign-in window.
  redirect: `${globalThis.location?.origin}/signed-in.html`,
};
