import { type Ref, useImperativeHandle, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, type ScrollViewProps } from 'react-native';
import { focusedField } from './focusedField';

const MARGIN = 16;

interface FormScrollProps extends Omit<ScrollViewProps, 'onScroll' | 'onLayout'> {
  ref?: Ref<ScrollViewInstance>;
}

/** The scrolling part of a form. When the keyboard makes it lower, the field that has the focus stays in view. */
export function FormScroll({ ref, ...props }: FormScrollProps) {
  const scroll = useRef<ScrollViewInstance>(null);
  useImperativeHandle(ref, () => scroll.current!);
  const offset = useRef(0);

  const reveal = (room: number) => {
    const content = scroll.current?.getInnerViewRef();
    if (!content) return;
    focusedField(content)?.measureLayout(
      content,
      (_x, top, _width, height) => {
        // A field that is taller than the room shows its start.
        const least = Math.min(top, top + height + MARGIN - room);
        if (least > offset.current) scroll.current?.scrollTo({ y: least });
      },
      // The focused field is on another page.
      () => {},
    );
  };
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...props}
      ref={scroll}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
      onLayout={({ nativeEvent }) => reveal(nativeEvent.layout.height)}
    />
  );
}
