import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { Fonts, Theme } from '../../Assets/theme';
import { type LibraryTab, LibraryTabs } from '../../Components/actions/LibraryTabs';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { DropItem } from '../../Components/inputs/DropItem';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { AddNewButton } from '../../Components/lines/AddNewOption';
import { MultiSelectWithTitle } from '../../Components/lists/titledFields';
import { CustomModal } from '../../Components/modals/CustomModal';
import { NoData } from '../../Components/text/NoData';
import type { Place } from '../../document/find';
import {
  appendLines,
  lineFromMaster,
  newDetailsLine,
  newLine,
  offeredLines,
} from '../../document/lines/adding';
import type { ReportLine } from '../../document/types';
import { useEdit } from '../../store/hooks';
import { useMasterLine } from '../../store/useMasterLine';

const EMPTY = { Optional: 'No optional line found', Standard: 'No standard line found' };

const FORMATS = [
  { label: 'Checkbox', value: 'CheckBox' },
  { label: 'TextBox', value: 'TextBox' },
  { label: 'Temperature', value: 'Temperature' },
];

interface AddLineModalProps {
  at: Place;
  isInspectionDetail: boolean;
  /** An ordinary line was added by name. */
  saveTrigger: () => void;
  onClose: () => void;
}

/** Adds copies of the master's lines, or a line by name. It shows while it is mounted. */
export function AddLineModal(props: AddLineModalProps) {
  const [isNaming, setNaming] = useState(false);
  return isNaming ? <AddLine {...props} /> : <LineAddMain {...props} onCreate={() => setNaming(true)} />;
}

function LineAddMain({ at, onCreate, onClose }: AddLineModalProps & { onCreate: () => void }) {
  const edit = useEdit('LineAddMain, UpdateCategories');
  const found = useMasterLine(at);
  const [tab, setTab] = useState<LibraryTab>('Optional');
  // In the order of picking. Each is copied once, so that ADD after a failed write adds no twins.
  const [copies, setCopies] = useState<ReportLine[]>([]);
  const [isSaving, setSaving] = useState(false);
  const offered = offeredLines(found?.category?.lines ?? [])[tab];

  const toggle = (master: ReportLine) => {
    const others = copies.filter(({ parent_uuid }) => parent_uuid !== master.uuid);
    setCopies(others.length < copies.length ? others : [...copies, lineFromMaster(master)]);
  };
  const add = async () => {
    setSaving(true);
    if (!(await edit(appendLines(at, copies)))) return setSaving(false);
    notices.toast(
      copies.length === 1 ? 'Line added successfully' : 'Lines added successfully',
      'short',
      'bottom',
    );
    onClose();
  };
  return (
    <CustomModal
      isVisible
      fill
      title="Add lines"
      onClose={onClose}
      footer={
        <PlainColorButton name="ADD" disabled={copies.length === 0} loading={isSaving} onItemClick={add} />
      }
    >
      <PlainText style={styles.hint}>
        Create a custom line or choose one or more lines from the list below.
      </PlainText>
      <AddNewButton name="Create new line" onPress={onCreate} />
      <LibraryTabs open={tab} onOpen={setTab} />
      {found === undefined ? (
        <ActivityIndicator aria-label="Loading" color={Theme.SECONDARY_BLUE} />
      ) : (
        offered.length === 0 && <NoData textValue={EMPTY[tab]} />
      )}
      {offered.map((master) => (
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

function AddLine({ at, isInspectionDetail, saveTrigger, onClose }: AddLineModalProps) {
  const edit = useEdit('AddLine, saveClick');
  const [uuid] = useState(newUuid);
  const [name, setName] = useState('');
  const [formats, setFormats] = useState<string[]>([]);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);

  const save = async () => {
    if (!name.trim()) return setError('Please fill the field');
    setError('');
    const [format] = formats;
    if (isInspectionDetail && !format) return notices.toast('Please select anaswer format', 'short');
    setSaving(true);
    const line = format ? newDetailsLine(uuid, name, format) : newLine(uuid, name);
    if (!(await edit(appendLines(at, [line])))) return setSaving(false);
    onClose();
    if (!isInspectionDetail) saveTrigger();
  };
  return (
    <CustomModal
      isVisible
      title="Add line"
      onClose={onClose}
      footer={<PlainColorButton name="DONE" loading={isSaving} onItemClick={save} />}
    >
      <TextInputWithLabel
        label="Line name"
        value={name}
        onChange={setName}
        errorMsg={error}
        style={styles.field}
      />
      {isInspectionDetail && (
        <MultiSelectWithTitle
          label="Answer Format"
          placeholder="Select option"
          data={FORMATS}
          labelField="label"
          valueField="value"
          search={false}
          maxSelect={1}
          value={formats}
          onSelect={setFormats}
          customStyle={styles.field}
        />
      )}
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  hint: {
    marginHorizontal: 16,
    marginBottom: 4,
    fontFamily: Fonts.Italics,
    fontSize: 15,
    color: Theme.PRIMARY_GREY,
  },
  row: { marginHorizontal: 16 },
  field: { marginTop: 8, marginHorizontal: 16 },
});
