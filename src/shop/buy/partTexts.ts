/*
 * Words and effects shared by coin purchases and gem deliveries, so both announce a part alike.
 * The callers change the garage first and celebrate afterwards.
 */
import { buySound } from '../../audio/sfx/chimes';
import { bijonSes } from '../../audio/sfx/wrench';
import { garageFx } from '../../garage/feedback';
import { lvlName } from '../../garage/levels';
import { partVar } from '../../garage/variants';
import { _L } from '../../i18n/text';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import type { UpgradePart } from '../../vehicle/upgrades.data';

export const levelLabel = (part: UpgradePart, level: number): string => `${_L(part.name)} — ${lvlName(part, level)}`;

/**
 * An index without a variant leaves the name after the dash empty instead of failing.
 */
export const variantLabel = (part: BodyPart, index: number): string =>
  `${_L(part.name)} — ${partVar(part, index)?.name ?? ''}`;

/** The sound and sight of a purchase; the wheel nuts follow when something was bolted on. */
export function celebrate(coins: number, message: string, boltedOn: boolean): void {
  buySound();
  if (boltedOn) bijonSes(0.16);
  garageFx(coins, message);
}
