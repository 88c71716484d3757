import { type Ref, useImperativeHandle, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, type ScrollViewProps } from 'react-native';
import { RevealInForm, useFieldInView } from './useFieldInView';

interface FormScrollProps extends ScrollViewProps {
  ref?: Ref<ScrollViewInstance>;
}

/**
 * The scrolling part of a form. When the keyboard makes it lower, the field that has the focus stays in view. A list
 * with fields takes it as its `renderScrollComponent`.
 */
export function FormScroll({ ref, ...props }: FormScrollProps) {
  const scroll = useRef<ScrollViewInstance>(null);
  useImperativeHandle(ref, () => scroll.current!);
  const [scrolling, reveal] = useFieldInView(scroll, props);
  return (
    <RevealInForm value={reveal}>
      <ScrollView keyboardShouldPersistTaps="handled" {...props} {...scrolling} ref={scroll} />
    </RevealInForm>
  );
}
