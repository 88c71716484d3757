import { StyleSheet, View } from 'react-native';
import type { IconName } from '@/styles/glyphs';
import { MenuRow } from '../actions/MenuRow';
import { CustomModal } from '../modals/CustomModal';

export type Option = [icon: IconName, text: string, choose: () => void];

/** A row closes the sheet and then acts. */
export const OptionSheet = ({ options, onClose }: { options: Option[]; onClose: () => void }) => (
  <CustomModal isVisible title="Options" onClose={onClose}>
    <View style={styles.list}>
      {options.map(([icon, text, choose]) => (
        <MenuRow
          key={text}
          icon={icon}
          text={text}
          onPress={() => {
            onClose();
            choose();
          }}
        />
      ))}
    </View>
  </CustomModal>
);

const styles = StyleSheet.create({
  list: { paddingBottom: 12 },
});
