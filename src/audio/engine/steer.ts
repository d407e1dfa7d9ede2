// The laws of the engine's sound: where each parameter of the graph is sent in a frame. The last argument of every
// target is how fast it gets there.
import { clamp, clamp01, lerp, smoothstep, TAU } from '../../core/math';
import { retarget, sndTarget } from '../nodes';
import { popkCarpan } from '../pops/protection';
import type { SoundProfile } from '../profiles/profile';
import { heard } from '../samples/state';
import { cutAmount, cutLevel, kesKapi } from '../sfx/limiterGate';
import { type EngineGraph, KTM } from '../state';
import type { EngineFrame } from './frame';

/** The engine's gain never passes this, lope included. */
const LOUDEST = 0.19;
/** Compressions a second on the starter. */
const CRANK_HZ = 4.2;
/**
 * The share of the level lost at a `dropDip` of 1 when the profile's `vdd` names none of its own.
 */
const DEFAULT_DROP_DIP = 0.3;

/** The voices that `rl` softens. */
const SUB = 0;
const ONE_AND_HALF_F = 1;
const HALF = 2;
const LOPE = 3;

/** The factor on one of the low voices at idle (rölanti); 1 once speed or throttle leave it. */
export function rlK(P: SoundProfile, voice: number, rpm: number, gas: number): number {
  const row = P.rl;
  if (!row) return 1;
  // Three bounds come first and the factors of the voices follow, so voice 2 reads entry 5.
  const [fullRpm, goneRpm, goneGas] = row;
  const slow = 1 - smoothstep((rpm - fullRpm) / Math.max(1, goneRpm - fullRpm));
  const closed = 1 - smoothstep(gas / Math.max(0.01, goneGas));
  // Both shares are multiplied, so either one at 0 gives the voice its full level back. With a
  // factor of 0.4, `slow` 1 and `closed` 0.5, the result is lerp(1, 0.4, 0.5) = 0.7.
  return lerp(1, row[3 + voice], slow * closed);
}

/** What the second cam adds in this frame, as far as the engine is on it. */
const cam = { lowPassHz: 0, drive: 0, intake: 0, gain: 0, threeF: 0, formantDb: 0, formantRaise: 0 };

/**
 * Refills the shared `cam` and overwrites every field, so that nothing lingers from the last frame
 * or the last car.
 */
function readCam(P: SoundProfile, now: EngineFrame): void {
  const [from, width, lowPassHz, drive, intake, gain = 0, threeF = 0, formantDb = 0, formantRaise = 0] = P.vtec;
  // A `from` of 0 marks a profile without a second cam. Past the changeover a closed throttle
  // still leaves 0.35 of the effect, and half throttle gives 0.35 + 0.65 * 0.5 = 0.675.
  const blend = from > 0 && now.running ? smoothstep((now.rpm - from) / width) * (0.35 + 0.65 * now.gas) : 0;
  cam.lowPassHz = lowPassHz * blend;
  cam.drive = drive * blend;
  cam.intake = intake * blend;
  cam.gain = gain * blend;
  cam.threeF = threeF * blend;
  cam.formantDb = formantDb * blend;
  cam.formantRaise = formantRaise * blend;
}

/** What the upgrades add. */
const tuning = { drive: 0, lowPassHz: 0, gain: 0 };

/**
 * Each share grows in proportion to the upgrade's level. Entries 5 and 6 of the same row are read
 * by `advancePitch` in the tick.
 */
function readTuning(P: SoundProfile, { motor, exhaust }: EngineFrame): void {
  const [motorDrive, motorHz, motorGain, exhaustHz, exhaustGain] = P.upgrade;
  tuning.drive = motorDrive * motor;
  tuning.lowPassHz = motorHz * motor + exhaustHz * exhaust;
  tuning.gain = motorGain * motor + exhaustGain * exhaust;
}

/** What the limiter leaves of the level; on the starter, all of it. */
const limited = (P: SoundProfile, now: EngineFrame): number => (now.crank ? 1 : cutLevel(P, now.lim));

/** The starter's labour, 0.4 to 1. */
const churn = (t: number): number => 0.4 + 0.6 * (0.5 + 0.5 * Math.sin(TAU * CRANK_HZ * t)) ** 3;

/**
 * Hangs every oscillator on the smoothed firing frequency `f`. They share one time constant, so
 * they keep their ratios while the pitch glides; unequal ones would pull the chord apart at each
 * change of speed.
 */
function steerPitch(graph: EngineGraph, P: SoundProfile, { f, t }: EngineFrame): void {
  const [subRatio] = P.sub;
  const [halfRatio] = P.half;
  const { 2: lopeRatio } = P.idle;
  const { 7: burbleRatio } = P.burn;
  const tau = 0.008;
  sndTarget(graph.engOsc.frequency, f, t, tau);
  sndTarget(graph.engOsc2.frequency, 1.5 * f, t, tau);
  sndTarget(graph.engOscD.frequency, 2 * f, t, tau);
  sndTarget(graph.engOscT.frequency, 3 * f, t, tau);
  sndTarget(graph.engSub.frequency, subRatio * f, t, tau);
  sndTarget(graph.engOscH.frequency, halfRatio * f, t, tau);
  sndTarget(graph.burMod.frequency, burbleRatio * f, t, tau);
  sndTarget(graph.engLfo.frequency, lopeRatio * f, t, tau);
}

