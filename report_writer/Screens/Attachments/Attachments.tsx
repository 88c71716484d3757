/*
 * Lists the report's attachments and hosts the sheet in which one is named. The rows are read from
 * the report document, while every action and the state of the sheet come from useAttachments, so
 * this screen keeps no state of its own. A press on a row hands the whole attachment back to the
 * hook, which sets `naming` or asks for confirmation. The sheet is drawn while `naming` is set and
 * the loader while `isBusy` is true.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { ModalPageLoader } from '../../Components/media/waitCovers';
import { Page } from '../../Components/page/Page';
import { live } from '../../document/find';
import type { ReportAttachment } from '../../document/types';
import { useDocument } from '../../store/hooks';
import { AddingNameModal } from './AddingNameModal';
import { useAttachments } from './useAttachments';

/** The pictures and PDF files that go with the report. */
export function Attachments() {
  // Entries marked as deleted are left out here, so a row goes away once the document records its
  // deletion.
  const attachments = useDocument((report) => live(report.attachments));
  // `naming` doubles as the open flag of the sheet: undefined means closed. Closing must go
  // through closeNaming, which also gives up a file that was picked but not sent.
  const { naming, closeNaming, isBusy, add, rename, askToDelete } = useAttachments();
  return (
    <Page title="Attachments" scroll>
      <PlainText style={styles.note}>Attachments will appear in the inspection report.</PlainText>
      {attachments.map((data) => (
        <SingleAttachment key={data.id} data={data} handleEdit={rename} handleDelete={askToDelete} />
      ))}
      <LinkButton name="Add attachment" icon="MaterialIcons/add-circle" onPress={add} style={styles.add} />
      {naming && (
        <AddingNameModal
          fileName={naming.fileName}
          title={naming.title}
          isRetry={naming.isRetry}
          onSave={naming.save}
          onClose={closeNaming}
        />
      )}
      {isBusy && <ModalPageLoader />}
    </Page>
  );
}

interface SingleAttachmentProps {
  data: ReportAttachment;
  /**
   * Gets the whole attachment, since the naming sheet starts from its name and description as well
   * as its id.
   */
  handleEdit: (data: ReportAttachment) => void;
  handleDelete: (data: ReportAttachment) => void;
}

function SingleAttachment({ data, handleEdit, handleDelete }: SingleAttachmentProps) {
  // Tells the buttons of different rows apart for screen readers. With an empty description and
  // the name "permit.pdf" the labels are "Rename permit.pdf" and "Delete permit.pdf".
  const label = data.description || data.name;
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <PlainText numberOfLines={1} style={styles.title}>
          {data.description}
        </PlainText>
        <PlainText numberOfLines={1} style={styles.file}>
          {data.name}
        </PlainText>
      </View>
      <IconButton icon="MaterialIcons/edit" label={`Rename ${label}`} onPress={() => handleEdit(data)} />
      <IconButton
        icon="MaterialIcons/delete-outline"
        label={`Delete ${label}`}
        color={Theme.ERROR_RED}
        onPress={() => handleDelete(data)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    padding: 16,
    borderBottomWidth: 8,
    borderColor: Theme.DIVIDER,
    fontSize: 15,
    color: Theme.DARK_GREY,
  },
  row: {
    minHeight: 76,
    paddingLeft: 16,
    paddingRight: 6,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: Fonts.SemiBold, fontSize: 17, color: Theme.BLACK },
  file: { fontSize: 14, color: Theme.DISABLED },
  add: { minHeight: 60 },
});
