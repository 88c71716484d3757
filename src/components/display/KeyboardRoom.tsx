import { type ComponentRef, createContext, type ReactNode, use, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { InsetsTaken } from './InsetsTaken';

/** True inside a `KeyboardRoom`: one in another must not leave room for the keyboard a second time. */
const HasRoom = createContext(false);

interface KeyboardRoomProps {
  /** False for a page behind another, which need not move. */
  isInFront?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Fills its place, less what the keyboard covers of it: the last field and the buttons below stay in reach. */
export function KeyboardRoom({ isInFront = true, style, children }: KeyboardRoomProps) {
  const isInRoom = use(HasRoom);
  const keyboardHeight = useKeyboardHeight();
  const { height } = useWindowDimensions();
  const room = useRef<ComponentRef<typeof View>>(null);
  /** The distance to the window's lower edge: the height of the tabs, or 0. */
  const [below, setBelow] = useState(0);
  const covered = isInFront && !isInRoom ? Math.max(0, keyboardHeight - below) : 0;
  return (
    <View
      ref={room}
      collapsable={false}
      onLayout={() =>
        room.current?.measureInWindow((_x, top, _width, own) => setBelow(Math.max(0, height - top - own)))
      }
      style={[styles.fill, style, { paddingBottom: covered }]}
    >
      <HasRoom value>
        <InsetsTaken edges={covered > 0 ? ['bottom'] : []}>
          <View style={styles.fill}>{children}</View>
        </InsetsTaken>
      </HasRoom>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
