export interface TitleCompany {
  id: string;
  name?: string;
  phoneNumber?: string;
  email?: string;
  contact?: string;
  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  postalCode?: string;
  /** Integer id of its state. */
  stateId?: number;
}

export interface PayAtClose {
  isSigned?: boolean;
  statusText?: string;
  titleCompany?: TitleCompany;
}

/** How an order is paid at the closing of the sale. */
export interface PacDetail {
  /** UUID of the order. */
  id: string;
  closingDate?: string;
  /** An empty list when the order is not paid at closing. */
  pac: PayAtClose | never[];
}
