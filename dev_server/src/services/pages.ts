import type { Service } from '../contract.ts';
import { png, uploaded } from './answers.ts';
import { html, page } from './page.ts';
import { house, logo } from './pictures/drawings.ts';
import { pdf } from './pictures/pdf.ts';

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

/** A signed agreement, as seeded orders have one among their files. */
const agreement = () =>
  uploaded({
    name: 'agreement.pdf',
    type: 'application/pdf',
    content: pdf('Inspection agreement', [
      'The inspector looks at everything that can be reached safely.',
      'The report describes the house on the day of the inspection.',
      '',
      'Signed by the client.',
    ]),
  });

/** The plain pages, pictures and documents that settings and seeded records link to. */
export const pages: Service = {
  name: 'pages',
  handle: (_request, path) => {
    if (path === '/logo.png') return png(logo());
    if (path === '/agreement.pdf') return agreement();
    const sample = /^\/sample\/([a-z]{1,20})\.png$/.exec(path)?.[1];
    if (sample) return png(house(`${sample} sample`, 320, 200));
    const [title, text] = texts[path.slice(1)] ?? [];
    return title
      ? page(title, html`<p>${text}</p>`)
      : page('Page not found', html`<p>There is no such page here.</p>`, 404);
  },
};
