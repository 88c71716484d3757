// The user: finds things by their words, taps them, types into them.
import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import { isText, isTextBox, isWebView } from './kinds';
import { ancestorsOf } from './layout';
import { swipeFrom } from './pages';
import type { Screen } from './screen';
import { inFront, inSight, type Reached, reach, touchedAt, wordsOf } from './sight';
import type { FingerStep, Point, ShadowNode, SystemAlert, View } from './types';
import type { WebViews } from './webViews';

type Words = string | RegExp;

export interface Hands {
  find(words: Words): ShadowNode[];
  /** All words on the screen, to look around while writing a journey. */
  seen(): string;
  /** Waits until these words show. */
  see(...all: Words[]): Promise<void>;
  gone(words: Words): Promise<void>;
  /** Waits for each and taps it. It fails when something covers it and no scrolling helps. */
  tap(...all: Words[]): Promise<void>;
  /** Android's Back button, or the iPhone's swipe from the left edge. */
  goBack(): Promise<void>;
  /** Waits for a loader that keeps touches from this view. */
  loadsAbove(words: Words): Promise<void>;
  /** Draws a stroke from the middle of a view. */
  drawOn(words: Words): Promise<void>;
  /** Drags a row of a drag list by its handle to the place of the `first`, which is in view with it. */
  dragToTop(name: string, first: string): Promise<void>;
  /** Taps a text box and types; the keyboard stays open. */
  type(words: Words, text: string): Promise<void>;
  /** Presses something at random or goes back, and gives the words. They are empty when nothing can be pressed. */
  pressAnything(chance: Chance, isAllowed: (words: string) => boolean): Promise<string>;
  /** The page of the only web view in sight. */
  webPage(): Promise<Page>;
  /** Waits until a question has an answer other than false, undefined and the like. */
  until<Answer>(
    ask: () => Answer | Promise<Answer>,
    what: string | (() => string),
  ): Promise<NonNullable<Answer>>;
}

/** Whether the view, or one around it, can be pressed: a heading with the same words can't. */
const canBePressed = ({ layout }: Screen, { view }: ShadowNode) =>
  [view, ...ancestorsOf(layout, view)].some((each) =>
    isText(each) ? each.latest.props.isPressable : each.latest.props.accessible,
  );

const fits = (words: Words, text: string) => (words instanceof RegExp ? words.test(text) : text === words);

type Touched = Extract<Reached, { touched: object }>;
const TOUCHES = { down: 'topTouchStart', move: 'topTouchMove', up: 'topTouchEnd' };

/** How often a journey looks before it gives up: half a minute, and longer on a busy machine, which slows the app too. */
const LOOKS = 1000;

