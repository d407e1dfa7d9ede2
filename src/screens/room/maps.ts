/** The room's choice of a map. */

import { inRect, type Point } from '../../core/geometry';
import { MAPS, MAPS_TABAN_N } from '../../drive/maps/current';
import { MPL } from '../../drive/netRace';
import { _L, upperCase } from '../../i18n/text';
import { ag3dHazir } from '../../maps/network';
import { mpCfgSend } from '../../multiplayer/hostSettings';
import { ag3dOdaListe3D, ag3dOdaSec, roomCode } from '../../multiplayer/roomMapChoice';
import { INK } from '../../shell/palette';
import { drawChip } from './chip';
import { rmMapRect } from './layout';

/**
 * The `code` is what a tap hands to `ag3dOdaSec` and what marks the glowing chip; in the base list
 * it is an index into `MAPS`, or -1 for random.
 */
interface Choice {
  code: number;
  label: string;
  colour: string;
}

/** Without 3D maps: the base maps, by their index. */
function baseChoices(): Choice[] {
  // `rmMapRect` divides one row among all chips, so with three or more base maps each label keeps
  // only the first word of its translated name.
  const shortened = MAPS_TABAN_N > 2;
  const named = MAPS.slice(0, MAPS_TABAN_N).map(({ flag, name }, code) => {
    const text = _L(name);
    return { code, label: `${flag} ${upperCase(shortened ? text.split(' ')[0] : text)}`, colour: INK.teal };
  });
  return [{ code: -1, label: _L('🎲 RASTGELE'), colour: INK.grey }, ...named];
}

const choices = (): Choice[] => (ag3dHazir() ? ag3dOdaListe3D() : baseChoices());

/** Draws the room's map selector. */
export function ag3dOdaCiz(dim: boolean): void {
  // The chosen code must come from the same source as the list, or no chip or the wrong one would
  // glow.
  const chosen = ag3dHazir() ? roomCode() : MPL.mapIdx;
  const listed = choices();
  for (const [i, { code, label, colour }] of listed.entries()) {
    drawChip(rmMapRect(i, listed.length), label, { chosen: code === chosen, colour, size: 11, dim });
  }
}

/** True when the host has tapped a map. */
export function tapMaps(at: Point): boolean {
  const listed = choices();
  const hit = listed.find((_, i) => inRect(at, rmMapRect(i, listed.length)));
  // Settings go out only if `ag3dOdaSec` accepts the choice, but a refused tap still counts as
  // taken.
  if (hit && ag3dOdaSec(hit.code)) mpCfgSend();
  return hit !== undefined;
}
