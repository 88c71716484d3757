import { speak, stop } from 'expo-speech';
import { ExpoSpeechRecognitionModule as recognizer } from 'expo-speech-recognition';
import { Platform } from 'react-native';
import { listenWith } from './listenWith';
import type { Speech } from './types';

/** A browser asks by itself, when the recognition starts. */
const mayListen = async () => Platform.OS === 'web' || (await recognizer.requestPermissionsAsync()).granted;

/** Some browsers have no speech output. Spoken texts are also on the screen. */
const canSpeak = Platform.OS !== 'web' || 'speechSynthesis' in globalThis;

export const speech: Speech = {
  listen: listenWith(recognizer, mayListen),
  say(text) {
    if (canSpeak) speak(text);
  },
  silence() {
    if (canSpeak) stop().catch(() => {});
  },
};
