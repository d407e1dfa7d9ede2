/*
 * Puts together the title, subtitle and status line of the loading screen as plain strings and
 * draws nothing. The caption splits on ML.mode: a single-player drive takes its level's or mode's
 * words, or those of free driving, while any other mode builds them from the pending start of the
 * room. The status goes from the player's own loading to waiting for the others. Everything is
 * read from shared state on each call, so the words follow the loading without being told.
 */
import { CHAPTERS } from '../../drive/level';
import { ML } from '../../drive/loading';
import { MAPS } from '../../drive/maps/current';
import { maps } from '../../drive/maps/state';
import { type Caption, ofMode } from '../../drive/mode';
import { MPL } from '../../drive/netRace';
import { mpIsHost } from '../../drive/seats';
import type { LevelRef } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { playersLoading } from '../../loading/handshake';
import { ML_MP_TIMEOUT, mlEl } from '../../loading/timing';
import { RACE_MODES } from '../../multiplayer/race/modes.data';

// The loading screen's words.

const DOT = '  ·  ';
const WIDE_DOT = '   ·   ';

/**
 * An index without a map, such as the -1 that roomCaption may pass, is allowed and simply yields
 * no name.
 */
const mapName = (index: number): string => (MAPS[index] ? `${MAPS[index].flag} ${MAPS[index].name}` : '');

function levelCaption({ ch, idx }: LevelRef): Caption {
  // `idx` counts from 0 and the player from 1, so idx 4 is announced as level 5.
  const { name, levels } = CHAPTERS[ch];
  return { title: `${name}${DOT}${_L('BÖLÜM ')}${idx + 1}`, subtitle: levels[idx].t };
}

/** The caption of the drive's context ("bağlam"): its level, or what its mode says. */
export function mlSpBaglam(): Caption | null {
  // The level goes before the mode's own caption. Null means that neither exists, and
  // singlePlayerCaption then falls back on free driving.
  const level = ofMode('level')?.();
  return level ? levelCaption(level) : (ofMode('caption')?.() ?? null);
}

const freeDriveCaption = (): Caption => ({
  title: _L('SERBEST SÜRÜŞ'),
  subtitle: _L('trafikte ▲▼ ile şerit değiştir'),
});

function singlePlayerCaption(): Caption {
  const { title, subtitle } = mlSpBaglam() ?? freeDriveCaption();
  // The dot is added only behind an existing subtitle, so the map's name never follows a lone
  // separator.
  return { title, subtitle: (subtitle && subtitle + WIDE_DOT) + mapName(maps.CUR_MAP) };
}

function roomCaption(): Caption {
  // The start may not be there yet; the mode then reads as drag, the distance is left out and the
  // map rests on ML.ag3dIdx.
  const start = MPL.pendStartBk;
  const mode = _L(RACE_MODES[start?.mode ?? 'drag']);
  return {
    title: _L('ÇEVRİMİÇİ') + DOT + mode + (start?.dist ? `${DOT}${start.dist} m` : ''),
    subtitle: mapName(ML.ag3dIdx) || mapName(start?.mp ?? -1),
  };
}

export const loadingCaption = (): Caption => (ML.mode === 'sp' ? singlePlayerCaption() : roomCaption());

export function loadingStatus(done: boolean): string {
  // The counter, such as 3/8, disappears once ML.done reaches ML.total, even if `done` is not yet
  // true.
  if (!done) return _L('araçlar hazırlanıyor…') + (ML.done < ML.total ? `  ${ML.done}/${ML.total}` : '');
  if (ML.mode === 'sp') return _L('hazır!');
  const names = playersLoading().map(({ name }) => name);
  if (names.length === 0) return mpIsHost() ? _L('başlatılıyor…') : _L('yarış başlıyor…');
  // Only the host sees the seconds left. They are rounded up, so 4.2 reads as 5, and stop at 0
  // when the time has run out.
  const countdown = mpIsHost() ? WIDE_DOT + Math.max(0, Math.ceil(ML_MP_TIMEOUT - mlEl())) + _L(' sn') : '';
  return _L('oyuncuların bağlanması bekleniyor: ') + names.join(', ') + countdown;
}
