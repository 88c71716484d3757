import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { loadable } from '@/components/display/loadable';
import { styleProp, type TextType } from '@/components/inputs/typedText';
import { isHTML } from '@/foundation/format/checks';
import { PlainText, type PlainTextProps } from './PlainText';

const HtmlText = loadable(() => import('./HtmlText'), 'HtmlText', { isQuiet: true });

interface QavTextProps extends Omit<PlainTextProps, 'style' | 'children' | 'numberOfLines'> {
  children?: ReactNode;
  type?: TextType;
  style?: StyleProp<TextStyle>;
  /** 0 is no limit. */
  numberOflines?: number;
  /** Draws a text with HTML tags as HTML. */
  checkHTML?: boolean;
}

/** The one component with which screens draw text. */
export function QavText({
  children,
  type,
  style,
  numberOflines,
  ellipsizeMode,
  checkHTML,
  selectable = true,
  ...rest
}: QavTextProps) {
  if (checkHTML && children) {
    const text = Array.isArray(children) ? children.join('') : String(children);
    if (isHTML(text)) return <HtmlText html={text} />;
  }
  return (
    <PlainText
      {...rest}
      selectable={selectable}
      style={[type && styleProp[type], style]}
      {...(ellipsizeMode && { ellipsizeMode })}
      {...(numberOflines && { numberOfLines: numberOflines })}
    >
      {children}
    </PlainText>
  );
}
