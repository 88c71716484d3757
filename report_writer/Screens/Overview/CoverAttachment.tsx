import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { useReportNavigation } from '../../navigation/hooks';

export function CoverAttachment() {
  const navigation = useReportNavigation();
  return (
    <Touchable
      aria-label="Add cover photo"
      onPress={() => navigation.navigate('Media' as never)}
      style={styles.box}
    >
      <Icon name="MaterialIcons/add-circle-outline" size={32} color={Theme.SECONDARY_BLUE} />
      <PlainText style={styles.text}>Add cover photo</PlainText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  box: {
    height: 200,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    backgroundColor: Theme.BG_GREY,
  },
  text: { fontFamily: Fonts.SemiBold, fontSize: 15, color: Theme.BLUE_TEXT },
});
