// The two-node player: the nodes on both sides of the speed are blended, and in each the open loop with the closed one.
import { IDLE_RPM } from '../../vehicle/constants';
import { RTOP } from '../../vehicle/revs';
import { vehicle } from '../../vehicle/state';
import { chain, fromDb, gain, releaseAfter, retarget, sndTarget } from '../nodes';
import type { Bank, BankNode } from './bank';
import { __ES_SEVIYE } from './cars.data';
import { advance, GLIDE, newCycle, offsetIn } from './cycle';
import { aileMi } from './keys';
import {
  coastK,
  devirEsle,
  devK,
  dugumK,
  followPedals,
  GRACE,
  newPedals,
  oran,
  sec,
  weightAt,
  weightsAt,
  yukK,
} from './laws';
import { addOnOf, sel } from './modes';
import { bankRpm, endLoops, runningLoop, setOutput } from './output';
import { ES, heard } from './state';
import type { AddOn } from './variants.data';
import type { Version } from './versions.data';

interface Voice {
  /** The open loop and the closed one. */
  sources: AudioBufferSourceNode[];
  levels: GainNode[];
  /** How long it has been idle (boş), s. */
  bos: number;
}

const FAINTEST_WEIGHT = 0.001;
/** How much softer the engine becomes after a lift, dB. */
const COASTING = -10;
/** What the weights of two nodes add up to on average. */
const MEAN_WEIGHTS = 4 / Math.PI;
const [OPEN, CLOSED] = [0, 1];

const pedals = newPedals();
const cycle = newCycle();
/** The voices (ses), by their node's index. */
const ses: (Voice | undefined)[] = [];

function newVoice(out: GainNode, node: BankNode, rate: number): Voice {
  const ac = out.context;
  const sources = [
    runningLoop(ac, node.acik, node.sa, rate, heard.t, offsetIn(node.a, cycle)),
    runningLoop(ac, node.kapali, node.sk, rate, heard.t, offsetIn(node.k, cycle)),
  ];
  const levels = sources.map((source) => {
    const level = gain(ac, 0);
    chain(source, level, out);
    releaseAfter(source, level);
    return level;
  });
  return { sources, levels, bos: 0 };
}

function endVoice(index: number): void {
  const voice = ses[index];
  if (voice) endLoops(voice.levels, voice.sources, heard.t);
  ses[index] = undefined;
}

export function stopTwoNodes(): void {
  for (let i = 0; i < ses.length; i++) endVoice(i);
}

function levelOf(engine: string, { seviye, seviyeK, seviyeVar }: Version): number {
  const own = __ES_SEVIYE.get(engine);
  if (own !== undefined) return own * seviyeK;
  return seviye[engine] ?? seviye[ES.VERI_ALIAS.get(engine) ?? engine] ?? seviyeVar ?? 0.2;
}

/** A car that borrows the shared bank reaches that one's top at its own. */
function borrowedRpm({ kaynakRed = 6800, hedefRed = RTOP() }: AddOn): number {
  return hedefRed > IDLE_RPM + 100 ? devirEsle(heard.rpm, IDLE_RPM, kaynakRed, hedefRed) : heard.rpm;
}

export function twoNodeTick(out: GainNode, bank: Bank, engine: string, version: Version): void {
  const { nodes, rs } = bank;
  const { t } = heard;
  const dt = followPedals(pedals);
  const { gs, ls } = pedals;
  const addOn = addOnOf(vehicle.CAR, sel(vehicle.CAR));
  const rpm = aileMi(engine) ? bankRpm(bank) : addOn ? borrowedRpm(addOn) : heard.rpm;
  const place = sec(rs, rpm);
  // The low orders of two nodes are in step and add up by their levels, all the rest by their squares.
  const sum = Math.sqrt(weightsAt(place) / MEAN_WEIGHTS);
  advance(cycle, t, rpm * heard.pitch);

  for (let i = 0; i < nodes.length; i++) {
    const node = nodes[i];
    const weight = weightAt(place, i) / sum;
    const wanted = weight >= FAINTEST_WEIGHT;
    const rate = oran(rpm, node.r, i === nodes.length - 1) * heard.pitch;
    if (wanted) ses[i] ??= newVoice(out, node, rate);
    const voice = ses[i];
    if (!voice) continue;
    for (let side = OPEN; side <= CLOSED; side++) {
      const share = weight * weightAt(1 - gs, side) * dugumK(node, engine, version, gs, side === OPEN);
      retarget(voice.levels[side].gain, wanted ? share : 0, t, 0.025);
      sndTarget(voice.sources[side].playbackRate, rate, t, GLIDE);
    }
    voice.bos = wanted ? 0 : voice.bos + dt;
    if (voice.bos > GRACE) endVoice(i);
  }
  setOutput(
    out,
    levelOf(engine, version) * yukK(gs, ls) * coastK(COASTING) * devK(rs, rpm, version.devDb) * fromDb(addOn?.o ?? 0),
  );
}
