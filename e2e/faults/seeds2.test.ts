import { testSeeds } from './testSeeds';

testSeeds(2);
