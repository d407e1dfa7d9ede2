/*
 * Checks the mission screen's wording and buttons without drawing anything. Raw replies go through
 * the same readers, statusIn and verdictIn, that the game imports, so the cases cover the reading
 * of a reply as well as the texts made from it. The first table covers today's status, the second
 * the result of a run that the game saw as won, and between them stands the countdown.
 */
import { expect, test } from 'vitest';
import { fieldsOf } from '../../core/json';
import { statusIn, verdictIn } from '../../missions/daily/replies';
import type { ResultView } from '../../missions/daily/types';
import { GOREV } from '../../missions/state';
import type { MissionEndReply, MissionStatusReply } from '../../rules/wire/missions';
import { gorevSagBtn, resultTitle, statusLine } from './resultTexts';
import { gorevAciklama, gorevEylem, gorevSaat, gorevVeri } from './today';

const LEVELS = { seviye_on: 1, sev_odul: [10, 20, 30], sev_tekrar: [1, 2, 3], odul: 20, tekrar_odul: 2 };

// Each row overrides a status that is open and playable. The name 'constructor' exists on every
// plain object, so it shows that lookups take own keys only. An unreadable 'on' must count as no
// status, which offers a retry.
test.each([
  [{ hak_kalan: 1 }, 'Katlama görev sonunda.', true, [10, 20, 30]],
  [{ tekrar_kalan: 1 }, 'Tam ödüllü girişler bitti. Oynamaya devam et.', true, [1, 2, 3]],
  [{}, 'Bugünkü ödüller bitti. Yine de oynayabilirsin.', true, [0, 0, 0]],
  [{ on: 0 }, 'Görev şu an kapalı', false, null],
  [{ gorev: 'constructor' }, 'Bu görev yakında', false, null],
  [{ on: 'unreadable' }, 'Görev bilgisi alınamadı', true, null],
])('the status %j reads "%s"', (status, description, enabled, rewards) => {
  // GOREV is shared, so each row replaces the status left by the one before.
  GOREV.d = statusIn(fieldsOf<MissionStatusReply>({ on: 1, gun: '2027-01-01', gorev: 'polis', ...LEVELS, ...status }));
  const today = gorevVeri();
  expect([gorevAciklama(today), 'act' in gorevEylem(today), today.sev ? today.sevTutar : null]).toEqual([
    description,
    enabled,
    rewards,
  ]);
});

test('the countdown neither wraps at a day nor runs below zero', () => {
  // 25,509 whole seconds are 7 hours, 5 minutes and 9 seconds; the remaining 999 ms are dropped.
  expect([25_509_999, 90_000_000, -5000].map(gorevSaat)).toEqual(['07:05:09', '25:00:00', '00:00:00']);
});

const verdict = (reply: object) => verdictIn(fieldsOf<MissionEndReply>(reply));
const OFFER = { ok: 1, odul: 800, reklam_hak: 1, teklif: { nonce: 'n'.repeat(16), son: 1 } };
const [WON, INVALID] = ['GÖREV TAMAMLANDI', 'Bu giriş geçersiz sayıldı · ödül yok'];

test.each<[Partial<ResultView>, string, string, string | null]>([
  [{ durum: 'kuyruk' }, WON, 'Sonuç bağlanınca gönderilecek', null],
  [{ durum: 'gecersiz' }, WON, INVALID, 'tekrar'],
  [{ y: verdict({ ok: 0 }) }, 'SONUÇ DOĞRULANAMADI', INVALID, 'tekrar'],
  [{ y: verdict({ ok: 1 }) }, WON, 'Bugünkü tekrar ödülleri bitti', 'tekrar'],
  [{ y: verdict(OFFER) }, WON, '✓ Hesabına ekleniyor', 'katla'],
  [{ y: verdict({ ...OFFER, reklam_hak: 0 }) }, WON, '✓ Hesabına ekleniyor', 'tekrar'],
  [{ y: verdict(OFFER), ad: 'dogrula' }, WON, 'Bonus doğrulanıyor…', null],
])('a win that stands so (%#) is titled, explained and followed rightly', (standing, ...shown) => {
  const res = { ok: 1, t: 20, hp: 100, rank: 'S', gorev: 'polis', sev: 0 } as const;
  // The row is spread last, so it overrides the defaults of a settled run without verdict or ad.
  const view: ResultView = { sid: '', res, durum: 'tamam', y: null, ad: 'yok', not: '', ...standing };
  expect([resultTitle(view), statusLine(view)[0], gorevSagBtn(view)]).toEqual(shown);
});
