export type System = 'android' | 'ios';

export interface Props {
  [name: string]: unknown;
}

/** A native view. React Native replaces its node with each change; `latest` is the one on the screen. */
export interface View {
  tag: number;
  name: string;
  /** What React Native wants back with the view's events. */
  instance: unknown;
  latest: ShadowNode;
  /** Styles that an animation has set past React. */
  animated?: Props;
}

export interface ShadowNode {
  view: View;
  props: Props;
  children: ShadowNode[];
}

/** A place in its parent (x, y) and in the window (pageX, pageY). */
export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
  pageX: number;
  pageY: number;
}

export interface Point {
  x: number;
  y: number;
}

export type FingerStep = 'down' | 'move' | 'up';

/** What the native half asks of the display. */
export interface Display {
  redraw(): void;
  boxOf(view: View): Box | undefined;
  parentOf(view: View): View | undefined;
  scrollOf(view: View): { x: number; y: number };
  /** A method of a view, such as "focus". */
  command(node: ShadowNode, name: string, given: unknown[]): void;
}

/** What an Expo module offers according to its Kotlin or Swift source. */
export interface ModuleSource {
  members: string[];
  events: string[];
  classes: Record<string, { members: string[] }>;
  views: ViewSource[];
  /** Some of its constants get their names only on the phone. */
  isOpen: boolean;
}

export interface ViewSource {
  name: string;
  members: string[];
  props: string[];
  events: string[];
}

export interface SystemAlert {
  title?: string;
  message?: string;
  /** Presses the button with these words. */
  press(words: string): void;
}

/** What stays on the phone when the app ends. */
export interface Device {
  system: System;
  window: { width: number; height: number; insets: Record<'top' | 'right' | 'bottom' | 'left', number> };
  folders: { documents: string; cache: string };
  secrets: Map<string, string>;
  isOnline: boolean;
  /** How far its clock is ahead of the computer's. */
  aheadMs: number;
  /** Every photo that the camera takes. */
  samplePhoto: string;
  /** Every video that it records. */
  sampleVideo: string;
}

/** What the app was built from. */
export interface Build {
  manifest: object;
  nativeModules: Record<string, ModuleSource>;
  /** Of the packages whose JavaScript compares it with its native half. */
  versions: Record<string, string>;
}

/** What the native half is given. */
export interface Outside {
  device: Device;
  build: Build;
  display: Display;
  /** Fails the test: an exception, or something that no phone offers. */
  fault(text: string): void;
  /** Runs a script in the app's scope. */
  evaluate(code: string, name: string): unknown;
  /** Node's own, which no module exports. */
  node: Pick<typeof globalThis, 'fetch' | 'FormData' | 'AbortController'>;
}

/** What the native half gives back. */
export interface NativeHalf {
  roots: Map<number, ShadowNode[]>;
  /** Ends all that runs. */
  stop(): void;
  /** An event of a view. Those of the user are urgent: React answers them at once. */
  dispatch(node: ShadowNode, type: string, event: object, isUrgent?: boolean): void;
  /** A finger on a view, for the gestures around it. The answer is whether one of them has taken the finger. */
  touchGestures(touched: View, step: FingerStep, at: Point): boolean;
  /** An event of a native module. */
  emit(name: string, ...given: unknown[]): void;
  alerts: SystemAlert[];
  toasts: string[];
  setOnline(isOnline: boolean): void;
}
