/*
 * Shows a colour in a small box and, on a tap, opens a sheet to choose another one by panel, hue
 * slider or named swatch. The sheet keeps its own draft: a preset that positions the picker, and a
 * dragged colour that overrides the preset until a swatch is tapped. The hex text, the RGB
 * numbers, the preview and the checked swatch all derive from that one chosen colour. The caller
 * hears of it only through SAVE; closing the sheet drops the draft, since it is unmounted.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Picker, { HueSlider, Panel1 } from 'reanimated-color-picker';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { Touchable } from '../../Components/buttons/Touchable';
import { CustomModal } from '../../Components/modals/CustomModal';

export const FIRST_COLOR = '#000000';

/**
 * The keys are read out as the names of the radio buttons. The values must be upper case, because
 * the check for the chosen swatch compares them with an upper-cased colour.
 */
const SWATCHES = {
  Black: FIRST_COLOR,
  Blue: '#0046F1',
  Green: '#00D304',
  Yellow: '#FFE100',
  Red: '#E10000',
  Pink: '#FF01E1',
  White: '#FFFFFF',
  Brick: '#D53D3D',
  Purple: '#CE00CE',
  Orange: '#F29500',
};

/**
 * Only the start is tested, so '#0046F1FF' passes as well as '#0046F1'. A short form such as
 * '#FFF' fails, as does undefined, which is tested as ''.
 */
const isHex = (color: string | undefined): color is string => /^#[0-9a-f]{6}/i.test(color ?? '');

/**
 * Reads the two digits at positions 1, 3 and 5, after the '#'. For '#F29500' these are F2, 95 and
 * 00, giving [242, 149, 0]. Anything past the sixth digit is ignored.
 */
const hexToRgb = (hex: string) => [1, 3, 5].map((from) => Number.parseInt(hex.slice(from, from + 2), 16));

interface ColorProps {
  color: string | undefined;
  onChange: (color: string) => void;
}

/** A box that shows a colour and opens the colour sheet. */
export function ColorPickerBox({ label, color, onChange }: ColorProps & { label: string }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Touchable aria-label={label} onPress={() => setOpen(true)} style={styles.box}>
        <View style={[styles.circle, { backgroundColor: color }]} />
        <Icon name="MaterialIcons/arrow-drop-down" color={Theme.DARK_GREY} />
      </Touchable>
      {isOpen && <ColorSheet color={color} onChange={onChange} onClose={() => setOpen(false)} />}
    </>
  );
}

function ColorSheet({ color, onChange, onClose }: ColorProps & { onClose: () => void }) {
  // The picker's `value` moves its thumbs, so it must not follow a drag.
  const [preset, setPreset] = useState({ hex: isHex(color) ? color : FIRST_COLOR, turn: 0 });
  // Set from the picker's callback, cut to seven characters and upper-cased: '#d53d3dff' becomes
  // '#D53D3D'. Undefined means that the preset still holds.
  const [dragged, setDragged] = useState<string>();
  const chosen = dragged ?? preset.hex;
  // The panel takes every drag, so something else must be in view to scroll by.
  const isLow = useWindowDimensions().height < 500;
  const [R, G, B] = hexToRgb(chosen);
  // Raises `turn`, which is the picker's key, so the picker is mounted anew with its thumbs on the
  // swatch. The hex alone wouldn't do: after tapping Red, dragging away and tapping Red again,
  // `value` would be unchanged. The dragged colour must be dropped too, or it would go on hiding
  // the swatch.
  const takeSwatch = (hex: string) => {
    setPreset({ hex, turn: preset.turn + 1 });
    setDragged(undefined);
  };
  // Reports a colour only after a drag or a swatch tap. An unset or non-hex colour is shown as
  // black in the sheet, and SAVE on an untouched sheet must not write that black over it.
  const save = () => {
    if (dragged || preset.turn > 0) onChange(chosen);
    onClose();
  };
  return (
    <CustomModal
      isVisible
      title="Color"
      onClose={onClose}
      footer={<PlainColorButton name="SAVE" onItemClick={save} />}
    >
      <GestureHandlerRootView style={styles.content}>
        <Picker
          key={preset.turn}
          value={preset.hex}
          thumbShape="ring"
          thumbSize={24}
          sliderThickness={16}
          onChangeJS={({ hex }) => setDragged(hex.slice(0, 7).toUpperCase())}
          style={styles.picker}
        >
          <Panel1
            accessibilityLabel="Saturation and brightness"
            style={[styles.panel, isLow && styles.lowPanel]}
          />
          <HueSlider accessibilityLabel="Hue" style={styles.slider} />
        </Picker>
        <View style={styles.values}>
          {Object.entries({ HEX: chosen, R, G, B }).map(([name, value]) => (
            <View key={name} style={name === 'HEX' ? styles.wide : styles.narrow}>
              <PlainText style={styles.valueName}>{name}</PlainText>
              <PlainText style={styles.value}>{value}</PlainText>
            </View>
          ))}
          <View style={[styles.preview, { backgroundColor: chosen }]} />
        </View>
        {/* Our own, since the picker's swatches have no names and take no keyboard. */}
        <View role="radiogroup" aria-label="Colors" style={styles.swatches}>
          {Object.entries(SWATCHES).map(([name, hex]) => {
            // A stored colour may be in lower case: '#ffe100' has to match Yellow's '#FFE100'.
            const isChosen = hex === chosen.toUpperCase();
            return (
              <Touchable
                key={name}
                role="radio"
                aria-label={name}
                aria-checked={isChosen}
                onPress={() => takeSwatch(hex)}
                style={styles.swatchArea}
              >
                <View style={[styles.swatch, { backgroundColor: hex }, isChosen && styles.chosen]} />
              </Touchable>
            );
          })}
        </View>
      </GestureHandlerRootView>
    </CustomModal>
  );
}

/**
 * Spread first in the styles below, so that their own `borderColor` or `borderRadius` can override
 * it.
 */
const bordered = { borderWidth: 1, borderRadius: 3, borderColor: Theme.LIGHT_GREY };

const styles = StyleSheet.create({
  box: {
    ...bordered,
    width: 68,
    height: 46,
    paddingLeft: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    borderColor: Theme.GREY,
  },
  circle: { ...bordered, width: 22, height: 22, borderRadius: 11 },
  content: { flexGrow: 0, paddingHorizontal: 16, paddingTop: 12, gap: 18 },
  picker: { gap: 20 },
  panel: { height: 180, borderRadius: 8 },
  lowPanel: { height: 80 },
  slider: { borderRadius: 8 },
  values: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  wide: { flex: 2 },
  narrow: { flex: 1 },
  valueName: { marginBottom: 4, fontFamily: Fonts.SemiBold, fontSize: 12, color: Theme.PRIMARY_GREY },
  value: { ...bordered, height: 40, lineHeight: 38, fontSize: 15, textAlign: 'center', color: Theme.BLACK },
  preview: { ...bordered, width: 40, height: 40 },
  swatches: { flexDirection: 'row', flexWrap: 'wrap' },
  swatchArea: { width: '20%', height: 48, alignItems: 'center', justifyContent: 'center' },
  swatch: { ...bordered, width: 32, height: 32, borderRadius: 16 },
  chosen: { boxShadow: `0 0 0 2px ${Theme.White}, 0 0 0 4px ${Theme.SECONDARY_BLUE}` },
});
