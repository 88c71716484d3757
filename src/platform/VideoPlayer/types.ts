import type { StyleProp, ViewStyle } from 'react-native';

/** Fits the video into its box, with the system's controls. It pauses when the app leaves the foreground. */
export interface VideoPlayerProps {
  /** An address of the network, or what `files.displayUrl` gives. */
  url: string;
  /** Starts or pauses it, at first and whenever the value changes. */
  isPlaying?: boolean;
  /** Also called when the user presses the player's own controls, and at the video's end. */
  onPlayingChange?(isPlaying: boolean): void;
  onError?(error: Error): void;
  style?: StyleProp<ViewStyle>;
}
