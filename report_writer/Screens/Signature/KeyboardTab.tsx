/*
 * Lets the user type a name and pick one of several script fonts for it. The state lives in
 * `typed`, which the parent owns, so name and font outlast a change of tab. Until the styles are
 * asked for, a button stands in their place; afterwards one tile per font appears, and the chosen
 * tile becomes the source that the parent captures when saving.
 */
import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormScroll } from '@/components/inputs/FormScroll';
import { useSignatureFonts } from '../../Assets/useSignatureFonts';
import { AddButton } from '../../Components/buttons/buttons';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { SIGNATURE_FONTS, SignatureFonts } from './SignatureFonts';
import type { SignatureSource } from './useSigning';
import type { useTypedName } from './useTypedName';

interface KeyboardTabProps {
  typed: ReturnType<typeof useTypedName>;
  /** The stored signature is a typed one. */
  isUpdate: boolean;
  /**
   * Filled by the tile of the chosen font, and empty while no tile is chosen or shown.
   */
  ref: Ref<SignatureSource>;
}

export function KeyboardTab({ typed, isUpdate, ref }: KeyboardTabProps) {
  // Until the fonts are ready the button stays and shows its loading state, so that no name
  // appears in a fallback font.
  const hasFonts = useSignatureFonts();
  return (
    <FormScroll>
      <TextInputWithLabel
        label="Full name"
        placeholder="Firstname Lastname"
        multiline={false}
        maxLength={30}
        value={typed.text}
        onChange={typed.type}
        onSubmitEditing={typed.generate}
        style={styles.field}
      />
      {typed.showsFonts && hasFonts ? (
        <View role="radiogroup" aria-label="Signature style" style={styles.fonts}>
          {SIGNATURE_FONTS.map((font, index) => (
            <SignatureFonts
              key={font}
              ref={font === typed.font ? ref : undefined}
              name={typed.name}
              fontFamily={font}
              label={`Style ${index + 1}`}
              isSelected={font === typed.font}
              onSelect={() => typed.setFont(font)}
            />
          ))}
        </View>
      ) : (
        <AddButton
          name={isUpdate ? 'UPDATE SIGNATURE' : 'GENERATE SIGNATURE'}
          loading={typed.showsFonts}
          onItemClick={typed.generate}
          customStyle={styles.generate}
        />
      )}
    </FormScroll>
  );
}

const styles = StyleSheet.create({
  field: { marginTop: 16, marginHorizontal: '5%' },
  generate: { marginTop: 0, marginHorizontal: '5%' },
  fonts: { gap: 12, paddingBottom: 12 },
});
