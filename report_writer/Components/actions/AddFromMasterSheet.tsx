/*
 * Lets the user tick entries of a master template and hands copies of them to the caller. A tick
 * is not stored as such: a row is ticked when `copies` holds a copy whose `parent_uuid` is the
 * row's `uuid`. Both tabs share that one list, so ADD takes the ticks of the hidden tab too. The
 * caller does the writing, and its answer decides whether the sheet closes.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import type { ReportCategory, ReportLine } from '../../document/types';
import { PlainColorButton } from '../buttons/buttons';
import { LinkButton } from '../buttons/LinkButton';
import { TagsTabBar } from '../buttons/TagsTabBar';
import { DropItem } from '../inputs/DropItem';
import { CustomModal } from '../modals/CustomModal';
import { NoData } from '../text/NoData';

/**
 * These names are the tab labels and also the keys of `offered` and of the `empty` texts, so the
 * three must change together.
 */
const TABS = ['Optional', 'Standard'] as const;
type Tab = (typeof TABS)[number];

const TEXTS = {
  category: {
    title: 'Add categories',
    hint: 'Create a custom category or choose one or more categories from the list below.',
    create: 'Create new category',
    empty: { Optional: 'No optional category found', Standard: 'No standard category found' },
  },
  line: {
    title: 'Add lines',
    hint: 'Create a custom line or choose one or more lines from the list below.',
    create: 'Create new line',
    empty: { Optional: 'No optional line found', Standard: 'No standard line found' },
  },
};

interface AddFromMasterSheetProps<Node> {
  kind: keyof typeof TEXTS;
  /** `undefined` while the master template is read. */
  offered: Record<Tab, Node[]> | undefined;
  /** The copy names its master in `parent_uuid`. */
  copyOf: (master: Node) => Node;
  /** Draws a choice of the master template, above the lists. */
  picker?: (clearTicks: () => void) => ReactNode;
  /** After false the sheet stays, with its ticks. */
  onAdd: (copies: Node[]) => Promise<boolean>;
  /**
   * Gets no ticks: the link for a new entry works apart from the list, even while the list is
   * loading.
   */
  onCreate: () => void;
  onClose: () => void;
}

/** Offers a master template's categories or lines for copying. It shows while it is mounted. */
export function AddFromMasterSheet<Node extends ReportCategory | ReportLine>({
  kind,
  offered,
  copyOf,
  picker,
  onAdd,
  onCreate,
  onClose,
}: AddFromMasterSheetProps<Node>) {
  const [tab, setTab] = useState<Tab>('Optional');
  // In the order of ticking. A copy is made once, at ticking, so that ADD after a failed write adds no duplicates.
  const [copies, setCopies] = useState<Node[]>([]);
  const [isSaving, setSaving] = useState(false);
  const texts = TEXTS[kind];

  // Takes the master's copy out, and if that removed nothing, adds one at the end. With copies of
  // A and B, a tap on A leaves B, as one is less than two; a tap on C leaves both, so C is
  // appended. This relies on `copyOf` setting `parent_uuid`: otherwise the row would never show
  // its tick and each tap would add another copy.
  const toggle = (master: Node) => {
    const others = copies.filter(({ parent_uuid }) => parent_uuid !== master.uuid);
    setCopies(others.length < copies.length ? others : [...copies, copyOf(master)]);
  };
  const add = async () => {
    setSaving(true);
    // After success the button keeps its loading state, since the caller is expected to unmount
    // the sheet. After false it is released for another try with the same copies.
    if (await onAdd(copies)) onClose();
    else setSaving(false);
  };

  // The picker gets a way to clear the ticks because copies outlive a change of `offered`: those
  // of an earlier template would have no row to untick but would still be added. While `offered`
  // is undefined the spinner shows, and the text for an empty list waits for a list that really
  // has length 0.
  return (
    <CustomModal
      isVisible
      fill
      title={texts.title}
      onClose={onClose}
      footer={
        <PlainColorButton name="ADD" disabled={copies.length === 0} loading={isSaving} onItemClick={add} />
      }
    >
      <PlainText style={styles.hint}>{texts.hint}</PlainText>
      {picker?.(() => setCopies([]))}
      <LinkButton name={texts.create} onPress={onCreate} />
      <TagsTabBar tabs={TABS} open={tab} onOpen={setTab} style={styles.tabs} />
      {!offered && <Spinner aria-label="Loading" color={Theme.SECONDARY_BLUE} />}
      {offered?.[tab].length === 0 && <NoData textValue={texts.empty[tab]} />}
      {offered?.[tab].map((master) => (
        <DropItem
          key={master.uuid}
          item={master.prompt}
          selectedItem={copies.some(({ parent_uuid }) => parent_uuid === master.uuid)}
          onClickSelectedItem={() => toggle(master)}
          customStyle={styles.row}
        />
      ))}
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  hint: { marginHorizontal: 16, marginBottom: 4, fontSize: 15, color: Theme.PRIMARY_GREY },
  tabs: { marginHorizontal: 16, marginBottom: 6 },
  row: { marginHorizontal: 16 },
});
