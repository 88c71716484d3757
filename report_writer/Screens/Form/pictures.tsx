/*
 * Draws the elements that are answered with pictures: a strip of media and a signature tile. Both
 * describe their element as a target, which tells the strip or the signature screens what the
 * picture belongs to. The tile itself stores nothing: it shows the signature found in the document
 * and opens another screen to add or clear one.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { asSignature } from '../../document/forms/signatures';
import type { FormTarget } from '../../document/media/targets';
import { useReportNavigation } from '../../navigation/hooks';
import { SignaturePicture } from '../Signature/SignaturePicture';
import { useForm, useValue, type WidgetProps } from './formContext';

/**
 * Carries four details of the element instead of the whole spec. A missing `merge_id` becomes an
 * empty text, and the type is turned into text.
 */
function useTarget(type: FormTarget['type'], { element, orderArray }: WidgetProps): FormTarget {
  const { at } = useForm();
  // The strip gets the same object until one of the inputs changes. This relies on `at` being
  // stable, which `PDFLineItem` sees to.
  return useMemo(
    () => ({
      type,
      at,
      element: {
        merge_id: element.merge_id ?? '',
        type: String(element.type),
        label: element.label,
        orderArray,
      },
    }),
    [type, at, element, orderArray],
  );
}

export const PDFMedia = (props: WidgetProps) => (
  <MediaStrip target={useTarget('pdf', props)} style={styles.strip} />
);

export function PDFSignature(props: WidgetProps) {
  const { element } = props;
  const navigation = useReportNavigation();
  const target = useTarget('sign', props);
  // This one result decides the tile's spoken label, its content and the screen that a tap opens,
  // so the three agree.
  const signature = asSignature(useValue(element)[0]);
  // The visible label is hidden from screen readers because the tile speaks it: an unsigned
  // "Owner" reads "Owner: Tap here to sign". An element without a label is called "Signature"
  // there.
  return (
    <View style={styles.signature}>
      <PlainText aria-hidden style={styles.label}>
        {element.label}
      </PlainText>
      <Touchable
        aria-label={`${element.label || 'Signature'}: ${signature ? 'signed' : 'Tap here to sign'}`}
        onPress={() =>
          navigation.navigate(signature ? 'ClearSignatureScreen' : 'PDFSignatureScreen', { target })
        }
        style={styles.tile}
      >
        {signature ? (
          <SignaturePicture signature={signature} />
        ) : (
          <>
            <Icon name="MaterialCommunityIcons/signature-freehand" size={25} color={Theme.SECONDARY_BLUE} />
            <PlainText style={styles.invitation}>Tap here to sign</PlainText>
          </>
        )}
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  // Takes back the strip's own padding.
  strip: { marginHorizontal: -16 },
  signature: { paddingVertical: 8, gap: 6 },
  label: {
    fontFamily: Fonts.SemiBold,
    fontSize: 13,
    textTransform: 'capitalize',
    color: Theme.MODERATE_BLACK,
  },
  tile: {
    width: '65%',
    height: 120,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderRadius: 4,
    borderStyle: 'dashed',
    borderColor: Theme.GREY,
  },
  invitation: { fontSize: 14, color: Theme.DISABLED },
});
