/** The training chapter: thirteen lessons in the manual gearbox. */

import { LS } from '../../drive/level';
import type { Level } from '../../drive/types/level';
import { _L, _T } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { kmh } from '../../vehicle/motion';
import { devirBandi, RTOP } from '../../vehicle/revs';
import type { Gear } from '../../vehicle/state';
import { S } from '../../vehicle/state';
import { mk } from './rows';
import { markStart, reversedBy } from './rules';

const BAND = [5000, 7000] as const;
const BAND_SECONDS = 3;

/**
 * Builds a check for one lesson. The speed limit goes through spdK on each check, not once when
 * the lesson is built.
 */
const doing = (gear: Gear, least: number) => () => S.running && S.gear === gear && kmh() >= spdK(least);
const climbed = () => S.dist >= 10;

/**
 * Standing with the engine running clears the stall flag, so a stall spoils only the attempt it
 * happened in. The launch then counts above 6 km/h in first gear, provided the flag is still down.
 */
function launchedCleanly(): boolean {
  if (S.running && Math.abs(S.speed) < 0.1) S.launchStalled = false;
  return S.running && S.gear === '1' && kmh() > spdK(6) && !S.launchStalled;
}

/**
 * wasFast latches once 40 is reached and stays set while the car brakes. The lesson's init must
 * clear it through forgetSpeed, or speed from an earlier run would count.
 */
function stoppedWithoutStalling(): boolean {
  if (kmh() >= spdK(40)) LS.wasFast = true;
  return LS.wasFast && S.running && S.speed === 0 && S.clutch > 0.5;
}

/**
 * Adds up frame times inside the band, both ends included. One frame outside or a stopped engine
 * puts the clock back to 0, so 2.9 s in the band followed by a slip earns nothing.
 */
function heldRevBand(dt: number): boolean {
  const [low, high] = devirBandi(BAND[0], BAND[1]);
  LS.hold = S.running && S.rpm >= low && S.rpm <= high ? LS.hold + dt : 0;
  return LS.hold >= BAND_SECONDS;
}

/** Its goal names the band of the car being driven, so it is worked out on every read. */
function revBandLesson(): Level {
  // This record must not go through mk: spreading it would read the getter once and freeze the
  // goal text.
  return {
    t: _L('Devri Tut'),
    // The band is swapped in after translation, so a translated text has to keep the literal
    // 5000-7000; otherwise replace leaves it unchanged.
    get g() {
      return _L('5000-7000 bandında 3 sn — kesiciye vurma!').replace(
        '5000-7000',
        devirBandi(BAND[0], BAND[1]).join('-'),
      );
    },
    r: 0,
    // Without this, time held in an earlier run would count towards the three seconds.
    init() {
      LS.hold = 0;
    },
    check: heldRevBand,
    fail: () => (S.rpm > RTOP() ? _L('Kesiciye vurdun!') : null),
  };
}

/**
 * The parking pocket lies 15 m behind the start and the road falls away ahead, so more than 10 m
 * forward ends the lesson.
 */
function slidDownhill(): string | null {
  return S.dist > 10 ? _L('İnişte çok ileri kaydın — FREN ile tut, sonra GERİ vitesle yokuşu çık!') : null;
}

function forgetSpeed(): void {
  LS.wasFast = false;
}

// biome-ignore format: one lesson a line
export const trainingLessons = (): Level[] => [
  ...mk([
    [_T('Kontağı Çevir'), _T('Debriyaja bas ve motoru çalıştır'), { check: () => S.running }],
    [_T('Kavramayı Bul'), _T('1. viteste debriyajı yavaşça bırak, stop ettirmeden kalk'), { check: launchedCleanly }],
    [_T('İkiye At'), _T('Debriyaja bas, 2. vitese geç ve 15 km/s yap'), { check: doing('2', 15) }],
    [_T('Üçle Açıl'), _T('Vitesleri sırayla büyüt: 3. viteste 40 km/s yap'), { check: doing('3', 40) }],
    [_T('Stop Ettirmeden Dur'), _T('40 km/s yap, sonra debriyaj ve frenle tam dur'), { init: forgetSpeed, check: stoppedWithoutStalling }],
    [_T('Yola Çık'), _T('4. vitese kadar çık ve 70 km/s yap'), { check: doing('4', 70) }],
    [_T('Geri Gel'), _T('Geri vitese (R) tak ve 15 m geri git'), { init: markStart, check: () => reversedBy(15) }],
    [_T('Yokuşta Kalk'), _T('Frenle tut, kavrayınca bırak: 10 m tırman'), { grade: 0.06, rollLim: 4, check: climbed }],
    [_T('Hiç Kaydırma'), _T('Dik yokuşta 10 m tırman; geri kayma payı 1 m'), { grade: 0.1, rollLim: 1, check: climbed }],
    [_T('Gazı Kökle'), _T('12 saniyede 60 km/s hıza ulaş'), { tlim: 14, check: () => kmh() >= spdK(60) }],
  ]),
  revBandLesson(),
  ...mk([
    [_T('Acil Fren Yap'), _T('60 km/s hıza çık, frene asıl ve 30 m içinde dur'), { brakeTest: { v: 60, d: 30 } }],
    [_T('Yokuşa Park Et'), _T('Geri vitesle yokuşu çık, 15 m arkandaki cepte dur'), { grade: -0.07, rollLim: 3, park: { c: -15, w: 3 }, fail: slidDownhill }],
  ]),
];
