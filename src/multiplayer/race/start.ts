/** Builds a networked race from its start: the same on every client, but for what is only looked at. */

import { isitMpTrf } from '../../carart/peers/warmUp';
import { resetRun } from '../../career/run/reset';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { ELIM, LNS, SOKAKMP } from '../../drive/lanes';
import { clearLevel } from '../../drive/level';
import { curMap, MAPS_TABAN_N } from '../../drive/maps/current';
import { maps } from '../../drive/maps/state';
import { MPL, MPR, newRace, type RaceStart } from '../../drive/netRace';
import { GHOST, MP, PEER_VIS, RACE_VIEW } from '../../drive/racers';
import { mpRealPlayers } from '../../drive/seats';
import { TONE } from '../../drive/tone';
import { weather } from '../../drive/weather/state';
import { nitroDailyCheck } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { decimalText, unitSign } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { mlEnd } from '../../loading/flow';
import { RANDOM_MAP } from '../../maps/choice';
import { ag3dGece, ag3dHaritaSec } from '../../maps/network';
import { startSeededRoute } from '../../maps/registry';
import { sokakBuild } from '../../physics/lanes/netRaces';
import { jmpSetup, KOPRU_ACIK } from '../../render/fx/debris/jumps';
import { JMP } from '../../render/fx/state';
import { hash } from '../../render/hash';
import { GATE_EVERY } from '../../rules/netRaces';
import { go } from '../../shell/navigation';
import { KMH_PER_MS } from '../../vehicle/constants';
import { fuelSetup } from '../../vehicle/fuelLoad';
import { carGearOrder } from '../../vehicle/gears';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { mpBotRaceInit } from '../bots/driving';
import { mpNetReset } from '../link/quality';
import { MPN, MPS, MPT } from '../state';
import { mpRdyReset } from '../votes/readiness';
import { remKatDondur, remSifirla } from '../votes/rematch';
import { ELIM_RACES, ROLLING_STARTS } from './modes.data';
import { buildDragTraffic, buildEliminationTraffic } from './traffic';

const TRAFFIC_NAMES = ['', _T('AZ'), _T('ORTA'), _T('YOĞUN')];
const OVERCAST_SHARE = 0.2;
const MOST_LANES = 4;

/** A drag or a rolling start: no gates, no queues. */
const isStraight = (): boolean => MPR.mode === 'drag' || MPR.mode === 'roll';

/**
 * The pick of ag3dHaritaSec comes first; only when it gives none does the start's own number
 * count, and then only within 0 to MAPS_TABAN_N - 1. Anything else becomes RANDOM_MAP.
 */
function chooseMap({ mp, seed, rid, nt, lb5 }: RaceStart): void {
  const isBaseMap = mp !== undefined && mp >= 0 && mp < MAPS_TABAN_N;
  const index = ag3dHaritaSec(mp, seed, lb5, rid) ?? (isBaseMap ? mp : RANDOM_MAP);
  maps.MAP_FORCE = index;
  maps.AG3D_GECE = index >= MAPS_TABAN_N && !GHOST.on ? ag3dGece(index, seed, nt, lb5) : null;
}

function setSky({ nt, lb5, wx }: RaceStart, seed: number): void {
  // With lb5 the start decides night both ways. Otherwise nt can only switch night on, a jp3d map
  // without it switches night off, and on other maps the setting stays as it was.
  if (lb5) weather.NIGHT = Boolean(nt);
  else if (nt) weather.NIGHT = true;
  else if (curMap().jp3d) weather.NIGHT = false;
  weather.RAINY = !GHOST.on && Boolean(wx);
  // Overcast hangs on the seed alone, so clients with the same seed agree: seed 1 hashes 91.67.
  // Rain rules it out, and a ghost race has neither.
  weather.KAPALI = !GHOST.on && !weather.RAINY && hash(seed * 0.37 + 91.3) < OVERCAST_SHARE;
}

