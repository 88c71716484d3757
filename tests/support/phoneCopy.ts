import { smartInsertAgent } from '@/database/agentTable';
import { smartInsertClient } from '@/database/clientTable';
import { smartInsertOffice } from '@/database/companyOfficeTable';
import { smartInsertCoupon } from '@/database/couponTable';
import { db, type Tx } from '@/database/db';
import { smartInsertEvent } from '@/database/eventTable';
import { smartInsertFee } from '@/database/feeTable';
import { smartInsertFoundationType } from '@/database/foundationTypeTable';
import { smartInsertOrderControl } from '@/database/orderControlTable';
import { smartInsertOrderCoupon } from '@/database/orderCouponTable';
import { smartInsertOrderFee } from '@/database/orderFeeTable';
import { smartInsertOrderNote } from '@/database/orderNoteTable';
import { smartInsertOrderPackage } from '@/database/orderPackageTable';
import { smartInsertOrderService } from '@/database/orderServiceTable';
import { fetchAllOrderId, smartInsertOrder } from '@/database/orderTable';
import { smartInsertOrderType } from '@/database/orderTypeTable';
import { smartInsertPackageService } from '@/database/packageServiceTable';
import { smartInsertPackage } from '@/database/packageTable';
import { smartInsertService } from '@/database/serviceTable';
import { smartInsertState } from '@/database/stateTable';
import { smartInsertUser } from '@/database/userTable';
import { getApiBaseUrl, getWithAccessToken } from '@/foundation/apiClient';
import { getCompanyKey } from '@/foundation/sessionGetters';
import { CONTROL_NAMES } from '@/orders/orderRequests';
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
