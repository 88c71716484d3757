/*
 * Replays recorded step lists, each under the game it belongs to.
 */
import { testCases } from '../testSeeds';
import { CASES, CLOSE_CASES } from './cases';
import { CLOSE_WORK } from './closeWork';
import { REPORT_GAME } from './steps';

testCases(REPORT_GAME, CASES);
testCases(CLOSE_WORK, CLOSE_CASES);
