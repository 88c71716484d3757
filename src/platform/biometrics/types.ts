export interface Biometrics {
  hasHardware(): Promise<boolean>;
  isEnrolled(): Promise<boolean>;
  /** Never falls back to the passcode. */
  authenticate(options: { prompt: string; cancelLabel: string }): Promise<boolean>;
}
