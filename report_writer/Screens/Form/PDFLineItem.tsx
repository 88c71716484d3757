/*
 * Draws one category of a form and lets its elements be filled in. The route names the template
 * and the category, a selector reads them from the open document, and the page shows a loading
 * state until there is a document. The category then goes to an inner component that shares its
 * place, its type and a set of save functions with the elements through a context. A text that is
 * typed but not yet stored waits behind one of those functions, and leaving the page runs them.
 */
import { Fragment, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { FormScroll } from '@/components/inputs/FormScroll';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { DividerMediumThick } from '../../Components/display/dividers';
import { BreadCrumbs } from '../../Components/lines/BreadCrumbs';
import { Page } from '../../Components/page/Page';
import { useSaveOnLeaving } from '../../Components/page/useSaveOnLeaving';
import { NoData } from '../../Components/text/NoData';
import { CategoryTypes } from '../../document/categories/listing';
import { findPdfCategory, findTemplate, isDeleted, live, type Place } from '../../document/find';
import { orderOf } from '../../document/forms/elements';
import type { PDFCategory } from '../../document/types';
import { useParams } from '../../navigation/hooks';
import { useDocument, useHasDocument } from '../../store/hooks';
import { type Form, FormContext, saveTypedTexts } from './formContext';
import { PDFElement } from './PDFElement';

/** One category of a form, to be filled in. */
export function PDFLineItem() {
  const { template, category: uuid } = useParams<'PDFLineItem'>().at;
  // Built from the two strings, so the object stays the same while they do. The shared context
  // value depends on it, and a new object on each render would redraw the elements that read the
  // context.
  const at = useMemo(() => ({ template, category: uuid }), [template, uuid]);
  const hasDocument = useHasDocument();
  const category = useDocument((report) => {
    const form = findTemplate(report, at);
    // A deleted form gives `undefined`, just as a missing category does; the page then has an
    // empty title and says that there is no element.
    return form && !isDeleted(form) ? findPdfCategory(report, at) : undefined;
  });
  // Stays below the hooks, which must run in the same order on each render.
  if (!hasDocument) return <Page title="" loading />;
  // The key mounts `Elements` anew for another category. Without it the set of save functions,
  // which lives in state, would be carried over from the one before.
  return (
    <Page title={category?.prompt ?? ''} flagsOf={at} footer={<BreadCrumbs at={at} />}>
      <Elements key={`${template} ${uuid}`} at={at} category={category} />
    </Page>
  );
}

function Elements({ at, category }: { at: Place; category: PDFCategory | undefined }) {
  // The comparisons with `CategoryTypes` are strict, so a type held as text has to become a number
  // first.
  const category_type = Number(category?.type ?? CategoryTypes.Unspecified);
  // Filled and emptied in place and never replaced, so a field that joins or leaves causes no
  // redraw.
  const [fields] = useState<Form['fields']>(() => new Set());
  const form = useMemo(() => ({ at, category_type, fields }), [at, category_type, fields]);
  useSaveOnLeaving(() => saveTypedTexts(form));
  const elements = live(category?.elements);
  // Dividers stand between elements only: three elements get two, and a category of type
  // `Information` gets none.
  return (
    <FormContext value={form}>
      <FormScroll contentContainerStyle={styles.content}>
        {category?.information_text ? <InformationRow text={category.information_text} /> : null}
        {elements.map((element, index) => (
          <Fragment key={element.uuid ?? index}>
            {index > 0 && category_type !== CategoryTypes.Information && <DividerMediumThick />}
            <View style={styles.element}>
              <PDFElement element={element} depthLevel={0} orderArray={orderOf(element)} />
            </View>
          </Fragment>
        ))}
        {elements.length === 0 && <NoData textValue="No element found." />}
      </FormScroll>
    </FormContext>
  );
}

/**
 * Starts folded to one line; an `undefined` line count lifts the limit.
 */
function InformationRow({ text }: { text: string }) {
  const [isExpanded, setExpanded] = useState(false);
  return (
    <>
      <Touchable aria-expanded={isExpanded} onPress={() => setExpanded(!isExpanded)} style={styles.row}>
        <PlainText numberOfLines={isExpanded ? undefined : 1} style={styles.information}>
          {text}
        </PlainText>
        <Icon
          name={
            isExpanded
              ? 'MaterialCommunityIcons/unfold-less-horizontal'
              : 'MaterialCommunityIcons/unfold-more-horizontal'
          }
          color={Theme.DISABLED}
        />
      </Touchable>
      <DividerMediumThick />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingBottom: 24 },
  element: { paddingHorizontal: 16, paddingVertical: 6 },
  row: { paddingHorizontal: 16, paddingVertical: 12, flexDirection: 'row', gap: 8 },
  information: { flex: 1, fontSize: 16, lineHeight: 24, textAlign: 'left', color: Theme.BLACK },
});
