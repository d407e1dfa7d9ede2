import { BODY, type SlotKey } from '../vehicle/fitted';
import { UPG, vehicle } from '../vehicle/state';
import { SKIN } from './state';

/** The body slots of a look string, in their order after paint, wing and exhaust. */
export const LOOK_SLOTS: readonly SlotKey[] = ['fbump', 'rbump', 'hood', 'trunk', 'shell', 'wheels', 'kit'];

function ownedVariant(slot: SlotKey): number {
  const { eq, own } = BODY[slot];
  return eq > 0 && own.includes(eq) ? eq : 0;
}

/** Tells other players' games how to dress the active car. Nothing is shown off that isn't owned. */
function mpCfgStr(): string {
  const skin = SKIN.eq[vehicle.CAR];
  const ownedSkin = skin && SKIN.own[skin] ? skin : '';
  return [UPG.paint, UPG.wing, UPG.exhaust, ...LOOK_SLOTS.map(ownedVariant), ownedSkin].join('|');
}

export { mpCfgStr as lookString };
