/*
 * Plays the office game for seeds 1, 5, 9 and so on.
 */
import { OFFICE_GAME } from './steps';
import { testSeeds } from './testSeeds';

testSeeds(OFFICE_GAME, 2);
