import { grayBackgroundStatusBarScreen } from '@/components/display/statusBarScreens';
import { LogIn } from './LogIn';

export const LogInStack = () => grayBackgroundStatusBarScreen(<LogIn />);
