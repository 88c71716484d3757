// The camera package, whose native objects come from Nitro.
import { build, device, fault, nothing } from './outside';
import { copyToCache } from './pictures';
import { addModules } from './turboModules';

const removable = () => ({ remove: nothing });

/**
 * Names that promises, JSON, React and test tools look for on objects of any kind. Reading them
 * gives `undefined` without a fault, as on a plain object.
 */
const HARMLESS =
  /^(then|toJSON|constructor|\$\$typeof|__esModule|nodeType|tagName|REANIMATED_MAGIC_KEY|@@__IMMUTABLE.*|asymmetricMatch|hasAttribute)$/;

/** Its members are inherited: React freezes the object itself when it is a view's property. */
function hybrid(name: string, own: object) {
  const members: Record<string, unknown> = { name, dispose: nothing, ...own };
  // The proxy's target stays empty and has `members` as its prototype. Freezing it therefore
  // freezes nothing that matters: reads and writes both go to `members`, so `isRecording` can
  // still change afterwards.
  return new Proxy(Object.create(members) as typeof members, {
    get(_object, key) {
      // A member that the fake doesn't have is reported by name instead of passing as `undefined`.
      // Symbols are let through, since the language itself looks for them.
      if (!(key in members) && typeof key === 'string' && !HARMLESS.test(key))
        fault(`the fake of ${name} lacks ${key}`);
      return members[key as string];
    },
    set: (_object, key, value) => Reflect.set(members, key, value),
  });
}

/**
 * The callbacks are kept in a set, so the same function added twice is told once, and one `remove`
 * takes it out.
 */
function listeners() {
  const all = new Set<() => void>();
  return {
    add(listener: () => void) {
      all.add(listener);
      return { remove: () => all.delete(listener) };
    },
    tell() {
      for (const listener of all) listener();
    },
  };
}

const camera = { type: 'wide-angle', position: 'back' };
const back = hybrid('CameraDevice', {
  ...camera,
  id: 'back',
  physicalDevices: [hybrid('CameraDevice', { ...camera, id: 'wide', physicalDevices: [] })],
  hasFlash: true,
  hasTorch: true,
  minZoom: 1,
  maxZoom: 8,
  zoomLensSwitchFactors: [],
});

const controller = () =>
  hybrid('CameraController', {
    device: back,
    configure: async () => {},
    setZoom: async () => {},
    setTorchMode: async () => {},
    setExposureBias: async () => {},
    addSubjectAreaChangedListener: removable,
  });

function session() {
  const [started, stopped] = [listeners(), listeners()];
  return hybrid('CameraSession', {
    isRunning: false,
    // Gives one controller for each connection, in the same order.
    configure: async (connections: object[]) => Array.from(connections, controller),
    // The promise resolves first and the listeners hear of the start 20 ms later, so one added
    // right after awaiting `start` is still told. `stop` tells its listeners before its promise
    // resolves.
    start: async () => void setTimeout(started.tell, 20),
    stop: async () => stopped.tell(),
    addOnStartedListener: started.add,
    addOnStoppedListener: stopped.add,
    addOnErrorListener: removable,
    addOnInterruptionStartedListener: removable,
    addOnInterruptionEndedListener: removable,
  });
}

type Recording = { isRecording: boolean };

/** Whatever is filmed, the file holds the sample video. */
function recorder() {
  // Copied when the recorder is made, because `filePath` can be read before any recording has
  // begun.
  const filePath = copyToCache(device.sampleVideo, 'mp4');
  let finish = nothing;
  return hybrid('Recorder', {
    filePath,
    isRecording: false,
    // `this` is the proxy on which the method was called, so the new state lands in its `members`
    // and is seen by later reads. `onFinished` is only kept here: `stopRecording` calls it.
    async startRecording(this: Recording, onFinished: (path: string, reason: string) => void) {
      this.isRecording = true;
      finish = () => onFinished(filePath, 'stopped');
    },
    async stopRecording(this: Recording) {
      this.isRecording = false;
      finish();
    },
  });
}

/**
 * Permissions start undecided and each request is granted, so an app that checks the status first
 * has to go through asking.
 */
const factory = {
  cameraPermissionStatus: 'not-determined',
  microphonePermissionStatus: 'not-determined',
  supportsMultiCamSessions: false,
  requestCameraPermission: async () => true,
  requestMicrophonePermission: async () => true,
  createCameraSession: async () => session(),
  createDeviceFactory: async () =>
    hybrid('CameraDeviceFactory', {
      cameraDevices: [back],
      getDefaultCamera: () => back,
      addOnCameraDevicesChangedListener: removable,
    }),
  createOrientationManager: () =>
    hybrid('OrientationManager', {
      currentOrientation: 'up',
      startOrientationUpdates: nothing,
      stopOrientationUpdates: nothing,
    }),
  createPreviewOutput: () => hybrid('CameraPreviewOutput', { mediaType: 'video' }),
  createVideoOutput: () =>
    hybrid('CameraVideoOutput', {
      mediaType: 'video',
      setOutputSettings: async () => {},
      createRecorder: async () => recorder(),
    }),
  createPhotoOutput: () =>
    hybrid('CameraPhotoOutput', {
      mediaType: 'photo',
      // Each capture makes its own copy of the sample, as a camera would write a new file.
      capturePhotoToFile: async () => ({ filePath: copyToCache(device.samplePhoto, 'jpg') }),
    }),
};

/**
 * The names that `hasHybridObject` confirms. Those with an empty object can be created, but using
 * any member beyond `name` and `dispose` is a fault.
 */
const objects: Record<string, object> = {
  CameraFactory: factory,
  ImageFactory: {},
  ImageLoaderFactory: {},
  ImageUtils: {},
  FrameConverter: {},
};

addModules({
  NitroModules: {
    install() {
      Object.assign(globalThis, {
        __nitroJsiCache: {},
        __nitroDispatcher: {},
        NitroModulesProxy: {
          version: build.versions['react-native-nitro-modules'],
          buildType: 'release',
          hasHybridObject: (name: string) => name in objects,
          // Each call wraps the entry anew, and `hybrid` copies its members, so what is written to
          // one object doesn't show in the next of the same name.
          createHybridObject: (name: string) =>
            objects[name] ? hybrid(name, objects[name]) : fault(`there is no hybrid object ${name}`),
          isHybridObject: () => false,
          hasNativeState: () => true,
        },
      });
    },
  },
});
