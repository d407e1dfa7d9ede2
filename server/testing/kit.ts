import { onTestFinished, vi } from 'vitest';
import { startTestServer, type TestServer, type TestServerOptions } from '../../tests/bench/server';

/** A server that lasts for the running test. */
export async function testServer(options?: TestServerOptions): Promise<TestServer> {
  const server = await startTestServer(options);
  onTestFinished(() => server.close());
  return server;
}

/** Every row of every table, as one text. */
export async function allRecords({ inside: { database } }: TestServer, except: string[] = []): Promise<string> {
  const tables = (await database.introspection.getTables()).filter(({ name }) => !except.includes(name));
  const lines: string[] = [];
  for (const { name } of tables) {
    const rows = await database.withTables<Record<string, object>>().selectFrom(name).selectAll().execute();
    lines.push(...rows.map((row) => `${name} ${JSON.stringify(row)}`));
  }
  return lines.sort().join('\n');
}

/** The id in what `notice` or `gift` has printed. */
export const idIn = (printed: string): number => Number(/\d+/.exec(printed)?.[0]);

/** Tries a check until it holds, also on a busy machine. */
export const eventually = <T>(check: () => T | Promise<T>): Promise<T> => vi.waitFor(check, 60_000);
