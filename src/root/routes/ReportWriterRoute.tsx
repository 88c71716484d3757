import { loadable } from '@/components/display/loadable';
import { useLoggedInUser } from '@/store/selectors';

// Not preloaded, since users who write no reports never need its code.
const ReportScreen = loadable(() => import('@field-app/report-writer'), 'ReportScreen', {
  isPreloaded: false,
  hasOwnHeader: true,
});

/** The report writer has no access to the app's store, so it gets the user as a property. */
export const ReportWriterRoute = () => <ReportScreen user={useLoggedInUser()} />;
