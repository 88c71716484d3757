import { Editor, type TextProps } from './Editor';
import { VARIANTS } from './variants';

interface CommentEditorProps extends TextProps {
  /** What screen readers call the text. */
  name: string;
  /** Offers "Add dropdown" and "Text input". */
  is_narrative_template?: boolean;
}

/** The editor as the body of a page: it fills the room above the keyboard. */
export const CommentEditor = ({ is_narrative_template, ...rest }: CommentEditorProps) => (
  <Editor {...rest} variant={VARIANTS.screen} insertsFields={is_narrative_template} pageStyle={{ flex: 1 }} />
);
