import { VisionCamera } from 'react-native-vision-camera';
import type { Camera } from './types';

const refused = () => false;

export const camera: Camera = {
  requestAccess: async () => ({
    camera:
      VisionCamera.cameraPermissionStatus === 'authorized' ||
      (await VisionCamera.requestCameraPermission().catch(refused)),
    microphone:
      VisionCamera.microphonePermissionStatus === 'authorized' ||
      (await VisionCamera.requestMicrophonePermission().catch(refused)),
  }),
};
