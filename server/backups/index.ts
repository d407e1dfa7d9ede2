import { existsSync, statSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { noteDeleted, notedAsDeleted, repeatDeletions } from '../accounts/deletion';
import { migrate } from '../frame/database/migrate';
import { isSqlite } from '../frame/database/open';
import { DATABASE_FILE } from '../frame/dataDir';
import type { Command, Server, Service } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { setSwitch } from '../frame/switches';
import { isInUse, restoreCopy, writeCopy } from './copies';

/** Other machines have deleted accounts too, which this one's file does not name yet. */
async function noteAllDeletions(server: Server): Promise<void> {
  const noted = new Set(await notedAsDeleted(server));
  const deleted = await server.database.selectFrom('deleted').select('uid').execute();
  const unnoted = deleted.map(({ uid }) => uid).filter((uid) => !noted.has(uid));
  await noteDeleted(server, unnoted);
}

async function afterRestoring(server: Server): Promise<void> {
  await migrate(server.database, server.services);
  await setSwitch(server.database, 'restored', server.clock.now());
  await repeatDeletions(server);
}

/** Without its players, a server on a new PostgreSQL would take them in one by one, and know no friend or gem of theirs. */
async function refuseWithoutPlayers({ settings, database }: Server): Promise<void> {
  const before = join(settings.dataDir, DATABASE_FILE);
  if (isSqlite(database) || !existsSync(before)) return;
  if (await database.selectFrom('accounts').select('uid').limit(1).executeTakeFirst()) return;
  throw new OperatorError(
    `PostgreSQL knows no player yet. "npm run operate -- restore ${before}" takes over those of SQLite. To begin anew, rename that file.`,
  );
}

const commands: Command[] = [
  {
    usage: 'backup <file>',
    about: 'copies the database to a new file, while the server runs',
    transaction: false,
    live: false,
    async run({ server }, [file]) {
      if (existsSync(file)) throw new OperatorError(`${file} exists already.`);
      await writeCopy(server, resolve(file));
      return `The backup is in ${file}.`;
    },
  },
  {
    usage: 'restore <file>',
    about: 'replaces the database by a backup; stop the server first',
    transaction: false,
    async run({ server }, [file]) {
      if (!statSync(file, { throwIfNoEntry: false })?.isFile()) throw new OperatorError(`There is no file ${file}.`);
      if (await isInUse(server)) throw new OperatorError('The database is in use. Stop all servers first.');
      await noteAllDeletions(server);
      await restoreCopy(server, resolve(file));
      await afterRestoring(server);
      return `${file} is restored.`;
    },
  },
  {
    usage: 'restored',
    about: 'must follow a restoring by other means, before the server starts',
    transaction: false,
    run: ({ server }) => afterRestoring(server).then(() => 'The restoring is noted.'),
  },
];

export const backups: Service = { name: 'backups', commands, start: refuseWithoutPlayers };
