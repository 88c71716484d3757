export type Failure = 'silence' | 'refused' | 'unavailable' | 'other';
export type Heard = { text: string } | { failure: Failure };

export interface Listening {
  /** Never rejects. It stays pending only after `cancel`. */
  heard: Promise<Heard>;
  /** Ends with what was said so far. */
  stop(): void;
  /** Releases the microphone. Nothing is reported after it. */
  cancel(): void;
}

export interface Speech {
  /** One utterance. Asks for the microphone when needed. */
  listen(locale: string, onWords: (soFar: string) => void): Listening;
  say(text: string): void;
  /** Stops speaking. */
  silence(): void;
}
