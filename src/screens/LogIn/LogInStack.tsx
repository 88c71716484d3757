import { grayBackgroundStatusBarScreen } from '@/components/statusBarScreens';
import { LogIn } from './LogIn';

export const LogInStack = () => grayBackgroundStatusBarScreen(<LogIn />);
