import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from './rootReducer';
import { getParamValue } from './slices';
import type { AppDispatch } from './thunks';

export const useAppDispatch = useDispatch.withTypes<AppDispatch>();
export const useAppSelector = useSelector.withTypes<RootState>();

/** A hook that reads one value of the store and draws its component again when the value changes. */
const reader =
  <Value>(select: (state: RootState) => Value) =>
  (): Value =>
    useAppSelector(select);

export const useAppSettings = reader((state) => state.settings.app);
export const useLoaderState = reader((state) => state.loader.isLoading);
export const useParams = reader((state) => state.params.params);
/** The flag `isSyncing` alone: the others change a hundred times in a first download. */
export const useSyncState = reader((state) => String(getParamValue(state.params.params, 'isSyncing')));
export const useMessage = reader((state) => state.message);

export const useCompanyKeys = reader((state) => state.companyKeys);
export const useSession = reader((state) => state.session);
export const useLoggedInUser = reader((state) => state.loggedInUser);

export const useCompanySettings = reader((state) => state.companySettings.data);
export const useOfficeSettings = reader((state) => state.officeSettings.data);
export const useUserPrivileges = reader((state) => state.userPrivileges.data);
export const useTitleCompanyList = reader((state) => state.titleCompanyList.data);
export const useUsersList = reader((state) => state.usersList.data);
export const useRadonUserDetails = reader((state) => state.radonUserDetails.radonUserDetails);
export const useAgentsList = reader((state) => state.agentsList.data);
export const useClientsList = reader((state) => state.clientsList.data);

export const useInspectionType = reader((state) => state.listValues.listValues.INSPECTION_TYPE_LIST);
export const useFoundationType = reader((state) => state.listValues.listValues.FOUNDATION_LIST);
export const useStateList = reader((state) => state.listValues.listValues.STATE_LIST);
export const useRadonAppointmentTypeList = reader(
  (state) => state.listValues.listValues.RADON_APPOINTMENT_TYPE_LIST,
);
export const useEquipmentList = reader((state) => state.listValues.listValues.EQUIPMENT_FOR_DROP);

export const useRadonDetail = reader((state) => state.radonDetail.data);
export const useInspectionDetailById = reader((state) => state.inspectionDetailById.data);
export const useOtherEventDetail = reader((state) => state.otherEventDetail.data);
export const usePacDetail = reader((state) => state.pacDetail.data);
export const useAgentDetails = reader((state) => state.agentDetails.data);
export const useClientDetails = reader((state) => state.clientDetails.data);

export const useCalendarSelectedDate = reader((state) => state.calendar.selectedDate);
export const useCacheCalendarEventList = reader((state) => state.cacheData.cachedData.CACHE_CALENDAR_EVENTS);

export const useCreateOrder = reader((state) => state.createOrder.filledData);
export const useEditOrder = reader((state) => state.editOrder.filledData);
export const useCreateRadon = reader((state) => state.createRadon.filledData);
export const useEditRadon = reader((state) => state.editRadon.filledData);
export const useCreateAncillary = reader((state) => state.createAncillary.filledData);
export const useCreateOtherEvent = reader((state) => state.createOtherEvent.filledData);
export const useSendSampleReport = reader((state) => state.sendSampleReport.filledData);

export const useFastSearchFilter = reader((state) => state.fastSearchFilter.fastSearchFilter);
