/*
 * Shows one sub-list of categories for each template of the report, along with the sheets and
 * menus that act on them. The screen itself reads just the template keys and a flag, and passes
 * each key down. A press on a card's menu goes through `openMenu`, whose sheets are drawn once
 * here for all the lists.
 */
import { useState } from 'react';
import { useNodeActions } from '../../Components/actions/useNodeActions';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { useVoiceCommand } from '../../Components/voice/useVoiceCommand';
import { editableTemplates } from '../../document/categories/listing';
import { live, templateKey } from '../../document/find';
import { useDocument } from '../../store/hooks';
import { PreviousOrderDataModal } from '../Import/PreviousOrderDataModal';
import { MoreOptionModal } from './MoreOptionModal';
import { RefreshedList } from './RefreshedList';
import { SubList } from './SubList';

/** The categories of all templates, with how far each is answered. */
export function CategoryList() {
  // Takes keys rather than whole templates; deleted templates are left out.
  const templates = useDocument((report) => live(report.inspectiontemplates).map(templateKey));
  // False for a report without editable templates. It withholds the voice action and, in the menu,
  // the entries for reordering and editing.
  const hasCategories = useDocument((report) => editableTemplates(report).length > 0);
  // `copy` names the place of a fresh duplicate. Only the sub-list of its template receives the
  // category to blink; the others get undefined.
  const { openMenu, copy, sheets } = useNodeActions();
  const { MicAction, voiceSheet } = useVoiceCommand('categories');
  const [isMenuOpen, setMenuOpen] = useState(false);
  return (
    <Page
      title="Inspection"
      MicAction={hasCategories ? MicAction : undefined}
      openTemplateMenu={() => setMenuOpen(true)}
    >
      <RefreshedList>
        {templates.length === 0 && <NoData textValue="No Category Items" />}
        {templates.map((template) => (
          <SubList
            key={template}
            template={template}
            blinking={copy?.template === template ? copy.category : undefined}
            onMenu={openMenu}
          />
        ))}
      </RefreshedList>
      {sheets}
      <PreviousOrderDataModal />
      {isMenuOpen && <MoreOptionModal hasCategories={hasCategories} onClose={() => setMenuOpen(false)} />}
      {voiceSheet}
    </Page>
  );
}
