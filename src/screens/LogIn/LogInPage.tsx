import { StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, OUTLINE, SOLID, SUB_BODY_REGULAR, TITLE } from '@/foundation/constants/componentTypes';
import { FORGOT_PASSWORD_TEXT, LOG_IN_TEXT, USE_A_DIFFERENT_EMAIL_TEXT } from '@/foundation/constants/texts';
import { DATE_IN_A_SENTENCE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import {
  getPrivacyDate,
  getRetailPrivacyPolicyUrl,
  getRetailTermsAndConditionsUrl,
} from '@/foundation/office/remoteConfig';
import { siteColors } from '@/styles/appColors';
import { classes } from '@/styles/classes';
import { fontNames } from '@/styles/fontNames';
import { CompanyKeyList } from './CompanyKeyList';
import { ErrorLine } from './ErrorLine';
import { fieldInError } from './fieldInError';
import { GoogleButton } from './GoogleButton';
import { openPage } from './openPage';
import { PasswordField } from './PasswordField';
import { SignInCard } from './SignInCard';
import type { useLogIn } from './useLogIn';

/** The log-in of a user whose company is known. */
export function LogInPage({ complaints, ...logIn }: ReturnType<typeof useLogIn>) {
  const { username, password, general } = complaints;
  return (
    <SignInCard>
      <QavText type={TITLE} role="heading">
        {LOG_IN_TEXT}
      </QavText>
      {logIn.companyKeys.length > 1 ? (
        <CompanyKeyList keys={logIn.companyKeys} picked={logIn.companyKey} onPick={logIn.onPickCompany} />
      ) : (
        <QavText type={BODY_REGULAR}>
          {'Company key: '}
          <QavText style={styles.bold}>{logIn.companyKey}</QavText>
        </QavText>
      )}
      <TextField
        isFocused
        label="Username"
        autoComplete="username"
        defaultValue={logIn.username}
        onChange={logIn.onChangeUsername}
        containerStyle={username !== undefined && fieldInError}
      />
      {username ? <ErrorLine message={username} /> : null}
      <PasswordField
        label="Password"
        value={logIn.password}
        isInvalid={password !== undefined}
        onChange={logIn.onChangePassword}
        onSubmit={logIn.onLogIn}
      />
      {password ? <ErrorLine message={password} /> : null}
      {general && !username && !password ? <ErrorLine message={general} /> : null}
      <QavButton type={SOLID} buttonStyle={styles.button} onPress={logIn.onLogIn}>
        {LOG_IN_TEXT}
      </QavButton>
      <GoogleButton onPress={logIn.onGoogle} />
      <QavButton
        type={OUTLINE}
        buttonStyle={styles.button}
        onPress={logIn.offersBiometrics ? logIn.onBiometrics : logIn.onEnableBiometrics}
      >
        {logIn.offersBiometrics ? 'BIOMETRIC LOGIN' : 'ENABLE BIOMETRIC LOGIN'}
      </QavButton>
      <Terms />
      <View style={styles.links}>
        <QavText style={classes.link} onPress={logIn.onForgotPassword}>
          {FORGOT_PASSWORD_TEXT}
        </QavText>
        <QavText style={styles.divider}>|</QavText>
        <QavText style={classes.link} onPress={logIn.onOtherEmail}>
          {USE_A_DIFFERENT_EMAIL_TEXT}
        </QavText>
      </View>
    </SignInCard>
  );
}

function Terms() {
  const updated = getPrivacyDate();
  return (
    <QavText type={SUB_BODY_REGULAR} style={styles.terms}>
      {'By clicking Login, you agree to our '}
      <QavText style={styles.link} onPress={() => openPage(getRetailTermsAndConditionsUrl())}>
        Terms of Service
      </QavText>
      {' and have read and acknowledged our '}
      <QavText style={styles.link} onPress={() => openPage(getRetailPrivacyPolicyUrl())}>
        Privacy Policy.
      </QavText>
      {/* the remote settings may lack the date */}
      {updated ? ` Updated on ${dayjs(updated).format(DATE_IN_A_SENTENCE_FORMAT)}.` : null}
    </QavText>
  );
}

const styles = StyleSheet.create({
  bold: { fontFamily: fontNames.bold, fontWeight: 'bold' },
  button: { width: '100%' },
  terms: { textAlign: 'center' },
  link: { color: siteColors.blue500, textDecorationLine: 'underline' },
  links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 12 },
  divider: { color: siteColors.mediumGrey },
});
