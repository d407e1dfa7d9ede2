import type { Compilable, CompiledQuery } from 'kysely';
import { isSqlite } from './open';
import type { Db } from './tables';

type Values = Record<string, string | number | null>;

const MARK = '\0';
/** Gives for every name a mark that holds the name. */
const MARKS = new Proxy({}, { get: (_, name) => MARK + String(name) });

/**
 * A query that is built once, for the busy paths: building costs more than running. `build` sees marks in place of the
 * values, so it may only hand them to the query, never look at them.
 */
export function prepared<V extends Values, Row>(
  build: (db: Db, values: V) => Compilable<Row>,
): (db: Db, values: V) => Promise<Row[]> {
  const byDialect: CompiledQuery<Row>[] = [];
  return async (db, values) => {
    const dialect = Number(isSqlite(db));
    byDialect[dialect] ??= build(db, MARKS as V).compile();
    const query = byDialect[dialect];
    const parameters = query.parameters.map((parameter) =>
      typeof parameter === 'string' && parameter.startsWith(MARK) ? values[parameter.slice(1)] : parameter,
    );
    return (await db.executeQuery<Row>({ ...query, parameters })).rows;
  };
}
