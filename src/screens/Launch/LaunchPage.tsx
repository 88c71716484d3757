import { Image, StyleSheet } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SOLID, TITLE } from '@/foundation/constants/componentTypes';
import {
  DONT_HAVE_AN_ACCOUNT_TEXT,
  FIND_YOUR_COMPANY_KEY_DESCRIPTION,
  FIND_YOUR_COMPANY_KEY_TITLE,
  SIGN_UP,
} from '@/foundation/constants/texts';
import { getFreeTrialUrl, getRetailSupportUrl } from '@/foundation/office/remoteConfig';
import { classes } from '@/styles/classes';
import { ErrorLine } from '../LogIn/ErrorLine';
import { openPage } from '../LogIn/openPage';
import { SignInCard } from '../LogIn/SignInCard';

const UNKNOWN_EMAIL = 'Sorry, we were unable to locate your company key with that email address.';

interface LaunchPageProps {
  logo: string;
  email: string;
  onChangeEmail: (email: string) => void;
  onSearch: () => void;
  error: string;
  /** The office has found no company for the address. */
  isUnknown: boolean;
}

/** Asks for the e-mail address that leads to the company key. */
export const LaunchPage = ({ logo, email, onChangeEmail, onSearch, error, isUnknown }: LaunchPageProps) => (
  <SignInCard>
    {logo ? <Image source={{ uri: logo }} alt="" resizeMode="contain" style={styles.logo} /> : null}
    <QavText type={TITLE} role="heading">
      {FIND_YOUR_COMPANY_KEY_TITLE}
    </QavText>
    <QavText type={BODY_REGULAR}>{FIND_YOUR_COMPANY_KEY_DESCRIPTION}</QavText>
    <TextField
      isFocused
      label="Email"
      keyboardType="email-address"
      autoComplete="email"
      defaultValue={email}
      onChange={onChangeEmail}
      onSubmitEditing={onSearch}
    />
    {error ? <ErrorLine message={error} /> : null}
    {isUnknown ? (
      <ErrorLine message={UNKNOWN_EMAIL}>
        {`${UNKNOWN_EMAIL}\n`}
        {'Please try another email address or contact '}
        <QavText style={classes.link} onPress={() => openPage(getRetailSupportUrl())}>
          QAV Support
        </QavText>
        {' for help.'}
      </ErrorLine>
    ) : null}
    <QavButton type={SOLID} buttonStyle={styles.button} onPress={onSearch}>
      Find my qav
    </QavButton>
    <QavText type={BODY_REGULAR} style={styles.footer}>
      {`${DONT_HAVE_AN_ACCOUNT_TEXT} `}
      <QavText style={classes.hyperLink} onPress={() => openPage(getFreeTrialUrl())}>
        {SIGN_UP}
      </QavText>
    </QavText>
  </SignInCard>
);

const styles = StyleSheet.create({
  logo: { width: 146, height: 40 },
  button: { width: '100%' },
  footer: { textAlign: 'center' },
});