export function handsOf(screen: Screen, webViews: WebViews, faults: string[]): Hands {
  const { native } = screen;
  const find = (words: Words) => inSight(screen).filter((node) => fits(words, wordsOf(node)));
  const seen = () => [...new Set(inSight(screen).map(wordsOf).filter(Boolean))].join(' | ');

  const until: Hands['until'] = async (ask, what) => {
    for (let looks = 0; looks < LOOKS && faults.length === 0; looks++) {
      const found = await ask();
      if (found) return found;
      await pause(20);
    }
    if (faults.length === 0)
      faults.push(`${typeof what === 'string' ? what : what()}. On the screen: ${seen().slice(0, 1500)}`);
    // The tests that follow would not find the screen that they expect, so they fail at once with the same text.
    throw new Error(faults.join('\n\n'));
  };

  const alertSays = ({ title, message }: SystemAlert, words: Words) =>
    [title, message].some((text) => text && fits(words, text));
  const shows = (words: Words) =>
    find(words).length > 0 ||
    native().alerts.some((alert) => alertSays(alert, words)) ||
    native().toasts.some((text) => fits(words, text));

  /** The first of the views with these words that can be touched. */
  const reachFirst = (words: Words, isWanted = (_node: ShadowNode) => true) => {
    let why = 'does not show';
    return until(
      async () => {
        for (const { view } of find(words).filter(isWanted)) {
          const reached: Reached = await reach(screen, view);
          const isDisabled = [view, ...ancestorsOf(screen.layout, view)].some(
            ({ latest }) => (latest.props.accessibilityState as { disabled?: boolean })?.disabled,
          );
          if ('touched' in reached && !isDisabled) return { ...reached, view };
          why = 'touched' in reached ? 'is disabled' : reached.why;
        }
        return undefined;
      },
      () => `${words} ${why}`,
    );
  };

  /** A finger goes down on a view. */
  const press = async ({ touched, at }: Touched) => {
    const box = screen.boxOf(touched)!;
    let last = at;
    let isTaken = false;
    const go = async (step: FingerStep, { x, y }: Point) => {
      last = { x, y };
      const wasTaken = isTaken;
      isTaken = native().touchGestures(touched, step, last) || wasTaken;
      if (!wasTaken) {
        const type = isTaken ? 'topTouchCancel' : TOUCHES[step];
        const finger = {
          identifier: 0,
          target: touched.tag,
          timestamp: performance.now(),
          force: 1,
          locationX: x - box.pageX,
          locationY: y - box.pageY,
          pageX: x,
          pageY: y,
        };
        const touches = isTaken || step === 'up' ? [] : [finger];
        const event = { ...finger, touches, targetTouches: touches, changedTouches: [finger] };
        native().dispatch(touched.latest, type, event);
      }
      await screen.drawn();
      return isTaken;
    };
    await go('down', at);
    return { move: (to: Point) => go('move', to), lift: () => go('up', last) };
  };

  /** A finger goes down on a view, over these points and up again. */
  const touch = async (reached: Touched, ...path: Point[]) => {
    const { touched } = reached;
    const finger = await press(reached);
    for (const point of path) await finger.move(point);
    await finger.lift();
    if (isTextBox(touched) && touched.latest.props.editable !== false) screen.keyboard.focus(touched);
    await screen.rested();
  };

  const enter = async (view: View, text: string) => {
    const eventCount = Number(view.latest.props.mostRecentEventCount ?? 0) + 1;
    native().dispatch(view.latest, 'topChange', { text, eventCount, target: view.tag });
    await screen.rested();
  };

  const goBack = async () => {
    const { system, window } = screen.device;
    const modal = screen.modals.open().at(-1);
    if (system === 'ios') {
      const touched = touchedAt(screen, { x: 1, y: window.height / 2 });
      if (touched) swipeFrom(screen, touched);
    } else if (!screen.keyboard.hide()) {
      if (modal) native().dispatch(modal.latest, 'topRequestClose', {});
      else native().emit('hardwareBackPress');
    }
    await screen.rested();
  };

  return {
    seen,
    find,
    webPage: () =>
      until(() => {
        const found = inSight(screen).find(({ view }) => isWebView(view));
        return found && webViews.pageOf(found.view);
      }, 'there is no web view'),
    until,
    async see(...all) {
      for (const words of all) await until(() => shows(words), `${words} does not show`);
    },
    gone: async (words) => void (await until(() => !shows(words), `${words} still shows`)),
    async tap(...all) {
      for (const words of all) {
        await webViews.heard();
        const alert = native().alerts.at(-1);
        if (alert && typeof words === 'string') alert.press(words);
        else await touch(await reachFirst(words, (node) => canBePressed(screen, node)));
      }
    },
    goBack,
    loadsAbove: async (words) =>
      void (await until(async () => {
        if (find('Loading').length === 0) return false;
        const reached = await Promise.all(find(words).map(({ view }) => reach(screen, view)));
        return !reached.some((each) => 'touched' in each) && find('Loading').length > 0;
      }, `no loader keeps touches from ${words}`)),
    async drawOn(words) {
      const reached = await reachFirst(words);
      const { x, y } = reached.at;
      await touch(reached, { x, y: y + 20 }, { x: x + 20, y: y + 60 });
    },
    async dragToTop(name, first) {
      const pickUp = async () => {
        const reached = await reachFirst(`Move ${name}`);
        const finger = await press(reached);
        // The row comes off a moment after the touch, and not before the list has measured its rows.
        await screen.rested();
        if (await finger.move({ x: reached.at.x, y: reached.at.y - 1 }))
          return { ...finger, x: reached.at.x };
        await finger.lift();
        return undefined;
      };
      const { move, lift, x } = await until(pickUp, `${name} can't be dragged`);
      const boxOfFirst = () => screen.boxOf(find(`Move ${first}`)[0]!.view)!;
      const { pageY, height } = boxOfFirst();
      await move({ x, y: pageY + height / 2 });
      await until(() => boxOfFirst().pageY > pageY + height / 2, `${first} makes no way`);
      await lift();
      await screen.rested();
    },
    async type(words, text) {
      const reached = await reachFirst(words, ({ view }) => isTextBox(view));
      await touch(reached);
      // The keyboard has come up meanwhile.
      await reachFirst(words, ({ view }) => view === reached.view);
      await enter(reached.view, text);
    },
    async pressAnything(chance, isAllowed) {
      const choices = inFront(screen).filter(
        (node) => isAllowed(wordsOf(node)) && (isTextBox(node.view) || canBePressed(screen, node)),
      );
      while (choices.length > 0) {
        const [node] = choices.splice(chance.between(0, choices.length - 1), 1) as [ShadowNode];
        const reached = await reach(screen, node.view);
        if (!('touched' in reached)) continue;
        if (chance.happens(0.15)) {
          await goBack();
          return 'back';
        }
        await touch(reached);
        if (isTextBox(node.view)) await enter(node.view, `${chance.between(1, 9999)}`);
        return wordsOf(node);
      }
      return '';
    },
  };
}
