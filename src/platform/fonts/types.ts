export interface FontFile {
  /** The name that a text's style asks for. */
  family: string;
  /** The asset, as an import of the font file gives it. */
  file: number | string;
  /** The lightest and the heaviest weight that this file draws. */
  weights?: readonly [number, number];
  /** Icons stay blank until their font is there, texts are drawn in the device's own font. */
  icons?: boolean;
}

export interface Fonts {
  register(files: readonly FontFile[]): Promise<void>;
}
