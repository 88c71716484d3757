import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { CommentEditorForModal } from '../../Components/HtmlEditor/CommentEditorForModal';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { useSwipe } from '../../Components/page/useSwipe';
import { findComment } from '../../document/find';
import { ownTitle, setCommentDetails } from '../../document/lines/answers';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { EditorFrame } from './EditorFrame';

// The editor's toolbar scrolls sideways, which must not count as the swipe back.
const stop = (event: { stopPropagation(): void }) => event.stopPropagation();
const noSwipe = { onTouchEnd: stop, ...(Platform.OS === 'web' && { onMouseUp: stop }) };

/** The title and the text of a comment of a standard template. */
export function CommentDetails() {
  const { at } = useParams<'CommentDetails'>();
  const navigation = useReportNavigation();
  const comment = useDocument((report) => findComment(report, at));
  // Each is missing until it is changed.
  const [title, setTitle] = useState<string>();
  const [html, setHtml] = useState<string>();
  const hasInput = (title ?? html) !== undefined;
  const { save, isSaving } = useSaveAndLeave('CommentDetails, getFinalContent', hasInput);
  const shownTitle = title ?? ownTitle(comment);

  const swipe = useSwipe(undefined, () => navigation.goBack(), 6);

  return (
    <EditorFrame
      title="Comments"
      button={{
        loading: isSaving,
        onPress: () => save(hasInput ? setCommentDetails(at, { title, html }) : undefined),
      }}
    >
      <View {...swipe} style={styles.page}>
        <TextInputWithLabel label="Title" value={shownTitle} onChange={setTitle} autoFocus={false} />
        <View {...noSwipe}>
          <CommentEditorForModal
            headerTitle="Text"
            initData={comment?.recommendation}
            onChange={setHtml}
            iniFocus={false}
            helper={{ at, title: shownTitle, onTitle: setTitle }}
          />
        </View>
      </View>
    </EditorFrame>
  );
}

// Reaches over the frame's padding, so that a swipe can start at the edge.
const styles = StyleSheet.create({ page: { flexGrow: 1, margin: -16, padding: 16 } });
