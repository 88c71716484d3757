/*
 * Shows a sheet with the templates of the report held in the store as the previous order, and
 * copies the ticked ones into the open report. That stored order opens and closes the sheet:
 * closing clears it, the parent then renders nothing, and the sheet's state goes with it. Adding
 * hands the ticked copies to saveTemplatesToRW; success closes the sheet, while a failure unlocks
 * it with the same ticks for another try. While the save runs, isBusy locks the inputs, removes
 * the close handler and keeps an unload listener registered.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { SpokenText } from '@/components/text/SpokenText';
import { toggled } from '@/foundation/lists';
import { oneAtATime } from '@/foundation/oneAtATime';
import { device } from '@/platform/device';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { DropItem } from '../../Components/inputs/DropItem';
import { CustomModal } from '../../Components/modals/CustomModal';
import { TitleSingle } from '../../Components/text/titles';
import { live } from '../../document/find';
import { getIncompleteLines } from '../../document/lineCounts';
import type { Report } from '../../document/types';
import { setPreviousOrder } from '../../store/actions';
import { useGuid, useReportDispatch } from '../../store/hooks';
import { setUpFailed } from '../Templates/setUpFailed';
import { saveTemplatesToRW, withOwnIdentity } from './saveTemplatesToRW';
import { usePreviousOrder } from './useStartImport';

/**
 * The first item of each row is a key of the switches state and of what saveTemplatesToRW
 * receives, so it must be spelled the same in all of them.
 */
const SWITCHES = [
  ['persistData', 'Keep data', 'Maintains all checkboxes and selected comments in the report.'],
  ['persistMedia', 'Keep media', 'Keeps all media alreadyassigned in the report.'],
] as const;

/** The import sheet. It shows by itself when the order search has returned with a report. */
export function PreviousOrderDataModal() {
  const source = usePreviousOrder();
  const isFocused = useIsFocused();
  // Losing the focus unmounts the sheet but leaves the order in the store, so coming back opens a
  // fresh sheet with new guids and no ticks.
  return source && isFocused ? <ImportSheet source={source} /> : null;
}

function ImportSheet({ source }: { source: Report }) {
  const guid = useGuid();
  const dispatch = useReportDispatch();
  // Made once, so that a second try after a lost answer has the same guids and sets nothing up twice.
  const [templates] = useState(() => live(source.inspectiontemplates).map(withOwnIdentity));
  // Holds the new guids made by withOwnIdentity, not those in the source report.
  const [chosen, setChosen] = useState<string[]>([]);
  const [switches, setSwitches] = useState({ persistData: true, persistMedia: false });
  const [isBusy, setBusy] = useState(false);
  // Clearing the order is the whole of closing: usePreviousOrder then yields nothing and the
  // parent drops the sheet.
  const close = () => void dispatch(setPreviousOrder(undefined));
  // What the service has begun can't be taken back, so the sheet stays until it is known what became of it.
  useEffect(() => (isBusy ? device.onUnload(() => true) : undefined), [isBusy]);

  const add = () => {
    setBusy(true);
    // Filtering the templates, not mapping over the ticks, keeps the report's order: ticking the
    // third and then the first still imports the first one first.
    const wanted = templates.filter(({ template_guid }) => chosen.includes(template_guid));
    // Where a browser's Back has left the sheet, the one that opens anew waits for the same import.
    oneAtATime(`import ${guid}`, () => saveTemplatesToRW(guid, source, wanted, switches)).then(
      close,
      (error) => {
        // Unlocks the sheet and releases the unload listener. The ticks and copies stay as they
        // were, so pressing Add again sends the same guids.
        setBusy(false);
        setUpFailed(error, '(RW) PreviousOrderDataModal', 'saveTemplatesToRW()');
      },
    );
  };

  // The line counts are worked out on the source with its templates replaced by the renamed
  // copies, because the template passed along is one of those copies and the source knows it under
  // another guid.
  return (
    <CustomModal
      isVisible
      title={`Order #${source.order_id}`}
      onClose={isBusy ? undefined : close}
      footer={
        <>
          {isBusy && (
            <SpokenText style={styles.busy}>Adding the templates to your report. Please wait…</SpokenText>
          )}
          <PlainColorButton name="Add" loading={isBusy} disabled={chosen.length === 0} onItemClick={add} />
        </>
      }
    >
      <PlainText style={styles.hint}>Select templates to add to your report</PlainText>
      <TitleSingle name="In report" />
      {templates.map((template) => (
        <DropItem
          key={template.template_guid}
          item={
            <TemplateText
              name={template.name}
              counts={getIncompleteLines({ ...source, inspectiontemplates: templates }, template)}
            />
          }
          pdfTemplate={template.is_pdf_template}
          selectedItem={chosen.includes(template.template_guid)}
          disabled={isBusy}
          onClickSelectedItem={() => setChosen(toggled(chosen, template.template_guid))}
          customStyle={styles.row}
        />
      ))}
      {SWITCHES.map(([key, name, text]) => (
        <View key={key} style={styles.switch}>
          <CheckBox
            name={name}
            checked={switches[key]}
            disabled={isBusy}
            onItemClick={(isOn) => setSwitches({ ...switches, [key]: isOn })}
          />
          <PlainText style={styles.count}>{text}</PlainText>
        </View>
      ))}
    </CustomModal>
  );
}

interface TemplateTextProps {
  name: string;
  counts: ReturnType<typeof getIncompleteLines>;
}

/**
 * With 3 complete lines of 12 the row shows "3/12"; a template without lines shows its name alone
 * instead of "0/0".
 */
function TemplateText({ name, counts: { completeLines, totalLines } }: TemplateTextProps) {
  return (
    <View style={styles.texts}>
      <PlainText style={styles.name}>{name}</PlainText>
      {totalLines > 0 && <PlainText style={styles.count}>{`${completeLines}/${totalLines}`}</PlainText>}
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { marginHorizontal: 16, marginBottom: 6, fontSize: 15, color: Theme.PRIMARY_GREY },
  row: { marginHorizontal: 16 },
  texts: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontSize: 17, color: Theme.DARKEST_GREY },
  count: { fontSize: 14, color: Theme.PRIMARY_GREY },
  busy: { marginHorizontal: 16, marginTop: 12, fontSize: 15, textAlign: 'center', color: Theme.PRIMARY_GREY },
  switch: { marginHorizontal: 16, marginTop: 8 },
});
