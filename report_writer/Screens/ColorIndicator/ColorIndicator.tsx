/*
 * Lets the user rename, recolour, delete, reorder and add the report's colour indicators, holding
 * everything as one set of edits until SAVE. On each drawing `editedIndicators` lays those edits
 * over the stored list, and the rows come from the result, so the stored list itself is never
 * changed here. Row controls feed `change`, the modal feeds `add`, and dragging sets the order.
 * SAVE then turns the same edits into one write through `saveIndicators`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { inputStyles } from '@/components/inputs/inputStyles';
import { QavInput } from '@/components/inputs/QavInput';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { IconButton } from '../../Components/buttons/IconButton';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { ScrollingDragList } from '../../Components/DragList';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import {
  editedIndicators,
  type IndicatorEdits,
  newIndicator,
  saveIndicators,
} from '../../document/categories/indicators';
import { live } from '../../document/find';
import type { InspectorFlag } from '../../document/types';
import { documentOf, useDocument, useReportStore } from '../../store/hooks';
import { AddNewIndicator } from './AddNewIndicator';
import { ColorPickerBox } from './ColorPicker';

/**
 * Compared by identity to see whether there is anything to save, so it must stay this one object
 * and must not be mutated. The first edit replaces it with a new object, and from then on the
 * screen counts as edited, even if a name is typed back to what it was.
 */
const NO_EDITS: IndicatorEdits = { added: [], changed: {} };

/**
 * Gives the controls of a nameless row something to be called by. The text field gets the raw name
 * instead, so the fallback can't end up being edited or saved.
 */
const nameOf = ({ name }: InspectorFlag) => name || 'unnamed indicator';

/** Edits the report's colour indicators. Only SAVE writes. */
export function ColorIndicator() {
  const store = useReportStore();
  const stored = useDocument((report) => report.inspectorFlagList);
  const [edits, setEdits] = useState(NO_EDITS);
  const { save, isSaving } = useSaveAndLeave('ColorIndicator, callSaveButton', edits !== NO_EDITS);
  const [isAdding, setAdding] = useState(false);
  const flags = editedIndicators(stored, edits);

  // Merges field by field under the indicator's guid, so a rename followed by a recolour keeps
  // both: `{ name: 'A' }` and then `{ color_code: '#E10000' }` give `{ name: 'A', color_code:
  // '#E10000' }`. Working from `old` lets several changes add up before the next drawing. Deleting
  // is a change as well, `is_deleted: 1`, so it too waits for SAVE.
  const change = ({ guid }: InspectorFlag, fields: IndicatorEdits['changed'][string]) =>
    setEdits((old) => ({ ...old, changed: { ...old.changed, [guid]: { ...old.changed[guid], ...fields } } }));
  // Builds the flag from the report as it is at this moment, then keeps it among the edits. It has
  // a guid like the stored ones, so the row controls can change it before it has ever been saved.
  const add = (name: string, color: string) => {
    const flag = newIndicator(documentOf(store.getState()), name, color);
    setEdits((old) => ({ ...old, added: [...old.added, flag] }));
  };

  return (
    <Page
      title="Edit color indicator"
      top={
        <View style={styles.heads}>
          <PlainText style={[styles.head, styles.nameHead]}>Name</PlainText>
          <PlainText style={[styles.head, styles.colorHead]}>Color</PlainText>
        </View>
      }
      footer={
        <PlainColorButton name="SAVE" loading={isSaving} onItemClick={() => save(saveIndicators(edits))} />
      }
    >
      <ScrollingDragList
        items={live(flags)}
        keyOf={({ guid }) => guid}
        nameOf={nameOf}
        onReorder={(order) => setEdits((old) => ({ ...old, order }))}
        header={flags.length === 0 && <NoData />}
        renderItem={(flag, handle) => (
          <View style={styles.row}>
            {handle}
            <NameField name={flag.name} onChange={(name) => change(flag, { name })} />
            <ColorPickerBox
              label={`Color of ${nameOf(flag)}`}
              color={flag.color_code}
              onChange={(color_code) => change(flag, { color_code })}
            />
            <IconButton
              icon="MaterialIcons/delete"
              label={`Delete ${nameOf(flag)}`}
              color={Theme.ERROR_RED}
              onPress={() => change(flag, { is_deleted: 1 })}
            />
          </View>
        )}
        footer={<LinkButton name="Add new" onPress={() => setAdding(true)} />}
      />
      {isAdding && <AddNewIndicator onSave={add} onClose={() => setAdding(false)} />}
    </Page>
  );
}

/** It keeps the typed text itself: the drag list draws its rows a moment late, which would move the caret. */
function NameField({ name, onChange }: { name: string | undefined; onChange: (name: string) => void }) {
  // Undefined until the first keystroke; after that it wins over the `name` prop for as long as
  // the row stays mounted. An emptied field holds '', which `??` lets through, so the old name
  // doesn't come back while the user is clearing it.
  const [typed, setTyped] = useState<string>();
  return (
    <QavInput
      aria-label="Name"
      autoCorrect={false}
      value={typed ?? name ?? ''}
      onChangeText={(text) => {
        setTyped(text);
        // Reports every keystroke, not just the blur, so SAVE has the full text even while the
        // field still has the focus.
        onChange(text);
      }}
      style={[inputStyles.bare, styles.name]}
    />
  );
}

const styles = StyleSheet.create({
  heads: { paddingTop: 16, paddingBottom: 4, flexDirection: 'row' },
  head: { fontFamily: Fonts.SemiBold, fontSize: 14, color: Theme.DARK_GREY },
  nameHead: { flex: 1, marginLeft: 54 },
  colorHead: { width: 122 },
  row: { paddingHorizontal: 4, paddingVertical: 6, flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: {
    flex: 1,
    minWidth: 0,
    height: 46,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.GREY,
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
    backgroundColor: Theme.White,
  },
});
