import { files } from '../files';
import { plainPath } from '../files/paths';
import { notices } from '../notices';
import { settings } from '../settings';
import { allowedLink, query } from './allowedLink';
import type { Links } from './types';

/** Files that a browser shows without running code in them. Others are downloaded. */
const shown = /\.(pdf|png|jpe?g|gif|webp|heic|mp4|mov|webm|mp3|m4a|wav|txt)$/i;

const follow = (href: string, more: Partial<HTMLAnchorElement>) =>
  Object.assign(document.createElement('a'), { href, rel: 'noopener', ...more }).click();

/** A browser blocks a tab that opens some seconds after the last press. Then an alert asks the user to press again. */
function newTab(href: string, ready = 'The page is ready', more: Partial<HTMLAnchorElement> = {}) {
  const open = () => follow(href, { target: '_blank', ...more });
  if (navigator.userActivation?.isActive ?? true) open();
  else
    notices.alert(ready, undefined, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Open', onPress: open },
    ]);
}

export const links: Links = {
  async open(url, ready) {
    const address = allowedLink(url);
    if (/^http/i.test(address)) newTab(address, ready);
    else follow(address, {});
  },
  async sheet(url) {
    newTab(allowedLink(url));
  },
  async directions({ from, to }) {
    newTab(`${settings.mapsSite}/directions?${query({ from, to })}`);
  },
  async address(address) {
    newTab(`${settings.mapsSite}/search?${query({ query: address })}`);
  },
  async view(file, ready) {
    const name = plainPath(file).split('/').pop() ?? '';
    const url = await files.displayUrl(file);
    if (shown.test(name)) newTab(url, ready, { rel: '' });
    else follow(url, { download: name });
  },
};
