import { expect, it } from 'vitest';
import { allowedLink } from './allowedLink';

it('opens web, phone and mail addresses, and nothing that could run', () => {
  for (const url of ['https://example.com/a?b=c', 'tel:5125550100', 'sms:5125550100', 'mailto:a@example.com'])
    expect(allowedLink(` ${url} `)).toBe(url);
  for (const url of [
    'javascript:alert(1)',
    ' JavaScript:alert(1)',
    'data:text/html,x',
    'file:///etc/passwd',
    'intent:x',
    '',
  ])
    expect(() => allowedLink(url), url).toThrow();
});
