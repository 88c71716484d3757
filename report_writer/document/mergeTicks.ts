import { type Change, changeControl, inTurn } from './change';
import { isChoice } from './controlKinds';
import { findControl, isDeleted, listOf, type Place, templateKey } from './find';
import { optionKey } from './lines/options';
import type {
  ControlOption,
  InputControl,
  InspectionTemplate,
  Report,
  ReportCategory,
  ReportLine,
} from './types';

/** Without the gaps that a copy of the service's may have. */
const nodesIn = <Node>(value: unknown): Node[] => listOf<Node>(value).filter(Boolean);
const optionsOf = (control: InputControl) => nodesIn<ControlOption>(control.values);
const textsOf = (control: InputControl) => listOf<string>(control.data);
const isTicked = (option: ControlOption) => Boolean(option.is_selected) && !isDeleted(option);

function answerIn(control: InputControl, key: string) {
  const option = optionsOf(control).find((one) => optionKey(one) === key);
  return (
    option && { text: option.value, ticked: isTicked(option), isIn: textsOf(control).includes(option.value) }
  );
}

/**
 * The texts of a list's chosen options. Where the copies differ in an option, its merged tick decides. Where they
 * agree, it is in `data` or not as in both: a template's own ticks are no answers.
 */
function mergedTexts(local: InputControl, server: InputControl, merged: InputControl): string[] {
  // The service's list may then have been written by someone who did not know the ticks that come with it.
  const isSameList = !(String(server.updated_at) > String(local.updated_at));
  const known = new Set<string>();
  const chosen = new Set<string>();
  for (const option of optionsOf(merged)) {
    const [own, theirs] = [local, server].map((control) => answerIn(control, optionKey(option)));
    const isNewTick = isSameList && (own?.ticked ?? false) !== theirs?.ticked;
    const differs = isNewTick || (own && own.isIn !== theirs?.isIn);
    if (differs ? isTicked(option) : theirs?.isIn) chosen.add(option.value);
    for (const text of [option.value, own?.text, theirs?.text]) if (text) known.add(text);
  }
  const kept = textsOf(server).filter((text) => chosen.has(text) || !known.has(text));
  return [...new Set([...kept, ...chosen])];
}

const haveSameTexts = (one: string[], other: string[]) =>
  one.every((text) => other.includes(text)) && other.every((text) => one.includes(text));

function choicesIn(report: Report): { at: Place; control: InputControl }[] {
  return nodesIn<InspectionTemplate>(report.inspectiontemplates).flatMap((template) =>
    nodesIn<ReportCategory>(template.categories).flatMap((category) =>
      nodesIn<ReportLine>(category.lines).flatMap((line) =>
        nodesIn<InputControl>(line.line_input_controls)
          .filter(isChoice)
          .map((control) => ({
            at: { template: templateKey(template), category: category.uuid, line: line.uuid },
            control,
          })),
      ),
    ),
  );
}

/**
 * Changes the merged report where two people have ticked in one list. The service keeps the ticks of both, but as
 * `data`, which the published report shows, the later list. The change has to be sent. It makes none where the service's
 * list has the same texts in any order, so phones that know the same ticks do not send to each other.
 */
export const mergeTicks =
  (local: Report, copy: Report): Change =>
  (merged) =>
    inTurn(
      ...choicesIn(copy).flatMap(({ at, control }) => {
        const [own, now] = [local, merged].map((report) => findControl(report, at, control));
        const data = own && now && mergedTexts(own, control, now);
        return data && !haveSameTexts(data, textsOf(control))
          ? [changeControl(at, control, () => ({ data }))]
          : [];
      }),
    )(merged);
