/**
 * The cargo plane's final flight over the mountain, and behind the result card, where the camera is widest. The plane is
 * drawn flat: without a graphics chip its 3D model takes longer than all the rest.
 */
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { measureScene } from './frame';

/** In the page: the plane has just won, with the mountain of the corridor's end under it. */
const WIN = `(() => {
  const corridor = { bas: S.dist, E: S.dist + 200, tip: 'tepe', sanal: true, kisa: false };
  KU.kor = corridor;
  kuYaklasBasla(corridor);
  kuOtoAc();
  KU.car.st = 'icerde';
  Object.assign(KU.P, { x: S.dist, h: 121, v: 73, gnd: false, th: 8 });
  kuFaz('kalkis');
  kuZafer();
})()`;

/** Holds the final camera at a second of its flight, over the same stretch of road. */
const stageAt =
  (second: number, phase: 'zafer' | 'sonuc') =>
  async (game: Game): Promise<void> => {
    await game.eval('loadMissionCode()');
    await game.eval(`GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: 2, son: 0, sk: 0, uid: '' };
      GOREV.izin = 1;
      missions.OGK_GIR = true;
      kuStart();
      missions.OGK_GIR = false;
      GOREV.oturum = null`);
    await game.loaded(true);
    await game.eval(WIN);
    await game.frames(Math.round(second * 20), 20);
    await game.eval(`const held = KU.P.x;
      void (globalThis.holdScene = () => {
        KU_GL.ok = false;
        KU.zc.t = ${second};
        KU.ph = '${phase}';
        KU.zT = 4;
        KU.P.x = held + (KU.P.x % 20);
      })`);
    await game.frames(60, 60, 'holdScene()');
  };

export const measure = async (): Promise<Figure[]> => [
  ...(await measureScene({ name: 'the final flight', reach: 3.2, maps: true, stage: stageAt(4.5, 'zafer') })),
  ...(await measureScene({ name: 'behind the result card', reach: 3.2, maps: true, stage: stageAt(24, 'sonuc') })),
];
