/*
 * Plays the report game for seeds that leave remainder three, such as 3, 7 and 11.
 */
import { testSeeds } from '../testSeeds';
import { REPORT_GAME } from './steps';

testSeeds(REPORT_GAME, 4);
