// The recorded layers on a fake context, with the game's own bank files.
import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import type { S } from '../../vehicle/state';
import { silenceEngine } from '../silence';
import { audio } from '../state';
import { FakeContext, type FakeSource, fake } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';
import { prepareEngineSound, sar } from '.';
import { forget } from './loader';
import { __ES_VERI, ES } from './state';

/** The bank files that were asked for, and what the line does with a request. */
export const line = { asked: [] as string[], state: 'up' as 'up' | 'down' | 'silent' };

export const bankBytes = (name: string): ArrayBuffer =>
  Uint8Array.from(readFileSync(`public/assets/es/${name}.bank`)).buffer;

class BankRequest {
  status = 404;
  response: Blob | null = null;
  onloadend = () => {};
  private name: string | undefined;

  open(_method: string, url: string): void {
    this.name = /es\/(\w+)\.bank/.exec(url)?.[1];
  }

  send(): void {
    if (!this.name) return;
    line.asked.push(this.name);
    if (line.state === 'up') [this.status, this.response] = [200, new Blob([bankBytes(this.name)])];
    if (line.state !== 'silent') queueMicrotask(() => this.onloadend());
  }
}

export function startLayers() {
  vi.stubGlobal('XMLHttpRequest', BankRequest);
  console.debug = () => {};
  const rig = startRig();
  // Silence of the right length, which the last page of an Ogg stream tells.
  const decodeAudioData = async (stream: ArrayBuffer) => {
    const bytes = Buffer.from(stream);
    return rig.ac.createBuffer(1, bytes.readUInt32LE(bytes.lastIndexOf('OggS') + 6), 48000);
  };
  Object.assign(rig.ac, { decodeAudioData });
  sar();
  return rig;
}

export function forgetBanks(): void {
  [...ES.durum.keys()].forEach(forget);
  __ES_VERI.clear();
  ES.disDenendi.clear();
  Object.assign(ES, { sonM: [], TUT: 1, fixed: true });
  Object.assign(line, { asked: [], state: 'up' });
}

export const loadsDone = () => Promise.all(ES.yukP.values());

/** A new race, a second after the car's bank has come. */
export async function race(car: string, state: Partial<typeof S> = {}): Promise<void> {
  silenceEngine();
  sitIn(car, state);
  prepareEngineSound();
  await loadsDone();
  hold(1);
}

/** The loops of banks that are running; all other endless sounds are noise, without loop points. */
export const runningLoops = (): FakeSource[] =>
  fake(audio.AC, FakeContext)
    .playing('player')
    .filter((source) => Reflect.get(source, 'loopEnd') > 0);
