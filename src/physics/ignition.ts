/** Every way in which the engine starts or stalls, and the tow truck for when it won't start again. */

import { thunk } from '../audio/sfx/chimes';
import { ignitionClick, playStarter } from '../audio/sfx/starter';
import { silenceEngine } from '../audio/silence';
import { guard } from '../core/guard';
import { between, chance } from '../core/random';
import { clearLevel, levelOver } from '../drive/level';
import { ofMode } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { garEnterTab } from '../garage/tabs';
import { percentText } from '../i18n/figures';
import { _L } from '../i18n/text';
import { pedgStopMsj } from '../render/controls/pedalGuide';
import { blackPuff } from '../render/fx/exhaust/misfire';
import { puff } from '../render/hud/engine/panel';
import { go } from '../shell/navigation';
import { dizelMi } from '../vehicle/cars';
import { CRANK_T, IDLE_RPM, MSG, STALL_RPM, VIP_DAYANIM } from '../vehicle/constants';
import { gearNumber } from '../vehicle/gears';
import { showMsg } from '../vehicle/message';
import { kmh, shakeAtLeast } from '../vehicle/motion';
import { S } from '../vehicle/state';
import { runDown, step, stopEngine, tankEmpty } from './step';

/** A push start needs this road speed, engine speed and throttle, held for `BUMP_HOLD` seconds. */
const BUMP_KMH = 7;
const BUMP_RPM = Math.max(STALL_RPM + 100, IDLE_RPM * 0.7);
const BUMP_GAS = 0.2;
const BUMP_HOLD = 0.12;
/** Seconds from calling the tow truck to standing in the garage. */
const TOW_TIME = 4;

const damaged = (): boolean => S.dmg >= 0.5;
/** Only a repair will start this engine again. */
export const engineRuined = (): boolean => S.blockCracked || S.dmg >= 0.9;
const dead = (): boolean => tankEmpty() || engineRuined();
const needsThrottle = (): boolean => damaged() && S.gas < 0.12;

/** The ignition key. */
export function tryStart(): void {
  if (S.running) {
    stopEngine();
    ignitionClick();
    showMsg(_L('Kontak kapatıldı'), MSG.plain);
  } else if (S.cranking > 0) {
    ignitionClick();
    S.ignPulse = 0.35;
  } else if (S.clutch > 0.7 || S.gear === 'N') {
    const pulses = 3 + Math.round(S.dmg * 9);
    S.cranking = pulses * CRANK_T;
    ignitionClick();
    playStarter(pulses);
    const text = damaged() ? _L('Marş basılıyor... GAZLA destekle!') : _L('Marş basılıyor...');
    showMsg(text, MSG.plain, S.cranking + 0.2);
  } else {
    S.ignPulse = S.ignBad = 0.5;
    thunk();
    showMsg(_L('Önce DEBRİYAJA bas veya vitesi BOŞA al!'), MSG.fail, 2);
  }
}

function whyDead(): string {
  if (tankEmpty()) return _L('Depo boş — yakıt yok!');
  if (S.blockCracked) return _L('Motor tutmuyor — BLOK ÇATLAK! Çekici çağır.');
  return percentText(Math.round(S.dmg * 100), _L('Motor bitik (Hasar %')) + _L(') — tutmuyor! Tamir şart.');
}

/** Why the engine is dead. Whoever lets the pedals go over a result card is still reading what that says. */
function tellWhy(text: string, colour: string): void {
  if (!levelOver()) showMsg(text, colour, 3);
}

/** The engine dies in a cloud of smoke. */
function splutter(shake: number, puffs: number, text: string, colour: string): void {
  stopEngine();
  S.shake = shake;
  thunk();
  blackPuff(puffs);
  tellWhy(text, colour);
}

