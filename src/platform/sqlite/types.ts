import type { Database } from './database';

export interface Sqlite {
  open(fileName: string): Promise<Database>;
}
