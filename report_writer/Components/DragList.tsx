import { type ReactNode, useState } from 'react';
import {
  AccessibilityInfo,
  type KeyDownEvent,
  Platform,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { type AnimatedRef, useAnimatedRef } from 'react-native-reanimated';
import Sortable from 'react-native-sortables';
import { Icon } from '@/components/icons/Icon';
import { useFieldInView } from '@/components/inputs/useFieldInView';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../Assets/theme';

interface DragListProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** For the handle's name, "Move <name>". */
  nameOf: (item: Item) => string;
  /** Draw `handle` somewhere in the row. */
  renderItem: (item: Item, handle: ReactNode) => ReactNode;
  /** All keys in their new order; only when something has moved. */
  onReorder: (keys: string[]) => void;
  columns?: number;
  /** Between rows and between columns. */
  gap?: number;
  /** Of the `Animated.ScrollView` around the list, which then scrolls while a row is held at its edge. */
  scrollRef?: AnimatedRef<Animated.ScrollView>;
}

const isWeb = Platform.OS === 'web';

/** How long a row takes to glide to its new place. */
const GLIDE_MS = 320;

/** Keeps a handle that the arrow keys move focused and in view. */
function follow(handle: HTMLElement) {
  // The browser takes the focus from an element that changes its place in the document.
  requestAnimationFrame(() => handle.focus({ preventScroll: true }));
  setTimeout(() => {
    if (document.activeElement === handle) handle.scrollIntoView?.({ block: 'nearest' });
  }, GLIDE_MS);
}

/** A list or grid whose rows are moved by their handles: dragged, by arrow keys or by a screen reader. */
export function DragList<Item>({
  items,
  keyOf,
  nameOf,
  renderItem,
  onReorder,
  columns = 1,
  gap = 0,
  scrollRef,
}: DragListProps<Item>) {
  const [announcement, setAnnouncement] = useState('');
  const keys = items.map(keyOf);

  const report = (newKeys: string[], moved: string) => {
    const item = items[keys.indexOf(moved)];
    if (item === undefined) return;
    const text = `${nameOf(item)} moved to position ${newKeys.indexOf(moved) + 1} of ${newKeys.length}`;
    if (isWeb) setAnnouncement(text);
    else AccessibilityInfo.announceForAccessibility(text);
    onReorder(newKeys);
  };

  const step = (key: string, places: number, handle?: HTMLElement) => {
    const to = keys.indexOf(key) + places;
    if (to < 0 || to >= keys.length) return;
    const newKeys = keys.filter((other) => other !== key);
    newKeys.splice(to, 0, key);
    report(newKeys, key);
    if (handle) follow(handle);
  };

  return (
    <GestureHandlerRootView style={styles.root}>
      <Sortable.Grid
        data={items as Item[]}
        keyExtractor={keyOf}
        columns={columns}
        rowGap={gap}
        columnGap={gap}
        customHandle
        // With a delay, a mouse that moves at once drags nothing.
        dragActivationDelay={0}
        // Even so the drag begins a frame late, and by default 5 px of movement before that cancel it.
        dragActivationFailOffset={Number.POSITIVE_INFINITY}
        activeItemScale={1.02}
        inactiveItemOpacity={0.8}
        overDrag={columns === 1 ? 'vertical' : 'both'}
        itemEntering={null}
        itemExiting={null}
        scrollableRef={scrollRef}
        onDragEnd={({ key, fromIndex, toIndex, data }) => {
          if (fromIndex !== toIndex) report(data.map(keyOf), key);
        }}
        renderItem={({ item }) =>
          renderItem(
            item,
            <Handle
              name={nameOf(item)}
              columns={columns}
              onStep={(places, handle) => step(keyOf(item), places, handle)}
            />,
          )
        }
      />
      <PlainText aria-live="assertive" style={styles.unseen}>
        {announcement}
      </PlainText>
    </GestureHandlerRootView>
  );
}

interface ScrollingDragListProps<Item> extends Omit<DragListProps<Item>, 'scrollRef'> {
  /** These two scroll with the rows. */
  header?: ReactNode;
  footer?: ReactNode;
  contentStyle?: ViewStyle;
  /** Scrolls to the end whenever the list's height changes: for a row that was just added. */
  showsEnd?: boolean;
}

/** A `DragList` in a scroll view of its own: the body of a page, or of a `CustomModalSmall`. */
export function ScrollingDragList<Item>({
  header,
  footer,
  contentStyle,
  showsEnd,
  ...list
}: ScrollingDragListProps<Item>) {
  const scrollRef = useAnimatedRef<Animated.ScrollView>();
  // A held row follows the scrolling by the same events, so none may be left out.
  const [scrolling] = useFieldInView(scrollRef, { scrollEventThrottle: 1 });
  return (
    <Animated.ScrollView
      {...scrolling}
      ref={scrollRef}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={contentStyle}
      onContentSizeChange={() => showsEnd && scrollRef.current?.scrollToEnd()}
    >
      {header}
      <DragList {...list} scrollRef={scrollRef} />
      {footer}
    </Animated.ScrollView>
  );
}

interface HandleProps {
  name: string;
  columns: number;
  onStep: (places: number, handle?: HTMLElement) => void;
}

const ACTIONS = [
  { name: 'moveUp', label: 'Move up' },
  { name: 'moveDown', label: 'Move down' },
];

function Handle({ name, columns, onStep }: HandleProps) {
  const steer = (event: KeyDownEvent) => {
    const steps: Record<string, number> = {
      ArrowUp: -columns,
      ArrowDown: columns,
      ArrowLeft: -1,
      ArrowRight: 1,
    };
    const places = steps[event.nativeEvent.key];
    if (!places) return;
    event.preventDefault();
    onStep(places, event.currentTarget as unknown as HTMLElement);
  };
  return (
    <Sortable.Handle>
      <View
        accessible
        role="button"
        aria-label={`Move ${name}`}
        {...(isWeb
          ? { tabIndex: 0, onKeyDown: steer }
          : {
              accessibilityActions: ACTIONS,
              onAccessibilityAction: ({ nativeEvent }) =>
                onStep(nativeEvent.actionName === 'moveUp' ? -1 : 1),
            })}
        style={[styles.handle, grabbed]}
      >
        <Icon name="MaterialIcons/drag-indicator" color={Theme.GREY} />
      </View>
    </Sortable.Handle>
  );
}

// Without `touchAction` a quick finger scrolls the page.
const grabbed = (isWeb ? { touchAction: 'none', cursor: 'grab' } : {}) as ViewStyle;

const styles = StyleSheet.create({
  // In place of the root view's own `flex: 1`, which has no height inside a scroll view.
  root: { flexGrow: 0 },
  handle: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', opacity: 0 },
});
