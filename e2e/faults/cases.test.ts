/*
 * Hands the recorded fault runs to the office game's runner.
 */
import { CASES } from './cases';
import { OFFICE_GAME } from './steps';
import { testCases } from './testSeeds';

testCases(OFFICE_GAME, CASES);
