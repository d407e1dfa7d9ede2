/** What a player may be called. */

import { foldName, nickKufur } from './profanity';

/** The form of a name. */
export const NICK_RE = /^[A-Za-z0-9]{4,14}$/;
const SHORTEST_NAME = 4;
export const LONGEST_NAME = 14;

// biome-ignore format: a table
const NICK_TR: Record<string, string> = {
  Ç: 'C', Ğ: 'G', İ: 'I', Ö: 'O', Ş: 'S', Ü: 'U', ç: 'c', ğ: 'g', ı: 'i', ö: 'o', ş: 's', ü: 'u',
};

const randomFrom = (least: number, most: number): number => least + Math.floor(Math.random() * (most - least + 1));

/** A made-up name for a player who gives none. */
export const pilotNick = (): string => `PILOT${randomFrom(10_000, 99_999)}`;

/** A typed name with only plain letters and digits, and not too many. */
export const nickClean = (text: string): string =>
  text.replace(/[^A-Za-z0-9]/g, (sign) => NICK_TR[sign] ?? '').slice(0, LONGEST_NAME);

/** Two random digits ("rakam"). */
const nickRakam = (): number => randomFrom(10, 99);

/** A name with two digits "added", for when it is taken. */
export const nickEkli = (base: string): string => base.slice(0, LONGEST_NAME - 2) + nickRakam();

/** "Completes" a name that is too short with digits. */
export function nickTamamla(text: string): string {
  let name = text;
  while (name && name.length < SHORTEST_NAME) name += nickRakam();
  return name.slice(0, LONGEST_NAME);
}

/** Whether a name holds one of the reserved words, however it is spelt. */
function isReservedName(name: string, reserved: readonly string[]): boolean {
  const plain = foldName(name).replace(/[^a-z0-9]/g, '');
  return reserved.some((word) => plain.includes(word.toLowerCase()));
}

/** What is wrong with a name; null when it can be had. */
export function nameFault(name: string, reserved: readonly string[]): 'reserved' | 'offensive' | 'form' | null {
  if (isReservedName(name, reserved)) return 'reserved';
  if (nickKufur(name)) return 'offensive';
  return NICK_RE.test(name) ? null : 'form';
}
