/*
 * Resolves the line from the route's parameters and picks the view for its kind of template,
 * inside a page with breadcrumbs and the voice command.
 */
import { useState } from 'react';
import { BreadCrumbs } from '../../Components/lines/BreadCrumbs';
import { Page } from '../../Components/page/Page';
import { useVoiceCommand } from '../../Components/voice/useVoiceCommand';
import { findLine, findTemplate } from '../../document/find';
import { useParams } from '../../navigation/hooks';
import { useDocument, useHasDocument } from '../../store/hooks';
import { NarrativeLineItemDetails } from '../Narrative/NarrativeLineItemDetails';
import { LineTabs } from './LineTabs';

/** One line: its answers and comments, or in a narrative template its narrative comments. */
export function LineItemDetails() {
  const { at } = useParams<'LineItemDetails'>();
  const hasDocument = useHasDocument();
  const title = useDocument((report) => {
    const line = findLine(report, at);
    // Keeps two cases apart: a line without a prompt gives an empty title, a missing line gives
    // undefined and throws below.
    return line && (line.prompt ?? '');
  });
  const isNarrative = useDocument((report) => findTemplate(report, at)?.is_narrative_template === 1);
  const [isBarHidden, setBarHidden] = useState(false);
  const { MicAction, voiceSheet } = useVoiceCommand(at);
  // Comes before the title check, so a document that is still loading isn't reported as a missing
  // line.
  if (!hasDocument) return <Page title="" loading />;
  if (title === undefined) throw new Error('Line not found.');
  // Another line gives another key and so a remount: open tabs and unsaved input don't carry over.
  const key = `${at.template} ${at.category} ${at.line}`;
  return (
    <Page title={title} MicAction={MicAction} footer={!isBarHidden && <BreadCrumbs at={at} />}>
      {isNarrative ? (
        <NarrativeLineItemDetails key={key} at={at} changeBreadcrumbsView={setBarHidden} />
      ) : (
        <LineTabs key={key} at={at} />
      )}
      {voiceSheet}
    </Page>
  );
}
