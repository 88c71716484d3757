import { File } from 'expo-file-system';
import { openBrowserAsync } from 'expo-web-browser';
import { Linking, Platform } from 'react-native';
import { systemScreens } from '../systemScreens';
import { allowedLink, query } from './allowedLink';
import type { Links } from './types';

const apple = 'https://maps.apple.com/?';
const isApple = Platform.OS === 'ios';

export const links: Links = {
  async open(url) {
    const opening = Linking.openURL(allowedLink(url));
    // iOS asks before it calls, and rejects when the user cancels.
    await (isApple && /^tel:/i.test(url) ? opening.catch(() => undefined) : opening);
  },
  async sheet(url) {
    await systemScreens.during(() => openBrowserAsync(allowedLink(url)));
  },
  async directions({ from, to, zoom }) {
    await Linking.openURL(
      isApple
        ? apple + query({ saddr: from, daddr: to, dirflg: 'd', z: zoom })
        : `https://www.google.com/maps/dir/?api=1&${query({ origin: from, destination: to, travelmode: 'driving' })}`,
    );
  },
  async address(address) {
    await Linking.openURL(isApple ? apple + query({ q: address }) : `geo:0,0?${query({ q: address })}`);
  },
  async view(file) {
    await systemScreens.during(() => new File(file).preview());
  },
};
