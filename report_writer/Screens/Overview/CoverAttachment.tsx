import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { ImageViewer } from '../../Components/media/ImageViewer';
import { isDeleted } from '../../document/find';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';

/** The cover photo, or the place for one. A press opens the camera. */
export function CoverAttachment() {
  const navigation = useReportNavigation();
  const cover = useDocument(({ cover_photo: photo }) => (photo?.id && !isDeleted(photo) ? photo : undefined));
  return (
    <Touchable
      aria-label={cover ? 'Change cover photo' : 'Add cover photo'}
      onPress={() => navigation.navigate('Media', { target: { type: 'cover' } })}
      style={styles.box}
    >
      {cover ? (
        <ImageViewer item={cover} isFullSize resizeMode="contain" imageStyle={StyleSheet.absoluteFill} />
      ) : (
        <>
          <Icon name="MaterialIcons/add-circle-outline" size={32} color={Theme.SECONDARY_BLUE} />
          <PlainText style={styles.text}>Add cover photo</PlainText>
        </>
      )}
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
