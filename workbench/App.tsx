/// <reference types="expo/types/metro-require" />
import { NoticesHost } from '@/components/overlays/NoticesHost';
import { registerFonts } from '@/styles/registerFonts';
import './ports';
import { Samples } from './Samples';

void registerFonts();

const pages = require.context('./pages', false, /\.tsx$/);

/** "/#Camera" shows `Camera` of `pages/Camera.tsx`; without a name there are the samples. */
function findPage() {
  const name = globalThis.location?.hash.slice(1);
  const file = `./${name}.tsx`;
  return name && pages.keys().includes(file) ? pages(file)[name] : Samples;
}

const Page = findPage();

export const App = () => (
  <>
    <Page />
    <NoticesHost />
  </>
);