/** What the race itself is, apart from the road. */
function setRace(start: RaceStart): void {
  const { mode = 'drag', dist, rid = '', rem, tf = 0, ln, lns = 0, lb5 } = start;
  const blank = newRace();
  // The fresh race is copied into the existing MPR, which other modules hold. It overwrites the
  // fields of the last race, so everything set below must come after it. A distance of 0 counts as
  // missing and takes the default.
  Object.assign(MPR, blank, { on: true, t0: S.time, mode, dist: dist || blank.dist, rid });
  // A copy of the seats at the start. Its order later gives the player's lane, and the race ends
  // once nobody in it is still on the road.
  MPR.racers = MPL.players.map(({ uid }) => uid);
  MPR.people = mpRealPlayers().length;
  for (const { uid, name } of MPL.players) MPR.names[uid] = name;
  MPR.nosFree = Boolean(rem);
  MPR.lb5 = Boolean(lb5);
  // 0 means that no number of lanes is forced; laneCount then picks its own.
  MPR.lanesForce = clamp(lns, 0, MOST_LANES);
  MPR.trfLvl = isStraight() && !GHOST.on ? clamp(tf, 0, 3) : 0;
  // Elimination and street races always allow lane changes. A drag or rolling start allows them
  // only with traffic or ln, and never against a ghost.
  MPR.laneOk = !isStraight() || (!GHOST.on && (MPR.trfLvl > 0 || Boolean(ln)));
}

/** A series goes on over several races; one that is decided begins anew. */
function setSeries({ bo3, tour, leg = 0 }: RaceStart): void {
  // A tournament wins over a best of three when a start asks for both.
  MPL.bo3 = Boolean(bo3) && !tour;
  MPL.smode = tour ? 2 : MPL.bo3 ? 1 : 0;
  MPL.err = '';
  // An undecided best of three keeps its wins from race to race; any other kind of race clears
  // them.
  if (!MPL.bo3 || MPS.done) Object.assign(MPS, { wins: {}, done: false });
  Object.assign(MPS, { on: MPL.bo3, room: MP.code });
  MPT.on = Boolean(tour);
  if (!MPT.on) return;
  // The first leg clears the points even if the last tournament was never decided. Later legs add
  // to them.
  if (leg === 0 || MPT.done) Object.assign(MPT, { pts: {}, done: false });
  MPT.leg = leg;
}

function setRollingStart(rv?: number): void {
  // A missing or unknown pace falls back to the first in the table.
  const { kmh, gear, rpm } = ROLLING_STARTS.find((pace) => pace.kmh === rv) ?? ROLLING_STARTS[0];
  MPR.rollV = kmh;
  // Gear, lever and clutch are set together, so that the car is already driving in gear.
  // awaitGreen then holds the speed until green.
  Object.assign(S, { gear, leverPos: carGearOrder().indexOf(gear), clutch: 0, running: true, rpm });
  S.speed = kmh / KMH_PER_MS;
}

/**
 * The cases go by rank: lb5 first, then the street race, then traffic with its forced number or
 * four. Without these each player gets a lane, but never fewer than 2 or more than 4: one player
 * has 2, three have 3.
 */
function laneCount(): number {
  if (MPR.lb5) return MOST_LANES;
  if (MPR.mode === 'sokak') return SOKAKMP.LANES;
  if (MPR.trfLvl > 0) return MPR.lanesForce || MOST_LANES;
  return clamp(MPL.players.length, 2, MOST_LANES);
}

/** The player's lane is his seat in the room. */
function openRoad(): void {
  // The lanes' clock starts at green, not at the build, so setRace must already have filled in
  // goT.
  Object.assign(LNS, { on: true, btns: MPR.laneOk && !GHOST.on, lanes: laneCount(), t0: S.time + MPR.goT });
  // A player missing from the racers has index -1 and lands in lane 0; a seat beyond the last lane
  // shares that lane.
  S.lane = S.laneVis = clamp(MPR.racers.indexOf(MP.you), 0, LNS.lanes - 1);
  S.laneCd = S.laneQ = S.flashT = S.laneP = S.draftK = S.draftFx = 0;
  S.draftUid = S.draftLeadDev = null;
}

