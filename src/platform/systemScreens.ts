import { listeners } from './listeners';

const changes = listeners<[]>();
let open = 0;

const count = (change: number) => {
  open += change;
  changes.tell();
};

/**
 * Tells when a screen of the system is open, such as a photo picker or browser. On iOS the app's overlays must then
 * hide, or they cover it.
 */
export const systemScreens = {
  areOpen: () => open > 0,
  watch: changes.add,
  /** `work` must open such a screen. It counts as open until `work` calls `onClosed` or ends. */
  async during<Result>(work: (onClosed: () => void) => Promise<Result>): Promise<Result> {
    let isOpen = true;
    const close = () => {
      if (isOpen) count(-1);
      isOpen = false;
    };
    count(1);
    try {
      return await work(close);
    } finally {
      close();
    }
  },
};
