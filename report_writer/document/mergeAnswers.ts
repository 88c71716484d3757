import { type Change, changeControl, inTurn } from './change';
import { kindOf } from './controlKinds';
import { findControl, listOf, type Place, templateKey } from './find';
import { nameplateOf } from './lines/nameplate';
import { isTicked, optionKey } from './lines/options';
import { sameValue } from './sameValue';
import type {
  ControlOption,
  InputControl,
  InspectionTemplate,
  NameplateData,
  Report,
  ReportCategory,
  ReportLine,
} from './types';

/** Without the gaps that a copy of the service's may have. */
const nodesIn = <Node>(value: unknown): Node[] => listOf<Node>(value).filter(Boolean);
const optionsOf = (control: InputControl) => nodesIn<ControlOption>(control.values);
const textsOf = (control: InputControl) => listOf<string>(control.data);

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
  const lists = [merged, local, server].map(optionsOf);
  const known = new Set<string>();
  const chosen = new Set<string>();
  for (const option of optionsOf(merged)) {
    const [own, theirs] = [local, server].map((control) => answerIn(control, optionKey(option)));
    const isNewTick = isSameList && (own?.ticked ?? false) !== theirs?.ticked;
    // A text in `data` doesn't say which of two options is meant.
    const isTwice = lists.some((list) => list.filter(({ value }) => value === option.value).length > 1);
    // The text may still be in both lists, there as the old name of another option.
    const wasUnticked = !isTicked(option) && (own?.ticked || theirs?.ticked);
    const differs = isNewTick || wasUnticked || isTwice || (own && own.isIn !== theirs?.isIn);
    if (differs ? isTicked(option) : theirs?.isIn) chosen.add(option.value);
    for (const text of [option.value, own?.text, theirs?.text]) if (text) known.add(text);
  }
  // A text without an option that only the service's list has is the old name of one that was renamed here.
  const [own, theirs] = [local, server].map(textsOf) as [string[], string[]];
  const kept = theirs.filter((text) => chosen.has(text) || (!known.has(text) && own.includes(text)));
  return [...new Set([...kept, ...chosen])];
}

const haveSameTexts = (one: string[], other: string[]) =>
  one.every((text) => other.includes(text)) && other.every((text) => one.includes(text));

/** What one copy lacks comes from the other: a photo, the later one of two, and a number that was never entered. */
function mergedPlate(local: InputControl, server: InputControl, merged: InputControl): NameplateData {
  const plate = { ...nameplateOf(merged) };
  for (const { serialNumber, modelNumber, image } of [local, server].map(nameplateOf)) {
    if (serialNumber) plate.serialNumber ??= serialNumber;
    if (modelNumber) plate.modelNumber ??= modelNumber;
    const isLater = (image?.updated_at ?? '') > (plate.image?.updated_at ?? '');
    if (image && (isLater || !plate.image)) plate.image = image;
  }
  return plate;
}

/** The answer that both people gave in a control; undefined when the service has it already. */
function missingAnswer(local: InputControl, server: InputControl, merged: InputControl): unknown {
  const { holds } = kindOf(server);
  if (holds === 'options') {
    const texts = mergedTexts(local, server, merged);
    return haveSameTexts(texts, textsOf(server)) ? undefined : texts;
  }
  const plate = holds === 'image' && mergedPlate(local, server, merged);
  return plate && !sameValue(plate, nameplateOf(server)) ? plate : undefined;
}

function controlsIn(report: Report): { at: Place; control: InputControl }[] {
  return nodesIn<InspectionTemplate>(report.inspectiontemplates).flatMap((template) =>
    nodesIn<ReportCategory>(template.categories).flatMap((category) =>
      nodesIn<ReportLine>(category.lines).flatMap((line) =>
        nodesIn<InputControl>(line.line_input_controls).map((control) => ({
          at: { template: templateKey(template), category: category.uuid, line: line.uuid },
          control,
        })),
      ),
    ),
  );
}

/**
 * Changes the merged report where two people have answered in one control. Of a list of options the service keeps the
 * ticks of both, but as `data`, which the published report shows, the later list; of a nameplate it keeps the later one.
 * The change has to be sent. It makes none where the service's list has the same texts in any order, so phones that
 * know the same ticks do not send to each other.
 */
export const mergeAnswers =
  (local: Report, copy: Report): Change =>
  (merged) =>
    inTurn(
      ...controlsIn(copy).flatMap(({ at, control }) => {
        const [own, now] = [local, merged].map((report) => findControl(report, at, control));
        const data = own && now && missingAnswer(own, control, now);
        return data ? [changeControl(at, control, () => ({ data }))] : [];
      }),
    )(merged);