function setGates(): void {
  // Only the two table distances are raced. A start of 6000 m becomes the short race of 5000 m,
  // and 9000 m becomes the long one of 8000 m.
  const race = MPR.dist >= ELIM_RACES.long.dist ? ELIM_RACES.long : ELIM_RACES.short;
  MPR.dist = race.dist;
  // The first gate stands one whole interval from the start, the second two, and so on, with one
  // gate for each allowance.
  MPR.gates = race.allowances.map((pay, index) => ({
    d: GATE_EVERY * (index + 1),
    pay,
    openT: 0,
    sent: false,
    sentT: 0,
    beep: 9,
  }));
  // The long race offers one more use than the short one, 3 against 2.
  MPR.rfn = { uses: ELIM.RFN_USES + (race === ELIM_RACES.long ? 1 : 0), st: 0, t: 0, cool: 0 };
}

/** Gates before traffic: no car may stand at one. */
function fillRoad(seed: number): void {
  if (MPR.mode === 'elim') {
    setGates();
    buildEliminationTraffic(seed);
  } else if (MPR.mode === 'sokak') {
    MPR.dist = SOKAKMP.DIST;
    sokakBuild(seed);
  } else {
    buildDragTraffic(seed);
  }
}

function announcement(): string {
  const fuel = `⛽${decimalText(S.fuelCap, 2)} ${unitSign('L')}`;
  if (MPR.mode === 'elim')
    return `${_L('ELEME ')}${MPR.dist}${_L(' m —')} ${fuel}${_L(' · kapılara YETİŞ, trafiğe dikkat!')}`;
  if (MPR.mode === 'sokak')
    return `${_L('🌃 SOKAK YARIŞI ')}${MPR.dist}${_L(' m —')} ${fuel}${_L(' · 4 şerit, YOĞUN trafik: MAKAS AT!')}`;
  const road =
    (MPR.trfLvl ? `${_L(' · 🚗 ')}${_L('{n} TRAFİK: ▲▼ makas!').replace('{n}', _L(TRAFFIC_NAMES[MPR.trfLvl]))}` : '') +
    (JMP.on ? _L(' · 🌉 KÖPRÜ: uçuşta çekiş yok!') : '') +
    (weather.RAINY ? _L(' · 🌧 ISLAK ZEMİN: tutuş düşük!') : '');
  return MPR.mode === 'roll'
    ? `${_L('🚀 ROLL RACE ')}${MPR.dist}${_L(' m —')} ${fuel} · ${spdN(MPR.rollV)}${_L(' km/h seyirde, YEŞİLDE BAS!')}${road}`
    : `${_L('MOTORU ÇALIŞTIR — yeşilde bas! (')}${MPR.dist} m ${fuel})${road}`;
}

/** Sets up and shows the race that a start describes, among the players of the room. */
export function mpRaceStart(start: RaceStart): void {
  // Cut to a 32-bit integer for the traffic and the route, with 0 when none is sent. The sky gets
  // the seed uncut.
  const seed = (start.seed ?? 0) | 0;
  mpNetReset(MPN.server);
  mlEnd();
  MPL.pendStart = null;
  mpRdyReset();

  chooseMap(start);
  resetRun();
  nitroDailyCheck();
  clearLevel();
  setSky(start, start.seed ?? 0);
  setRace(start);
  // Waits for the daily check, which comes before it, and for setRace, which sets nosFree from the
  // rematch flag.
  S.nos = NITROD.left > 0 || MPR.nosFree ? 1 : 0;
  RACE_VIEW.on = false;
  MP.peers = {};
  // An imported binding cannot be reassigned, so the object is emptied key by key.
  for (const uid in PEER_VIS) delete PEER_VIS[uid];
  remSifirla();
  remKatDondur();

  // isStraight reads the mode, so setRace must have run. Bridges appear only in drag and rolling
  // races.
  JMP.on = KOPRU_ACIK && !GHOST.on && isStraight() && Boolean(start.jp);
  jmpSetup(MPR.dist, seed);
  // All clients enter the map's route at the same place.
  if (curMap().us3d || curMap().eu3d) guard(startSeededRoute, seed);
  if (MPR.mode === 'roll') setRollingStart(start.rv);
  setSeries(start);
  openRoad();
  // Must come before fuelSetup, because elimination and street races replace the distance that the
  // start gave.
  fillRoad(seed);
  mpBotRaceInit();
  guard(isitMpTrf);
  fuelSetup(MPR.dist);
  go('game');
  // Comes last, since the text reads the final distance, the fuel, the bridge and the weather.
  showMsg(announcement(), TONE.info, 3);
}
