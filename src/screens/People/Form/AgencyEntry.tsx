import { useEffect } from 'react';
import { useFetched } from '@/components/hooks/useFetched';
import { SelectField } from '@/components/inputs/SelectField';
import { getAgency } from '@/people/personRequests';
import { valuesOf } from '@/people/personValues';
import { LabelledCheckBox } from '../LabelledCheckBox';
import { type FormState, useEntry } from './formState';

const NO_AGENCY = { intId: 0, name: 'No Agency' };

/** The agency picker, and the box that copies the agency's address. */
export function AgencyEntry({ state }: { state: FormState }) {
  const { answer: agencies } = useFetched(getAgency, undefined);
  const agencyId = useEntry(state, 'agencyId');
  const isTicked = useEntry(state, 'usesAgencyAddress');
  const { record } = state;

  // Until the list names the agent's own agency, `agencyId` stays out of the body.
  useEffect(() => {
    const own = record && (record.agency?.intId ?? record.agencyId ?? 0);
    if (agencies && (own === 0 || agencies.some(({ intId }) => intId === own))) state.set({ agencyId: own });
  }, [agencies, record, state]);

  const onCheckBoxChange = (usesAgencyAddress: boolean) => {
    const agency = agencies?.find(({ intId }) => intId === agencyId);
    if (usesAgencyAddress && agency) {
      const { addressLine1, addressLine2, city, zip, stateId } = valuesOf(agency);
      state.change({ addressLine1, addressLine2, city, zip, stateId });
    }
    state.set({ usesAgencyAddress });
  };
  return (
    <>
      <SelectField
        label="Agency"
        placeholder="---"
        items={(agencies ? [NO_AGENCY, ...agencies] : []).map(({ intId, name }) => ({
          label: name ?? '',
          value: String(intId),
        }))}
        value={String(agencyId)}
        otherText={record?.agency?.name ?? undefined}
        onValueChange={(value) => state.change({ agencyId: Number(value) })}
      />
      <LabelledCheckBox
        label="Use Agency address and phone number"
        isChecked={isTicked}
        onChange={onCheckBoxChange}
      />
    </>
  );
}
