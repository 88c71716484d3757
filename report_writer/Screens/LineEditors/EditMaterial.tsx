/*
 * Lets the user add, rename, delete and reorder the options of one control, and writes the outcome
 * in a single edit. Each action is appended to a list of changes, and the tiles are derived from
 * the stored control together with that list, so pending work is visible while the document stays
 * untouched. One sheet serves for both adding and renaming, and submitting it either queues a
 * change or reopens it with an error.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { ScrollingDragList } from '../../Components/DragList';
import { TextSheet } from '../../Components/modals/TextSheet';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { findControl, live } from '../../document/find';
import {
  AddDescription,
  addOption,
  deleteOption,
  type OptionChange,
  optionKey,
  optionRefusal,
  optionsOf,
  renameOption,
  reorderOptions,
} from '../../document/lines/options';
import type { ControlOption } from '../../document/types';
import { useParams } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { Tile } from './Tile';

/** The open sheet. Without a `key` it adds an option. */
interface Entry {
  /**
   * Holds the optionKey of the tapped option for a rename. The checks compare with undefined, so
   * it is the absence of a key that means adding, not a falsy one.
   */
  key?: string;
  text: string;
  error?: string;
}

/** The options of a "Description" or an "Additional Input". Nothing is written before SAVE. */
export function EditMaterial() {
  const { at, which } = useParams<'EditMaterial'>();
  const control = useDocument((report) => findControl(report, at, which));
  // Kept in the order they were made. Adding an option and deleting it again leaves two entries,
  // which still count as unsaved input.
  const [changes, setChanges] = useState<OptionChange[]>([]);
  const { save, isSaving } = useSaveAndLeave('EditMaterial, SaveItem', changes.length > 0);
  const [entry, setEntry] = useState<Entry>();
  // Worked out anew on each render, so no second copy of the options has to be kept in step with
  // the changes.
  const options = optionsOf(control, changes);
  const shown = live(options.values);

  // The updater form appends to the latest list, so two changes made before the next render are
  // both kept.
  const keep = (change: OptionChange) => setChanges((old) => [...old, change]);
  const submitItem = ({ key, text }: Entry) => {
    // A rename is judged by its text alone, while an added option is also judged against the
    // current list.
    const error = optionRefusal(text, key === undefined ? options : undefined);
    // Typing copies the entry, so the message stays in view until the next submit.
    if (error) return setEntry({ key, text, error });
    keep(key === undefined ? addOption(text) : renameOption(key, text));
    setEntry(undefined);
  };
  // Confirming only queues a deletion; the tile goes because the options are derived again, not
  // because of a write.
  const askToDelete = (option: ControlOption) =>
    notices.alert(`Are you sure you want to delete (${option.value}) ?`, ' ', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => keep(deleteOption(optionKey(option))) },
    ]);

  return (
    <Page
      title={control?.prompt ?? which.type}
      footer={
        <PlainColorButton
          name="SAVE"
          loading={isSaving}
          onItemClick={() => save(AddDescription(at, which, changes))}
        />
      }
    >
      <ScrollingDragList
        items={shown}
        keyOf={optionKey}
        nameOf={({ value }) => value}
        renderItem={(option, handle) => (
          <Tile
            name={option.value}
            handle={handle}
            onEdit={() => setEntry({ key: optionKey(option), text: option.value })}
            onRemove={() => askToDelete(option)}
          />
        )}
        onReorder={(keys) => keep(reorderOptions(keys))}
        columns={2}
        gap={8}
        header={shown.length === 0 && <NoData textValue="No item found" />}
        footer={<LinkButton name="Add new" onPress={() => setEntry({ text: '' })} style={styles.add} />}
        contentStyle={styles.content}
      />
      {entry && (
        <TextSheet
          title="Add new option"
          label="Description"
          value={entry.text}
          onChange={(text) => setEntry({ ...entry, text })}
          error={entry.error}
          onSubmit={() => submitItem(entry)}
          onClose={() => setEntry(undefined)}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ content: { padding: 16 }, add: { paddingHorizontal: 0, marginTop: 8 } });
