/** Deciding a player's name and picture. */

import { LONGEST_NAME, nameFault } from '../../src/rules/names';
import type { NameRefused } from '../../src/rules/wire/presence';
import { lockedPlayer } from '../accounts/login';
import { accountNamed, updateAccount } from '../accounts/records';
import { randomText } from '../frame/secrets';
import type { Work } from '../frame/service';
import type { Settings } from '../frame/settings';

/** The profile pictures; the last of them are the honorary accounts' alone. */
const PICTURES = { common: 46, all: 50 };

export function allowedPicture({ honoraryUids }: Settings, uid: string, av: number): number {
  return av < (honoraryUids.includes(uid) ? PICTURES.all : PICTURES.common) ? av : 0;
}

async function faultOf({ db, settings }: Work, uid: string, nick: string): Promise<NameRefused['nick_error'] | null> {
  if (nameFault(nick, settings.reservedNames)) return 'bad';
  const owner = await accountNamed(db, nick);
  return owner && owner.uid !== uid ? 'taken' : null;
}

/** The stem with digits, and more of them with every try. In the end they replace even a stem that is reserved. */
async function freeName(work: Work, uid: string, stem: string): Promise<string> {
  for (let digits = 2; ; digits = Math.min(digits + 1, LONGEST_NAME)) {
    const nick = stem.slice(0, LONGEST_NAME - digits) + randomText(work.server.draw, '0123456789', digits);
    if (!(await faultOf(work, uid, nick))) return nick;
  }
}

/** Stores the picture, and the name if it can be had. A name once accepted is not judged again. */
export async function applyLook(work: Work, uid: string, nick: string, av: number): Promise<NameRefused | null> {
  const { nick: accepted } = await lockedPlayer(work.db, uid);
  const fault = nick === accepted ? null : await faultOf(work, uid, nick);
  await updateAccount(work.db, uid, fault ? { av } : { av, nick, nickKey: nick.toLowerCase() });
  if (!fault) return null;
  return { ok: 1, nick_error: fault, nick: accepted ?? (await freeName(work, uid, fault === 'bad' ? 'PILOT' : nick)) };
}
