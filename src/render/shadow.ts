import { weather, YAG } from '../drive/weather/state';
import { shell } from '../shell/state';
import { laneRise } from './lanes';
import { drawKeptLight, LIGHT_IDS, type Light } from './lights/keptLight';
import { drawLight } from './lights/textures';

/** A soft shadow on the road, darkest along its middle. */
export function softShadow(x: number, y: number, halfWidth: number, halfHeight: number, alpha: number): void {
  drawLight('shadow', alpha, x - halfWidth, y - halfHeight, 2 * halfWidth, 2 * halfHeight);
}

/** Sizes that share a picture: a car that changes lanes would otherwise need a new one in each frame. */
const STEP = { width: 4, height: 3 };

/** Half the size of the shadow being drawn: whole units, and tenths. */
const cast = { width: 0, height: 0 };

const CAR_SHADOW: Light = {
  id: () => LIGHT_IDS.shadows + 128 * cast.width + cast.height,
  extent: () => ({ x: -cast.width, y: -cast.height / 10, w: 2 * cast.width, h: cast.height / 5 }),
  paint: () => softShadow(0, 0, cast.width, cast.height / 10, 1),
};

/** The shadow under a vehicle whose tyres stand on `groundY`; it is fainter farther away. */
export function carShadow(x: number, groundY: number, halfWidth: number, lane: number): void {
  const { ctx } = shell;
  const { globalAlpha } = ctx;
  cast.width = STEP.width * Math.round((1.3 * halfWidth) / STEP.width);
  cast.height = STEP.height * Math.round((75 - 6 * lane) / STEP.height);
  ctx.globalAlpha = globalAlpha * (0.92 - 0.05 * lane);
  drawKeptLight(CAR_SHADOW, x, groundY - 1.5);
  ctx.globalAlpha = globalAlpha;
}

/** A mirror image's opacity, the height of a car, and the asphalt that lies before the nearest lane's tyres. */
const MIRROR = { alpha: 0.22, carHeight: 44, room: 19 };

export const roadMirrors = (): boolean => weather.RAINY && shell.EQN === 2 && YAG.w > 0.01;

/** Turns the context into the mirror of a wet road at `groundY`, foreshortened so that a car ends at the near kerb. */
export function mirrorInRoad(groundY: number, lane: number): void {
  const { ctx } = shell;
  const squash = Math.min(0.85, (MIRROR.room + laneRise(lane)) / MIRROR.carHeight);
  ctx.globalAlpha *= MIRROR.alpha * YAG.w;
  ctx.transform(1, 0, 0, -squash, 0, (1 + squash) * groundY);
}
