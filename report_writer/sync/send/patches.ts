/*
 * Turns one edited piece of a report into the smallest body that the service can merge. `patchOf`
 * picks a builder from `BODIES` by the piece's kind. Builders for pieces inside a template go
 * through `ofTemplate`, which looks the template up first, and wrap their result in the template's
 * keys. A lookup that finds nothing comes out as undefined, which tells the caller that no patch
 * can be made.
 */
import { findCategory, findPdfCategory, findTemplate } from '../../document/find';
import { countCategories, countFields } from '../../document/lineCounts';
import type { Piece } from '../../document/pieces';
import type { InspectionTemplate, Report } from '../../document/types';

/** A partial report, which the service merges into its own. */
type InspectionDataPatch = Partial<Report> & Pick<Report, 'guid'>;

/**
 * Undefined means that there is no patch, which differs from a patch with an empty list.
 */
type Fields = Partial<Report> | undefined;
type At = { template: string; category?: string };

/**
 * A report with one template: its keys, its name and `fields`. Without `isTemplateNameChanged` the service ignores
 * the name.
 */
function templateWith(template: InspectionTemplate, fields: Partial<InspectionTemplate>): Partial<Report> {
  const { inspection_id, template_id, template_guid, name } = template;
  // `fields` is spread last, so a builder can override the keys before it.
  return { inspectiontemplates: [{ inspection_id, template_id, template_guid, name, ...fields }] };
}

const formWith = (form: InspectionTemplate, fields: Partial<InspectionTemplate>): Partial<Report> => ({
  inspection_id: form.inspection_id,
  ...templateWith(form, { is_pdf_template: 1, ...fields }),
});

const ofTemplate =
  (fields: (template: InspectionTemplate, report: Report, at: At) => Fields) =>
  (report: Report, piece: Piece): Fields => {
    // Gives false for a piece without a template and nothing for a template that is gone; both end
    // as undefined below.
    const template = 'template' in piece && findTemplate(report, piece);
    return template ? fields(template, report, piece) : undefined;
  };

/**
 * The `Record` type makes a new kind of piece a compile error until it has an entry here.
 */
const BODIES: Record<Piece['kind'], (report: Report, piece: Piece) => Fields> = {
  category: ofTemplate((template, report, at) => {
    const category = findCategory(report, at);
    // The counts are taken over the whole report, because one category can't give its totals.
    return (
      category && {
        ...templateWith(template, { template_uuid: template.template_uuid, categories: [category] }),
        ...countFields(countCategories(report)),
      }
    );
  }),
  formCategory: ofTemplate((form, report, at) => {
    const found = findPdfCategory(report, at);
    if (!found) return undefined;
    // The form's elements stay out of the patch, and `pdf_data` goes out empty; values travel with
    // the "formValues" piece.
    const { elements: _, ...category } = found;
    return formWith(form, { pdf_categories: [category], pdf_data: [] });
  }),
  formValues: ofTemplate((form) => formWith(form, { pdf_data: form.pdf_data ?? [] })),
  locations: ofTemplate((template) =>
    templateWith(template, { location_data: template.location_data ?? [], updated_at: template.updated_at }),
  ),
  // An emptied or missing list is sent as `[]`, since JSON would drop an undefined key and the
  // patch would say nothing about it.
  indicators: ({ inspectorFlagList = [] }) => ({ inspectorFlagList }),
  attachments: ({ attachments = [] }) => ({ attachments }),
  library: ({ inspection_id, report_media_library_files = [] }) => ({
    inspection_id,
    report_media_library_files,
  }),
  // Null for the same reason: it survives in JSON, where undefined would vanish.
  cover: ({ cover_photo = null }) => ({ cover_photo }),
  rest: () => undefined,
};

/** The body that sends one piece. Undefined where only the whole report will do: "rest", or a piece that is gone. */
export function patchOf(report: Report, piece: Piece): InspectionDataPatch | undefined {
  const fields = BODIES[piece.kind](report, piece);
  return fields && { guid: report.guid, ...fields };
}
