/*
 * Words the loading screen from shared state that it reads afresh on each call and never writes.
 * With `ML.mode` at 'sp' the caption comes from the career level, else from a running mission,
 * else from free drive; in any other mode it is built from the room's pending start. The status
 * line follows the loading through its stages, and a player's figures come from the room's record
 * or, for the player himself, from the local profile.
 */
import { CHAPTERS, career } from '../../career/state';
import type { LevelRef } from '../../career/types/level';
import { own } from '../../core/json';
import { ONB } from '../../firstrun/state';
import { _L, _T } from '../../i18n/text';
import { MAPS } from '../../maps/registry';
import { maps } from '../../maps/state';
import { KU, MSN, MSN3 } from '../../missions/state';
import { STAT } from '../../profile/state';
import { spPctAll } from '../../profile/tallies';
import type { RoomPlayer } from '../state';
import { ML, MP, MPL } from '../state';
import { isHost, playersLoading } from './handshake';
import { ML_MP_TIMEOUT, mlEl } from './timing';

// The loading screen's words.

const DOT = '  ·  ';
const WIDE_DOT = '   ·   ';
const MODE_NAMES: Record<string, string> = { elim: _T('ELEME'), roll: _T('ROLL'), sokak: _T('SOKAK YARIŞI') };

interface Caption {
  title: string;
  subtitle: string;
}

/**
 * An index without a map, such as -1, gives an empty string, so callers can fall through with
 * `||`.
 */
const mapName = (index: number): string => (MAPS[index] ? `${MAPS[index].flag} ${MAPS[index].name}` : '');

/**
 * `idx` counts from zero: 4 is shown as 5. The chapter and level must exist, or the lookup throws.
 */
function levelCaption({ ch, idx }: LevelRef): Caption {
  const { name, levels } = CHAPTERS[ch];
  return { title: `${name}${DOT}${_L('BÖLÜM ')}${idx + 1}`, subtitle: levels[idx].t };
}

/** The caption of a mission, which is a context ("bağlam") of its own; null outside one. */
export function mlSpBaglam(): Caption | null {
  if (KU.on && KU.sp) return levelCaption(KU.sp);
  if (MSN.on && !MSN.sp) return { title: _L('POLİS'), subtitle: '' };
  // The blank caption differs from null: it keeps `??` in `singlePlayerCaption` from falling
  // through to free drive, so only the map name is shown.
  return KU.on || MSN.on || MSN3.on ? { title: '', subtitle: '' } : null;
}

const freeDriveCaption = (): Caption =>
  ONB.on
    ? { title: _L('ÖĞRETİCİ'), subtitle: '' }
    : { title: _L('SERBEST SÜRÜŞ'), subtitle: _L('trafikte ▲▼ ile şerit değiştir') };

function singlePlayerCaption(): Caption {
  const { title, subtitle } = career.LEVEL ? levelCaption(career.LEVEL) : (mlSpBaglam() ?? freeDriveCaption());
  // An empty subtitle stays empty here, so that the map name never follows a lone separator.
  return { title, subtitle: (subtitle && subtitle + WIDE_DOT) + mapName(maps.CUR_MAP) };
}

function roomCaption(): Caption {
  const start = MPL.pendStartBk;
  const mode = _L(own(MODE_NAMES, start?.mode) ?? _T('DRAG'));
  return {
    title: _L('ÇEVRİMİÇİ') + DOT + mode + (start?.dist ? `${DOT}${start.dist} m` : ''),
    subtitle: mapName(ML.ag3dIdx) || mapName(start?.mp ?? -1),
  };
}

export const loadingCaption = (): Caption => (ML.mode === 'sp' ? singlePlayerCaption() : roomCaption());

export function loadingStatus(done: boolean): string {
  if (!done) return _L('araçlar hazırlanıyor…') + (ML.done < ML.total ? `  ${ML.done}/${ML.total}` : '');
  if (ML.mode === 'sp') return _L('hazır!');
  const names = playersLoading().map(({ name }) => name);
  if (names.length === 0) return isHost() ? _L('başlatılıyor…') : _L('yarış başlıyor…');
  // Only the host sees the seconds left, rounded up: 4.2 reads as 5, and past the limit it stays
  // at 0.
  const countdown = isHost() ? WIDE_DOT + Math.max(0, Math.ceil(ML_MP_TIMEOUT - mlEl())) + _L(' sn') : '';
  return _L('oyuncuların bağlanması bekleniyor: ') + names.join(', ') + countdown;
}

/** A player's races, share of wins and career, as label and value; `percent` writes a percentage. */
export function figuresOf(player: RoomPlayer, percent: (value: number) => string): [label: string, value: string][] {
  const mine = player.uid === MP.you;
  const {
    r,
    w = 0,
    sp,
  }: Partial<RoomPlayer> = mine ? { r: STAT.races, w: STAT.wins, sp: spPctAll() } : player.bot ? {} : player;
  // With no races the share is a dash, which also avoids dividing by zero; 3 wins in 8 give 38. A
  // bot has no figures, so all its values are dashes.
  return [
    [_L('TOPLAM MP'), String(r ?? '—')],
    [_L('KAZANMA'), r ? percent(Math.round((100 * w) / r)) : '—'],
    [_L('KARİYER'), sp === undefined ? '—' : percent(sp)],
  ];
}
