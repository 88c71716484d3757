import { db, type Tx } from '@/database/db';
import { smartInsertAgent } from '@/database/tables/agentTable';
import { smartInsertClient } from '@/database/tables/clientTable';
import { smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import { smartInsertCoupon } from '@/database/tables/company/couponTable';
import { smartInsertFee } from '@/database/tables/company/feeTable';
import { smartInsertFoundationType } from '@/database/tables/company/foundationTypeTable';
import { smartInsertOrderControl } from '@/database/tables/company/orderControlTable';
import { smartInsertOrderType } from '@/database/tables/company/orderTypeTable';
import { smartInsertPackageService } from '@/database/tables/company/packageServiceTable';
import { smartInsertPackage } from '@/database/tables/company/packageTable';
import { smartInsertService } from '@/database/tables/company/serviceTable';
import { smartInsertState } from '@/database/tables/company/stateTable';
import { smartInsertEvent } from '@/database/tables/eventTable';
import { smartInsertOrderCoupon } from '@/database/tables/orders/orderCouponTable';
import { smartInsertOrderFee } from '@/database/tables/orders/orderFeeTable';
import { smartInsertOrderNote } from '@/database/tables/orders/orderNoteTable';
import { smartInsertOrderPackage } from '@/database/tables/orders/orderPackageTable';
import { smartInsertOrderService } from '@/database/tables/orders/orderServiceTable';
import { fetchAllOrderId, smartInsertOrder } from '@/database/tables/orders/orderTable';
import { smartInsertUser } from '@/database/tables/userTable';
import { getApiBaseUrl, getWithAccessToken } from '@/foundation/office/apiClient';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { CONTROL_NAMES } from '@/orders/requests/orderRequests';
import { freshDatabase } from './freshDatabase';

const INTEGER_IDS = [...Array.from({ length: 10 }, (_, i) => `inspector${i + 1}`), 'state']
  .map((relation) => `${relation}($select=intId)`)
  .join();
const UUIDS = ['buyersAgent', 'sellersAgent', 'client', 'orderType', 'office']
  .map((relation) => `${relation}($select=id)`)
  .join();

type Store = (records: object[], on: Tx) => Promise<void>;

const TABLES: [query: string, store: Store][] = [
  ['/user?$expand=office($select=*;$expand=state)', smartInsertUser],
  ['/office?$expand=state($select=id)', smartInsertOffice],
  ['/states', smartInsertState],
  ['/client', smartInsertClient],
  ['/agent', smartInsertAgent],
  ['/fee', smartInsertFee],
  ['/coupon', smartInsertCoupon],
  ['/order-type', smartInsertOrderType],
  ['/foundation-type', smartInsertFoundationType],
  ['/service', smartInsertService],
  ['/package', smartInsertPackage],
  ['/package-service?$expand=package($select=id),service($select=id)', smartInsertPackageService],
  [
    `/orders?$select=*,grandTotal,hasTax,taxesTotal,feeTaxRate,orderTaxes,orderTaxesDetails&$expand=${INTEGER_IDS},${UUIDS}`,
    smartInsertOrder,
  ],
  ['/event', smartInsertEvent],
  ['/order-coupon', smartInsertOrderCoupon],
  ['/order-note', smartInsertOrderNote],
  ['/order-package?$expand=package($select=id),order($select=id)', smartInsertOrderPackage],
  ['/order-service?$expand=service($select=id),order($select=id)', smartInsertOrderService],
  ['/order-fee?$select=*,originalValue', smartInsertOrderFee],
];

/** Puts everything that the office holds on the phone, as a finished download leaves it. */
export async function copyOffice(): Promise<void> {
  await freshDatabase();
  const base = getApiBaseUrl(await getCompanyKey());
  const read = async (query: string) => (await getWithAccessToken(base + query)).json();
  for (const [query, store] of TABLES) {
    const records = await read(query);
    await db.writeTransaction((tx) => store(records, tx));
  }
  const terms = [
    ...(await fetchAllOrderId()).map((id) => `orderIds[]=${id}`),
    ...CONTROL_NAMES.map((name) => `controlNames[]=${name}`),
  ];
  await smartInsertOrderControl((await read(`/fetch-multi-custom-widget-value?${terms.join('&')}`)).data);
}
