/** A part of the report that can be sent by itself. Only "rest" needs the whole report. */
export type Piece =
  | { kind: 'category' | 'formCategory'; template: string; category: string }
  | { kind: 'formValues' | 'locations'; template: string }
  | { kind: 'indicators' | 'attachments' | 'library' | 'cover' | 'rest' };

export const REST: Piece = { kind: 'rest' };

export const pieceKey = (piece: Piece): string => Object.values(piece).join(' ');
