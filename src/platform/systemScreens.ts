import { listeners } from './listeners';

const changes = listeners<[]>();
let open = 0;

const count = (change: number) => {
  open += change;
  changes.tell();
};

/** The system's own screens over the app: a photo picker, a browser. iOS lays the app's overlays above them. */
export const systemScreens = {
  areOpen: () => open > 0,
  watch: changes.add,
  /** `work` opens such a screen and ends with it. */
  async during<Result>(work: () => Promise<Result>): Promise<Result> {
    count(1);
    try {
      return await work();
    } finally {
      count(-1);
    }
  },
};
