/*
 * A table of named edits to narrative comments, each with its weight. An edit draws a line or an
 * existing comment through `onOne`, then builds a change with the narrative functions of the
 * report writer, and gives undefined when the report has no such place. Texts that are typed carry
 * the number of the save, so what one save wrote can be told from what another did.
 */
import { findComment } from '../../../report_writer/document/find';
import { withSelection } from '../../../report_writer/document/inlineFields/dropdowns';
import * as narrative from '../../../report_writer/document/narrative/changes';
import { formOf, newNarrativeComment, saveCommentForm } from '../../../report_writer/document/narrative/form';
import { type Edits, narrativeComments, narrativeLines, onOne, shuffled } from './moment';

/** The changes of narrative comments. */
export const NARRATIVE_EDITS: Edits = {
  'writes a narrative comment': [
    4,
    onOne(narrativeLines, (at, { number }) => {
      const comment = { text: `<p>Narrative ${number}</p>`, dropdowns: [] };
      const form = { ...formOf(), title: `Narrative ${number}`, comment };
      return narrative.addNarrativeComment(at, newNarrativeComment(`narrative-${number}`, form, false));
    }),
  ],
  'edits a narrative comment': [
    4,
    onOne(narrativeComments, (at, { report, chance, number }) => {
      // The form as opened is passed along with the edited one. The draw replaces either the title
      // or the comment, so the other stays as it was opened.
      const opened = formOf(findComment(report, at));
      // Only the text is new: the dropdowns stay those of the opened comment.
      const comment = { ...opened.comment, text: `<p>Edited ${number}</p>` };
      return saveCommentForm(at, opened, {
        ...opened,
        ...chance.pick([{ title: `Edited ${number}` }, { comment }]),
      });
    }),
  ],
  'fills in a narrative comment': [
    3,
    onOne(narrativeComments, (at, { number }) =>
      narrative.changeDropdowns(at, 'comment', (list) => withSelection(list, 'wood', `Wood ${number}`)),
    ),
  ],
  'opens or closes a card': [1, onOne(narrativeComments, (at) => narrative.changeCommentVisibility(at))],
  'removes a narrative comment': [1, onOne(narrativeComments, (at) => narrative.removeComment(at))],
  'reorders narrative comments': [
    1,
    onOne(narrativeLines, (at, { report, chance }) =>
      narrative.orderComments(at, shuffled(chance, narrative.shownComments(report, at))),
    ),
  ],
  'takes from the comment library': [
    2,
    onOne(narrativeLines, (at, { chance }) => {
      // With two entries to choose from, the same one can be taken into a line repeatedly. Its key
      // also serves as title and text: "entry-1" brings "<p>entry-1</p>".
      const uuid = chance.pick(['entry-1', 'entry-2']);
      return narrative.takeFromLibrary(at, [
        { uuid, title: uuid, comment_text: `<p>${uuid}</p>`, comment_dropdowns: [] },
      ]);
    }),
  ],
};
