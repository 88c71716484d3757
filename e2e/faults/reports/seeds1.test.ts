/*
 * Plays the multiples of four among the seeds with both report games.
 */
import { describe } from 'vitest';
import { testSeeds } from '../testSeeds';
import { CLOSE_WORK } from './closeWork';
import { REPORT_GAME } from './steps';

testSeeds(REPORT_GAME, 1);
describe('close work', () => testSeeds(CLOSE_WORK, 1));
