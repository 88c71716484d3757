import type { Record_ } from '../../../contract.ts';
import { master } from '../nodes.ts';
import { shortTemplates } from './short.ts';

export const residential = (): Record_ =>
  master(1, 'Residential', [], { categories: shortTemplates()[0]!.categories! });
