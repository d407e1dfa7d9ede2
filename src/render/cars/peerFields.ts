import { finite, isOneOf } from '../../core/json';
import { clamp, roundTo } from '../../core/math';
import { airkModOk, airkSelOn } from '../../garage/air/modes';
import { airkOwned } from '../../garage/air/ownership';
import { AIRK_DY } from '../../garage/air/rideHeight';
import { AIRK_HORN_IDS, airkHornId } from '../../garage/horns';
import { NEON_COLS, neonColor } from '../../garage/neon';
import { AIRK } from '../../garage/state';
import { SKINS } from '../../rules/skins.data';
import { S } from '../../vehicle/state';
import { pfxAktif } from '../fx/skins/police';
import { PFX } from '../fx/state';

// What a car tells the other players of its horn, lights, ride height and underglow.

interface AccessoryFields {
  /** The horn sounding: its position in `AIRK_HORN_IDS`, plus 1. */
  h: number;
  /** High beam. */
  hl: 0 | 1;
  /** Body drop in ride levels, 0 to 2. */
  as: number;
  /** 1 braking, 2 with locked wheels. */
  br: number;
  /** Police lights. */
  pl: 0 | 1;
  /** Underglow as six hex digits; empty for none. */
  ne: string;
}

/** The underglow last sent on a channel, and the game time of that. */
interface NeonSent {
  ne: string | null;
  t: number;
}
/** What an online race last sent of the own car's underglow. */
export const MP5_TX: NeonSent = { ne: null, t: -99 };
/** What online free drive last sent of the own car's underglow. */
export const FRO5_TX: NeonSent = { ne: null, t: -99 };

/** The underglow is sent again this often, s, so that a player who joins soon sees it. */
const MP5_NE_SN = 1;
const HEX_DIGITS = /^[0-9a-f]{6}$/i;

const cleanHex = (text: unknown): string =>
  typeof text === 'string' && HEX_DIGITS.test(text) ? text.toLowerCase() : '';
const digitsOf = (colour: string | null | undefined): string => (colour?.[0] === '#' ? cleanHex(colour.slice(1)) : '');

/** The own car's fields for an outgoing packet; those that are off are left out. */
export function mp5Out(sent: NeonSent): Partial<AccessoryFields> {
  const fields: Partial<AccessoryFields> = {};
  if (airkModOk()) {
    if (AIRK.horn) fields.h = AIRK_HORN_IDS.indexOf(airkHornId()) + 1;
    if (airkSelOn()) fields.hl = 1;
    if (airkOwned() && AIRK.cur > 0.5) fields.as = roundTo(Math.min(2, AIRK.cur / AIRK_DY[1]), 1);
  }
  if (S.lockup && Math.abs(S.speed) > 2) fields.br = 2;
  else if (S.brake > 0.1) fields.br = 1;
  if (PFX.on && pfxAktif()) fields.pl = 1;

  const neon = digitsOf(neonColor());
  if (neon !== sent.ne || S.time - sent.t >= MP5_NE_SN || S.time < sent.t) {
    fields.ne = neon;
    sent.ne = neon;
    sent.t = S.time;
  }
  return fields;
}

/** Makes a received packet's fields safe, in place. `n` is the nitro; without `ne` the previous colour stays. */
export function mp5San<Packet extends Record<string, unknown>>(
  packet: Packet,
  previous?: { ne?: unknown } | null,
): Packet & AccessoryFields & { n: number } {
  const horn = finite(packet.h);
  const nitro = Object.hasOwn(packet, 'nz') ? packet.nz : packet.n;
  delete packet.nz;
  const safe: AccessoryFields & { n: number } = {
    h: AIRK_HORN_IDS[horn - 1] ? horn : 0,
    hl: packet.hl === 1 ? 1 : 0,
    pl: packet.pl === 1 ? 1 : 0,
    as: clamp(finite(packet.as), 0, 2),
    br: isOneOf([1, 2], packet.br) ? packet.br : 0,
    n: nitro === 1 ? 1 : 0,
    ne: cleanHex(packet.ne === undefined ? previous?.ne : packet.ne),
  };
  return Object.assign(packet, safe);
}

/** The colours that a peer may glow in, by their digits: the palette's and the skins'. */
const MP5_NEON_OK = new Map(
  [...NEON_COLS.map(({ c }) => c), ...Object.values(SKINS).flatMap(({ neon }) => neon ?? [])].map((c) => [
    digitsOf(c),
    c,
  ]),
);

function colourDistance(a: number, b: number): number {
  let sum = 0;
  for (let shift = 0; shift <= 16; shift += 8) sum += (((a >> shift) & 255) - ((b >> shift) & 255)) ** 2;
  return sum;
}

/** The colour to draw for a peer's `ne`. A made-up one becomes the palette's nearest: each colour costs a sprite. */
export function mp5NeonCol(ne: string | undefined): string | null {
  if (!ne) return null;
  const known = MP5_NEON_OK.get(ne);
  if (known) return known;
  const wanted = Number.parseInt(ne, 16);
  const distance = ({ c }: { c: string }): number => colourDistance(wanted, Number.parseInt(c.slice(1), 16));
  return NEON_COLS.reduce((best, next) => (distance(next) < distance(best) ? next : best)).c;
}
