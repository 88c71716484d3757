export interface CameraAccess {
  camera: boolean;
  microphone: boolean;
}

export interface Camera {
  /** Asks the user for what was not answered yet: the camera first, then the microphone. Never rejects. */
  requestAccess(): Promise<CameraAccess>;
}
