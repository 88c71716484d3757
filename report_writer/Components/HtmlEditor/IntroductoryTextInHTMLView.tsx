import { useEffect, useRef, useState } from 'react';
import { Editor, type TextProps } from './Editor';
import type { EditorPageHandle } from './EditorPage';
import { VARIANTS } from './variants';

interface ViewProps {
  /** The newest stored text. The page follows it, except while a text box is being typed in. */
  text: string;
  fields: NonNullable<TextProps['fields']>;
  /** The page's text before and after one key in a text box. */
  onType(before: string, after: string): void;
  /** The focus has left the text boxes. */
  onTypingEnd(): void;
  /** False while another screen lies on top. A phone's page may keep its focus then. */
  isInFront: boolean;
}

/** The text without a toolbar: only its fields take input. */
export function IntroductoryTextInHTMLView({ text, fields, onType, onTypingEnd, isInFront }: ViewProps) {
  const editor = useRef<EditorPageHandle>(null);
  const shown = useRef(text);
  const [isInTextBox, setInTextBox] = useState(false);
  const isTyping = isInTextBox && isInFront;

  useEffect(() => {
    if (isTyping || text === shown.current) return;
    shown.current = text;
    editor.current?.load(text);
  }, [text, isTyping]);

  return (
    <Editor
      ref={editor}
      name="Introductory text"
      variant={VARIANTS.view}
      isReadOnly
      initData={text}
      fields={fields}
      onChange={(typed) => {
        onType(shown.current, typed);
        shown.current = typed;
      }}
      onTextBoxFocus={(isInside) => {
        if (!isInside) onTypingEnd();
        setInTextBox(isInside);
      }}
      pageStyle={{ flex: 1 }}
    />
  );
}
