// What the app and the editor's page tell each other, as JSON.

export type Action = 'bold' | 'italic' | 'underline' | 'bullets' | 'numbers' | 'undo' | 'redo' | 'heading';

export interface PageSetup {
  /** What screen readers call the text. */
  name: string;
  /** Only the fields take input. */
  isReadOnly: boolean;
  /** Otherwise placeholders are plain text. */
  hasFields: boolean;
  /** What a dropdown without a selection shows. */
  noSelection: string;
}

/** Edits that the controls around the page ask for. */
export type Order =
  | { type: 'action'; action: Action }
  | { type: 'size' | 'color'; value: string }
  | { type: 'insert'; kind: 'dropdown' | 'textbox'; id: string }
  | { type: 'replace'; plainText: string }
  | { type: 'focus' };

export type ToPage =
  | Order
  | { type: 'load'; text: string; setup: PageSetup }
  | { type: 'selections'; byId: [id: string, value: string][] };

export type FromPage =
  | { type: 'ready' | 'loaded' | 'focus' | 'escape' }
  | { type: 'change'; text: string }
  | { type: 'active'; actions: Action[] }
  | { type: 'openDropdown'; id: string }
  | { type: 'typeInDropdown'; id: string; value: string }
  | { type: 'inTextBox'; isInside: boolean };
