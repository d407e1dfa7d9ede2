/** Profile pictures: which ones the player may have, and choosing one. */

import { avaIdx } from '../account/avatars';
import type { Avatar, AvatarTier } from '../account/avatars.data';
import { AVATARS } from '../account/avatars.data';
import { presencePing } from '../account/hooks';
import { AVA, CLOUD, PRES } from '../account/state';
import { markUnsaved } from '../account/unsaved';
import { grind } from '../audio/sfx/chimes';
import { wallNow } from '../core/clock';
import { i18n } from '../i18n/state';
import { _L, _T } from '../i18n/text';
import { HONORARY_UIDS } from '../shell/build';
import { INK } from '../shell/palette';
import { putS } from '../shell/storage';
import { showMsg } from '../vehicle/message';
import { trophyById, trophyHas } from './trophies';

const TIER_LOOKS: Record<AvatarTier, { name: string; colour: string }> = {
  seri: { name: _T('SERİ'), colour: INK.grey },
  nadir: { name: _T('NADİR'), colour: INK.blue },
  efsanevi: { name: _T('EFSANEVİ'), colour: INK.purple },
  ranked: { name: _T('RANKED'), colour: INK.gold },
  ozel: { name: _T('ÖZEL'), colour: INK.gold },
};

export const avaName = (avatar: Avatar): string => (i18n.LANG === 'tr' ? avatar.n : (avatar.en ?? avatar.n));
export const avaTierName = (avatar: Avatar): string => _L(TIER_LOOKS[avatar.t].name);
export const avaTierCol = (avatar: Avatar): string => TIER_LOOKS[avatar.t].colour;

/** Whether the player may have a picture at all: an honorary one is only for its owners. */
export const avaOwn = (avatar: Avatar): boolean => !avatar.honorary || HONORARY_UIDS.includes(CLOUD.uid);

export function avaUnlocked(index: number): boolean {
  const avatar = AVATARS[avaIdx(index)];
  return avaOwn(avatar) && (!avatar.lock || trophyHas(avatar.lock));
}

const EVERY_INDEX = [...AVATARS.keys()];
const PUBLIC_INDEXES = EVERY_INDEX.filter((index) => !AVATARS[index].honorary);

/** The pictures that the picker shows, locked ones too. */
export const avaList = (): readonly number[] => (HONORARY_UIDS.includes(CLOUD.uid) ? EVERY_INDEX : PUBLIC_INDEXES);

/** The first picture that a trophy unlocks, or −1. */
export const trophyAvatarFor = (id: string): number => AVATARS.findIndex((avatar) => avatar.lock === id);

function refuse(avatar: Avatar): void {
  const trophy = trophyById(avatar.lock);
  const text = trophy
    ? `🔒 ${avaName(avatar)}${_L(' — kupa: ')}${_L(trophy.n)} (${_L(trophy.d)})`
    : `🎖 ${avaName(avatar)}${_L(' — onursal profil, yalnız sahibine')}`;
  showMsg(text, INK.orange, trophy ? 2.6 : 2.4);
  grind();
}

/** Chooses a picture, or tells why it cannot be had. */
export function avaSet(index: number): void {
  if (!avaUnlocked(index)) {
    refuse(AVATARS[avaIdx(index)]);
    return;
  }
  AVA.i = avaIdx(index);
  putS('zq_ava', { i: AVA.i, t: wallNow() });
  markUnsaved();
  PRES.t = -Infinity;
  presencePing();
}
