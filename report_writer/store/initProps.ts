/** What the scheduling side passes of the order whose report is opened. */
export interface OpenedOrder {
  /** The order's UUID, which is also the report's guid. */
  id: string;
  orderId: number;
  addressLine1?: string;
  city?: string;
  state?: string;
  rwSync?: number;
}

export interface OpeningUser {
  intId?: number;
  office?: { name?: string | null } | null;
}

/** One opening of the report writer. */
export interface ReportWriterInitProps {
  inspection_id: string;
  /** The order's UUID too, not its number. */
  order_id: string;
  /** The address, as the overview's heading. */
  name: string;
  company_id: 0;
  company_name: string;
  /** Whether the app was online at the opening: the first work mode. */
  networkStatus: boolean;
  status: string;
  /** 1 when the service has a report for this order. */
  create_rw?: number;
  userId?: number;
}

export const initPropsOf = (
  order: OpenedOrder,
  user: OpeningUser,
  isOnline: boolean,
): ReportWriterInitProps => ({
  inspection_id: order.id,
  order_id: order.id,
  name: [order.addressLine1, order.city, order.state].filter(Boolean).join(' , '),
  company_id: 0,
  company_name: user.office?.name ?? '',
  networkStatus: isOnline,
  status: 'In-Progress',
  create_rw: order.rwSync,
  userId: user.intId,
});
