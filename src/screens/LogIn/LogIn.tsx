import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import { LogInPage } from './LogInPage';
import { useLogIn } from './useLogIn';

export function LogIn() {
  useNoWayBack();
  return <LogInPage {...useLogIn()} />;
}
