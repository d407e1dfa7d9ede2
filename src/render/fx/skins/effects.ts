/** The special effects of skins, and which of them the player has switched on. */

import { equipSound } from '../../../audio/sfx/chimes';
import { isRecord, own, parseRecord } from '../../../core/json';
import { SKIN } from '../../../garage/state';
import { _T } from '../../../i18n/text';
import type { Skin, SkinEffects } from '../../../rules/skins.data';
import { SKINS } from '../../../rules/skins.data';
import { lsGet, lsSet } from '../../../shell/storage';
import { vehicle } from '../../../vehicle/state';

export const SKIN_EFFECTS = ['duman', 'kalkis'] as const;
export type SkinEffect = (typeof SKIN_EFFECTS)[number];

const ORANGE = _T('Özel efekt: turuncu lastik dumanı');
const ORANGE_AND_GRAPHITE: SkinEffects = {
  duman: ['#e8731c', '#4a4d55'],
  m: _T('Özel efekt: turuncu-grafit lastik dumanı'),
};

/** By the name of the skin's picture. */
export const KFX: Readonly<Record<string, SkinEffects>> = {
  charger70_skin_blower: { kalkis: 1 },
  charger70_skin_v3: { duman: '#c0141c', m: _T('Özel efekt: kırmızı lastik dumanı') },
  viperacr_skin_v3: { duman: ['#e8f3ff', '#4f9bff'], m: _T('Özel efekt: beyaz-mavi lastik dumanı') },
  charger69_skin_v3: { duman: '#e8731c', m: ORANGE },
  camaro69_skin_v3: { duman: '#f08a24', m: ORANGE },
  camarozl1_skin_v3: ORANGE_AND_GRAPHITE,
  camarozl1_skin_v4: ORANGE_AND_GRAPHITE,
};

const STORAGE_KEY = 'zq_kfx';

/** The player's choices by skin id. Every effect starts switched off. */
const KFX_P = new Map<string, Partial<Record<SkinEffect, 0 | 1>>>();

export function loadSkinEffects(): void {
  KFX_P.clear();
  for (const [skin, choice] of Object.entries(parseRecord(lsGet(STORAGE_KEY))))
    if (isRecord(choice)) KFX_P.set(skin, { duman: choice.duman ? 1 : 0, kalkis: choice.kalkis ? 1 : 0 });
}

/** A skin's effects, if it has any. */
export const kfxOf = (skin: Skin | undefined): SkinEffects | null => skin?.fx ?? own(KFX, skin?.img) ?? null;

/** The id of the active car's skin if the player owns it, else empty. */
export function ownedSkin(): string {
  const id = SKIN.eq[vehicle.CAR];
  return id && SKIN.own[id] ? id : '';
}

/** The effects that the active car's skin has. */
export const kfxF = (): SkinEffects | null => kfxOf(own(SKINS, ownedSkin()));

/** Whether the worn skin has this effect switched on. */
export function kfxOn(effect: string): boolean {
  if (effect !== 'duman' && effect !== 'kalkis') return false;
  return !!kfxF()?.[effect] && KFX_P.get(ownedSkin())?.[effect] === 1;
}

/** Switches an effect of the active car's skin on or off. */
export function kfxTog(effect: SkinEffect): void {
  if (!kfxF()?.[effect]) return;
  const skin = ownedSkin();
  KFX_P.set(skin, { ...KFX_P.get(skin), [effect]: kfxOn(effect) ? 0 : 1 });
  lsSet(STORAGE_KEY, JSON.stringify(Object.fromEntries(KFX_P)));
  equipSound();
}
