import { useNoWayBack } from '@/navigation/useNoWayBack';
import { LogInPage } from './LogInPage';
import { useLogIn } from './useLogIn';

export function LogIn() {
  useNoWayBack();
  return <LogInPage {...useLogIn()} />;
}
