import { CustomWebView } from '@/components/display/CustomWebView';
import * as config from '@/foundation/office/remoteConfig';
import { classes } from '@/styles/classes';

// The addresses can change without a new version of the app, so they are read at each render.

export const Privacy = () => (
  <CustomWebView title="Privacy" url={config.getRetailPrivacyPolicyUrl()} style={classes.defaultMarginLeft} />
);
export const TermsAndConditions = () => (
  <CustomWebView
    title="Terms"
    url={config.getRetailTermsAndConditionsUrl()}
    style={classes.defaultMarginLeft}
  />
);
export const FAQs = () => <CustomWebView title="FAQs" url={config.getFaqUrl()} />;
export const Feedback = () => <CustomWebView title="Feedback" url={config.getFeedbackUrl()} />;
