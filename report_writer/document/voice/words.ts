const APOSTROPHES = /['’]/g;
const SIGNS = /[&/\\#,+()$~%":*?<>{}]/;
const ONE_LETTER = /^\p{L}$/u;
const WORD_CHARACTER = /[\p{L}\p{N}_]/u;

/** Names and what was heard are compared in this form. */
export const FormateText = (text: string): string => text.replace(APOSTROPHES, '').toUpperCase();

/** A single letter that a sign cuts off is no word: else "take a picture" would open "A/C". */
function wordsOf(name: unknown): string[] {
  if (typeof name !== 'string') return [];
  const words = FormateText(name).split(/\s+/).filter(Boolean);
  if (!SIGNS.test(name)) return words;
  return words.flatMap((word) =>
    SIGNS.test(word) ? word.split(SIGNS).filter((piece) => piece && !ONE_LETTER.test(piece)) : word,
  );
}

const isBoundary = (text: string, index: number) =>
  WORD_CHARACTER.test(text.charAt(index - 1)) !== WORD_CHARACTER.test(text.charAt(index));

function hasWholeWord(text: string, word: string): boolean {
  for (let index = text.indexOf(word); index >= 0; index = text.indexOf(word, index + 1))
    if (isBoundary(text, index) && isBoundary(text, index + word.length)) return true;
  return false;
}

// `text` has been through `FormateText`.

/** One word of the name stands in the text by itself. */
export const namesAWord = (text: string, name: unknown): boolean =>
  wordsOf(name).some((word) => hasWholeWord(text, word));

/** Every word of the name is in the text, also inside a longer word. */
export function containsAllWords(text: string, name: unknown): boolean {
  const words = wordsOf(name);
  return words.length > 0 && words.every((word) => text.includes(word));
}

/** Found inside longer words too, so "CAM" covers "open camera" and "PIC" covers "take a picture". */
const COMMANDS = {
  camera: ['IMAGE', 'PHOTO', 'CLICK', 'SHOOT', 'CAPTURE', 'VIDEO', 'RECORD', 'CAM', 'PIC'],
  // Recognisers often hear "comma".
  comment: ['COMMENT', 'COMMA'],
  new: ['NEW', 'ADD', 'CREATE'],
  introduction: ['INTRODUCTORY'],
};

export const hasCommand = (text: string, command: keyof typeof COMMANDS): boolean =>
  COMMANDS[command].some((word) => text.includes(word));
