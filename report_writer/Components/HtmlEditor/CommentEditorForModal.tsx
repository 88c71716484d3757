/*
 * Wraps the rich-text editor as a labelled, framed form field and connects it to the comment
 * helper. A chosen comment travels from the helper through the bulb to the editor's handle as an
 * order, while its title goes to the caller. The bulb appears only if the report enables the
 * helper and the caller passes `helper`.
 */
import { type ComponentRef, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useReveal } from '@/components/inputs/useFieldInView';
import { Fonts, Theme } from '../../Assets/theme';
import type { Place } from '../../document/find';
import { useDocument } from '../../store/hooks';
import { TitleSingle } from '../text/titles';
import { BulbIcon } from './BulbIcon';
import { Editor, type TextProps } from './Editor';
import type { EditorPageHandle } from './EditorPage';
import { VARIANTS } from './variants';

interface CommentEditorForModalProps extends TextProps {
  /**
   * Used three times: as the visible heading, as the label of the group and as the editor's own
   * name.
   */
  headerTitle: string;
  /** Frame and heading in red. */
  hasError?: boolean;
  /** Offers generated comments for the line `at`, where the company has them. */
  helper?: { at: Place; title: string; onTitle(title: string): void };
}

/** The editor as one field of a form, without margins. With `fields` it also shows the bar that inserts new ones. */
export function CommentEditorForModal({
  headerTitle,
  hasError,
  helper,
  ...rest
}: CommentEditorForModalProps) {
  const editor = useRef<EditorPageHandle>(null);
  // The whole group, heading included, is what gets revealed on focus, not just the editor's page.
  const group = useRef<ComponentRef<typeof View>>(null);
  const reveal = useReveal();
  // Only the number 1 enables it; a missing value or any other one leaves the bulb out.
  const hasHelper = useDocument((report) => report.is_comment_helper_enable === 1);
  return (
    <View ref={group} role="group" aria-label={headerTitle}>
      <TitleSingle
        name={headerTitle}
        customStyle={styles.heading}
        textCustomStyle={[styles.title, hasError && { color: Theme.ERROR_RED }]}
      />
      <View style={[styles.frame, hasError && { borderColor: Theme.ERROR_RED }]}>
        <Editor
          {...rest}
          ref={editor}
          onEditorFocus={() => {
            // This handler replaces the one spread in from `rest`, so the caller's own has to be
            // called here or it would be lost.
            reveal(group.current);
            rest.onEditorFocus?.();
          }}
          name={headerTitle}
          variant={VARIANTS.form}
          insertsFields={Boolean(rest.fields)}
          pageStyle={styles.page}
          bulb={
            hasHelper &&
            helper && (
              <BulbIcon
                at={helper.at}
                commentTitle={helper.title}
                onSelectComment={({ comment, title }) => {
                  // Replaces the text instead of adding to it. If the page does not have its text
                  // yet, the order is queued and sent once it does.
                  editor.current?.order({ type: 'replace', plainText: comment });
                  helper.onTitle(title);
                }}
              />
            )
          }
        />
      </View>
    </View>
  );
}

/**
 * The page has a fixed height of 150, since a form gives it no remaining room to fill.
 */
const styles = StyleSheet.create({
  heading: { marginHorizontal: 0, marginTop: 0, marginBottom: 6 },
  title: {
    fontFamily: Fonts.Regular,
    fontSize: 14,
    letterSpacing: 0,
    textTransform: 'capitalize',
    color: Theme.DARK_GREY,
  },
  frame: { overflow: 'hidden', borderWidth: 1, borderRadius: 3, borderColor: Theme.GREY },
  page: { height: 150 },
});
