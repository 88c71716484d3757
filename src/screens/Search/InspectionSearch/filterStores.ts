import type { SearchFilters } from '@/orders/search/fastSearch';
import { create } from '@/store/resettableStores';

export const INITIAL_FILTERS: SearchFilters = {
  searchText: '',
  status: 'all',
  orderStatus: 'scheduled',
  dateFilter: 'all',
  userIds: [],
};

const filterStore = <More extends object>(more: More & Partial<SearchFilters>) =>
  create<SearchFilters & Omit<More, keyof SearchFilters>>(() => ({ ...INITIAL_FILTERS, ...more }));

export const useInspectionSearchMeFilterStore = filterStore({});
export const useInspectionSearchAllFilterStore = filterStore({});
/** The filters of the text search. */
export const useInspectionSearchFilterStore = filterStore({});
/** `allUserIds` were applied; `userIds` are those of them whose result chip is on. */
export const useInspectionSearchCustomFilterStore = filterStore({
  orderStatus: '',
  allUserIds: [] as readonly number[],
});
