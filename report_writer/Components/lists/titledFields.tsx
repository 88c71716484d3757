import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { inputStyles } from '@/components/inputs/inputStyles';
import { QavInput } from '@/components/inputs/QavInput';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { CheckMark } from '../inputs/CheckBox';
import { Chip, ChosenText } from './chips';
import { type ItemFields, labelOf } from './listRules';
import { MultiSelect, MultiSelectNarrative, type MultiSelectProps } from './MultiSelect';

interface TitledProps<Item, Key extends keyof Item> extends ItemFields<Item, Key> {
  /** An item's `color` tints its chip and swatch; `is_pdf_template` 1 gives its row an icon. */
  data: readonly Item[];
  /** The chosen values; hand back what `onSelect` reports. */
  value?: readonly Item[Key][] | null;
  /** The new selection, and the item that was ticked or removed. */
  onSelect: (selection: Item[Key][], item: Item) => void;
  /** The title above the field. */
  label?: string;
  'aria-label'?: string;
  placeholder?: string;
  /** On unless set to false. */
  search?: boolean;
  maxSelect?: number;
  isDisabled?: boolean;
  /** Rows get a check box and a round swatch. */
  isFilterBytag?: boolean;
  showAddOption?: boolean;
  AddNewButton?: () => ReactNode;
  addNewButtonPress?: () => void;
  labelStyle?: StyleProp<TextStyle>;
  customStyle?: StyleProp<ViewStyle>;
  customDropdownStyle?: StyleProp<ViewStyle>;
}

function looksOf(item: unknown) {
  const { color, is_pdf_template } = item as { color?: unknown; is_pdf_template?: unknown };
  return {
    color: typeof color === 'string' && color.length >= 3 ? color : undefined,
    isPdf: is_pdf_template === 1,
  };
}

function Row<Item, Key extends keyof Item>({
  item,
  isSelected,
  field,
}: {
  item: Item;
  isSelected: boolean;
  field: TitledProps<Item, Key>;
}) {
  const { color, isPdf } = looksOf(item);
  return (
    <>
      {isPdf && <Icon name="MaterialIcons/picture-as-pdf" size={15} color={Theme.PRIMARY_GREY} />}
      {field.isFilterBytag && <CheckMark checked={isSelected} />}
      {color && (
        <View
          style={[styles.swatch, { backgroundColor: color, borderRadius: field.isFilterBytag ? 10 : 3 }]}
        />
      )}
      <PlainText numberOfLines={1} style={styles.rowText}>
        {labelOf(item, field)}
      </PlainText>
      {isSelected && !field.isFilterBytag && (
        <Icon name="MaterialIcons/check" size={20} color={Theme.SECONDARY_BLUE} />
      )}
    </>
  );
}

const listOf = <Item, Key extends keyof Item>(
  field: TitledProps<Item, Key>,
): MultiSelectProps<Item, Key> => ({
  data: field.data,
  labelField: field.labelField,
  valueField: field.valueField,
  value: field.value,
  maxSelect: field.maxSelect,
  'aria-label': field['aria-label'] ?? field.label,
  placeholder: field.placeholder || undefined,
  search: field.search ?? true,
  disable: field.isDisabled,
  showAddOption: field.showAddOption,
  AddNewButton: field.AddNewButton,
  onAddNewPress: field.addNewButtonPress,
  style: field.customDropdownStyle,
  onChange: field.onSelect,
  renderItem: (item, isSelected) => <Row item={item} isSelected={isSelected} field={field} />,
});

function Titled({
  label,
  labelStyle,
  customStyle,
  children,
}: Pick<TitledProps<unknown, never>, 'label' | 'labelStyle' | 'customStyle'> & { children: ReactNode }) {
  return (
    <View style={[styles.box, customStyle]}>
      {label ? <PlainText style={[styles.title, labelStyle]}>{label}</PlainText> : null}
      {children}
    </View>
  );
}

