export interface CameraAccess {
  camera: boolean;
  microphone: boolean;
}

export interface Camera {
  /**
   * Asks the user for the permissions that are not decided yet: first the camera, then the microphone. Never rejects.
   */
  requestAccess(): Promise<CameraAccess>;
}
