import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { displayLoader } from '@/foundation/actions';
import { LOG_IN } from '@/foundation/constants/routeNames';
import {
  EMAIL_ADDRESS_REQUIRED_ERROR_MESSAGE,
  INVALID_EMAIL_ADDRESS_ERROR_MESSAGE,
} from '@/foundation/constants/texts';
import { isValidEmail } from '@/foundation/format/checks';
import { setData } from '@/foundation/storage/keyValueStorage';
import { EMAIL_ADDRESS_LAUNCH } from '@/foundation/storage/storageKeys';
import { moveTo, type Navigation } from '@/navigation/moves';
import { fetchCompanyKeys } from '@/session/fetchCompanyKeys';
import { useAppDispatch } from '@/store/selectors';
import { onCk } from '@/store/slices';

/** Finds the companies of an e-mail address, and leads to the log-in once one is known. */
export function useCompanyKeySearch() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [email, setEmail] = useState('');
  const [error, setError] = useState('');
  const [isUnknown, setUnknown] = useState(false);

  const clear = () => {
    setError('');
    setUnknown(false);
  };

  const find = async () => {
    const keys = await fetchCompanyKeys(email);
    // keep the companies that an earlier search has found
    if (keys.length === 0) return setUnknown(true);
    setData(EMAIL_ADDRESS_LAUNCH, email);
    moveTo(navigation, LOG_IN);
    dispatch(onCk(keys));
  };

  const search = async () => {
    clear();
    if (!email) return setError(EMAIL_ADDRESS_REQUIRED_ERROR_MESSAGE);
    if (!isValidEmail(email)) return setError(INVALID_EMAIL_ADDRESS_ERROR_MESSAGE);
    dispatch(displayLoader(true));
    await find()
      .catch((failure: Error) => setError(failure.message))
      .finally(() => dispatch(displayLoader(false)));
  };

  return {
    email,
    error,
    isUnknown,
    onChangeEmail: (text: string) => {
      setEmail(text);
      clear();
    },
    onSearch: () => void search(),
  };
}
