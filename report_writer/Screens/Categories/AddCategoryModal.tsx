import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { Theme } from '../../Assets/theme';
import { type LibraryTab, LibraryTabs } from '../../Components/actions/LibraryTabs';
import { MenuRow } from '../../Components/actions/MenuRow';
import { NameSheet } from '../../Components/actions/NameSheet';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { DropItem } from '../../Components/inputs/DropItem';
import { MultiSelectDropDownWithTitle } from '../../Components/lists/titledFields';
import { CustomModal } from '../../Components/modals/CustomModal';
import { NoData } from '../../Components/text/NoData';
import {
  appendCategories,
  categoryFromMaster,
  newCategory,
  offeredCategories,
  pickerEntries,
} from '../../document/categories/adding';
import { findTemplate } from '../../document/find';
import type { InspectionTemplate, ReportCategory } from '../../document/types';
import { useDocument, useEdit } from '../../store/hooks';
import { useMasterCategories } from './useMasterCategories';

const EMPTY = { Optional: 'No optional category found', Standard: 'No standard category found' };

/** Adds an empty category, or copies of a master template's. It shows while it is mounted. */
export function AddCategoryModal({ template, onClose }: { template: string; onClose: () => void }) {
  const edit = useEdit('AddCategory, saveClick');
  const owner = useDocument((report) => findTemplate(report, { template }));
  // Of the category that is being named.
  const [uuid, setUuid] = useState<string>();
  const add = async (categories: ReportCategory[]) => {
    const isSaved = await edit(appendCategories(template, categories));
    const text = categories.length === 1 ? 'Category added successfully' : 'Categories added successfully';
    if (isSaved) notices.toast(text, 'short', 'bottom');
    return isSaved;
  };
  if (!owner) return null;
  if (!uuid)
    return (
      <AddCategoryInner template={owner} onAdd={add} onCreate={() => setUuid(newUuid())} onClose={onClose} />
    );
  return (
    <NameSheet
      title="Create new category"
      label="Category name"
      onSave={(name) => add([newCategory(uuid, name)])}
      onClose={onClose}
    />
  );
}

interface AddCategoryInnerProps {
  template: InspectionTemplate;
  onAdd: (categories: ReportCategory[]) => Promise<boolean>;
  onCreate: () => void;
  onClose: () => void;
}

function AddCategoryInner({ template, onAdd, onCreate, onClose }: AddCategoryInnerProps) {
  const [masters, setMasters] = useState([template.template_uuid || template.template_guid]);
  const { rows, categories } = useMasterCategories(masters[0]);
  const [tab, setTab] = useState<LibraryTab>('Optional');
  // In the order of ticking. Each is copied once, so that ADD after a failed write adds no twins.
  const [copies, setCopies] = useState<ReportCategory[]>([]);
  const [isSaving, setSaving] = useState(false);
  const offered = categories && offeredCategories(categories)[tab];

  const toggle = (master: ReportCategory) => {
    const others = copies.filter(({ parent_uuid }) => parent_uuid !== master.uuid);
    setCopies(others.length < copies.length ? others : [...copies, categoryFromMaster(master)]);
  };
  const chooseMaster = (chosen: string[]) => {
    setMasters(chosen);
    if (chosen.length > 0) setCopies([]);
  };
  const add = async () => {
    setSaving(true);
    if (await onAdd(copies)) onClose();
    else setSaving(false);
  };

  return (
    <CustomModal
      isVisible
      fill
      title="Add categories"
      onClose={onClose}
      footer={
        <PlainColorButton name="ADD" disabled={copies.length === 0} loading={isSaving} onItemClick={add} />
      }
    >
      <PlainText style={styles.hint}>
        Create a custom category or choose one or more categories from the list below.
      </PlainText>
      {template.is_texas !== 1 && (
        <MultiSelectDropDownWithTitle
          label="TEMPLATE"
          placeholder="Select Template"
          data={pickerEntries(template, rows)}
          labelField="name"
          valueField="master_uuid"
          maxSelect={1}
          value={masters}
          onSelect={chooseMaster}
          customStyle={styles.picker}
        />
      )}
      <LibraryTabs open={tab} onOpen={setTab} />
      <MenuRow
        icon="MaterialIcons/add-circle-outline"
        text="Create new category"
        color={Theme.SECONDARY_BLUE}
        onPress={onCreate}
      />
      {!offered && <ActivityIndicator aria-label="Loading" color={Theme.SECONDARY_BLUE} />}
      {offered?.length === 0 && <NoData textValue={EMPTY[tab]} />}
      {offered?.map((master) => (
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
  hint: { marginHorizontal: 16, marginBottom: 12, fontSize: 15, color: Theme.PRIMARY_GREY },
  picker: { marginHorizontal: 16, marginTop: 0, marginBottom: 8 },
  row: { marginHorizontal: 16 },
});