function catchFire(): void {
  S.running = true;
  S.launchStalled = false;
  S.rpm = damaged() ? 950 + 800 * S.gas : between(1350, 1600);
  if (damaged()) showMsg(_L('Zar zor çalıştı — GAZI bırakma, rölantide durmaz!'), MSG.warn, 2.5);
  else showMsg(_L('Motor çalıştı. Rölanti: 850 dev/dk'), MSG.info, 2.5);
  puff(6);
  if (dizelMi()) blackPuff(3);
  if (damaged()) blackPuff(4);
}

export function crankingStep(dt: number): void {
  if (S.cranking <= 0) return;
  S.cranking = runDown(S.cranking, dt);
  S.rpm = 300 + 60 * Math.sin(30 * S.time);
  if (damaged() && chance(2.5 * dt)) blackPuff(1);
  if (S.cranking > 0) return;

  if (dead()) splutter(0.6, 9, whyDead(), MSG.fail);
  else if (needsThrottle()) splutter(0.4, 5, _L('Tutmadı! Hasarlı motor marşta GAZ ister.'), MSG.warn);
  else catchFire();
}

function pushStartWorks(): boolean {
  const outOfRace = MPR.on && (!!MPR.elim || MPR.fin !== null);
  if (dead() || needsThrottle() || S.tow > 0 || outOfRace) return false;
  return kmh() >= BUMP_KMH && step.wheelEq >= BUMP_RPM && S.gas >= BUMP_GAS;
}

/** The wheels turn a dead engine over until it fires. */
export function pushStartStep(dt: number): void {
  const trying = !S.running && S.cranking <= 0 && step.inGear && step.eng > 0.6;
  const works = trying && pushStartWorks();
  if (trying && !works && !S.bumpEng && Math.abs(S.speed) > 0.5) shakeAtLeast(0.35);
  S.bumpEng = trying ? 1 : 0;
  S.bumpT = works ? S.bumpT + dt : 0;
  if (S.bumpT < BUMP_HOLD) return;

  S.bumpT = 0;
  S.running = true;
  S.rpm = step.wheelEq;
  S.speed -= Math.sign(S.speed) * Math.min(0.35, 0.03 * Math.abs(S.speed));
  shakeAtLeast(0.45);
  guard(blackPuff, dizelMi() ? 4 : 2);
  guard(puff, 3);
}

export function stall(): void {
  stopEngine();
  S.shake = 1;
  S.stallFlash = 1;
  S.launchStalled = true;
  if (S.cargo) S.cargo.hp = runDown(S.cargo.hp, 8 / VIP_DAYANIM);
  thunk();
  tellWhy(pedgStopMsj(), MSG.fail);
}

/** Stalls an engine that is dragged too low, and makes one that is nearly there shudder. */
export function stallStep(): void {
  const stallsFrom = gearNumber(S.gear) >= 4 ? 0.1 : 0.25;
  if (S.running && step.inGear && step.eng > stallsFrom && S.rpm < STALL_RPM) stall();
  if (S.running && S.pistonBroken && S.gas < 0.05 && S.rpm < 700) {
    splutter(0.8, 4, _L('Motor boğuldu — hasarlıyken sürekli az GAZ ver!'), MSG.fail);
  }
  const labouring = S.running && step.inGear && step.eng > 0.85 && S.rpm > STALL_RPM && S.rpm < 1150;
  S.shudder = labouring && Math.abs(S.speed) > 0.2 ? Math.min(1, (1150 - S.rpm) / 500) : 0;
}

/** The race screen offers the tow truck. */
export function towOffered(): boolean {
  return S.tow <= 0 && (S.blockCracked || S.dmg > 0.4);
}

export function callTow(): void {
  S.tow = 0.001;
  showMsg(_L('Çekici geliyor...'), MSG.note, 2);
}

export function towStep(dt: number): void {
  if (S.tow <= 0) return;
  S.tow += dt;
  S.gas = S.brake = S.clutch = S.speed = S.cranking = 0;
  if (S.tow < TOW_TIME) return;
  S.tow = 0;
  ofMode('towed')?.();
  clearLevel();
  go('garage');
  garEnterTab('mech');
  silenceEngine();
}
