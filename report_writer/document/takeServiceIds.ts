import type { Change } from './change';
import { listOf } from './find';
import type { InspectionTemplate, Report } from './types';

/**
 * Gives the templates the ids from the answer to a set-up. They are matched by guid, and those without a match by
 * name.
 */
export const takeServiceIds =
  (answer: Report): Change =>
  (report) => {
    const local = listOf<InspectionTemplate>(report.inspectiontemplates);
    const guids = new Set(local.map(({ template_guid }) => template_guid));
    const answered = answer.inspectiontemplates;
    const left = answered.filter(({ template_guid }) => !template_guid || !guids.has(template_guid));
    const byName = (name: string) => {
      const index = left.findIndex((template) => template.name === name);
      return index < 0 ? undefined : left.splice(index, 1)[0];
    };
    return {
      ...report,
      bucket_url: answer.bucket_url ?? report.bucket_url,
      bucket_url_2: answer.bucket_url_2 ?? report.bucket_url_2,
      inspectiontemplates: local.map((template) => {
        // Without a guid the id is the template's identity, and must stay.
        if (!template.template_guid) return template;
        const match =
          answered.find(({ template_guid }) => template_guid === template.template_guid) ??
          byName(template.name);
        return { ...template, template_id: match?.template_id ?? template.template_id };
      }),
    };
  };
