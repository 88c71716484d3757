import { newUuid } from '@/platform/uuid';
import { type Change, changeControl } from '../change';
import { isDeleted, listOf, live, type Place, type WhichControl } from '../find';
import { stampNow } from '../stamps';
import type { ControlOption, InputControl } from '../types';

/** The two lists of a "Description", "Additional Input" or "CheckBox" control. */
interface Options {
  values: ControlOption[];
  /** The texts of the chosen options, in the order of choosing. */
  data: string[];
}

/**
 * One thing that the user did. An editor keeps a list of these and applies it to the control as it is at saving, so
 * a colleague's tick that came meanwhile stays. Applying one twice does no more than applying it once.
 */
export type OptionChange = (options: Options) => Options;

/** The `uuid`; the text where a template gave none. */
export const optionKey = (option: ControlOption): string => option.uuid || option.value;

export const isTicked = (option: ControlOption) => Boolean(option.is_selected) && !isDeleted(option);

/** Two people can add the same text. */
const isTickedElsewhere = ({ values }: Options, option: ControlOption) =>
  values.some((other) => other !== option && other.value === option.value && isTicked(other));

/** By the text, as the published report does. Of two options with one text the ticked one is meant. */
export const isChosen = (options: Options, option: ControlOption): boolean =>
  options.data.includes(option.value) && (isTicked(option) || !isTickedElsewhere(options, option));

export function optionsOf(control: InputControl | undefined, changes: readonly OptionChange[] = []): Options {
  const values = listOf<ControlOption>(control?.values);
  const data = Array.isArray(control?.data)
    ? (control.data as string[])
    : live(values).flatMap(({ is_selected, value }) => (is_selected === 'true' ? [value] : []));
  return changes.reduce((options, change) => change(options), { values, data });
}

/** Why `text` can't be an option. Without `options` (a renaming) it may repeat another. */
export function optionRefusal(text: string, options?: Options): string | undefined {
  if (!text.trim()) return 'Please add a description';
  return options && findSameItemExistValue(text, options) ? 'This item is already there.' : undefined;
}

/** Ignores case, but not blanks. */
const findSameItemExistValue = (text: string, { values }: Options): boolean =>
  live(values).some(({ value }) => value?.toLowerCase() === text.toLowerCase());

const withText = (data: string[], text: string) => (data.includes(text) ? data : [...data, text]);

/** The text stays while another ticked option has it. */
function replaceText(options: Options, option: ControlOption, ...successor: string[]): string[] {
  const { data } = options;
  if (!isChosen(options, option)) return data;
  const texts = isTickedElsewhere(options, option) ? [option.value, ...successor] : successor;
  return [...new Set(data.flatMap((text) => (text === option.value ? texts : [text])))];
}

/** Does nothing when the option has been deleted meanwhile. */
const changeOption =
  (
    key: string,
    fields: Partial<ControlOption>,
    nextData: (options: Options, option: ControlOption) => string[],
  ): OptionChange =>
  (options) => {
    const old = live(options.values).find((option) => optionKey(option) === key);
    if (!old) return options;
    return {
      values: options.values.map((option) => (option === old ? { ...old, ...fields } : option)),
      data: nextData(options, old),
    };
  };

export const chooseOption = (key: string, is_selected: boolean): OptionChange =>
  changeOption(key, { is_selected }, (options, option) =>
    is_selected ? withText(options.data, option.value) : replaceText(options, option),
  );

export const renameOption = (key: string, value: string): OptionChange =>
  changeOption(key, { value }, (options, option) => replaceText(options, option, value));

export const deleteOption = (key: string): OptionChange =>
  changeOption(key, { is_selected: false, is_deleted: 1 }, (options, option) => replaceText(options, option));

/** A chosen option at the end. Its uuid is made by this call: keep the change for a second try at saving. */
export function addOption(value: string, is_selected: true | 'true' = true): OptionChange {
  const now = stampNow();
  const added = { uuid: newUuid(), value, is_selected, is_deleted: 0, created_at: now, updated_at: now };
  return (options) =>
    options.values.some(({ uuid }) => uuid === added.uuid)
      ? options
      : { values: [...options.values, added], data: withText(options.data, value) };
}

/** Those of `keys`, then any that came meanwhile, then the deleted ones, which get no new `order`. */
export const reorderOptions =
  (keys: readonly string[]): OptionChange =>
  ({ values, data }) => {
    const rankOf = (option: ControlOption) => keys.indexOf(optionKey(option)) + 1 || keys.length + 1;
    const shown = live(values)
      .sort((one, other) => rankOf(one) - rankOf(other))
      .map((option, index) => ({ ...option, order: String(index + 1) }));
    return { values: [...shown, ...values.filter(isDeleted)], data };
  };

/**
 * Applies what the user did to the line's control, which is made when it is missing. Without `changes` it writes
 * nothing.
 */
export const AddDescription = (
  at: Place,
  which: WhichControl,
  changes: readonly OptionChange[],
  promptWhenNew = which.type,
): Change =>
  changes.length === 0
    ? (report) => report
    : changeControl(at, which, (control) => ({
        ...(!control && { prompt: promptWhenNew }),
        ...optionsOf(control, changes),
      }));
