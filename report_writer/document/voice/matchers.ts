import { editableTemplates, routeOfCategory, shownCategories, shownLines } from '../categories/listing';
import { findCategory, findLine, type Place, templateKey } from '../find';
import type { InspectionTemplate, Report, ReportCategory, ReportLine } from '../types';
import { containsAllWords, FormateText, hasCommand, namesAWord } from './words';

const OVERVIEW_COMMANDS = [
  { keys: 'INSPECTION', screen: 'CategoryList' },
  { keys: 'INCOMPLETE', screen: 'Comments_Incomplete' },
  { keys: 'MEDIA', screen: 'Media_Intermediary' },
  { keys: 'COMMENTS', screen: 'Comments_Intermediary' },
  { keys: 'SUMMARY', screen: 'Comments_Summery' },
] as const;

type OverviewCommand = (typeof OVERVIEW_COMMANDS)[number];

type Target =
  | { screen: ReturnType<typeof routeOfCategory> | 'IntroductoryText' }
  | { screen: 'LineItemDetails'; initRoute?: 'Comments'; action?: 'new' }
  | { screen: 'Media'; mode: 'photo' | 'video' };

/** One match of what was heard. */
export interface VoiceOption {
  /** "reset" rebuilds the stack, "navigate" opens on top of it, "popup" opens nothing. */
  route: 'reset' | 'navigate' | 'popup';
  at: Place;
  target: Target;
  /** What its row shows: the category, the line and the command, as far as it has them. */
  names: string[];
}

interface Stop {
  template: InspectionTemplate;
  category: ReportCategory;
  at: Place;
}

/** The categories that the category list shows, without those of forms. */
const stopsOf = (report: Report): Stop[] =>
  editableTemplates(report).flatMap((template) =>
    shownCategories(report, template).map((category) => ({
      template,
      category,
      at: { template: templateKey(template), category: category.uuid },
    })),
  );

const categoryOption = ({ template, category, at }: Stop): VoiceOption => ({
  route: 'reset',
  at,
  target: { screen: routeOfCategory(template, category) },
  names: [category.prompt],
});

const lineOption = (at: Place, category: ReportCategory, line: ReportLine): VoiceOption => ({
  // A line of "Inspection Details" has no screen of its own.
  route: category.is_inspection_details === 1 ? 'popup' : 'reset',
  at: { template: at.template, category: at.category, line: line.uuid },
  target: { screen: 'LineItemDetails' },
  names: [category.prompt, line.prompt],
});

const withCommand = (options: VoiceOption[], Actionname: string, target: Target): VoiceOption[] =>
  options.map((option) => ({ ...option, target, names: [...option.names, Actionname] }));

const introductions = (text: string, categories: VoiceOption[]) =>
  hasCommand(text, 'introduction')
    ? withCommand(categories, 'Introductory text', { screen: 'IntroductoryText' })
    : [];

const CameraCommands = (text: string, lines: VoiceOption[]) =>
  hasCommand(text, 'camera')
    ? withCommand(lines, 'Camera', { screen: 'Media', mode: text.includes('VIDEO') ? 'video' : 'photo' })
    : [];

function CommentsCommands(text: string, lines: VoiceOption[]): VoiceOption[] {
  if (!hasCommand(text, 'comment')) return [];
  const target = { screen: 'LineItemDetails', initRoute: 'Comments' } as const;
  return hasCommand(text, 'new')
    ? withCommand(lines, 'New Comment', { ...target, action: 'new' })
    : withCommand(lines, 'Comment', target);
}

/** Camera and comments have a screen even for a line of "Inspection Details". */
function lineCommands(text: string, lines: VoiceOption[]): VoiceOption[] {
  const opening = lines.map((line) => ({ ...line, route: 'reset' as const }));
  return [...CameraCommands(text, opening), ...CommentsCommands(text, opening)];
}

function categoryOptions(text: string, stops: Stop[]): VoiceOption[] {
  const options = stops.map(categoryOption);
  return [...options, ...introductions(text, options)];
}

const searchLines = (text: string, stops: Stop[]): VoiceOption[] =>
  stops.flatMap(({ at, category }) =>
    shownLines(category)
      .filter((line) => namesAWord(text, line.prompt))
      .map((line) => lineOption(at, category, line)),
  );

/** The command that was said on the overview. */
export const Intermediate = (heard: string): OverviewCommand | undefined =>
  OVERVIEW_COMMANDS.find(({ keys }) => FormateText(heard).includes(keys));

/** The matches on the category list, in the report's order and not ranked. */
export function Category(report: Report, heard: string): VoiceOption[] {
  const text = FormateText(heard);
  const stops = stopsOf(report);
  const named = stops.filter(({ category }) => namesAWord(text, category.prompt));
  const linesOfNamed = searchLines(text, named);
  if (linesOfNamed.length > 0) return linesOfNamed;

  const perfect = stops.filter(({ category }) => containsAllWords(text, category.prompt));
  const lines = searchLines(text, stops);
  return perfect.length > 0
    ? [...categoryOptions(text, perfect), ...lines]
    : [...categoryOptions(text, named), ...lines, ...lineCommands(text, lines)];
}

/** The matches on the line list of `at`. Without a name, a command means that category. */
export function Line(report: Report, at: Place, heard: string): VoiceOption[] {
  const named = Category(report, heard);
  if (named.length > 0) return named;
  const here: VoiceOption = { route: 'navigate', at, target: { screen: 'LineItem' }, names: [] };
  return introductions(FormateText(heard), [here]);
}

/** The matches on the line `at`. Without a name, a command means that line. */
export function Details(report: Report, at: Place, heard: string): VoiceOption[] {
  const named = Category(report, heard);
  const [category, line] = [findCategory(report, at), findLine(report, at)];
  if (named.length > 0 || !category || !line) return named;
  return lineCommands(FormateText(heard), [lineOption(at, category, line)]);
}
