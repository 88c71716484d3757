/*
 * Asks the office whether the report may be opened and reads the stored user name meanwhile, then
 * opens the report writer with the order and that name. The loader covers the wait, and the caller
 * gets the office's answer.
 */
import type { ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { displayLoader } from '@/foundation/actions';
import { REPORT_WRITER } from '@/foundation/constants/routeNames';
import { getData } from '@/foundation/storage/keyValueStorage';
import { USER_NAME } from '@/foundation/storage/storageKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { onReportWriterPressValidate } from '@/orders/requests/reportWriterCheck';
import type { AppThunk } from '@/store/thunks';

type Navigation = Pick<NativeStackNavigationProp<ParamListBase>, 'navigate'>;

/** Opens the report of an order, unless the office says no. Gives whether it did. */
export const openReportWriter =
  (navigation: Navigation, data: InspectionDetail): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    dispatch(displayLoader(true));
    try {
      // If either of the two rejects, nothing opens and the error goes on to the caller.
      const [isAllowed, userName] = await Promise.all([
        onReportWriterPressValidate(data),
        getData(USER_NAME),
      ]);
      if (isAllowed) navigation.navigate(REPORT_WRITER, { data, userName });
      return isAllowed;
    } finally {
      // Runs after an error as well, or the loader would stay up.
      dispatch(displayLoader(false));
    }
  };
