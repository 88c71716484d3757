import type { ExpoSpeechRecognitionErrorCode, ExpoSpeechRecognitionModule } from 'expo-speech-recognition';
import type { Failure, Heard, Speech } from './types';

export type Recognizer = Pick<
  typeof ExpoSpeechRecognitionModule,
  'addListener' | 'start' | 'stop' | 'abort' | 'isRecognitionAvailable'
>;

const FAILURES: Partial<Record<ExpoSpeechRecognitionErrorCode, Failure>> = {
  'not-allowed': 'refused',
  'service-not-allowed': 'unavailable',
  'language-not-supported': 'unavailable',
  'audio-capture': 'unavailable',
  network: 'unavailable',
};
const SILENCE: ExpoSpeechRecognitionErrorCode[] = ['no-speech', 'speech-timeout'];

/** Time limits for a recogniser that never reports an end. */
const LONGEST_UTTERANCE_MS = 30_000;
const ANSWER_AFTER_STOP_MS = 4_000;

export const listenWith =
  (recognizer: Recognizer, mayListen: () => Promise<boolean>): Speech['listen'] =>
  (locale, onWords) => {
    let state: 'asking' | 'listening' | 'stopping' | 'over' = 'asking';
    let words = '';
    let subscriptions: { remove(): void }[] = [];
    let timer: ReturnType<typeof setTimeout> | undefined;
    let answer: (heard: Heard) => void;
    const heard = new Promise<Heard>((resolve) => {
      answer = resolve;
    });

    const finish = (result?: Heard) => {
      if (state === 'over') return;
      state = 'over';
      clearTimeout(timer);
      for (const subscription of subscriptions) subscription.remove();
      if (result) answer(result);
    };
    const lastWords = (): Heard => (words ? { text: words } : { failure: 'silence' });
    const abort = (result?: Heard) => {
      const isRunning = state === 'listening' || state === 'stopping';
      finish(result);
      if (isRunning) recognizer.abort();
    };
    const stop = () => {
      if (state === 'asking') finish(lastWords());
      if (state !== 'listening') return;
      state = 'stopping';
      clearTimeout(timer);
      timer = setTimeout(() => abort(lastWords()), ANSWER_AFTER_STOP_MS);
      recognizer.stop();
    };

    const start = async () => {
      if (!recognizer.isRecognitionAvailable()) return finish({ failure: 'unavailable' });
      if (!(await mayListen())) return finish({ failure: 'refused' });
      if (state === 'over') return;
      recognizer.start({ lang: locale, interimResults: true });
      state = 'listening';
      timer = setTimeout(stop, LONGEST_UTTERANCE_MS);
      // After `start`: on the web an earlier listener would also get the events of the previous recognition.
      subscriptions = [
        recognizer.addListener('result', ({ results, isFinal }) => {
          // On the web a removed listener still gets events.
          if (state === 'over') return;
          words = results[0]?.transcript.trim() || words;
          onWords(words);
          if (isFinal) finish(lastWords());
        }),
        recognizer.addListener('error', ({ error }) =>
          finish(SILENCE.includes(error) ? lastWords() : { failure: FAILURES[error] ?? 'other' }),
        ),
        recognizer.addListener('nomatch', () => finish(lastWords())),
        recognizer.addListener('end', () => finish(lastWords())),
      ];
    };
    start().catch(() => abort({ failure: 'other' }));

    return { heard, stop, cancel: () => abort() };
  };
