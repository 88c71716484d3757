import type { Camera } from './types';

async function ask(name: 'camera' | 'microphone'): Promise<boolean> {
  const known = await navigator.permissions?.query({ name }).catch(() => undefined);
  if (known && known.state !== 'prompt') return known.state === 'granted';
  try {
    const stream = await navigator.mediaDevices.getUserMedia({
      [name === 'camera' ? 'video' : 'audio']: true,
    });
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch (error) {
    // A missing or busy device is no refusal: the view reports it.
    return (error as Error).name !== 'NotAllowedError';
  }
}

export const camera: Camera = {
  // One after the other: in a joint request one refusal fails both.
  requestAccess: async () => ({ camera: await ask('camera'), microphone: await ask('microphone') }),
};
