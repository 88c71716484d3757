import { NoticesHost } from '@/components/NoticesHost';
import { registerFonts } from '@/styles/registerFonts';
import './ports';
import { Samples } from './Samples';

void registerFonts();

export const App = () => (
  <>
    <Samples />
    <NoticesHost />
  </>
);
