/** The kinds of slices that the store is made of. Each gives the reducer, then its action creators. */

// not an interface: the store's dispatch would refuse it
export type Action<Payload = unknown> = { type: string; payload: Payload };

type Reducer<State> = (state: State | undefined, action: { type: string }) => State;
type Creator<Payload> = (payload: Payload) => Action<Payload>;

export const creator =
  <Payload>(type: string): Creator<Payload> =>
  (payload) => ({ type, payload });

const payloadOf = (action: { type: string }) => (action as Action).payload;

/** Fields that actions replace whole: `fields` names the field of each action type. */
export const fieldsReducer =
  <State extends object>(initial: () => State, fields: Record<string, keyof State>): Reducer<State> =>
  (state = initial(), action) => {
    const field = fields[action.type];
    return field === undefined ? state : { ...state, [field]: payloadOf(action) };
  };

const dataSlice = <Data>(type: string, data: Data) =>
  [fieldsReducer(() => ({ data }), { [type]: 'data' }), creator<Data>(type)] as const;

/** The list that was loaded last. */
export const listSlice = <Item>(type: string) => dataSlice<Item[]>(type, []);

/** The record that was loaded last; none when it was not found. */
export const recordSlice = <Item>(type: string) => dataSlice<Item | null | undefined>(type, undefined);

/** A record that takes exactly these fields from each payload; what a payload lacks becomes unset. */
export const pickSlice = <State extends object>(type: string, fields: readonly (keyof State)[]) => {
  const reducer: Reducer<Partial<State>> = (state = {}, action) => {
    if (action.type !== type) return state;
    const payload = payloadOf(action) as Partial<State>;
    return { ...state, ...Object.fromEntries(fields.map((field) => [field, payload[field]])) };
  };
  return [reducer, creator<Partial<State>>(type)] as const;
};

type EntryPayload<Map, KeyField extends string, ValueField extends string> = {
  [Key in keyof Map]-?: { [field in KeyField]: Key } & { [field in ValueField]: Map[Key] };
}[keyof Map];

/**
 * A map whose entries are replaced one by one. A payload names the entry under `keyField` and its new value
 * under `valueField`; the clear action brings the initial map back.
 */
export const entrySlice = <
  Field extends string,
  Entries extends object,
  KeyField extends string,
  ValueField extends string = 'data',
>(
  names: { type: string; clear?: string; field: Field; keyField: KeyField; valueField?: ValueField },
  initial: Entries,
) => {
  const { type, clear, field, keyField, valueField = 'data' } = names;
  const empty = { [field]: initial } as Record<Field, Entries>;
  const reducer: Reducer<Record<Field, Entries>> = (state = empty, action) => {
    if (action.type === clear) return empty;
    if (action.type !== type) return state;
    const payload = payloadOf(action) as Record<string, unknown>;
    return { ...state, [field]: { ...state[field], [payload[keyField] as string]: payload[valueField] } };
  };
  return [
    reducer,
    creator<EntryPayload<Entries, KeyField, ValueField>>(type),
    () => ({ type: clear as string }),
  ] as const;
};
