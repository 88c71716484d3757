/** The device's own photo library. */
export interface Album {
  /** Adds a copy of a photo or video. False when the user refuses, and where there is no album. */
  save(file: string): Promise<boolean>;
}
