import { drawZoomed, sizeOfVideo, storeTemporary } from '../images/browserImages';
import { sizeWithin } from '../images/reduction';
import { keepIfItPlays } from './keepIfItPlays';
import type { Recording } from './types';

// Plain "video/mp4" would give VP9.
const FORMATS = ['video/mp4;codecs=avc1,mp4a.40.2', 'video/mp4;codecs=avc1,opus', 'video/webm'];
const LONG_SIDE = 1920;
const FRAMES_PER_SECOND = 30;
const BITS_PER_SECOND = 5_000_000;

const even = (side: number) => side - (side % 2);

/** Records through a canvas, since the camera's stream is as large as a photo, and the crop may change meanwhile. */
export function startRecording(
  video: HTMLVideoElement,
  sound: MediaStreamTrack[],
  currentCrop: () => number,
): Recording {
  let stop = () => {};
  const record = async () => {
    const { width, height } = sizeWithin(sizeOfVideo(video), LONG_SIDE);
    const canvas = Object.assign(document.createElement('canvas'), {
      width: even(width),
      height: even(height),
    });
    const draw = () => drawZoomed(canvas, video, sizeOfVideo(video), currentCrop(), 'low');
    draw();
    const picture = canvas.captureStream(FRAMES_PER_SECOND).getVideoTracks();
    const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format)) ?? '';
    const recorder = new MediaRecorder(new MediaStream([...picture, ...sound]), {
      mimeType,
      videoBitsPerSecond: BITS_PER_SECOND,
    });
    const parts: Blob[] = [];
    let failure: Error | undefined;
    recorder.ondataavailable = ({ data }) => parts.push(data);
    recorder.onerror = ({ error }) => {
      failure = error ?? new Error('The recording failed');
    };
    recorder.start(1000);
    stop = () => recorder.stop();
    const timer = setInterval(draw, 1000 / FRAMES_PER_SECOND);
    await new Promise((resolve) => recorder.addEventListener('stop', resolve));
    clearInterval(timer);
    for (const track of picture) track.stop();

    const content = new Blob(parts);
    if (content.size === 0) throw failure ?? new Error('Nothing was recorded');
    const file = await storeTemporary(content, mimeType.includes('webm') ? 'webm' : 'mp4');
    return failure ? keepIfItPlays(file, failure) : file;
  };
  return { finished: record(), stop: () => stop() };
}
