/*
 * Appends lines at a place in the report, either as copies picked from the master or as one new
 * line with a typed name. The picker comes first, and its create action switches to the naming
 * form, with no way back until the modal is mounted again. Both forms await a single edit and
 * return its success to the sheet that called them.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { AddFromMasterSheet } from '../../Components/actions/AddFromMasterSheet';
import { NameSheet } from '../../Components/actions/NameSheet';
import { MultiSelectWithTitle } from '../../Components/lists/titledFields';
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

const FORMATS = [
  { label: 'Checkbox', value: 'CheckBox' },
  { label: 'TextBox', value: 'TextBox' },
  { label: 'Temperature', value: 'Temperature' },
];

interface AddLineModalProps {
  at: Place;
  /**
   * Makes an answer format compulsory and keeps saveTrigger from being called.
   */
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
  // While this is undefined, the sheet is given undefined as its offer. A result without a
  // category or lines gives an empty list instead, so the two cases stay apart.
  const found = useMasterLine(at);
  const add = async (copies: ReportLine[]) => {
    // Goes in as one edit, however many copies were picked, so a single result decides on the
    // toast.
    const isSaved = await edit(appendLines(at, copies));
    const text = copies.length === 1 ? 'Line added successfully' : 'Lines added successfully';
    if (isSaved) notices.toast(text, 'short', 'bottom');
    return isSaved;
  };
  return (
    <AddFromMasterSheet
      kind="line"
      offered={found === undefined ? undefined : offeredLines(found?.category?.lines ?? [])}
      copyOf={lineFromMaster}
      onAdd={add}
      {...{ onCreate, onClose }}
    />
  );
}

function AddLine({ at, isInspectionDetail, saveTrigger, onClose }: AddLineModalProps) {
  const edit = useEdit('AddLine, saveClick');
  // Made once per mounting, so pressing DONE again after a failed write reuses the same id.
  const [uuid] = useState(newUuid);
  const [formats, setFormats] = useState<string[]>([]);

  const save = async (name: string) => {
    // The field allows one selection at most, so the first entry is the whole choice, or undefined
    // if nothing was picked.
    const [format] = formats;
    if (isInspectionDetail && !format) {
      notices.toast('Please select anaswer format', 'short');
      return false;
    }
    // A format can be picked only in the field shown for inspection details, so an ordinary line
    // takes the second branch.
    const line = format ? newDetailsLine(uuid, name, format) : newLine(uuid, name);
    const isSaved = await edit(appendLines(at, [line]));
    if (isSaved && !isInspectionDetail) saveTrigger();
    return isSaved;
  };
  return (
    <NameSheet title="Add line" label="Line name" action="DONE" onSave={save} onClose={onClose}>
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
    </NameSheet>
  );
}

const styles = StyleSheet.create({ field: { marginTop: 8, marginHorizontal: 16 } });
