import type { Keyboard } from './keyboard';
import type { Layout } from './layout';
import type { Modals } from './modals';
import type { Device, Display, NativeHalf, ShadowNode } from './types';

type Command = (node: ShadowNode, given: unknown[]) => void;

/** The display with all that its own parts know. */
export interface Screen extends Display {
  layout: Layout;
  modals: Modals;
  keyboard: Keyboard;
  device: Device;
  native(): NativeHalf;
  /** Called after each drawing. */
  onDrawn(): void;
  /** When what the app has changed is drawn. */
  drawn(): Promise<void>;
  /** When nothing has moved for a moment. */
  rested(): Promise<void>;
  /** Further methods of views. */
  commands: Record<string, Command>;
}
