import { randomOf } from '../core/random';
import { MAPS } from '../drive/maps/current';
import { MPL } from '../drive/netRace';
import { _L, upperCase } from '../i18n/text';
import { AG3D, AG3D_KOD0, ag3dCoz, ag3dEskiKod, ag3dHazir, ag3dIdx, ag3dKodGecerli } from '../maps/network';

const RANDOM = -1;
/** In network order. */
const CHOICE_COLOURS = ['#4ecdc4', '#e05548', '#c86bd8', '#5aa9e6', '#54c47a'];

interface RoomMapChoice {
  code: number;
  label: string;
  colour: string;
}

const isRoomCode = (code: unknown): code is number => code === RANDOM || ag3dKodGecerli(code);
export const roomCode = (): number => (isRoomCode(MPL.m3) ? MPL.m3 : RANDOM);
const entryOf = (code: number) => MAPS[ag3dIdx(AG3D[code - AG3D_KOD0])];
const registeredCodes = (): number[] => AG3D.map((_, position) => AG3D_KOD0 + position).filter(entryOf);

/** The field `m3` of the host's room configuration; left out when the host has no 3D maps. */
export const ag3dCfgGonder = (): number | undefined => (ag3dHazir() ? roomCode() : undefined);

/** The room's code from a received configuration; an old host sends only its base map `mi`. */
export function ag3dCfgM3(config: { m3?: unknown; mi?: unknown }): number {
  if (isRoomCode(config.m3)) return config.m3;
  return config.mi === 1 || config.mi === 2 ? AG3D_KOD0 + AG3D.indexOf(ag3dCoz(config.mi, 0)) : RANDOM;
}

/** The code that the host sends with a start; null without 3D maps. */
export function ag3dMapPick(): number | null {
  if (!ag3dHazir()) return null;
  const codes = registeredCodes();
  return codes.includes(MPL.m3) ? MPL.m3 : randomOf(codes);
}

/** The choices of the room's ("oda") map selector. */
export function ag3dOdaListe3D(): RoomMapChoice[] {
  const named = registeredCodes().map((code) => {
    const { flag, name } = entryOf(code);
    const label = `${flag} ${upperCase(name.split(' ')[0])}`;
    return { code, label, colour: CHOICE_COLOURS[code - AG3D_KOD0] };
  });
  return [{ code: RANDOM, label: _L('🎲 RASTGELE'), colour: '#8593a8' }, ...named];
}

/** The host taps a choice: a code, or without 3D maps a base index. True when it is another than before. */
export function ag3dOdaSec(choice: number): boolean {
  const with3D = ag3dHazir();
  if (with3D && !isRoomCode(choice)) return false;
  const mapIdx = with3D ? ag3dEskiKod(choice) : choice;
  const changed = mapIdx !== MPL.mapIdx || (with3D && choice !== MPL.m3);
  MPL.m3 = with3D ? choice : RANDOM;
  MPL.mapIdx = mapIdx;
  return changed;
}
