import { useAddressRules } from '@/components/hooks/useAddressRules';
import { COMPANY_STATE_ID } from '@/foundation/constants/settingKeys';
import { isCompletePostalCode } from '@/foundation/format/postalCodes';
import { logError } from '@/foundation/logger';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { FoundAddress, VerifiedAddress } from '@/orders/requests/addressRequests';
import { useCompanySettings, useStateList } from '@/store/selectors';
import { choicesOf } from '../choices';

type Address = OrderFilledData['PROPERTY_ADDRESS'];

/** A change of any of these resets the coordinates. */
const PLACE_FIELDS = ['address1', 'city', 'state', 'zipcode'] as const;
const NOWHERE = { latitude: 0, longitude: 0 };

/** The address of an order as its form shows it, and the ways to change it. Each change goes to `save` whole. */
export function useOrderAddress(stored: Address, save: (address: Address) => void) {
  const { stateLabel, postalCode } = useAddressRules();
  const stateList = useStateList();
  const states = choicesOf(stateList).map(({ id, title }) => ({ label: title, value: id }));
  const homeIntId = Number(useCompanySettings().find(({ key }) => key === COMPANY_STATE_ID)?.value);
  const homeId = stateList?.find(({ intId }) => Number(intId) === homeIntId)?.id;
  const stateOf = (id: unknown) => states.find(({ value }) => value === id);

  const address = {
    address1: stored.address1 ?? '',
    address2: stored.address2 ?? '',
    city: stored.city ?? '',
    // The company's own state, until the address has been written in the form.
    state: stored.state?.value || stored.isSearchAddress === false ? stored.state : stateOf(homeId),
    zipcode: stored.zipcode ?? '',
    latitude: stored.latitude || 0,
    longitude: stored.longitude || 0,
  };
  const change = (changed: Partial<Address>) => {
    const isElsewhere = PLACE_FIELDS.some((field) => field in changed);
    save({ ...address, ...(isElsewhere && NOWHERE), ...changed, isSearchAddress: false });
  };
  const isFilled = [address.address1, address.city, address.state?.value, address.zipcode].every((text) =>
    text?.trim(),
  );

  return {
    address,
    states,
    stateLabel,
    /** Enough for the office to look it up. */
    isFilled,
    isComplete: isFilled && isCompletePostalCode(address.zipcode, postalCode),
    change,
    chooseState: (id: string) => change({ state: stateOf(id) }),
    takeVerified: ({ address: address1, city, state, zip, latitude = 0, longitude = 0 }: VerifiedAddress) =>
      change({
        address1,
        city,
        state: states.find(({ label }) => label === state),
        zipcode: String(zip),
        latitude,
        longitude,
      }),
    takeFound(found: FoundAddress) {
      const state = states.find(({ label }) => label.toLowerCase() === found.region.toLowerCase());
      if (!state) logError(`in updateAddress => state not found in DB for ${found.region}`);
      save({
        address1: found.address,
        address2: '',
        city: found.city,
        state,
        stateShortCode: found.regionCode,
        latitude: found.lat,
        longitude: found.long,
        zipcode: found.postcode,
        country: found.country,
        isSearchAddress: true,
      });
    },
  };
}

export type OrderAddress = ReturnType<typeof useOrderAddress>;
