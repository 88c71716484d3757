/*
 * Draws a stored signature undistorted, 4 units in from each edge. It is positioned absolutely and
 * adds no height, so the parent must have a size of its own.
 */
import { StyleSheet } from 'react-native';
import { ImageViewer } from '../../Components/media/ImageViewer';
import type { SignatureValue } from '../../document/forms/signatures';

/** Fitted whole into the view that holds it. */
export const SignaturePicture = ({ signature }: { signature: SignatureValue }) => (
  <ImageViewer item={signature} isFullSize resizeMode="contain" imageStyle={styles.picture} />
);

const styles = StyleSheet.create({ picture: { position: 'absolute', top: 4, right: 4, bottom: 4, left: 4 } });
