// The sound room on a fake context, for unit tests. A test file has one context for all its tests.
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import '..';
import '../sfx';
import { S, UPG, vehicle } from '../../vehicle/state';
import { buildEngine, initAudio } from '../init';
import { audio } from '../state';
import { updateAudio } from '../update';
import { FakeContext, fake, useFakeContext } from './fakeContext';

export function startRig() {
  useFakeContext();
  initAudio();
  buildEngine();
  return { ac: fake(audio.AC, FakeContext), graph: audio.graph! };
}

/** A stock car running in third gear, a good while after whatever was heard before. */
export function sitIn(car: string, state: Partial<typeof S> = {}): void {
  fake(audio.AC, FakeContext).currentTime += 10;
  go('game');
  vehicle.CAR = car;
  Object.assign(UPG, { motor: 0, exhaust: 0, turbo: 0 });
  const calm = {
    gas: 0,
    clutch: 0,
    brake: 0,
    boost: 0,
    speed: 0,
    spinVis: 0,
    cranking: 0,
    misCut: 0,
    lockup: false,
    muted: false,
  };
  Object.assign(S, { running: true, rpm: 3000, gear: '3', ...calm, ...state });
}

/** Changes the car's state, then plays frames of 60 Hz. */
export function hold(seconds: number, state: Partial<typeof S> = {}, frame: () => void = updateAudio): void {
  Object.assign(S, state);
  for (let left = Math.max(1, Math.round(seconds * 60)); left > 0; left--) {
    fake(audio.AC, FakeContext).currentTime += 1 / 60;
    S.time += 1 / 60;
    shell.last += 1000 / 60;
    frame();
  }
}
