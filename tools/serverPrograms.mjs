// The programs that the server needs on several machines. Plain JavaScript, since the setup asks for them too.
import { existsSync, readdirSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** Each program with its Debian package. */
const SERVER_PROGRAMS = { initdb: 'postgresql', 'redis-server': 'redis-server', nginx: 'nginx' };

const POSTGRES_VERSIONS = '/usr/lib/postgresql';

/** @param {string} name */
export function findProgram(name) {
  const versions = existsSync(POSTGRES_VERSIONS) ? readdirSync(POSTGRES_VERSIONS) : [];
  const folders = [
    ...versions.sort((a, b) => Number(b) - Number(a)).map((version) => join(POSTGRES_VERSIONS, version, 'bin')),
    ...(process.env.PATH ?? '').split(delimiter),
    '/usr/sbin',
  ];
  return folders.map((folder) => join(folder, name)).find(existsSync);
}

/** The Debian packages of those that are not installed. */
export function missingServerPackages() {
  return Object.entries(SERVER_PROGRAMS).flatMap(([name, inPackage]) => (findProgram(name) ? [] : [inPackage]));
}
