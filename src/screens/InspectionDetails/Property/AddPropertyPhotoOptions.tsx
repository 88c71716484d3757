import { useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import type { ButtonType } from '@/components/buttons/FilledButton';
import { WideButton } from '@/components/buttons/WideButton';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY, OUTLINE, SOLID } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { pickDocument } from '@/foundation/pickDocument';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { files } from '@/platform/files';
import { notices } from '@/platform/notices';
import type { Picked } from '@/platform/pickers/types';
import { deletePropertyPhoto, uploadPropertyPhoto } from '@/store/orders/changes/propertyPhoto';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { usePropertyPhoto } from './usePropertyPhoto';

interface AddPropertyPhotoOptionsProps {
  order: ShownOrder;
  isOpen: boolean;
  onClose: () => void;
}

/** Adds, replaces or deletes the photo of an order's property. */
export const AddPropertyPhotoOptions = ({ order, isOpen, onClose }: AddPropertyPhotoOptionsProps) => (
  <Sheet title="Property Photo" isOpen={isOpen} onClose={onClose} share={0.75} fits="atMost">
    <PropertyPhoto order={order} onClose={onClose} />
  </Sheet>
);

interface PickedPhoto {
  file: Picked;
  shownAt: string;
}

/** The picked file is a temporary copy. It is deleted when another one is picked or the sheet closes. */
function usePickedPhoto() {
  const [picked, setPicked] = useState<PickedPhoto>();
  useEffect(() => {
    if (!picked) return;
    return () => void files.remove(picked.file.url).catch((error) => logError(`in usePickedPhoto: ${error}`));
  }, [picked]);

  const selectFromDevice = async (): Promise<void> => {
    const file = await pickDocument(['image/*']);
    if (file) setPicked({ file, shownAt: await files.displayUrl(file.url) });
  };
  return { picked, selectFromDevice, forget: () => setPicked(undefined) };
}

function PropertyPhoto({ order, onClose }: Omit<AddPropertyPhotoOptionsProps, 'isOpen'>) {
  const dispatch = useAppDispatch();
  const current = usePropertyPhoto(order);
  const { picked, selectFromDevice, forget } = usePickedPhoto();
  const [isUploaded, setUploaded] = useState(false);

  const replacePhoto = () => {
    setUploaded(false);
    void selectFromDevice().catch((error) => logError(`in selectFromDevice: ${error}`));
  };
  const uploadPhoto = async () => {
    if (!picked) return replacePhoto();
    const { success, message } = await dispatch(uploadPropertyPhoto(order, picked.file));
    if (success) setUploaded(true);
    if (message) notices.toast(message, 'long');
  };
  const deletePhoto = async () => {
    const { success, message } = await deletePropertyPhoto(order);
    if (message) notices.toast(message, 'short');
    if (!success) return;
    forget();
    setUploaded(false);
  };

  const photo = picked?.shownAt ?? current;
  if (!photo)
    return (
      <Pressable role="button" onPress={() => void uploadPhoto()} style={styles.empty}>
        <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false} style={styles.add}>
          + Add Photo
        </QavText>
      </Pressable>
    );
  return (
    <>
      <Image source={{ uri: photo }} aria-label="Property photo" resizeMode="contain" style={styles.photo} />
      <View style={styles.buttons}>
        {!isUploaded && <Action type={OUTLINE} label="Replace Photo" onPress={replacePhoto} />}
        {(isUploaded || !picked) && (
          <Action type={OUTLINE} label="Delete Photo" onPress={() => void deletePhoto()} />
        )}
        {picked && !isUploaded && (
          <Action type={SOLID} label="Upload Photo" onPress={() => void uploadPhoto()} />
        )}
        {isUploaded && <Action type={SOLID} label="Done" onPress={onClose} />}
      </View>
    </>
  );
}

const Action = ({ type, label, onPress }: { type: ButtonType; label: string; onPress: () => void }) => (
  <View style={styles.action}>
    <WideButton text={label} type={type} onPress={onPress} />
  </View>
);

const styles = StyleSheet.create({
  empty: {
    height: 280,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: siteColors.mediumGrey,
    borderRadius: 10,
  },
  add: { color: siteColors.blue500 },
  photo: { width: 280, height: 280, flexShrink: 1, alignSelf: 'center' },
  buttons: { flexDirection: 'row', gap: 12 },
  action: { flex: 1 },
});
