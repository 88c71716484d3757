/*
 * Lists the lines of the category named by the route, with buttons to rename and delete each. The
 * cards and actions are those of the category edit screen, with `line` added to the place so that
 * they act on a line instead. The lines are read from the document, so a rename or deletion shows
 * without any state here.
 */
import { StyleSheet } from 'react-native';
import { useNodeActions } from '../../Components/actions/useNodeActions';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { isPrintable } from '../../document/categories/listing';
import { findCategory, live } from '../../document/find';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { EditCard } from './EditCategory';

/** The lines of one category. Holds nothing unsaved: DONE only goes back. */
export function EditLines() {
  const { at } = useParams<'EditLines'>();
  const navigation = useReportNavigation();
  // Undefined when the category is not found or has no lines; the page then shows the "No Line
  // Items" text and no cards.
  const lines = useDocument((report) => findCategory(report, at)?.lines);
  // No blink time is given, because these cards offer no duplicate button.
  const actions = useNodeActions();
  return (
    <Page scroll title="Inspection" onPressDone={() => navigation.goBack()} bodyStyle={styles.body}>
      {!lines?.length && <NoData textValue="No Line Items" />}
      {live(lines).map((line) => (
        <EditCard
          key={line.uuid}
          at={{ ...at, line: line.uuid }}
          name={line.prompt}
          isPrinted={isPrintable(line)}
          actions={actions}
        />
      ))}
      {actions.sheets}
    </Page>
  );
}

const styles = StyleSheet.create({ body: { paddingVertical: 12 } });
