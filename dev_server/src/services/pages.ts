import type { Service } from '../contract.ts';
import { png } from './answers.ts';
import { html, page } from './page.ts';
import { logo, noProperty } from './pictures/drawings.ts';

const texts: Record<string, [title: string, text: string]> = {
  help: ['Help', 'Answers to common questions about the schedule, orders and reports will stand here.'],
  feedback: ['Feedback', 'Tell us what works well and what gets in your way.'],
  trial: ['Free trial', 'Try the schedule and the report writer with your own company for thirty days.'],
  contact: ['Contact us', 'Write to support@example.com; we answer on the next working day.'],
  terms: ['Terms and conditions', 'This local page stands in for the terms of the service.'],
  privacy: [
    'Privacy policy',
    'This local page stands in for the privacy policy. Nothing leaves your computer.',
  ],
};

/** The plain pages and pictures to which the remote settings point. */
export const pages: Service = {
  name: 'pages',
  handle: (_request, path) => {
    if (path === '/logo.png') return png(logo());
    if (path === '/no-propertyfound.png') return png(noProperty());
    const [title, text] = texts[path.slice(1)] ?? [];
    return title
      ? page(title, html`<p>${text}</p>`)
      : page('Page not found', html`<p>There is no such page here.</p>`, 404);
  },
};
