/** What the screen makes of today's status. */

import { own } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import { gorevTurOk } from '../../missions/daily/gates';
import { gorevBaslat } from '../../missions/daily/start';
import { gorevDurumCek } from '../../missions/daily/status';
import type { MissionStatus } from '../../missions/daily/types';
import { GOREV } from '../../missions/state';
import type { MissionKind } from '../../rules/wire/missions';
import { BRIEFINGS, COMING } from './briefings.data';

/**
 * Derives from GOREV what the mission screen shows and what its main button does. gorevVeri
 * gathers the status into one record of flags, names and rewards; it stores nothing, so each draw
 * or tap asks for it anew. gorevAciklama and gorevEylem then test those flags in turn, to give the
 * description and the button that belong together. A new state has to be added to both.
 */
const NAMES: Record<MissionKind, string> = {
  polis: _T('POLİS'),
  konteyner: _T('KONTEYNER'),
  kargo: _T('✈ KARGO UÇAĞI'),
};

/**
 * The mission comes from the server, so only the table's own keys count and anything else gives a
 * dash. A leading plane is removed because the screen writes the briefing's icon before the name.
 */
function nameOf(mission: unknown): string {
  const name = own(NAMES, mission);
  return name ? _L(name).replace(/^✈\uFE0F?\s*/, '') : '—';
}

/**
 * Full entries are used up before replays. With none left and one replay, rewards of 10 and 1 give
 * 1; with neither, 0.
 */
function nextReward(d: MissionStatus, full: number, replay: number): number {
  if (d.hak_kalan > 0) return full;
  return d.tekrar_kalan > 0 ? replay : 0;
}

export function gorevVeri() {
  const { d, dP } = GOREV;
  // An unknown mission is not ready, which selects the COMING briefing below and rules out a
  // choice of difficulty.
  const hazir = gorevTurOk(d?.gorev);
  const kont = hazir && d?.gorev === 'konteyner';
  return {
    d,
    /** Loading, failed, closed; playable, and the heist. */
    yuk: !d && dP !== null,
    hata: !d && !dP,
    kapali: d?.on === 0,
    hazir,
    kont,
    mod: nameOf(d?.gorev),
    briefing: (hazir && own(BRIEFINGS, d?.gorev)) || COMING,
    /** The reward of the next entry. */
    bu: d ? nextReward(d, d.odul, d.tekrar_odul) : 0,
    /** A difficulty is chosen, and the reward at each. */
    sev: d?.on === 1 && d.sevOn === 1 && hazir && !kont,
    sevTutar: d ? d.sevOdul.map((full, level) => nextReward(d, full, d.sevTekrar[level])) : [],
  };
}

export type Today = ReturnType<typeof gorevVeri>;

/** The description beside the main button. */
export function gorevAciklama({ d, yuk, hata, kapali, hazir, bu }: Today): string {
  // Loading and failure come first because both mean that there is no status for the later tests
  // to read.
  if (yuk) return _L('Bugünün görevi yükleniyor…');
  if (hata) return _L('Görev bilgisi alınamadı');
  if (kapali) return _L('Görev şu an kapalı');
  if (!hazir) return _L('Bu görev yakında');
  if (GOREV.bIstek) return _L('Görev başlatılıyor…');
  if (d?.hak_kalan) return _L('Katlama görev sonunda.');
  return bu
    ? _L('Tam ödüllü girişler bitti. Oynamaya devam et.')
    : _L('Bugünkü ödüller bitti. Yine de oynayabilirsin.');
}

/** The main button. Without an action it is disabled. */
export function gorevEylem({ yuk, hata, kapali, hazir }: Today): { text: string; act?(): unknown } {
  const play = `▶ ${_L('OYNA')}`;
  if (hata) return { text: _L('YENİDEN DENE'), act: gorevDurumCek };
  if (yuk || kapali) return { text: play };
  if (!hazir) return { text: _L('YAKINDA') };
  // While a start is under way there is no act, so a second tap cannot send another. The act is
  // called without arguments, since gorevBaslat's first one is a run's id.
  return GOREV.bIstek ? { text: '⏳' } : { text: play, act: gorevBaslat };
}

/** A wait in ms, as hours, minutes and seconds. */
export function gorevSaat(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000));
  // Only minutes and seconds wrap at 60; the hours run on past 24.
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
}

export function adLine({ reklam_kalan, carpan, sinirsiz }: MissionStatus): string {
  if (reklam_kalan <= 0) return _L('📺 Bugünkü katlama kullanıldı');
  const filled = (text: string) => text.replace('{k}', `${carpan}`).replace('{n}', `${reklam_kalan}`);
  // Up to 2 the text names the factor itself, so {k} is needed only above that. With sinirsiz set,
  // the number left is not mentioned.
  if (carpan <= 2) return filled(_L('📺 Reklamla 2× · bugün kalan hak: {n}'));
  return filled(sinirsiz ? _L('📺 Her görevde reklamla ×{k}') : _L('📺 Reklamla ×{k} · bugün kalan hak: {n}'));
}
