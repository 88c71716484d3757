import { type Change, changeControl } from '../change';
import { live, type Place, type WhichControl } from '../find';
import type { InputControl, ReportLine, TemperatureData } from '../types';

/* The lines of "Inspection Details": `type` is the answer format, and the first control holds the answer. */

export const answerControl = (line: ReportLine): InputControl | undefined =>
  live(line.line_input_controls)[0];

export function whichAnswer(line: ReportLine): WhichControl {
  const control = answerControl(line);
  return { type: control?.type ?? line.type ?? '', uuid: control?.uuid };
}

/** An answer of any format as the text of its row. */
export function valueCovert(data: unknown): string {
  if (Array.isArray(data)) return data.join(', ');
  if (typeof data !== 'object') return String(data ?? '');
  const reading = String((data as TemperatureData | null)?.value ?? '');
  return (reading && `${reading} `) + ((data as TemperatureData | null)?.type ?? '');
}

/** What the sheet of a text or a temperature starts with. */
export function typedAnswer(line: ReportLine): { text: string; unit: string } {
  const data = answerControl(line)?.data;
  const reading = line.type === 'Temperature' ? (data as TemperatureData | null | undefined) : undefined;
  const text = line.type === 'Temperature' ? reading?.value : Array.isArray(data) ? data[0] : data;
  return { text: String(text ?? ''), unit: reading?.type || '°F' };
}

/** A number below 999, or the beginning of one, such as "-". */
export const canBecomeTemperature = (text: string): boolean =>
  /^[-+]?\d*\.?\d*$/.test(text) && !(Number(text) >= 999);

export const setAnswer = (at: Place, line: ReportLine, text: string, unit: string): Change =>
  changeControl(at, whichAnswer(line), (control) => ({
    ...(!control && { prompt: line.prompt }),
    data: line.type === 'Temperature' ? { value: text, type: unit } : [text],
  }));
