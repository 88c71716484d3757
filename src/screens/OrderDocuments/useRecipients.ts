import { useEffect, useState } from 'react';
import { logError } from '@/foundation/logger';
import {
  isListed,
  type Recipient,
  readRecipients,
  takeAddress,
  toggleRecipient,
} from '@/orders/documents/recipients';
import { notices } from '@/platform/notices';

/** The open address field. */
interface Field {
  text: string;
  /** The added address that is being edited. */
  edited?: string;
}

/** To whom an e-mail goes: the order's people, and the addresses that the user adds. */
export function useRecipients(orderUUID: string) {
  const [list, setList] = useState<Recipient[]>([]);
  const [field, setField] = useState<Field>();
  const [refusals, setRefusals] = useState(0);
  const [isListChanged, setListChanged] = useState(false);

  useEffect(() => {
    readRecipients(orderUUID).then(
      (people) => setList((added) => [...people, ...added.filter(({ name }) => !name)]),
      (error) => logError(`in readRecipients: ${error}`),
    );
  }, [orderUUID]);

  /** Gives the new list; nothing when the text is refused. */
  function takeField({ text, edited }: Field): Recipient[] | undefined {
    const taken = takeAddress(list, text.trim(), edited);
    if (typeof taken === 'string') {
      notices.toast(taken, 'long');
      setRefusals((count) => count + 1);
      return undefined;
    }
    setList(taken);
    setListChanged(true);
    setField(undefined);
    return taken;
  }

  return {
    list,
    field,
    refusals,
    isChanged: isListChanged || (field !== undefined && field.text !== (field.edited ?? '')),
    toggle(email: string) {
      setList((old) => toggleRecipient(old, email));
      setListChanged(true);
    },
    add: () => setField({ text: '' }),
    edit: (email: string) => setField({ text: email, edited: email }),
    /** Emptying the field closes it, and ends an edit. */
    type: (text: string) => setField(text ? { ...field, text } : undefined),
    confirm: () => void (field && takeField(field)),
    /** The list as it is sent: with what still stands in the field. */
    finish: () => (field?.text.trim() && !isListed(list, field.text.trim()) ? takeField(field) : list),
  };
}

export type Recipients = ReturnType<typeof useRecipients>;
