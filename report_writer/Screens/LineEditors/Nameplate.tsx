/*
 * Shows and edits the photo, model number and serial number of a nameplate. Photo and numbers take
 * separate ways: the photo is taken or replaced on the Media screen and deleted by an edit of its
 * own, while typed numbers wait in local state until they are written together. Deleting the photo
 * therefore leaves typed but unsaved numbers in place.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { TextBoxWithLabel } from '../../Components/inputs/TextBoxWithLabel';
import { AddMedia } from '../../Components/media/AddMedia';
import { ImageViewer } from '../../Components/media/ImageViewer';
import { findControl, isDeleted } from '../../document/find';
import {
  deletePlatePhoto,
  NAMEPLATE,
  type PlateNumbers,
  setPlateNumbers,
} from '../../document/lines/answers';
import { nameplateOf } from '../../document/lines/nameplate';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';
import { EditorFrame } from './EditorFrame';

/**
 * The field names index both the typed numbers and the stored plate; "as const" keeps them
 * literal, so that a misspelt one fails to compile.
 */
const FIELDS = [
  { field: 'modelNumber', label: 'Model number', placeholder: 'Enter model number' },
  { field: 'serialNumber', label: 'Serial number', placeholder: 'Enter serial number' },
] as const;

/** An appliance's plate. The photo is saved at once, the numbers by SAVE. */
export function Nameplate() {
  const { at } = useParams<'Nameplate'>();
  const navigation = useReportNavigation();
  const plate = useDocument((report) => nameplateOf(findControl(report, at, NAMEPLATE)));
  const edit = useEdit('Nameplate, deleted');
  // Holds just the fields that were touched. Typing a serial number doesn't carry the stored model
  // number along into the edit.
  const [typed, setTyped] = useState<PlateNumbers>({});
  // A field that was typed and then emptied keeps its key with '', so clearing a number counts as
  // input.
  const hasInput = Object.keys(typed).length > 0;
  const { save, isSaving } = useSaveAndLeave('Nameplate, saveData', hasInput);
  const { image } = plate;

  // Serves for a first photo and for a replacement alike; the target names the nameplate that the
  // picture is meant for.
  const openCameraScreen = () => navigation.navigate('Media', { target: { type: 'nameplate', at } });
  const deletePhoto = async (id: string) => {
    // The toast waits for the edit and appears only if that reports success.
    if (await edit(deletePlatePhoto(at, id))) notices.toast('Nameplate image deleted.', 'long');
  };
  const askToDelete = (id: string) =>
    notices.alert('Are you sure you want to delete nameplate image?', '', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void deletePhoto(id) },
    ]);

  // An image is drawn only if it has an id and isn't marked as deleted; otherwise the add button
  // takes its place. Each text field shows the typed value first, then the stored one, then ''.
  // Because of ??, an emptied field stays empty instead of showing the stored number again.
  return (
    <EditorFrame
      title="Nameplate"
      button={{ loading: isSaving, onPress: () => save(hasInput ? setPlateNumbers(at, typed) : undefined) }}
    >
      <View style={styles.area}>
        {image?.id && !isDeleted(image) ? (
          <>
            <Touchable aria-label="Replace photo" onPress={openCameraScreen}>
              <ImageViewer
                item={image}
                isFullSize
                resizeMode="contain"
                imageStyle={[styles.photo, styles.ground]}
              />
            </Touchable>
            <IconButton
              icon="MaterialIcons/delete-outline"
              label="Delete photo"
              color={Theme.ERROR_RED}
              onPress={() => askToDelete(image.id)}
              style={styles.trash}
            />
          </>
        ) : (
          <AddMedia name="Add photo" onItemClick={openCameraScreen} customStyle={styles.photo} />
        )}
      </View>
      {FIELDS.map(({ field, ...texts }) => (
        <TextBoxWithLabel
          key={field}
          {...texts}
          value={String(typed[field] ?? plate[field] ?? '')}
          onChangeText={(text) => setTyped((old) => ({ ...old, [field]: text }))}
        />
      ))}
    </EditorFrame>
  );
}

const styles = StyleSheet.create({
  area: { alignSelf: 'center', marginBottom: 24 },
  photo: { width: 300, height: 200, borderRadius: 4 },
  ground: { backgroundColor: Theme.ICON_BACKGROUND_GREY },
  trash: { position: 'absolute', left: 6, bottom: 6, backgroundColor: Theme.White },
});
