import { Pressable, StyleSheet, View } from 'react-native';
import { QAVChip } from '@/components/display/QAVChip';
import { QavText } from '@/components/text/QavText';
import {
  LABEL_BODY,
  NOTES_HEADING_KEY,
  ORDER_DETAILS_CARD_VALUE,
} from '@/foundation/constants/componentTypes';
import { isHTML } from '@/foundation/format/checks';
import { NOTES_INSPECTION_DETAIL_DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { htmlAsLine } from '@/foundation/htmlBlocks';
import type { InspectionNote } from '@/orders/details/inspectionDetail';
import { siteColors } from '@/styles/appColors';
import { PressArea } from '../Card';

/** A note on one line, without its formatting. */
export const noteLine = ({ text = '' }: InspectionNote): string => (isHTML(text) ? htmlAsLine(text) : text);

interface NotesProps {
  notes: readonly InspectionNote[];
  setNote: (note: InspectionNote) => void;
}

/** The notes of an order. A press edits a note. */
export const Notes = ({ notes, setNote }: NotesProps) =>
  notes.map((note) => {
    const date = note.date ? dayjs(note.date).format(NOTES_INSPECTION_DETAIL_DATETIME_FORMAT) : '';
    return (
      <View key={note.intId ?? note.id} style={styles.card}>
        <PressArea onPress={() => setNote(note)}>
          <Pressable
            role="button"
            aria-label={`Edit notes, ${date}`}
            onPress={() => setNote(note)}
            style={styles.head}
          >
            <QavText type={NOTES_HEADING_KEY} selectable={false}>
              {'Notes '}
            </QavText>
            <QAVChip text={date} textType={LABEL_BODY} chipStyle={styles.date} />
          </Pressable>
          <QavText type={ORDER_DETAILS_CARD_VALUE} checkHTML>
            {note.text}
          </QavText>
        </PressArea>
      </View>
    );
  });

const styles = StyleSheet.create({
  card: {
    marginTop: 12,
    marginHorizontal: 16,
    borderWidth: 1,
    borderColor: siteColors.borderGreyE9,
    borderRadius: 8,
    overflow: 'hidden',
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 8 },
  date: { minHeight: 28 },
});
