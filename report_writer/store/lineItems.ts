/*
 * Reduces two slices of state: display settings with a base address, and line items with their
 * images and the answers to requests. Image actions name an item and go through `changeImages`;
 * other types are split into a stem and an ending, and the stem selects the field. State is copied
 * on a change, and returned as it is when an action doesn't apply.
 */
import { type Action, fieldsReducer } from '@/foundation/sliceKinds';
import { siteColors } from '@/styles/appColors';

interface Shared {
  statusbarColor: string;
  statusbarStyle: string;
  baseUrl?: string;
}

export const SharedReducer = fieldsReducer<Shared>(
  () => ({ statusbarColor: siteColors.white, statusbarStyle: 'dark-content' }),
  {
    CHANGE_STATUSBAR_COLOR: 'statusbarColor',
    CHANGE_STATUSBAR_STYLE: 'statusbarStyle',
    SET_BASE_URL: 'baseUrl',
  },
);

/** Where each request's answer or error is kept, by the stem of its action types. */
const ANSWERS = {
  GET_LINEITEM: 'getLineItemRes',
  GET_LINEINPUT_CONTROLS: 'getLineInputControlRes',
  POST_IMAGEVIDEO_LINEITEM: 'postImageVideoRes',
  POST_VIDEO_LINEITEM: 'postVideoRes',
} as const;

type LineItems = { [Key in (typeof ANSWERS)[keyof typeof ANSWERS]]?: unknown } & {
  lineItems: Record<string, { capturedImages: readonly unknown[] }>;
};

/** Samples. */
const LINE_ITEMS: LineItems = {
  lineItems: Object.fromEntries(
    ['Driveway', 'Walks', 'Steps', 'Patio'].map((name) => [name, { capturedImages: [] }]),
  ),
};

type ImageAction = Action<{ lineItem: string; image?: unknown; imageIndexArray?: readonly number[] }>;

/**
 * Places in `imageIndexArray` refer to the list before the deletion, so several can go at once.
 * Without that array nothing is removed.
 */
function changeImages(state: LineItems, { payload }: ImageAction, isAdded: boolean): LineItems {
  const { lineItem, image, imageIndexArray = [] } = payload;
  // Looks at own keys only: a name such as `constructor` would otherwise find what objects
  // inherit.
  const item = Object.hasOwn(state.lineItems, lineItem) && state.lineItems[lineItem];
  if (!item) return state;
  const capturedImages = isAdded
    ? [...item.capturedImages, image]
    : item.capturedImages.filter((_, index) => !imageIndexArray.includes(index));
  return { ...state, lineItems: { ...state.lineItems, [lineItem]: { ...item, capturedImages } } };
}

export function LineItemReducer(state = LINE_ITEMS, action: { type: string }): LineItems {
  switch (action.type) {
    case 'ADD_IMAGES_TO_LINE_ITEM':
      return changeImages(state, action as ImageAction, true);
    case 'DELETE_IMAGES_FROM_LINE_ITEM':
      return changeImages(state, action as ImageAction, false);
    // Same contents in a new object, so a comparison by reference sees a change.
    case 'UPDATE_LINE_ITEM_IMAGES':
      return { ...state };
  }
  // `GET_LINEITEM_RESPONSE` gives the stem `GET_LINEITEM` and the ending `RESPONSE`. Without a
  // match both are undefined, no key is found and the state stays.
  const [, stem, ending] = /^(.+)_(RESPONSE|ERROR|CLEAR)$/.exec(action.type) ?? [];
  const key = ANSWERS[stem as keyof typeof ANSWERS];
  // An answer and an error share one field, so the later replaces the earlier. Clearing leaves an
  // empty string, not a missing field.
  return key ? { ...state, [key]: ending === 'CLEAR' ? '' : (action as Action).payload } : state;
}
