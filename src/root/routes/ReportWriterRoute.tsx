import { loadable } from '@/components/display/loadable';
import { useLoggedInUser } from '@/store/selectors';

// Not preloaded: whoever only schedules never needs its code.
const ReportScreen = loadable(() => import('@field-app/report-writer'), 'ReportScreen', {
  isPreloaded: false,
  hasOwnHeader: true,
});

/** The report writer does not know the app's store, so it is handed the user. */
export const ReportWriterRoute = () => <ReportScreen user={useLoggedInUser()} />;
