import type { ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { displayLoader } from '@/foundation/actions';
import { getData } from '@/foundation/keyValueStorage';
import { REPORT_WRITER } from '@/foundation/routeNames';
import { USER_NAME } from '@/foundation/storageKeys';
import type { InspectionDetail } from '@/orders/inspectionDetail';
import { onReportWriterPressValidate } from '@/orders/reportWriterCheck';
import type { AppThunk } from '@/store/thunks';

type Navigation = Pick<NativeStackNavigationProp<ParamListBase>, 'navigate'>;

/** Opens the report of an order, unless the office says no. Gives whether it did. */
export const openReportWriter =
  (navigation: Navigation, data: InspectionDetail): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    dispatch(displayLoader(true));
    try {
      const [isAllowed, userName] = await Promise.all([
        onReportWriterPressValidate(data),
        getData(USER_NAME),
      ]);
      if (isAllowed) navigation.navigate(REPORT_WRITER, { data, userName });
      return isAllowed;
    } finally {
      dispatch(displayLoader(false));
    }
  };
