import { testServer } from '../../../server/testing/kit';
import { World } from '../../../tests/bench/devices/world';
import { fieldsOf, listOf } from '../../core/json';

/** A world with a real server, for the running test. */
export async function testWorld() {
  const server = await testServer();
  const { network } = server;
  const began = server.clock.now();
  return {
    world: new World(server),
    server,
    network,
    /** The seconds at which requests to a path have left. */
    timesOf: (path: string): number[] => network.to(path).map(({ at }) => (at - began) / 1000),
    /** The body of the last request to a path. */
    lastBody: (path: string) => fieldsOf(network.to(path).at(-1)?.body),
    /** The keys of all events that have been sent. */
    events: (): unknown[] =>
      network.to('ev').flatMap(({ body }) => listOf(fieldsOf(body).evs).map((e) => listOf(e)[0])),
  };
}

/** The options of a device in the native shell, which names its installation. */
export const PHONE = { query: '?anchor=phone-1234', bridges: { ZQDIAG: {} } };
