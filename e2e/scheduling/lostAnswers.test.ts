/*
 * Shows that either fault reaches the page as a failed fetch, once a first request has been
 * answered normally.
 */
import { expect, test } from 'vitest';
import { openApp } from '../support/app';

test.each(['lost-answer', 'no-answer'])(
  'the fault %s fails a fetch in the browser, after one request',
  async (fault) => {
    const { page, services, close } = await openApp();
    try {
      // Both outcomes become a word, so a failed fetch can be compared instead of ending the test.
      const post = () =>
        page.evaluate(() =>
          fetch('/ping', { method: 'POST' }).then(
            () => 'answered',
            () => 'failed',
          ),
        );
      // Only a connection that was kept makes Chromium try again.
      expect(await post()).toBe('answered');
      await services.control('POST', '/faults', { match: { method: 'POST' }, fault });
      expect(await post()).toBe('failed');
    } finally {
      await close();
    }
  },
);
