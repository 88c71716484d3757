import { masterGuidOf } from '../document/templates/addTemplates';
import type { InspectionTemplate } from '../document/types';
import { rwEnvironment } from '../foundation/rwEnvironment';
import type { SetUp, TemplateSetupRequest } from '../reports/outboxes';
import type { TemplateRow } from './masterTemplates';

/** A template of a report, or one that is to be. */
type Named = Pick<InspectionTemplate, 'template_guid' | 'master_template_guid' | 'template_id'>;

export const setUpRequest = (guid: string, templates: readonly Named[]): TemplateSetupRequest => ({
  guid,
  order_id: guid,
  inspection_from: rwEnvironment.api_key,
  templates: templates.map((it) => ({
    template_guid: it.template_guid,
    master_template_guid: masterGuidOf(it),
  })),
});

/**
 * A set-up for the outbox. It replaces the waiting one, so give it all templates of the report. `order_templates`
 * names each template by its id in the `library`, or else by the template's own id.
 */
export const offlineSyc = (
  guid: string,
  templates: readonly Named[],
  library: readonly TemplateRow[] = [],
): SetUp => ({
  setupInspection: setUpRequest(guid, templates),
  updateInspection: {
    company_id: '',
    user_id: '',
    role_id: '',
    inspection_id: guid,
    order_templates: templates.map(
      (it) =>
        library.find(({ uuid }) => uuid === masterGuidOf(it))?.template_id ??
        it.template_id ??
        masterGuidOf(it),
    ),
  },
});
