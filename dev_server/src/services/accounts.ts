import type { Company, Record_, Store } from '../contract.ts';

/** The users who can log in to one company. */
export const accountsOf = (store: Store, company: Company): Record_[] =>
  store.list('user', company, { isActive: true, canSignIn: true });

/** Upper and lower case never count in addresses. */
export const accountByEmail = (store: Store, company: Company, email: string): Record_ | undefined => {
  const wanted = email.trim().toLowerCase();
  return wanted
    ? accountsOf(store, company).find((user) => String(user.email).toLowerCase() === wanted)
    : undefined;
};
