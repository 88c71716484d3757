import { createHash, randomUUID } from 'node:crypto';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import type { Company, Record_, Store, Value } from './contract.ts';
import { entities } from './entities.ts';
import type { Entity, Field, FieldType } from './entityTypes.ts';
import { column, defaultOf, entityOf } from './model.ts';

const columnTypes: Record<FieldType, string> = {
  uuid: 'TEXT',
  text: 'TEXT',
  int: 'INTEGER',
  num: 'REAL',
  flag: 'INTEGER',
  dt: 'TEXT',
  day: 'TEXT',
  json: 'TEXT',
  address: 'TEXT',
};

const storedFields = (entity: Entity) => Object.entries(entity.fields).filter(([, field]) => !field.sql);

function schemaOf(name: string, entity: Entity): string[] {
  const columns = storedFields(entity).map(([field, { type }]) => `"${field}" ${columnTypes[type]}`);
  const index = (fields: string, unique = '') => {
    const list = fields.split(', ').map((field) => `"${field}"`);
    return `CREATE ${unique} INDEX "${name}: ${fields}" ON "${name}" (company, ${list.join(', ')})`;
  };
  return [
    `CREATE TABLE "${name}" (company TEXT NOT NULL, deleted INTEGER NOT NULL DEFAULT 0, ${columns.join(', ')})`,
    ...[...new Set([entity.id, entity.int])].map((key) => index(key, 'UNIQUE')),
    ...entity.indexes.map((fields) => index(fields)),
  ];
}

const schema = [
  'CREATE TABLE file (company TEXT, path TEXT, name TEXT, type TEXT, content BLOB, PRIMARY KEY (company, path))',
  ...Object.entries(entities).flatMap(([name, entity]) => schemaOf(name, entity)),
];

/** A value as its column holds it. */
function toColumn(type: FieldType, value: Value | undefined): string | number | null {
  if (value === null || value === undefined) return null;
  if (type === 'json') return JSON.stringify(value);
  if (type === 'flag') return value === true || Number(value) === 1 || value === 'true' ? 1 : 0;
  if (type === 'int' || type === 'num') {
    const number = value === '' ? Number.NaN : Number(value);
    return Number.isNaN(number) ? null : number;
  }
  const text = String(value);
  if (type === 'uuid') return text.toLowerCase() || null;
  if ((type === 'dt' || type === 'day') && !text) return null;
  return text;
}

/** A value as records show it. */
export function fromColumn(type: FieldType, value: unknown): Value {
  if (type === 'flag') return value === 1;
  if (type === 'json') return typeof value === 'string' ? JSON.parse(value) : null;
  return (value ?? null) as Value;
}

/** Whether `find` and `list` return the field: not a calculated one that is hidden or must be named. */
const visible = (field: Field) => !(field.sql && (field.named || field.hidden));

