import type { EditorProps } from '../editors/bridge/types';
import type { ChosenStyles } from '../editors/drawing/toolStyles';

/** What the editor keeps from one opening to the next. */
export interface Remembered {
  controls: ChosenStyles;
  /** An unknown one opens the arrow. */
  tool: string;
}

/** The result has the size of the crop. It is a PNG when the file is one, else a JPEG. */
export interface ImageEditorProps extends EditorProps {
  /** Read at the opening only. */
  remembered: Remembered;
  /** Whenever the user has chosen a tool or a style. */
  onRemember(remembered: Remembered): void;
}
