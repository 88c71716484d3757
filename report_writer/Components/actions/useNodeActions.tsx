/*
 * Holds which sheet is open for which place, and turns the choices made there into edits of the
 * report. A screen calls `openMenu`, `rename` or `askToDelete`, which only set `open`; `NodeSheet`
 * then draws the matching sheet and either moves on to another one, closes, or sends a change
 * through `edit`. Duplicating is the exception: it needs no open sheet and also sets `copy`, which
 * a timer clears again. Lines and categories share all of this and differ only in the entries of
 * `KINDS`.
 */
import { useEffect, useMemo, useState } from 'react';
import { oneAtATime } from '@/foundation/oneAtATime';
import { findNode, setFields, setSwitch } from '../../document/categories/changes';
import { type OptionName, optionsFor } from '../../document/categories/optionsFor';
import { findTemplate, listOf, type Place } from '../../document/find';
import { duplicateWithUploads } from '../../media/copyWithUploads';
import { useReportNavigation } from '../../navigation/hooks';
import { documentOf, useDocument, useEdit, useReportStore } from '../../store/hooks';
import { ConfirmBox } from '../modals/ConfirmBox';
import { AddColorIndicator } from './AddColorIndicator';
import { AddDuplicateLineModal } from './AddDuplicateLineModal';
import { NameSheet } from './NameSheet';

type SheetName = 'menu' | 'rename' | 'color' | 'delete';

/**
 * Texts, blink times and the page names handed to `useEdit`, for each kind of node. The page names
 * are runtime strings, so their spelling is not checked by the compiler.
 */
const KINDS = {
  category: {
    blinkMs: 2200,
    rename: { title: 'Edit category name', label: 'Category name' },
    renamePage: 'EditCategoryName, saveClick',
    deleteTitle: 'Delete category',
    deleteText: (name: string) =>
      `Are you sure you want to delete this category (${name}) and all associated data?`,
    deletePage: 'DeleteCategorySection, deletClick',
  },
  line: {
    blinkMs: 2795,
    rename: { title: 'Edit line name', label: 'Line name' },
    renamePage: 'EditLineName, saveClick',
    deleteTitle: 'Delete line item',
    deleteText: (name: string) =>
      `Are you sure you want to delete this line (${name}) item and all associated data?`,
    deletePage: 'DeleteLineSection, deletClick',
  },
};

/**
 * The presence of `line` alone decides: a place with template, category and line gives
 * `KINDS.line`, one without a line gives `KINDS.category`.
 */
const kindOf = (at: Place) => KINDS[at.line ? 'line' : 'category'];

interface Settings {
  /** How long `copy` is set after a copy was made, if not for the usual time. */
  blinkMs?: number;
  /** Called when the delete dialog closes, also without a deletion. */
  onDeleteDialogClosed?: (at: Place) => void;
}

/**
 * All that can be done to a line, or to a category where the place names no line. The screen draws `sheets` and
 * lets the card at `copy` blink. The functions keep their identity, so cards that get them do not draw again.
 */
export function useNodeActions({ blinkMs, onDeleteDialogClosed }: Settings = {}) {
  const store = useReportStore();
  const edit = useEdit('useNodeActions, duplicate');
  // One value for sheet and place together, so at most one sheet is open and it can't be paired
  // with the place of another.
  const [open, setOpen] = useState<{ sheet: SheetName; at: Place }>();
  const [copy, setCopy] = useState<Place>();
  useEffect(() => {
    if (!copy) return;
    const timer = setTimeout(() => setCopy(undefined), blinkMs ?? kindOf(copy).blinkMs);
    return () => clearTimeout(timer);
  }, [copy, blinkMs]);

  const actions = useMemo(
    () => ({
      openMenu: (at: Place) => setOpen({ sheet: 'menu', at }),
      rename: (at: Place) => setOpen({ sheet: 'rename', at }),
      askToDelete: (at: Place) => setOpen({ sheet: 'delete', at }),
      // The key contains the whole place, so repeated taps on one node share a key while another
      // node has its own.
      duplicate: (at: Place) =>
        oneAtATime(`duplicate ${JSON.stringify(at)}`, async () => {
          // The document is passed as a function that reads the store when called, not as a
          // snapshot taken at the tap.
          const made = await duplicateWithUploads(() => documentOf(store.getState()), at);
          if (!made) return;
          // Set before the edit is awaited, so the blink does not wait for the edit to finish.
          setCopy(made.at);
          await edit(made.insert, made.uploads);
        }),
    }),
    [store, edit],
  );

  const sheets = open ? (
    <NodeSheet
      {...open}
      onDuplicate={actions.duplicate}
      onNext={(sheet) => setOpen({ sheet, at: open.at })}
      onClose={() => {
        // `open` here is the value of the render that drew the sheet, so it can still be read
        // after the state has been reset.
        setOpen(undefined);
        if (open.sheet === 'delete') onDeleteDialogClosed?.(open.at);
      }}
    />
  ) : null;
  return { ...actions, copy, sheets };
}

