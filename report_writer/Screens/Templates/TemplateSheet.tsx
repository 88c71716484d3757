/*
 * Shows a modal list of master templates and hands the ticked guids to its caller. `useLibrary`
 * reads the list whenever the sheet becomes visible, and once more after a running download. The
 * sheet then keeps only those ticks that are still in the list, and both the button and the rows
 * work from that filtered choice.
 */
import { useEffect, useId, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { PlainText } from '@/components/text/PlainText';
import { toggled } from '@/foundation/lists';
import { oneAtATime } from '@/foundation/oneAtATime';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { DropItem } from '../../Components/inputs/DropItem';
import { CustomModal } from '../../Components/modals/CustomModal';
import { NoData } from '../../Components/text/NoData';
import { logFailure } from '../../foundation/errorLog';
import { GetAllTemplates, type TemplateRow } from '../../library/masterTemplates';

interface TemplateSheetProps {
  isVisible: boolean;
  title: string;
  /** A running download: the list is read again when it has ended. */
  download?: Promise<unknown>;
  /** The button can be pressed with nothing chosen. */
  submitsNothing?: boolean;
  /** Gets the guids of the chosen master templates, in the order of tapping. It does not reject. */
  onSubmit(masterGuids: string[]): Promise<void>;
  onClose(): void;
}

function useLibrary(isWanted: boolean, download?: Promise<unknown>) {
  const [rows, setRows] = useState<TemplateRow[] | 'failed'>();
  useEffect(() => {
    if (!isWanted) return;
    // While a download runs, a first read that finds nothing is held back: `rows` stays unset and
    // the spinner turns. The read after the download is final and sets even an empty list, which
    // brings up "Templates not found."
    const read = (isFinal: boolean) =>
      GetAllTemplates().then(
        (read) => (isFinal || read.length > 0) && setRows(read),
        (error) => {
          logFailure(error, '(RW) AddRemoveTemplates', 'AddRemoveTemplates()--->>getTemplateList()');
          setRows('failed');
        },
      );
    void read(!download);
    void download?.then(() => read(true));
  }, [isWanted, download]);
  return rows;
}

/** The company's templates to choose from. The choice lasts as long as the component. */
export function TemplateSheet({
  isVisible,
  title,
  download,
  submitsNothing,
  onSubmit,
  onClose,
}: TemplateSheetProps) {
  const id = useId();
  const rows = useLibrary(isVisible, download);
  // Holds the raw ticks. With a and b ticked and b gone from the list, `chosen` is just a, and the
  // next tap starts from `chosen`, so b leaves the state as well.
  const [ticked, setTicked] = useState<string[]>([]);
  const [isBusy, setBusy] = useState(false);
  // Unset and 'failed' both count as an empty list, so nothing is chosen then. The render
  // separates them by `rows` itself: unset shows the spinner, 'failed' the same text as an empty
  // library.
  const offered = Array.isArray(rows) ? rows : [];
  // The download may have taken a ticked template away.
  const chosen = ticked.filter((guid) => offered.some(({ uuid }) => uuid === guid));

  // Busy is cleared only when the promise fulfils, so the button would stay loading if `onSubmit`
  // rejected.
  const submit = () => {
    setBusy(true);
    void oneAtATime(id, () => onSubmit(chosen)).then(() => setBusy(false));
  };

  return (
    <CustomModal
      isVisible={isVisible}
      title={title}
      onClose={onClose}
      footer={
        <PlainColorButton
          name="ADD TO REPORT"
          loading={isBusy}
          disabled={!submitsNothing && chosen.length === 0}
          onItemClick={submit}
        />
      }
    >
      <PlainText style={styles.hint}>Choose templates below to add.</PlainText>
      {!rows && <Spinner aria-label="Loading" size="large" color={Theme.SECONDARY_BLUE} />}
      {rows && offered.length === 0 && <NoData textValue="Templates not found." />}
      <View>
        {offered.map(({ uuid, name, is_pdf_template }) => (
          <DropItem
            key={uuid}
            item={name}
            customStyle={styles.row}
            pdfTemplate={is_pdf_template}
            selectedItem={chosen.includes(uuid)}
            onClickSelectedItem={() => setTicked(toggled(chosen, uuid))}
          />
        ))}
      </View>
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: 16 },
  hint: { marginHorizontal: 16, marginBottom: 12, fontSize: 15, color: Theme.PRIMARY_GREY },
});
