import { findTemplate, listOf } from './find';
import type { Piece } from './pieces';
import type { InspectionTemplate, Report } from './types';

const FIELDS = {
  indicators: 'inspectorFlagList',
  attachments: 'attachments',
  library: 'report_media_library_files',
  cover: 'cover_photo',
} as const;

function withoutField(copy: Report, field: (typeof FIELDS)[keyof typeof FIELDS]): Report {
  const { [field]: value, ...rest } = copy;
  return value === undefined || (Array.isArray(value) && value.length === 0) ? copy : rest;
}

function withoutTemplatePart(
  copy: Report,
  local: Report,
  piece: Extract<Piece, { template: string }>,
): Report {
  const own = findTemplate(local, piece);
  const isIt = (template: InspectionTemplate) =>
    template.template_guid && own?.template_guid
      ? template.template_guid === own.template_guid
      : String(template.template_id) === String(own?.template_id);

  let isLeftOut = false;
  const templates = listOf<InspectionTemplate>(copy.inspectiontemplates).flatMap((template) => {
    if (!isIt(template)) return [template];
    // The merge takes locations and forms with the template's own fields, whatever their stamps say.
    if (piece.kind !== 'category') {
      isLeftOut = true;
      return [];
    }
    const categories = template.categories?.filter(({ uuid }) => uuid !== piece.category);
    isLeftOut ||= categories?.length !== template.categories?.length;
    return [{ ...template, categories }];
  });
  const removed = copy.deletedInspectionTemplates?.filter(
    ({ template_guid }) => template_guid !== piece.template,
  );
  isLeftOut ||= removed?.length !== copy.deletedInspectionTemplates?.length;
  return isLeftOut ? { ...copy, inspectiontemplates: templates, deletedInspectionTemplates: removed } : copy;
}

/**
 * The service's copy without what it says about these pieces of `local`. It is `copy` itself when it says
 * nothing about them, and `undefined` when none of it can be used.
 */
export function withoutPieces(copy: Report, local: Report, pieces: readonly Piece[]): Report | undefined {
  let rest = copy;
  for (const piece of pieces) {
    if (piece.kind === 'rest') return undefined;
    rest =
      'template' in piece ? withoutTemplatePart(rest, local, piece) : withoutField(rest, FIELDS[piece.kind]);
  }
  return rest;
}
