import { LogInPage } from './LogInPage';
import { useLogIn } from './useLogIn';
import { useNoWayBack } from './useNoWayBack';

export function LogIn() {
  useNoWayBack();
  return <LogInPage {...useLogIn()} />;
}
