/** The server's settings, from the environment. `docs/server.md` explains each. */

import { accessSync, constants, existsSync } from 'node:fs';
import { isIP } from 'node:net';
import { join, resolve } from 'node:path';
import { fieldsOf, isOneOf, textOf } from '../../src/core/json';
import { isSigningKey } from '../../src/rules/signature';

export type Environment = Readonly<Record<string, string | undefined>>;
export type Settings = ReturnType<typeof readSettings>;

/** A fault that the operator can mend, told in one sentence and without a stack. */
export class OperatorError extends Error {}

const LOG_LEVELS = ['debug', 'info', 'warn', 'error', 'silent'] as const;
const SHORTEST_SECRET = 32;
const DISK_FAULT = /^(EPERM|EROFS|ENOSPC|ENOTDIR|SQLITE_FULL|SQLITE_IOERR)/;

const wordsOf = (text: string): string[] => text.match(/[^\s,]+/g) ?? [];
const isPort = (text: string): boolean => /^\d{1,5}$/.test(text) && Number(text) < 2 ** 16;
const isAddressOf = (scheme: RegExp) => (text: string) => scheme.test(text) && URL.canParse(text);

function isNetwork(text: string): boolean {
  const [address, bits = '0', ...rest] = text.split('/');
  return isIP(address) > 0 && /^\d+$/.test(bits) && Number(bits) <= (isIP(address) === 4 ? 32 : 128) && !rest.length;
}

export function readSettings(env: Environment) {
  /** The message never repeats the value, which may be a secret. */
  function checked(name: string, isRight: (text: string) => boolean, form: string): string {
    const text = env[name] ?? '';
    if (text && !isRight(text)) throw new OperatorError(`The setting ${name} must be ${form}.`);
    return text;
  }
  const level = checked('LOG_LEVEL', (text) => isOneOf(LOG_LEVELS, text), `one of ${LOG_LEVELS.join(', ')}`);
  const proxies = checked('TRUST_PROXY', (text) => wordsOf(text).every(isNetwork), 'a list of addresses or networks');
  const settings = {
    port: Number(checked('PORT', isPort, 'a number up to 65535') || 5180),
    host: env.HOST || '0.0.0.0',
    dataDir: resolve(env.DATA_DIR || 'data'),
    gameDir: resolve(env.GAME_DIR || 'dist'),
    databaseUrl: checked('DATABASE_URL', isAddressOf(/^postgres(ql)?:/), 'an address like postgres://user@host/name'),
    redisUrl: checked('REDIS_URL', isAddressOf(/^rediss?:/), 'an address like redis://host:6379'),
    redisPrefix: env.REDIS_PREFIX || 'torvessa:',
    tokenSecret: checked('TOKEN_SECRET', (text) => text.length >= SHORTEST_SECRET, 'at least 32 characters long'),
    signingKey: checked('VITE_SURK', isSigningKey, 'at least 40 characters of base64'),
    trustedProxies: wordsOf(proxies),
    standIns: checked('STAND_INS', (text) => text === '0' || text === '1', '0 or 1') === '1',
    logLevel: level || 'info',
    honoraryUids: wordsOf(env.VITE_HONORARY_UIDS ?? ''),
    /** Listed outside the league's ranking. */
    staffUids: wordsOf(env.VITE_STAFF_ROLES ?? '').map((entry) => entry.split(':')[0]),
    reservedNames: ['torvessa', ...wordsOf(env.VITE_RESERVED_NAMES ?? '')],
    operator: {
      name: env.OPERATOR_NAME || env.VITE_MAKER_NAME || 'Kestrune',
      address: env.OPERATOR_ADDRESS ?? '',
      email: checked('VITE_CONTACT_EMAIL', (text) => /^[^\s@]+@[^\s@]+$/.test(text), 'an e-mail address'),
    },
  };
  if (settings.databaseUrl && !settings.tokenSecret)
    throw new OperatorError('With DATABASE_URL, all processes need the same TOKEN_SECRET.');
  return settings;
}

/** This process's environment, filled up from `.env.local`, which the game's build reads too. */
export function localEnvironment(folder = '.'): Environment {
  const file = join(folder, '.env.local');
  if (existsSync(file)) {
    accessSync(file, constants.R_OK);
    process.loadEnvFile(file);
  }
  return process.env;
}

/** Its sentence for what the operator can mend, such as a command that he runs as another user than the server's. */
function explained(error: unknown): unknown {
  const { code, message } = fieldsOf(error);
  if (code === 'EACCES') return `${textOf(message)}. The server and its commands run as the user who owns its files.`;
  if (DISK_FAULT.test(textOf(code))) return `${textOf(message)}.`;
  return error instanceof OperatorError ? error.message : error;
}

/** Runs a program; an operator's fault ends it with its sentence alone. */
export async function runProgram(program: () => Promise<unknown>): Promise<void> {
  try {
    await program();
  } catch (error) {
    console.error(explained(error));
    process.exit(1);
  }
}
