import { previewOf } from '../carart/peers/schedule';
import { PEER_COMP, PEER_W, type PeerComposite } from '../carart/state';
import { monoNow } from '../core/clock';
import { own } from '../core/json';
import { variantCount } from '../garage/levels';
import { SKINS } from '../rules/skins.data';
import { IMG, imgOk } from '../shell/images';

/** Each livery is shown on rims of its own, so that the shop's cards differ. */
function heroRims(id: string): number {
  const liveries = Object.keys(SKINS).filter((key) => SKINS[key].livery);
  return 1 + (Math.max(0, liveries.indexOf(id)) % Math.max(1, variantCount('wheels') - 1));
}

/** A card's picture takes a slow device a part of a frame as it comes, so no two are asked for within this time, ms. */
const APART_MS = 50;
let lastAsked = Number.NEGATIVE_INFINITY;

function mayCome(picture: string): boolean {
  if (IMG.has(picture)) return true;
  const now = monoNow();
  if (now - lastAsked < APART_MS) return false;
  lastAsked = now;
  return true;
}

/**
 * A skin's preview on its car; null while it is not ready. `shownWidth` is for what the player looks at, in pixels: it goes
 * first, and has a big copy (`hi`) besides if it needs one. That is not kept, to spare memory.
 */
export function skinHero(id: string, shownWidth = 0): PeerComposite | null {
  const skin = own(SKINS, id);
  if (!skin) return null;
  const large = shownWidth > PEER_W;
  const cardUid = `_skin_${id}`;
  const uid = large ? `_studio_${id}` : cardUid;
  const look = `0|0|0|0|0|0|0|0|${heroRims(id)}|0`;
  const isThere = (shownWidth > 0 || mayCome(skin.img)) && imgOk(skin.img);
  const made = isThere ? previewOf(uid, skin.car, look, { skin: id }, shownWidth > 0) : null;
  if (large) PEER_COMP.delete(uid);
  // The card shows the same.
  if (large && made) PEER_COMP.set(cardUid, { ...made, hi: null });
  return made;
}
