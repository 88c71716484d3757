/*
 * Lets the user drag one category's line items into a new order and writes that order when Done is
 * pressed. The category comes from the report through the route's `at`, while the dragged order
 * waits in local state as a list of strings and is laid over the stored lines for drawing. Done
 * passes both to `reorderLines`; when nothing was dragged it only navigates back.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { ScrollingDragList } from '../../Components/DragList';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { isPrintable } from '../../document/categories/listing';
import { reorderLines } from '../../document/categories/reordering';
import { findCategory, live } from '../../document/find';
import { inOrder } from '../../document/inOrder';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { PlainCard } from './InspectionCard';

export function ReOrderLineItem() {
  const { at } = useParams<'ReOrderLineItem'>();
  const navigation = useReportNavigation();
  const category = useDocument((report) => findCategory(report, at));
  // Stays undefined until the first drag, which is how Done tells an untouched list from a
  // reordered one. Dragging a line back to its old place still leaves an order set, so Done then
  // saves.
  const [order, setOrder] = useState<string[]>();
  const { save, isSaving } = useSaveAndLeave('ReOrderLineItem, onDone', order !== undefined);
  return (
    <Page
      title={category?.prompt ?? 'Inspection'}
      onPressDone={() => (order ? save(reorderLines(at, order)) : navigation.goBack())}
      isDoneDisabled={isSaving}
    >
      {category?.lines?.length ? (
        <ScrollingDragList
          items={live(inOrder(category.lines, order ?? [], 0))}
          keyOf={({ uuid }) => uuid}
          nameOf={({ prompt }) => prompt}
          renderItem={(line, handle) => (
            <PlainCard name={line.prompt} isPrinted={isPrintable(line)}>
              {handle}
            </PlainCard>
          )}
          onReorder={setOrder}
          contentStyle={styles.content}
        />
      ) : (
        <NoData textValue="No Line Items" />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ content: { paddingVertical: 12 } });
