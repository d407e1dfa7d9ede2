/** What feeds an echo. Others listen to the same buses, so only single links are ever cut. */

import { garage } from '../../garage/state';
import { type Seconds, unlink } from '../nodes';
import { audio } from '../state';
import { TPS, tpsKes } from './popSend';
import { type Echo, type EchoChain, TSF } from './state';

/** The inputs stay for this long after the tail has died. */
const MARGIN: Seconds = 0.6;

function link(bus: AudioNode, { conv, dly }: EchoChain): AudioNode {
  bus.connect(conv);
  bus.connect(dly);
  return bus;
}

function cut(bus: AudioNode | null, nodes: EchoChain | null): void {
  if (!bus || !nodes) return;
  unlink(bus, nodes.conv);
  unlink(bus, nodes.dly);
}

/** Cuts ("kes") all inputs of an echo. */
export function tsKes(Z: Echo): void {
  cut(Z.tsSfx, Z.chain);
  cut(Z.hbus, Z.chain);
  if (TPS.into === Z.chain) tpsKes();
  Z.tsSfx = Z.hbus = null;
  Z.tsSon = 0;
}

/** Gives the direct path a new input node, which is fed before the old one is let go. */
export function feedThrough(Z: Echo, nodes: EchoChain, conv: AudioNode): void {
  for (const bus of [Z.tsSfx, Z.hbus]) {
    if (!bus) continue;
    bus.connect(conv);
    unlink(bus, nodes.conv);
  }
  nodes.conv = conv;
}

/** The horn ("korna") has a bus of its own, which is born with its first blast. */
function tsKorna(Z: Echo, nodes: EchoChain): void {
  const horns = garage.AIRK_HBUS;
  if (!horns || horns === Z.hbus) return;
  cut(Z.hbus, nodes);
  Z.hbus = link(horns, nodes);
}

/** Links the inputs ("giriş") while they are `needed`, and cuts them once the tail has died. */
export function tsGiris(Z: Echo, nodes: EchoChain, needed: boolean, h: Seconds): void {
  if (needed) {
    Z.tsSon = 0;
    if (audio.SFX_BUS) Z.tsSfx ??= link(audio.SFX_BUS, nodes);
  } else if (Z.tsSfx) {
    Z.tsSon += h;
    if (Z.tsSon >= (nodes.impulse?.seconds ?? TSF.sn) + MARGIN) tsKes(Z);
  }
  if (Z.tsSfx) tsKorna(Z, nodes);
}
