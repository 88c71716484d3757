import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { pickDocument } from '@/foundation/pickDocument';
import type { Picked } from '@/platform/pickers/types';
import type { IconName } from '@/styles/glyphs';

interface UploadSourceSheetProps {
  isOpen: boolean;
  onClose: () => void;
  /** What the picker offers; an empty list allows every type. */
  types: string[];
  /** Called without a file when the user has chosen a web link. */
  onChoose: (document?: Picked) => void;
}

export function UploadSourceSheet({ isOpen, onClose, types, onChoose }: UploadSourceSheetProps) {
  const choose = (document?: Picked) => {
    onClose();
    onChoose(document);
  };
  const pick = async () => {
    const file = await pickDocument(types);
    if (file) choose(file);
  };
  return (
    <Sheet title="Upload Report" isOpen={isOpen} onClose={onClose} share={0.25} fits="atLeast">
      <Option label="Upload From device" icon="MaterialIcons/upload-file" onPress={() => void pick()} />
      <Option label="Upload From web link" icon="MaterialIcons/link" onPress={() => choose()} />
    </Sheet>
  );
}

const Option = ({ label, icon, onPress }: { label: string; icon: IconName; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.option, pressed && styles.pressed]}
  >
    <Icon name={icon} />
    <QavText type={BODY_REGULAR} selectable={false} style={styles.label}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  option: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 16 },
  pressed: { opacity: 0.5 },
  label: { fontSize: 16 },
});
