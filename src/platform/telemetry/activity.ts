import { listeners } from '../listeners';

type Step = { kind: 'screen'; screen: string } | { kind: 'touch'; x: number; y: number };

/** What the user does, as far as it is recorded: screens and places touched, no pictures, no text. */
export const activity = listeners<[Step]>();
