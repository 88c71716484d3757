import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';
import { CustomModal } from '../modals/CustomModal';

export type Option = [icon: IconName, text: string, choose: () => void];

/** A row closes the sheet and then acts. */
export const OptionSheet = ({ options, onClose }: { options: Option[]; onClose: () => void }) => (
  <CustomModal isVisible aria-label="Options" onClose={onClose}>
    <View style={styles.list}>
      {options.map(([icon, text, choose]) => (
        <Touchable
          key={text}
          style={styles.row}
          onPress={() => {
            onClose();
            choose();
          }}
        >
          <Icon name={icon} color={Theme.PRIMARY_GREY} />
          <PlainText style={styles.text}>{text}</PlainText>
        </Touchable>
      ))}
    </View>
  </CustomModal>
);

const styles = StyleSheet.create({
  list: { paddingBottom: 16 },
  row: { minHeight: 56, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 16 },
  text: { flex: 1, fontSize: 17, color: Theme.BLACK },
});