/** A titled field whose choices are coloured chips. A single choice changes only through the list. */
export function MultiSelectDropDownWithTitle<Item, Key extends keyof Item>(field: TitledProps<Item, Key>) {
  const renderChip = (item: Item, unSelect: () => void) => {
    const { color } = looksOf(item);
    const isSingle = field.maxSelect === 1;
    const chip = {
      text: labelOf(item, field),
      disabled: field.isDisabled,
    };
    return isSingle && !color ? (
      <ChosenText {...chip} />
    ) : (
      <Chip {...chip} color={color} onRemove={isSingle ? undefined : unSelect} />
    );
  };
  return (
    <Titled {...field}>
      <MultiSelect {...listOf(field)} renderSelectedItem={renderChip} />
    </Titled>
  );
}

/** A plainer field: outlined chips, each with a close mark. */
export function MultiSelectWithTitle<Item, Key extends keyof Item>(field: TitledProps<Item, Key>) {
  return (
    <Titled {...field} label={field.label || 'Dropdown label'}>
      <MultiSelect
        {...listOf(field)}
        renderSelectedItem={(item, unSelect) => (
          <Chip isOutlined text={labelOf(item, field)} disabled={field.isDisabled} onRemove={unSelect} />
        )}
      />
    </Titled>
  );
}

interface NarrativeProps<Item, Key extends keyof Item> extends TitledProps<Item, Key> {
  /** The one-time value, shown while no item is chosen. */
  dropDownCustomValue?: string;
  /** The text only stands for "nothing chosen", so the first key replaces it. */
  selectTextOnFocus?: boolean;
  /** Gets the whole text at each key. */
  saveOnetimeDropdownString?: (text: string) => void;
  /** The text input has lost the focus. */
  onTriggerRemoveFocus?: () => void;
}

/** One choice, which is either picked from the list or typed into the field. */
export function MultiSelectDropDownWithTitleNarrative<Item, Key extends keyof Item>(
  field: NarrativeProps<Item, Key>,
) {
  // While the user types, the typed text shows and not that of the owner, which may be updated later.
  const [typed, setTyped] = useState<string>();
  const chosen = field.data.find((item) => field.value?.includes(item[field.valueField]));
  const list = listOf(field);
  return (
    <View style={[styles.box, field.customStyle]}>
      <MultiSelectNarrative
        {...list}
        placeholder={field.placeholder || 'Select'}
        maxSelect={1}
        style={styles.narrative}
        onChange={(selection, item) => {
          setTyped(undefined);
          list.onChange(selection, item);
        }}
      >
        <QavInput
          aria-label={list['aria-label'] ?? TYPE_OR_SELECT}
          placeholder={TYPE_OR_SELECT}
          placeholderTextColor={Theme.LIGHT_TEXT}
          editable={!field.isDisabled}
          selectTextOnFocus={field.selectTextOnFocus}
          value={typed ?? (chosen ? labelOf(chosen, field) : (field.dropDownCustomValue ?? ''))}
          onChangeText={(text) => {
            setTyped(text);
            field.saveOnetimeDropdownString?.(text);
          }}
          onBlur={() => {
            setTyped(undefined);
            field.onTriggerRemoveFocus?.();
          }}
          style={[inputStyles.bare, styles.input, field.isDisabled && { color: Theme.DISABLED }]}
        />
      </MultiSelectNarrative>
    </View>
  );
}

const TYPE_OR_SELECT = 'Type or select from dropdown';

const styles = StyleSheet.create({
  box: { marginVertical: 12 },
  title: {
    marginBottom: 6,
    fontSize: 13,
    letterSpacing: 0.3,
    textTransform: 'uppercase',
    color: Theme.DISABLED,
  },
  swatch: { width: 20, height: 20, borderWidth: 0.5, borderColor: Theme.GREY },
  rowText: { flex: 1, fontSize: 17, color: Theme.DARKEST_GREY },
  narrative: { borderRadius: 8 },
  input: {
    flex: 1,
    minWidth: 0,
    height: 32,
    paddingRight: 8,
    borderRightWidth: 0.8,
    borderColor: Theme.LIGHT_GREY,
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
  },
});
