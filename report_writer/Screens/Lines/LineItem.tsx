/*
 * Shows the page of one category, with its line list, breadcrumbs, menu and voice sheets. The
 * route gives the place, and the document gives the title and print state for it. The page menu
 * and the menus of single lines go through the same openMenu, whose hook also reports the fresh
 * copy that the list makes blink.
 */
import { useMemo } from 'react';
import { useNodeActions } from '../../Components/actions/useNodeActions';
import { BreadCrumbs } from '../../Components/lines/BreadCrumbs';
import { Page } from '../../Components/page/Page';
import { useVoiceCommand } from '../../Components/voice/useVoiceCommand';
import { isPrintable } from '../../document/categories/listing';
import { findCategory } from '../../document/find';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useHasDocument } from '../../store/hooks';
import { LineList } from './LineList';

/** The lines of one category. */
export function LineItem() {
  const { template, category } = useParams<'LineItem'>().at;
  // Depends on the two strings, so a new params object with equal values doesn't produce a new
  // place.
  const at = useMemo(() => ({ template, category }), [template, category]);
  const navigation = useReportNavigation();
  const hasDocument = useHasDocument();
  const head = useDocument((report) => {
    const found = findCategory(report, at);
    return found && { title: found.prompt ?? '', is_printable: isPrintable(found) };
  });
  const { openMenu, copy, sheets } = useNodeActions({
    // A place without a line is the category itself, so the page it belongs to is left; for a line
    // the list stays open.
    onDeleteDialogClosed: ({ line }) => !line && navigation.goBack(),
  });
  const { MicAction, voiceSheet } = useVoiceCommand(at);
  if (!hasDocument) return <Page title="" loading />;
  // Must come after the loading check, because before the document is there a missing category is
  // no error.
  if (!head) throw new Error('Category not found.');
  return (
    <Page
      {...head}
      flagsOf={at}
      MicAction={MicAction}
      openMenu={() => openMenu(at)}
      footer={<BreadCrumbs at={at} />}
    >
      <LineList key={`${template} ${category}`} at={at} blinking={copy?.line} onMenu={openMenu} />
      {sheets}
      {voiceSheet}
    </Page>
  );
}
