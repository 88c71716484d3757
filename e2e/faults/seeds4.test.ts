/*
 * Leaves the choice of seeds and the registering of tests to testSeeds.
 */
import { testSeeds } from './testSeeds';

testSeeds(4);
