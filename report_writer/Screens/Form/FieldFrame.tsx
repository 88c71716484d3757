/*
 * Puts a label above a bordered box and draws the given field inside it. It holds no state: the
 * caller says when the field is focused, and the form context supplies the category type that sets
 * the look. Reduced categories get upper-case labels, Default ones a box of 60% width.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { CategoryTypes } from '../../document/categories/listing';
import { useForm } from './formContext';

interface FieldFrameProps {
  label?: string;
  /**
   * Only draws the outline and moves no focus. The date field sets it while its picker is open,
   * the text field between focus and blur.
   */
  isFocused: boolean;
  children: ReactNode;
}

/** The label and the box of a text or date field. The field itself carries the label as its name. */
export function FieldFrame({ label, isFocused, children }: FieldFrameProps) {
  // Ties the frame to the form context, so it has to be drawn inside a form.
  const { category_type } = useForm();
  return (
    <View style={styles.field}>
      {label ? (
        <PlainText
          aria-hidden
          style={[styles.label, category_type === CategoryTypes.Reduced && styles.upper]}
        >
          {label}
        </PlainText>
      ) : null}
      <View
        style={[
          styles.box,
          category_type === CategoryTypes.Default && styles.narrow,
          isFocused && styles.focused,
        ]}
      >
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { paddingVertical: 8, gap: 6 },
  label: { fontFamily: Fonts.SemiBold, fontSize: 13, color: Theme.MODERATE_BLACK },
  upper: { textTransform: 'uppercase' },
  box: {
    minHeight: 40,
    flexDirection: 'row',
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.GREY,
    backgroundColor: Theme.White,
  },
  narrow: { width: '60%' },
  focused: { borderColor: Theme.SECONDARY_BLUE, boxShadow: `0 0 0 1px ${Theme.SECONDARY_BLUE}` },
});
