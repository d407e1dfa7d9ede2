/** Profile pictures: which ones the player may have, the choice, and how they are drawn. */

import { grind } from '../audio/sfx/chimes';
import { wallNow } from '../core/clock';
import { hexA } from '../core/color';
import { isRecord, own } from '../core/json';
import { TAU } from '../core/math';
import { i18n } from '../i18n/state';
import { _L, _T } from '../i18n/text';
import { presencePing } from '../online/hooks';
import { CLOUD, PRES } from '../online/state';
import { HONORARY_UIDS, KIMLIK_ROL } from '../shell/build';
import { framedDisc } from '../shell/draw/panels';
import { write } from '../shell/draw/text';
import { font } from '../shell/fonts';
import { img, imgOk } from '../shell/images';
import { showMsg } from '../shell/message';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { getS, putS } from '../shell/storage';
import type { Avatar, AvatarAtlas, AvatarTier } from './avatars.data';
import { AVATARS } from './avatars.data';
import { AVA } from './state';
import { trophyById, trophyHas } from './trophies';

export const AVA_CELL = 192;
export const AVA_COLS = 8;

/** The picture of each atlas. */
const AVA_IMG: Record<AvatarAtlas, string> = {
  n: 'ava_normal',
  r: 'ava_ranked',
  o: 'ava_honorary',
  legacy: 'ava_legacy',
};

const TIER_LOOKS: Record<AvatarTier, { name: string; colour: string }> = {
  seri: { name: _T('SERİ'), colour: INK.grey },
  nadir: { name: _T('NADİR'), colour: INK.blue },
  efsanevi: { name: _T('EFSANEVİ'), colour: INK.purple },
  ranked: { name: _T('RANKED'), colour: INK.gold },
  ozel: { name: _T('ÖZEL'), colour: INK.gold },
};

const STAFF_BADGES = {
  dev: { t: '👑 Developer', c: '#ffd166' },
  gm: { t: '🛡 Game Master', c: '#ff8a5c' },
  tester: { t: '🧪 Tester', c: '#4ecdc4' },
};

/** An account's staff badge, text and colour ("kimlik rolü": identity role). */
export const kimlikRol = (uid: string): { t: string; c: string } | undefined => own(STAFF_BADGES, own(KIMLIK_ROL, uid));

/** Any stored or received value as an index of `AVATARS`. */
export function avaIdx(value: unknown): number {
  const index = Math.trunc(Number(value));
  return index > 0 && index < AVATARS.length ? index : 0;
}

export const avaName = (avatar: Avatar): string => (i18n.LANG === 'tr' ? avatar.n : (avatar.en ?? avatar.n));
export const avaTierName = (avatar: Avatar): string => _L(TIER_LOOKS[avatar.t].name);
export const avaTierCol = (avatar: Avatar): string => TIER_LOOKS[avatar.t].colour;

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

export function loadAvatar(): void {
  const stored = getS('zq_ava');
  AVA.i = isRecord(stored) ? avaIdx(stored.i) : 0;
}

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
  CLOUD.dirty = true;
  PRES.t = 0;
  presencePing();
}

/** An atlas, once it can be drawn. */
export const avaImg = (key: AvatarAtlas): HTMLImageElement | null => (imgOk(AVA_IMG[key]) ? img(AVA_IMG[key]) : null);

function drawCell(atlas: HTMLImageElement, cell: number, x: number, y: number, r: number): void {
  const { ctx } = shell;
  const left = (cell % AVA_COLS) * AVA_CELL;
  const top = Math.floor(cell / AVA_COLS) * AVA_CELL;
  ctx.save();
  ctx.beginPath();
  ctx.arc(x, y, r, 0, TAU);
  ctx.clip();
  ctx.drawImage(atlas, left, top, AVA_CELL, AVA_CELL, x - r, y - r, 2 * r, 2 * r);
  ctx.restore();
}

/** A picture as a circle of radius `r`, perhaps in a ring of that colour; `dim` shows it locked. */
export function drawAvatar(x: number, y: number, r: number, index: unknown, ring = '', dim = false): void {
  const { ctx } = shell;
  const avatar = AVATARS[avaIdx(index)];
  const atlas = avaImg(avatar.g);
  const ringWidth = Math.max(1.5, 0.13 * r);
  ctx.save();
  if (dim) ctx.globalAlpha = 0.3;
  if (atlas) {
    drawCell(atlas, avatar.k, x, y, r);
    if (ring) framedDisc(x, y, r, '', ring, ringWidth);
  } else {
    framedDisc(x, y, r, 'rgba(11,15,22,0.94)');
    framedDisc(x, y, r, hexA(avatar.c, 0.16), ring || avatar.c, ringWidth);
    write(avatar.e, x, y + 0.06 * r, font(Math.round(1.25 * r)), INK.white, 'center');
  }
  if (dim) {
    ctx.globalAlpha = 1;
    write('🔒', x, y + 0.05 * r, font(Math.round(0.9 * r)), INK.white, 'center');
  }
  ctx.restore();
}
