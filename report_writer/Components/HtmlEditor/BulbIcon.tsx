/*
 * Draws the button that opens the comment helper and holds whether the helper is open. Offline, a
 * press gives a short notice instead of opening it, and the colours turn grey. The helper is
 * mounted only while open, so each opening starts from the current title with no earlier comment.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { useIsOnline } from '../../store/hooks';
import { IconButton } from '../buttons/IconButton';
import { AIComment, type AICommentProps } from './AIComment';
import { UNAVAILABLE } from './useGeneratedComment';

/** Opens the comment helper, which needs a connection. */
export function BulbIcon({ onSelectComment, ...rest }: Omit<AICommentProps, 'closeAI'>) {
  // Checked at the press as well as for the colours. Losing the connection later does not close a
  // helper that is already open.
  const isOnline = useIsOnline();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <IconButton
        icon="MaterialCommunityIcons/lightbulb-on-outline"
        label="AI Comment Helper"
        size={20}
        color={isOnline ? Theme.purple : Theme.grey_2}
        hitSlop={7}
        onPress={() => (isOnline ? setOpen(true) : notices.toast(UNAVAILABLE, 'short'))}
        style={[styles.bulb, { backgroundColor: isOnline ? Theme.lavender : Theme.BUTTON_BACKGROUND_FAINT }]}
      />
      {isOpen && (
        <AIComment
          {...rest}
          closeAI={() => setOpen(false)}
          onSelectComment={(generated) => {
            // The helper does not close itself on a choice, so it is closed here before the
            // comment is passed on.
            setOpen(false);
            onSelectComment(generated);
          }}
        />
      )}
    </>
  );
}

/**
 * The button is only 30 high; `hitSlop` above widens the area that takes the press by 7 on each
 * side.
 */
const styles = StyleSheet.create({ bulb: { width: 38, height: 30, marginLeft: 4, borderRadius: 3 } });
