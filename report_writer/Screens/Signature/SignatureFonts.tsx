/*
 * Shows a name as a selectable tile in one script font and can turn it into an image. The font
 * size follows from the length of the name, and a scale computed from two measured widths then
 * fits the text to the tile. That scale is for display: capture is given the unscaled font size.
 */
import { type ComponentRef, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { signatureImage } from '@/platform/signatureImage';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import type { SignatureSource } from './useSigning';

/**
 * The order gives the tiles their spoken labels, "Style 1" onwards, so reordering the fonts
 * renames them.
 */
export const SIGNATURE_FONTS = [
  Fonts.SignFont0,
  Fonts.SignFont1,
  Fonts.SignFont2,
  Fonts.SignFont4,
  Fonts.SignFont5,
];

/**
 * Must run from longest to shortest, because the first entry that the name reaches wins.
 */
const SIZES: [fromLength: number, size: number][] = [
  [18, 30],
  [16, 38],
  [14, 42],
  [12, 48],
  [10, 54],
  [6, 72],
];

/**
 * "Ann Lee" has 7 characters, misses 10 and reaches 6, which gives 72. Names under 6 characters
 * get 76.
 */
export const fontSizeOf = (name: string): number => SIZES.find(([from]) => name.length >= from)?.[1] ?? 76;

interface SignatureFontsProps {
  name: string;
  fontFamily: string;
  /** What screen readers call this way of writing it. */
  label: string;
  isSelected: boolean;
  onSelect: () => void;
  ref?: Ref<SignatureSource>;
}

/** A name in one script font. It is laid out whole and then shrunk, where it is wider than the tile. */
export function SignatureFonts({ name, fontFamily, label, isSelected, onSelect, ref }: SignatureFontsProps) {
  const fontSize = fontSizeOf(name);
  const [room, setRoom] = useState(0);
  const [width, setWidth] = useState(0);
  const view = useRef<ComponentRef<typeof View>>(null);
  // Has no dependency list, so the handle is renewed on each render and captures the current name
  // and size.
  useImperativeHandle(ref, () => ({
    capture: () => signatureImage.name({ view, text: name, fontFamily, fontSize }),
  }));
  // A tile 300 wide and a name 600 wide give 0.5. The scale is 1 until both are measured, and
  // short names are never enlarged. A transform leaves layout widths alone, so shrinking does not
  // feed back into the measurement.
  const scale = room > 0 && width > room ? room / width : 1;
  // Phones clip the flourishes at the text's edge.
  const margin = { paddingHorizontal: fontSize / 2, paddingVertical: fontSize / 4 };
  return (
    <Touchable
      role="radio"
      aria-label={label}
      aria-checked={isSelected}
      onPress={onSelect}
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
      style={[styles.tile, isSelected && styles.selected]}
    >
      <View style={[styles.unbounded, { transform: [{ scale }] }]}>
        <View
          ref={view}
          collapsable={false}
          onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        >
          <PlainText selectable={false} style={[styles.name, margin, { fontFamily, fontSize }]}>
            {name}
          </PlainText>
        </View>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: '90%',
    height: 200,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.TextInputOutline_GREY,
  },
  selected: { borderWidth: 2, borderColor: Theme.SECONDARY_BLUE },
  unbounded: { width: 2000, alignItems: 'center' },
  name: { color: 'black' },
});
