import type { RefObject } from 'react';
import type { Size } from '../images/reduction';
import type { FileUrl } from '../types';

/**
 * Phones take a picture of `view`, which must have only the signature in it. The browser draws it from the other
 * fields.
 */
interface Shown {
  view: RefObject<unknown>;
}

interface DrawnSignature extends Shown {
  size: Size;
  /** SVG path data. */
  paths: readonly string[];
  penWidth: number;
}

interface TypedSignature extends Shown {
  text: string;
  fontFamily: string;
  fontSize: number;
}

/** Each gives a temporary PNG, black on transparent, which the caller removes. */
export interface SignatureImage {
  /** Fitted into 1280 × 800. */
  drawing(drawn: DrawnSignature): Promise<FileUrl>;
  name(typed: TypedSignature): Promise<FileUrl>;
}