/**
 * Sets the voices against each other; the overall loudness is left to `steerLevel`. On the
 * starter, fixed levels replace four of the profile's, while the first voice and the sub keep
 * theirs.
 */
function steerMix(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t, n, rpm, gas, crank } = now;
  const [first, oneAndHalf, second, third] = P.mix;
  const [, half, halfFade] = P.half;
  const [, sub] = P.sub;
  const tau = 0.025;
  retarget(graph.engG1.gain, first, t, tau);
  retarget(graph.engG15.gain, crank ? 0.2 : oneAndHalf * rlK(P, ONE_AND_HALF_F, rpm, gas), t, tau);
  retarget(graph.engDG.gain, crank ? 0.1 : second, t, tau);
  retarget(graph.engTG.gain, crank ? 0 : third + P.thirdRise * n + cam.threeF, t, tau);
  retarget(graph.engSubG.gain, sub * rlK(P, SUB, rpm, gas), t, tau);
  // `n` reaches 1.2, so a `halfFade` of 1 would give -0.2 there; the floor at 0 keeps the voice
  // from coming back inverted.
  retarget(graph.engHG.gain, crank ? 0.12 : half * Math.max(0, 1 - halfFade * n) * rlK(P, HALF, rpm, gas), t, tau);
}

/**
 * The plain sum, without limits; `steerFilters` holds it between 0.5 and 5.
 */
function drive(P: SoundProfile, now: EngineFrame): number {
  if (now.crank) return 1.5;
  const [base, perN, atGas, perBoost] = P.drive;
  return base + perN * now.n + atGas * now.gas + perBoost * now.boost + tuning.drive + cam.drive;
}

/** The half sine by which the note closes for a moment after an upshift. */
function shiftDip({ shp }: SoundProfile, sinceShift: number): number {
  if (!shp) return 1;
  const { 9: depth, 10: length } = shp;
  // Starts and ends at 1, so the note closes and opens without a jump: a depth of 0.4 gives 0.6
  // halfway through. Before the first shift `sinceShift` is infinite, which also yields 1.
  return sinceShift < length ? 1 - depth * Math.sin((Math.PI * sinceShift) / length) : 1;
}

function lowPass(P: SoundProfile, now: EngineFrame): number {
  if (now.crank) return 240 + 60 * Math.sin(28 * now.t);
  const [base, perRpm, atGas, perSpin] = P.lp;
  const { 2: cutLowPass } = P.red;
  const open = base + perRpm * now.rpm + atGas * now.gas + perSpin * now.spin + tuning.lowPassHz + cam.lowPassHz;
  // The cut and the shift scale the finished sum, so they also close what throttle, upgrades and
  // cam have opened. The gate's own factor goes before the profile's.
  return open * lerp(1, kesKapi()?.lp ?? cutLowPass, cutAmount(now.lim)) * shiftDip(P, now.sinceShift);
}

function steerFilters(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t } = now;
  const gate = kesKapi();
  // Once the cut is more than half done, the filter moves at the gate's pace, so that it closes
  // together with the level.
  const closing = gate && cutAmount(now.lim) > 0.5 ? gate.tau : 0.018;
  retarget(graph.engDrive.gain, clamp(drive(P, now), 0.5, 5), t, 0.02);
  // The limits come last because the dips above could otherwise push the cutoff towards 0; `maxHz`
  // keeps it below half the sample rate.
  retarget(graph.engFilt.frequency, clamp(lowPass(P, now), 80, now.maxHz), t, closing);

  const [hz1, q1, db1, hz2, q2, db2] = P.formants;
  const tau = 0.035;
  retarget(graph.engRes.frequency, hz1, t, tau);
  retarget(graph.engRes.Q, q1, t, tau);
  retarget(graph.engRes.gain, db1, t, tau);
  retarget(graph.engRes2.frequency, hz2 * (1 + cam.formantRaise), t, tau);
  retarget(graph.engRes2.Q, q2, t, tau);
  retarget(graph.engRes2.gain, db2 + cam.formantDb, t, tau);
}

function volume(P: SoundProfile, now: EngineFrame): number {
  if (now.crank) return 0.085 * churn(now.t);
  const [base, atGas, perN, perLoad] = P.volume;
  return (base + atGas * now.gas + perN * now.n + perLoad * now.load + tuning.gain) * (1 + cam.gain);
}

