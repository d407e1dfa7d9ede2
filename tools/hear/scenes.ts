/** What is heard beside the engines. Each scene gives one wave. */
import { joined } from '../../art/sound/waves';
import { openGame } from '../../tests/bench';

/** The first 20 s of every track on the main menu, each from the first tap on. */
async function music(): Promise<Float32Array> {
  const tracks: Float32Array[] = [];
  for (const index of [0, 1, 2]) {
    const game = await openGame({ sound: true });
    await game.eval(`initAudio(); MUS.T = MUS_TRACKS[${index}]`);
    tracks.push(await game.render(20, 'musicTick(); musicLevelTick()', false));
    await game.close();
  }
  return joined(tracks);
}

/** Crashes of several strengths at 140 km/h, with the foot down, every two seconds. */
async function crash(): Promise<Float32Array> {
  const game = await openGame({ sound: true, storage: { zq_music: '0' } });
  await game.eval('initAudio(); startFreeRide()');
  await game.loaded();
  const flatOut = `Object.assign(S, { running: true, gear: '4', clutch: 0, gas: 1, speed: 39, rpm: 0.8 * RTOP() }); updateAudio()`;
  const pulls = [await game.render(2, flatOut, false)];
  for (const strength of [0.5, 0.8, 1]) {
    await game.eval(`crashSnd(${strength})`);
    pulls.push(await game.render(2, flatOut, false));
  }
  await game.close();
  return joined(pulls);
}

const LONGEST_HEIST = 240;

/** A heist from its first radio message to its end. */
async function heist(): Promise<Float32Array> {
  const game = await openGame({ sound: true });
  await game.eval('initAudio(); loadMissionCode()');
  await game.eval(`GOREV.oturum = { sid: 'run', gun: '', gorev: 'konteyner', tip: 'tam', sev: -1, son: 0, sk: 0, uid: '' };
    GOREV.izin = 1; msn3Start(); GOREV.oturum = null`);
  await game.loaded();
  const seconds: Float32Array[] = [];
  while (seconds.length < LONGEST_HEIST && !(await game.get('MSN3.res'))) {
    seconds.push(await game.render(1, 'driveBy(FINGERS)'));
  }
  seconds.push(await game.render(4));
  await game.close();
  return joined(seconds);
}

export const SCENES: Record<string, () => Promise<Float32Array>> = { music, crash, heist };
