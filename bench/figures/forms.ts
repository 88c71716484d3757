/*
 * Times one tick in a form followed by reading the value of every element on show. The tick is
 * applied and stamped, and 300 lookups then run on the new report. The bare form only builds a map
 * over all 2,000 values.
 */
import { findTemplate } from '../../report_writer/document/find';
import { elementValue, setPDFArray } from '../../report_writer/document/forms/values';
import { stampEdit } from '../../report_writer/document/stampEdit';
import { stampNow } from '../../report_writer/document/stamps';
import { OLD_STAMP, reportOf, template } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const box = (index: number) => ({ type: 'CheckBox', merge_id: `box${index}` });
/**
 * Every sixth value is shown, from box0 to box1794, so box900, which gets the tick, is among them.
 */
const shown = Array.from({ length: 300 }, (_, index) => box(index * 6));

export const formTick = figure({
  name: 'A tick in a form: 300 elements, 2,000 values',
  prepare() {
    const pdf_data = Array.from({ length: 2000 }, (_, index) => ({
      ...box(index),
      value: false,
      updated_at: OLD_STAMP,
    }));
    return reportOf([template('Form', [], { is_pdf_template: 1, pdf_data })]);
  },
  work(before) {
    const { report } = stampEdit(before, setPDFArray('Form', box(900), true)(before), stampNow());
    return shown.map((element) => elementValue(report, 'Form', element));
  },
  bare: (report) =>
    new Map(findTemplate(report, { template: 'Form' })?.pdf_data?.map((entry) => [entry.merge_id, entry])),
  times: 200,
});
