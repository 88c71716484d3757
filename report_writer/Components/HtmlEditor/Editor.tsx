import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { newUuid } from '@/platform/uuid';
import { Theme } from '../../Assets/theme';
import { listOf } from '../../document/find';
import {
  findDropdown,
  withNewDropdown,
  withOptions,
  withSelection,
} from '../../document/inlineFields/dropdowns';
import type { NarrativeDropdown } from '../../document/types';
import { LinkButton } from '../buttons/LinkButton';
import { EditorPage, type EditorPageHandle } from './EditorPage';
import type { Action, FromPage, Order } from './messages';
import { OptionPanel } from './OptionPanel';
import { Toolbar } from './Toolbar';
import type { Variant } from './variants';

export type DropdownChange = (dropdowns: NarrativeDropdown[]) => NarrativeDropdown[];

export interface TextProps {
  /** The stored text. It is read once: give the editor another `key` to load another. */
  initData: string | null | undefined;
  /**
   * Called after each change with the text to be stored, and not before the first one. An emptied page gives the
   * empty text.
   */
  onChange(text: string): void;
  /** Turns the placeholders into dropdowns and text boxes. Without it they are plain text. */
  fields?: {
    dropdowns: readonly NarrativeDropdown[] | undefined;
    onChange(change: DropdownChange): void;
    /** After `onChange`, when it was for a saved list of options. */
    onEditDropdown?(): void;
  };
  iniFocus?: boolean;
  onEditorFocus?(): void;
}

interface EditorProps extends TextProps {
  /** What screen readers call the text. */
  name: string;
  variant: Variant;
  /** No toolbar, and only the fields take input. */
  isReadOnly?: boolean;
  /** Shows the bar that inserts new fields. */
  insertsFields?: boolean;
  bulb?: ReactNode;
  onTextBoxFocus?(isInside: boolean): void;
  pageStyle: StyleProp<ViewStyle>;
  ref?: Ref<EditorPageHandle>;
}

/** The rich-text editor. It does not save: the screen keeps the reported text and saves it. */
export function Editor({
  name,
  variant,
  initData,
  onChange,
  fields,
  iniFocus = true,
  onEditorFocus,
  isReadOnly = false,
  insertsFields = false,
  bulb,
  onTextBoxFocus,
  pageStyle,
  ref,
}: EditorProps) {
  const page = useRef<EditorPageHandle>(null);
  const [active, setActive] = useState<Action[]>([]);
  const [openId, setOpenId] = useState<string>();
  const dropdowns = listOf<NarrativeDropdown>(fields?.dropdowns);

  const order = (next: Order) => page.current?.order(next);
  useImperativeHandle(ref, () => ({ order, load: (text) => page.current?.load(text) }));

  const select = (id: string, value: string) => fields?.onChange((list) => withSelection(list, id, value));
  const insert = (kind: 'dropdown' | 'textbox') => {
    const id = newUuid();
    order({ type: 'insert', kind, id });
    if (kind === 'dropdown') fields?.onChange((list) => withNewDropdown(list, id));
  };

  const receive = (message: FromPage) => {
    if (message.type === 'change') onChange(message.text);
    if (message.type === 'active') setActive(message.actions);
    if (message.type === 'focus') onEditorFocus?.();
    if (message.type === 'inTextBox') onTextBoxFocus?.(message.isInside);
    if (message.type === 'openDropdown') setOpenId(message.id);
    if (message.type === 'typeInDropdown') select(message.id, message.value);
  };

  return (
    <>
      {!isReadOnly && <Toolbar active={active} onOrder={order} bulb={bulb} />}
      <EditorPage
        ref={page}
        initData={initData ?? ''}
        setup={{ name, isReadOnly, hasFields: Boolean(fields), noSelection: variant.noSelection }}
        dropdowns={dropdowns}
        iniFocus={iniFocus && !isReadOnly}
        onMessage={receive}
        style={pageStyle}
      />
      {insertsFields && (
        <View style={styles.bar}>
          <LinkButton name="Add dropdown" onPress={() => insert('dropdown')} />
          <LinkButton name="Text input" onPress={() => insert('textbox')} />
        </View>
      )}
      {openId !== undefined && (
        <OptionPanel
          entry={findDropdown(dropdowns, openId)}
          variant={variant}
          onChooseOption={(value) => select(openId, value)}
          onEditDropdown={(options) => {
            fields?.onChange((list) => withOptions(list, openId, options, variant.noSelection));
            fields?.onEditDropdown?.();
          }}
          onClose={() => setOpenId(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
});
