/*
 * Describes where an item's file belongs, by resolving its target to the ids and names that the
 * report holds. A part that can't be found leaves its fields undefined, or empty for the line's
 * and comment's names.
 */
import { findCategory, findComment, findLine, findPdfCategory, findTemplate } from '../document/find';
import { fittedTo, isFormTarget, type MediaTarget } from '../document/media/targets';
import type { MediaItem, Report } from '../document/types';
import type { Upload } from './uploadQueue';

/** What `queueUpload` needs to send an item's file to its target. */
export function rowOf(report: Report, target: MediaTarget, item: MediaItem): Upload {
  const row = { guid: report.guid, item: fittedTo(target, item), mediatype: target.type };
  // The report's guid and the type are enough for a target without a place, such as the cover.
  if (!target.at) return row;

  const { type, at } = target;
  const isForm = isFormTarget(target);
  const template = findTemplate(report, at);
  // No line is looked up for these, even if `at` names one; `queueUpload` then stores `line_id` as
  // ''.
  const line = isForm || type === 'introductory_text_media' ? undefined : findLine(report, at);
  const comment = type === 'comment' ? findComment(report, at) : undefined;
  return {
    ...row,
    // The service takes a form's guid in both fields.
    template_id: isForm ? at.template : template?.template_id,
    template_guid: template?.template_guid,
    category_id: at.category,
    line_id: line?.uuid,
    comment_id: comment?.uuid,
    fileDetails: {
      template_name: template?.name,
      category_name: (isForm ? findPdfCategory : findCategory)(report, at)?.prompt,
      line_name: line?.prompt ?? '',
      comment_name: comment?.prompt ?? comment?.title ?? '',
    },
  };
}
