/*
 * Lays out an editor as a scrolling page with a title, an optional description and an optional
 * footer button. It keeps no state: the caller owns the input and the saving, and gets the press
 * back through the button's callback.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { Page } from '../../Components/page/Page';

interface EditorFrameProps {
  title: string;
  /**
   * An empty string counts as absent, so it leaves no blank gap above the children.
   */
  description?: string;
  /** The button that stays in view. */
  button?: { name?: string; onPress: () => void; loading?: boolean };
  children: ReactNode;
}

/** The frame of a line's editors. */
export const EditorFrame = ({ title, description, button, children }: EditorFrameProps) => (
  <Page
    title={title}
    scroll
    bodyStyle={styles.body}
    footer={
      button && (
        <PlainColorButton
          name={button.name ?? 'SAVE'}
          loading={button.loading}
          onItemClick={button.onPress}
        />
      )
    }
  >
    {description ? <PlainText style={styles.description}>{description}</PlainText> : null}
    {children}
  </Page>
);

const styles = StyleSheet.create({
  body: { padding: 16 },
  description: { marginBottom: 16, fontSize: 16, color: Theme.PRIMARY_GREY },
});
