import { files } from '../files';
import { plainPath } from '../files/paths';
import { settings } from '../settings';
import { allowedLink, query } from './allowedLink';
import type { Links } from './types';

/** Files that a browser shows without running what is in them. */
const shown = /\.(pdf|png|jpe?g|gif|webp|heic|mp4|mov|webm|mp3|m4a|wav|txt)$/i;

const follow = (href: string, more: Partial<HTMLAnchorElement>) =>
  Object.assign(document.createElement('a'), { href, rel: 'noopener', ...more }).click();

const newTab = (url: string) => follow(url, { target: '_blank' });

export const links: Links = {
  async open(url) {
    const address = allowedLink(url);
    if (/^http/i.test(address)) newTab(address);
    else follow(address, {});
  },
  async sheet(url) {
    newTab(allowedLink(url));
  },
  async directions({ from, to }) {
    newTab(`${settings.mapsSite}/directions?${query({ from, to })}`);
  },
  async place(place) {
    newTab(`${settings.mapsSite}/search?${query({ query: place })}`);
  },
  async view(file) {
    const name = plainPath(file).split('/').pop() ?? '';
    const url = await files.displayUrl(file);
    if (shown.test(name)) follow(url, { target: '_blank', rel: '' });
    else follow(url, { download: name });
  },
};