/** Opens the database in a file, or in memory. A file whose tables are not today's starts anew, empty. */
export function openStore(file = ':memory:', options: { base?: () => string } = {}): Store {
  const database = new DatabaseSync(file);
  const statements = new Map<string, StatementSync>();
  let depth = 0;

  const run = (sql: string) => {
    let statement = statements.get(sql);
    if (!statement) {
      statement = database.prepare(sql);
      statements.set(sql, statement);
    }
    return statement;
  };

  const whereOf = (entity: Entity, company: Company, where: Record_) => {
    const terms = ['t.company = ?'];
    const values: SQLInputValue[] = [company];
    if (!('deleted' in where)) terms.push('t.deleted = 0');
    for (const [name, value] of Object.entries(where)) {
      const field: Field | undefined = name === 'deleted' ? { type: 'flag' } : entity.fields[name];
      if (!field) throw new Error(`No field "${name}" to look for`);
      const sql = column(field, name, 't');
      if (Array.isArray(value)) {
        terms.push(`${sql} IN (SELECT value FROM json_each(?))`);
        values.push(JSON.stringify(value.map((item) => toColumn(field.type, item))));
      } else {
        terms.push(`${sql} IS ?`);
        values.push(toColumn(field.type, value));
      }
    }
    return { sql: terms.join(' AND '), values };
  };

  const read = (name: string, company: Company, where: Record_, end: string) => {
    const entity = entityOf(name);
    const fields = Object.entries(entity.fields).filter(([, field]) => visible(field));
    const columns = fields.map(([field, definition]) => `${column(definition, field, 't')} AS "${field}"`);
    const condition = whereOf(entity, company, where);
    const rows = run(
      `SELECT ${columns.join(', ')}, t.deleted FROM "${name}" t WHERE ${condition.sql} ORDER BY t."${entity.int}" ${end}`,
    ).all(...condition.values);
    return rows.map((row) => {
      const record: Record_ = {};
      for (const [field, { type }] of fields) record[field] = fromColumn(type, row[field]);
      if (row.deleted) record.deleted = true;
      return record;
    });
  };

  const checkNames = (name: string, entity: Entity, values: Record_) => {
    for (const field of Object.keys(values)) {
      if (!entity.fields[field] && field !== 'deleted') throw new Error(`"${name}" has no field "${field}"`);
    }
  };

  const insertRows = (name: string, company: Company, rows: Record_[]) => {
    const entity = entityOf(name);
    const fields = storedFields(entity);
    const names = ['company', 'deleted', ...fields.map(([field]) => `"${field}"`)];
    const statement = run(
      `INSERT INTO "${name}" (${names.join(', ')}) VALUES (${names.map(() => '?').join(', ')})`,
    );
    for (const row of rows) {
      checkNames(name, entity, row);
      const values = fields.map(([field, definition]) =>
        toColumn(definition.type, row[field] === undefined ? defaultOf(definition) : row[field]),
      );
      statement.run(company, row.deleted ? 1 : 0, ...values);
    }
  };

  const store: Store = {
    companies: () =>
      run('SELECT company FROM company WHERE deleted = 0 ORDER BY rowid')
        .all()
        .map((row) => String(row.company)),

    find: (name, company, where) => read(name, company, where, 'LIMIT 1')[0],

    list: (name, company, where = {}) => read(name, company, where, ''),

    insert(name, company, values) {
      const entity = entityOf(name);
      const record = { ...values };
      if (!record[entity.int]) {
        const highest = run(`SELECT MAX("${entity.int}") AS top FROM "${name}" WHERE company = ?`).get(
          company,
        );
        record[entity.int] = Number(highest?.top ?? 0) + 1;
      }
      if (!record[entity.id]) {
        record[entity.id] =
          entity.fields[entity.id]?.type === 'uuid' ? randomUUID() : String(record[entity.int]);
      }
      insertRows(name, company, [record]);
      const stored = store.find(name, company, {
        [entity.id]: record[entity.id] ?? null,
        deleted: Boolean(record.deleted),
      });
      if (!stored) throw new Error(`The new record of "${name}" is gone`);
      return stored;
    },

    insertMany: (name, company, rows) => store.transaction(() => insertRows(name, company, rows)),

    update(name, company, id, values) {
      const entity = entityOf(name);
      checkNames(name, entity, values);
      const changes = storedFields(entity).filter(([field]) => values[field] !== undefined);
      if (changes.length) {
        const list = changes.map(([field]) => `"${field}" = ?`).join(', ');
        run(`UPDATE "${name}" SET ${list} WHERE company = ? AND "${entity.id}" = ? AND deleted = 0`).run(
          ...changes.map(([field, { type }]) => toColumn(type, values[field])),
          company,
          toColumn(entity.fields[entity.id]?.type ?? 'text', id),
        );
      }
      return store.find(name, company, { [entity.id]: values[entity.id] ?? id });
    },

    remove(name, company, where) {
      const condition = whereOf(entityOf(name), company, where);
      return Number(
        run(`UPDATE "${name}" AS t SET deleted = 1 WHERE ${condition.sql}`).run(...condition.values).changes,
      );
    },

    rows: (sql, ...values) => run(sql).all(...values) as Record_[],

    writeFile(company, path, { name, type, content }) {
      run('INSERT OR REPLACE INTO file VALUES (?, ?, ?, ?, ?)').run(company, path, name, type, content);
    },

    readFile(company, path) {
      const row = run('SELECT name, type, content FROM file WHERE company = ? AND path = ?').get(
        company,
        path,
      );
      return row && { name: String(row.name), type: String(row.type), content: row.content as Uint8Array };
    },

    clear() {
      store.transaction(() => {
        for (const name of ['file', ...Object.keys(entities)]) run(`DELETE FROM "${name}"`).run();
      });
    },

    transaction(work) {
      if (depth) return work();
      database.exec('BEGIN IMMEDIATE');
      depth += 1;
      try {
        const result = work();
        database.exec('COMMIT');
        return result;
      } catch (error) {
        database.exec('ROLLBACK');
        throw error;
      } finally {
        depth -= 1;
      }
    },
  };

  database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = OFF; PRAGMA cache_size = -65536');
  database.function('base', () => options.base?.() ?? '');
  prepareTables(database);
  return store;
}

/** The number in the file that says which tables it has. */
function prepareTables(database: DatabaseSync): void {
  const version = createHash('sha256').update(schema.join('\n')).digest().readInt32BE();
  const found = database.prepare('PRAGMA user_version').get()?.user_version;
  if (found === version) return;
  const tables = database.prepare("SELECT name FROM sqlite_schema WHERE type = 'table'").all();
  for (const { name } of tables) database.exec(`DROP TABLE "${String(name)}"`);
  for (const statement of schema) database.exec(statement);
  database.exec(`PRAGMA user_version = ${version}`);
}
