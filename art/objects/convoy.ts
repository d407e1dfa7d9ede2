import { MSN3_OLCUM } from '../../src/missions/heist/convoy/measures';
import { BOX, MSN3_YAW } from '../../src/missions/heist/convoy/yawSheet';
import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { KIT_SOURCES, renderObject } from './render';

const SOURCES = [...KIT_SOURCES, 'art/objects/convoy', 'art/objects/lorries/fittings.py'];

/** The sheet is by far the largest of the mission's files. */
const QUALITY: Record<string, number | undefined> = { konteyner3d_yaw: 80 };

/** What `convoy/__init__.py` is asked to render, by the picture's name. The game's own measures go with the order. */
const ORDERS: Record<string, { part: string } & Record<string, unknown>> = {
  tir: { part: 'tractor', measures: MSN3_OLCUM.tir },
  dorse: { part: 'trailer', measures: MSN3_OLCUM.dorse },
  teker: { part: 'wheel', measures: MSN3_OLCUM.teker },
  konteyner3d: { part: 'side', size: [1329, 606], depth: BOX.depth },
  konteyner3d_yaw: {
    ...{ part: 'sheet', W: MSN3_YAW.W, H: MSN3_YAW.H, ...BOX },
    frames: Object.values(MSN3_YAW.sets).flatMap(({ Lpx, kareler }) =>
      kareler.map(({ r, x, y, w, h }) => ({ r, x, y, w, h, length: Lpx })),
    ),
  },
};

export const convoyJobs = (): Job[] =>
  Object.entries(ORDERS).map(([name, order]) => ({
    name,
    sources: SOURCES,
    data: order,
    outputs: [picture(name)],
    make: async (run) => savePicture(await renderObject('objects.convoy', order, run), name, run, QUALITY[name] ?? 90),
  }));