function steerLevel(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const [depth, fade] = P.idle;
  const lope = now.crank ? 0 : depth * Math.max(0, 1 - now.n * fade) * rlK(P, LOPE, now.rpm, now.gas);
  // The lope swings the gain by `level * lope` around `level`, so the peak is `level * (1 +
  // lope)`. With a lope of 0.25 the ceiling is 0.152, and 0.152 * 1.25 is 0.19 again.
  const ceiling = LOUDEST / (1 + lope);
  // The second limit is needed because `gMul` may lift a level that already lies at the ceiling.
  const lively = Math.min(clamp(volume(P, now), 0, ceiling) * KTM.gMul, ceiling);
  // The -1 stands for a missing entry, so that a profile can ask for no dip at all with 0.
  const [, ownDip = -1] = P.vdd || [];
  const dip = now.dropDip * (ownDip >= 0 ? ownDip : DEFAULT_DROP_DIP);
  const level = lively * limited(P, now) * now.audible * (1 - dip) * heard.left;
  const tau = kesKapi()?.tau ?? 0.008;
  retarget(graph.engGain.gain, level, now.t, tau);
  retarget(graph.engLfoG.gain, level * lope, now.t, tau);
}

function steerBurble(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t, gas } = now;
  const [base, atGas, perN, hz, hzPerRpm, hzAtGas, depth] = P.burn;
  const level = now.running ? Math.min(0.048, (base + atGas * gas + perN * now.n) * limited(P, now) * now.audible) : 0;
  retarget(graph.burAM.gain, level, t, 0.008);
  // An evenness of 0.6 deepens the modulation by 0.4 * 0.15 = 0.06. The clamp keeps its depth from
  // exceeding the level it modulates.
  retarget(graph.burModG.gain, level * clamp01(depth + (1 - P.evenness) * 0.15), t, 0.008);
  retarget(graph.burFilt.frequency, clamp(hz + hzPerRpm * now.rpm + hzAtGas * gas, 90, now.maxHz), t, 0.02);
}

function steerMechanics(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t, crank } = now;
  const [base, perN, hz, hzPerRpm, q] = P.mech;
  const level = crank ? 0.02 * churn(t) : base + perN * now.n;
  retarget(graph.mechGain.gain, Math.min(0.058, level) * now.audible, t, 0.02);
  retarget(graph.mechFilt.frequency, crank ? 900 : clamp(hz + hzPerRpm * now.rpm, 120, now.maxHz), t, 0.025);
  retarget(graph.mechFilt.Q, q, t, 0.03);
}

function steerIntake(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const [atGas, hz, hzPerRpm] = P.intake;
  // Throttle multiplies the cam's share too, so a closed pedal silences the intake at any speed.
  const level = now.running ? Math.min(0.045, (atGas + cam.intake) * now.gas) : 0;
  retarget(graph.intakeGain.gain, level * now.audible, now.t, 0.02);
  retarget(graph.intakeFilt.frequency, clamp(hz + hzPerRpm * now.rpm, 120, now.maxHz), now.t, 0.025);
}

/** On the starter, the turbo's whistle plays the starter's gears. */
function steerTurbo(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t, boost, crank, audible, maxHz } = now;
  const [, whistle, hz, hzPerBoost, hzPerRpm, air] = P.turbo;
  const spool = now.running ? boost * now.turboScale : 0;
  const pitch = crank ? 950 + 120 * Math.sin(26 * t) : hz + hzPerBoost * boost + hzPerRpm * now.rpm;
  // With a `turboScale` of 0 the whistle's gain is 0 as well, so its pitch need not be followed.
  if (crank || now.turboScale > 0) sndTarget(graph.whineOsc.frequency, clamp(pitch, 300, maxHz), t, 0.035);
  retarget(graph.whineGain.gain, (crank ? 0.011 : Math.min(0.022, whistle * spool)) * audible, t, 0.025);
  // The blow-off is added after the throttle's factor, since it has to be heard when the pedal is
  // up.
  retarget(graph.turboAirGain.gain, Math.min(0.065, air * spool * now.gas + now.bov) * audible, t, 0.006);
  retarget(graph.turboAirFilt.frequency, Math.min(maxHz, 1700 + 2100 * boost), t, 0.025);
}

function steerPopNoise(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  const { t, popHz } = now;
  const [formantHz] = P.formants;
  retarget(graph.popGain.gain, now.pop * now.audible * popkCarpan(), t, 0.003);
  // Without a pitch of its own the pop follows the first formant: 300 Hz gives 2 * 300 + 160 =
  // 760. A given pitch is reached faster, as a pop is over quickly.
  retarget(graph.popFilt.frequency, Math.min(now.maxHz, popHz || 2 * formantHz + 160), t, popHz ? 0.004 : 0.03);
}

/** Sends every parameter of the engine's graph towards what this frame asks for. */
export function steerEngine(graph: EngineGraph, P: SoundProfile, now: EngineFrame): void {
  // These two come first: the mix, the filters, the level and the intake read what they leave in
  // `cam` and `tuning`.
  readCam(P, now);
  readTuning(P, now);
  steerPitch(graph, P, now);
  steerMix(graph, P, now);
  steerFilters(graph, P, now);
  steerLevel(graph, P, now);
  steerBurble(graph, P, now);
  steerMechanics(graph, P, now);
  steerIntake(graph, P, now);
  steerTurbo(graph, P, now);
  steerPopNoise(graph, P, now);
}
