import sharp, { type Sharp } from 'sharp';
import type { Job, Run } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { CHASSIS, type Layout } from './chassis.data';
import { KIT_SOURCES, renderObject } from './render';

/** The green, in linear light, that the model in `chassis/` gives every painted part. */
const KEY_GREEN = 0.58;

const toLight = (byte: number) => (byte / 255) ** 2.2;
const toByte = (light: number) => Math.round(255 * Math.min(1, light) ** (1 / 2.2));

/** Repaints what is green in `accent`, in place. Gloss and the light it throws on its neighbours carry over. */
export function repaint(rgb: Uint8Array, accent: string): void {
  const paint = [1, 3, 5].map((at) => toLight(Number.parseInt(accent.slice(at, at + 2), 16)) / KEY_GREEN);
  for (let i = 0; i < rgb.length; i += 3) {
    if (rgb[i + 1] <= Math.max(rgb[i], rgb[i + 2])) continue;
    const [red, green, blue] = [rgb[i], rgb[i + 1], rgb[i + 2]].map(toLight);
    const key = green - Math.max(red, blue);
    rgb[i] = toByte(red + key * paint[0]);
    rgb[i + 1] = toByte(green - key + key * paint[1]);
    rgb[i + 2] = toByte(blue + key * paint[2]);
  }
}

/** Cars of one layout share a render. */
const renders = new Map<string, Promise<Sharp>>();

function renderLayout(layout: Layout, run: Run): Promise<Sharp> {
  const key = JSON.stringify(layout);
  const render = renders.get(key) ?? renderObject('objects.chassis', layout, run);
  renders.set(key, render);
  return render;
}

export function chassisJobs(): Job[] {
  return Object.entries(CHASSIS).map(([car, [layout, accent]]) => ({
    name: `chassis_${car}`,
    sources: [...KIT_SOURCES, 'art/objects/chassis', 'art/objects/chassis.ts'],
    data: [layout, accent],
    outputs: [picture(`chassis_${car}`)],
    async make(run) {
      const { data, info } = await (await renderLayout(layout, run))
        .clone()
        .raw()
        .toBuffer({ resolveWithObject: true });
      repaint(data, accent);
      await savePicture(sharp(data, { raw: info }), `chassis_${car}`, run, 80);
    },
  }));
}