interface NodeSheetProps {
  sheet: SheetName;
  at: Place;
  onDuplicate: (at: Place) => void;
  onNext: (sheet: SheetName) => void;
  onClose: () => void;
}

/**
 * Draws the one sheet that `sheet` names, with the node read live from the document. The hooks
 * stand before the early return because they must run in the same order on each render.
 */
function NodeSheet({ sheet, at, onDuplicate, onNext, onClose }: NodeSheetProps) {
  const kind = kindOf(at);
  const navigation = useReportNavigation();
  // The page reported with an edit follows the open sheet; the menu is handled apart, since its
  // own edits are the switches.
  const pages = { rename: kind.renamePage, delete: kind.deletePage, color: 'AddColorIndicator, saveClick' };
  const edit = useEdit(sheet === 'menu' ? 'AddDuplicateLineModal' : pages[sheet]);
  // The place without its line. For a category it finds the same node as `at`; for a line it finds
  // the category around it, which `optionsFor` and the reorder screen need.
  const ofCategory = { template: at.template, category: at.category };
  const [template, category, node] = useDocument(
    (report) => [findTemplate(report, at), findNode(report, ofCategory), findNode(report, at)] as const,
  );
  // A place that can't be found in the document, for instance because its node is gone, draws
  // nothing.
  if (!template || !category || !node) return null;

  if (sheet === 'rename')
    return (
      <NameSheet
        {...kind.rename}
        name={node.prompt}
        onSave={(prompt) => edit(setFields(at, { prompt }))}
        onClose={onClose}
      />
    );
  if (sheet === 'delete')
    return (
      <ConfirmBox
        title={kind.deleteTitle}
        text={kind.deleteText(node.prompt)}
        onConfirm={() => edit(setFields(at, { is_deleted: 1 }))}
        onClose={onClose}
      />
    );
  if (sheet === 'color')
    return (
      <AddColorIndicator
        assigned={listOf<string>(node.inspector_flagging_guids)}
        onSave={(guids) => edit(setFields(at, { inspector_flagging_guids: guids }))}
        onClose={onClose}
      />
    );

  // The three options with a sheet of their own return before `onClose`, which would reset `open`
  // and drop the sheet just asked for. The rest close the menu first and then act. Whatever is
  // neither duplicate nor reorder is a switch: `print` sets `is_printable`, the remaining one
  // `is_completed`.
  const choose = (option: OptionName, value: boolean) => {
    if (option === 'rename' || option === 'color' || option === 'delete') return onNext(option);
    onClose();
    if (option === 'duplicate') onDuplicate(at);
    else if (option === 'reorder') navigation.navigate('ReOrderLineItem', { at: ofCategory });
    else void edit(setSwitch(at, option === 'print' ? 'is_printable' : 'is_completed', value));
  };
  return (
    <AddDuplicateLineModal
      name={node.prompt}
      isLine={Boolean(at.line)}
      options={optionsFor(template, category, at.line ? node : undefined)}
      onChoose={choose}
      onClose={onClose}
    />
  );
}
