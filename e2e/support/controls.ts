import type { Page } from 'playwright-core';
import { pressChecked } from './accessibility';
import { seen } from './waysToReport';

type Name = string | RegExp;

/**
 * Finds and uses the controls of a page: `const { press, shows } = controlsOf(() => page)`. Screens and sheets below
 * the top one stay in the page, so of several visible controls with one name it takes the last.
 */
export function controlsOf(page: () => Page) {
  const named = (role: Parameters<Page['getByRole']>[0], name: Name) =>
    page().getByRole(role, { name, exact: true }).locator(seen).last();
  const press = (name: Name) => pressChecked(named('button', name));
  /** Presses a button and waits for the screen with this heading. */
  async function leadsTo(button: Name, heading: Name) {
    await press(button);
    await named('heading', heading).waitFor();
  }
  return {
    named,
    press,
    leadsTo,
    nextTo: (heading: Name) => leadsTo('Next', heading),
    choose: (name: Name) => pressChecked(named('radio', name)),
    fill: (name: string, text: string) => named('textbox', name).fill(text),
    shows: (text: Name) => page().getByText(text, { exact: true }).locator(seen).first().waitFor(),
  };
}
