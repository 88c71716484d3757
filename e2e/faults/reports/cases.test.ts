import { testCases } from '../testSeeds';
import { CASES } from './cases';
import { REPORT_GAME } from './steps';

testCases(REPORT_GAME, CASES);
