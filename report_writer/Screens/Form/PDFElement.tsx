/*
 * Draws a form's element tree by recursion: each element gets the widget for its type, followed by
 * its children one level deeper. The type picks the widget from a map, and together with the
 * stored value it decides whether the children are drawn here. Every call passes its depth and
 * order down, while the template and category type come from the form context.
 */
import { type ComponentType, memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CategoryTypes } from '../../document/categories/listing';
import { childrenOf, ElementTypes, orderOf } from '../../document/forms/elements';
import { elementValue } from '../../document/forms/values';
import { useDocument } from '../../store/hooks';
import { ExpandingBox, PDFCheckbox, PDFRadio } from './choices';
import { useForm, type WidgetProps } from './formContext';
import { PDFDateInput } from './PDFDateInput';
import { PDFInputBox } from './PDFInputBox';
import { PDFTable } from './PDFTable';
import { PDFMedia, PDFSignature } from './pictures';
import { GroupLabel, HtmlInformation, PlainInformation, Rule } from './texts';

/**
 * A new element type needs an entry here to draw anything of its own. Several types may share a
 * widget, which then tells them apart by `element.type`.
 */
const WIDGETS = new Map<string | number, ComponentType<WidgetProps>>([
  [ElementTypes.InputText, PDFInputBox],
  [ElementTypes.InputMultiline, PDFInputBox],
  [ElementTypes.InputNumber, PDFInputBox],
  [ElementTypes.InputYear, PDFInputBox],
  [ElementTypes.InputDate, PDFDateInput],
  [ElementTypes.InformationTextPlain, PlainInformation],
  [ElementTypes.InformationTextHtml, HtmlInformation],
  [ElementTypes.SignatureAny, PDFSignature],
  [ElementTypes.SignatureInspector, PDFSignature],
  [ElementTypes.LayoutTable, PDFTable],
  [ElementTypes.LayoutGroup, GroupLabel],
  [ElementTypes.LayoutExpandingCheckBox, ExpandingBox],
  [ElementTypes.Divider, Rule],
  [ElementTypes.Radio, PDFRadio],
  [ElementTypes.CheckBox, PDFCheckbox],
  [ElementTypes.MediaUploader, PDFMedia],
]);

/** An element's widget and, below it, its children. One of an unknown type has only children. */
export const PDFElement: ComponentType<WidgetProps> = memo(function Element(props: WidgetProps) {
  const { element, depthLevel, orderArray } = props;
  const { at, category_type } = useForm();
  // An expanding checkbox shows its children only while its stored value is truthy; reading it
  // inside the selector lets a tick redraw this element. Tables and radios get no children here,
  // since their widgets receive the whole element and drawing them again would double them.
  const showsChildren = useDocument((report) =>
    element.type === ElementTypes.LayoutExpandingCheckBox
      ? Boolean(elementValue(report, at.template, element))
      : element.type !== ElementTypes.LayoutTable && element.type !== ElementTypes.Radio,
  );
  // Undefined for a type that isn't in the map; the element is then skipped but its children still
  // appear.
  const Widget = WIDGETS.get(element.type);
  return (
    <View style={depthLevel > 0 && category_type === CategoryTypes.Default && styles.indented}>
      {Widget && <Widget {...props} />}
      {showsChildren &&
        childrenOf(element).map((child, index) => (
          <PDFElement
            key={child.uuid ?? index}
            element={child}
            depthLevel={depthLevel + 1}
            orderArray={orderOf(child, orderArray)}
          />
        ))}
    </View>
  );
});

/**
 * The views are nested, so the margins add up: in a Default category an element at depth 0 has
 * none, one at depth 1 is moved by 20 and one at depth 2 by 40.
 */
const styles = StyleSheet.create({ indented: { marginLeft: 20 } });
