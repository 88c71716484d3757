// Whatever makes or changes pictures. Only their sizes change: the pixels are always those of the sample photo.
import { randomUUID } from 'node:crypto';
import { copyFileSync, existsSync } from 'node:fs';
import { join } from 'node:path';
import { define, SharedObject, SharedRef } from './expo';
import { device, isIos, nothing } from './outside';
import { pathOf, urlOf } from './paths';
import { addModules, constants } from './turboModules';

/**
 * The random name keeps copies from overwriting each other. `type` only sets the extension; the
 * bytes stay as they are.
 */
export function copyToCache(source: string, type: string) {
  const file = join(device.folders.cache, `${randomUUID()}.${type}`);
  copyFileSync(source, file);
  return file;
}

interface Size {
  width: number;
  height: number;
}
/**
 * Every `Context` starts from this size, whatever its source.
 */
const SAMPLE_SIZE: Size = { width: 800, height: 600 };

class Image extends SharedRef {
  file: string;
  width: number;
  height: number;
  constructor(file: string, { width, height }: Size) {
    super();
    this.file = file;
    this.width = width;
    this.height = height;
  }
  async saveAsync({ format }: { format?: string }) {
    // Any format but 'png', a missing one included, gives a .jpg name.
    const uri = urlOf(copyToCache(this.file, format === 'png' ? 'png' : 'jpg'));
    return { uri, width: this.width, height: this.height };
  }
}

/**
 * Has `file` as `Image` does, so `Context` can read either in the same way.
 */
class VideoThumbnail extends SharedRef {
  file = device.samplePhoto;
}

/** Plays nothing. It only gives a video's thumbnail, which is the sample photo. */
class VideoPlayer extends SharedObject {
  duration = 0;
  replace() {}
  async replaceAsync({ uri }: { uri: string }) {
    const isThere = existsSync(pathOf(uri));
    // Set before the event, so that a listener already reads the new duration. A missing file
    // gives the status 'error' and no exception.
    this.duration = isThere ? 3 : 0;
    this.emit('statusChange', { status: isThere ? 'readyToPlay' : 'error' });
  }
  /**
   * Gives one thumbnail, however many times are asked for.
   */
  async generateThumbnailsAsync() {
    return [new VideoThumbnail()];
  }
}
define('ExpoVideo', {}, { VideoPlayer, VideoThumbnail });

class Context extends SharedObject {
  size = SAMPLE_SIZE;
  file: string;
  constructor(source: string | Image | VideoThumbnail) {
    super();
    this.file = typeof source === 'string' ? pathOf(source) : source.file;
  }
  resize({ width, height }: Partial<Size>) {
    // A missing side follows from the current ratio: 800 x 600 with width 400 gives height 400 /
    // (4/3) = 300. If both sides are given, the ratio is ignored. A second resize starts from the
    // result of the first.
    const ratio = this.size.width / this.size.height;
    // A new object takes the place of the old one, because `size` starts as the shared
    // SAMPLE_SIZE.
    this.size = {
      width: width ?? Math.round((height ?? 0) * ratio),
      height: height ?? Math.round((width ?? 0) / ratio),
    };
    return this;
  }
  async renderAsync() {
    // The constructor accepts a path that does not exist; the failure comes only here.
    if (!existsSync(this.file)) throw new Error('Could not load the image');
    return new Image(this.file, this.size);
  }
}
define(
  'ExpoImageManipulator',
  { manipulate: (source: string | Image | VideoThumbnail) => new Context(source) },
  { Context, Image },
);

const GRANTED = { status: 'granted', granted: true, canAskAgain: true, expires: 'never' };
export const permissions = {
  getPermissionsAsync: async () => GRANTED,
  requestPermissionsAsync: async () => GRANTED,
};

/**
 * All assets have the same id, so they cannot be told apart by it. `create` checks that the file
 * is there but keeps no link to it.
 */
class Asset extends SharedObject {
  id = 'asset';
  static async create(uri: string) {
    if (!existsSync(pathOf(uri))) throw new Error(`${uri} does not exist`);
    return new Asset();
  }
}
const unused = class extends SharedObject {};
define('ExpoMediaLibraryNext', permissions, { Asset, Album: unused, Query: unused });

addModules({
  RNViewShot: {
    ...constants({}),
    // Whatever view is asked for, the picture is a new copy of the sample photo. iOS gets a bare
    // path, Android a `file:` URL.
    captureRef: async () => {
      const file = copyToCache(device.samplePhoto, 'png');
      return isIos ? file : urlOf(file);
    },
    releaseCapture: nothing,
  },
});
