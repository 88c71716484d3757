import { clamp } from '../editors/picture/geometry';
import { frameOf } from '../editors/picture/paintPicture';
import { listeners } from '../listeners';
import { type Clip, clipAt, lengthOf, type Music } from './videoEdit';

/** Keeps a `video` element from the very end of its file, where it may show nothing. In seconds. */
const LAST_FRAME_LEAD = 0.03;

/** Plays the clips one after the other, with the music. The listeners of `onFrame` are called at each new frame. */
export class Preview {
  private clips: Clip[];
  private clip: Clip;
  private music?: Music;
  private speakers?: AudioContext;
  private playingMusic?: { source: AudioBufferSourceNode; gain: GainNode };
  private isPlaying = false;
  private request = 0;
  private readonly frames = listeners<[]>();

  constructor(clips: Clip[]) {
    this.clips = clips;
    this.clip = clips[0]!;
  }

  readonly onFrame = (listener: () => void) => this.frames.add(listener);
  readonly getIsPlaying = () => this.isPlaying;
  readonly getClipId = () => this.clip.id;
  /** The time in the whole video. It changes only just before the listeners of `onFrame` are called. */
  readonly getTime = () => this.time;
  private time = 0;

  currentFrame() {
    const { footage } = this.clip;
    return footage.element.readyState < HTMLMediaElement.HAVE_CURRENT_DATA
      ? undefined
      : frameOf(footage.element, footage);
  }

  setClips(clips: Clip[]): void {
    this.pause();
    this.clips = clips;
    const same = clips.find(({ id }) => id === this.clip.id) ?? clips[0]!;
    this.show(same, clamp(same.footage.element.currentTime, same.start, same.end));
  }

  setMusic(music: Music | undefined): void {
    const isOtherTrack = music?.sound !== this.music?.sound;
    this.music = music;
    if (isOtherTrack) this.syncMusic();
    else if (music && this.playingMusic) this.playingMusic.gain.gain.value = music.volume / 100;
  }

  /** Shows a moment of a clip's file, also one outside the clip while it is being trimmed. */
  show(clip: Clip, fileTime: number): void {
    const { element, duration } = clip.footage;
    if (element !== this.clip.footage.element) this.clip.footage.element.pause();
    this.clip = clip;
    element.onseeked = element.onloadeddata = () => this.tell();
    element.currentTime = clamp(fileTime, 0, Math.max(0, duration - LAST_FRAME_LEAD));
    // A pause right after it rejects the promise; any other refusal leaves the element paused.
    if (this.isPlaying) element.play().catch(() => element.paused && clip === this.clip && this.pause());
    this.tell();
  }

  seek(time: number): void {
    this.show(...clipAt(this.clips, time));
    this.syncMusic();
  }

  play(): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    this.seek(this.time > lengthOf(this.clips) - 0.1 ? 0 : this.time);
    this.tick();
  }

  pause(): void {
    this.isPlaying = false;
    cancelAnimationFrame(this.request);
    this.clip.footage.element.pause();
    this.syncMusic();
    this.tell();
  }

  close(): void {
    this.pause();
    void this.speakers?.close();
    this.speakers = undefined;
  }

  private get index(): number {
    return this.clips.findIndex(({ id }) => id === this.clip.id);
  }

  private tell(): void {
    const { footage, start, end } = this.clip;
    this.time =
      lengthOf(this.clips.slice(0, this.index)) + clamp(footage.element.currentTime, start, end) - start;
    this.frames.tell();
  }

  private tick(): void {
    this.request = requestAnimationFrame(() => this.tick());
    const { footage, end } = this.clip;
    const next = this.clips[this.index + 1];
    if (footage.element.currentTime < end && !footage.element.ended) this.tell();
    else if (next) this.show(next, next.start);
    else this.pause();
  }

  private syncMusic(): void {
    this.playingMusic?.source.stop();
    this.playingMusic = undefined;
    if (!this.isPlaying || !this.music) return;
    const { sound, volume } = this.music;
    this.speakers ??= new AudioContext();
    const source = new AudioBufferSourceNode(this.speakers, { buffer: sound, loop: true });
    const gain = new GainNode(this.speakers, { gain: volume / 100 });
    source.connect(gain).connect(this.speakers.destination);
    source.start(0, this.time % sound.duration);
    this.playingMusic = { source, gain };
  }
}
