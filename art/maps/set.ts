/*
 * Turns each layer of the map tables into a job that renders it with Blender and cuts the result
 * into picture files. Blender leaves one strip for each kind of picture, as wide as the layer's
 * tiles together; `cut` takes each tile out of its strip and scales it to its own density. Only
 * then can `faultsOf` read the files, and its faults stop a full run but are merely printed in a
 * preview.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { blender } from '../lib/blender';
import type { Job, Run } from '../lib/job';
import { picture, root, target } from '../lib/paths';
import { faultsOf } from './check';
import { MAPS } from './maps';
import { assetOf, type Layer, type MapTable, picturesOf, type Region, widthOf } from './table';

const QUALITY = { day: 80, night: 78, winter: 78, lights: 60, lamps: 80 };

/** A script with those beside it that it imports, however indirectly. */
function scriptsOf(module: string, found = new Set<string>()): Set<string> {
  const file = `art/${module.replaceAll('.', '/')}.py`;
  if (found.has(file) || !existsSync(join(root, file))) return found;
  // Noted before its imports are followed, so that scripts importing each other do not recurse for
  // ever.
  found.add(file);
  for (const [, imported] of readFileSync(join(root, file), 'utf8').matchAll(/^from (maps\.[\w.]+) import/gm)) {
    scriptsOf(imported, found);
  }
  return found;
}

/** Cuts the strips that Blender left in `folder`, of `rendered` pixels per unit, into the layer's files. */
async function cut(folder: string, rendered: number, map: MapTable, layer: Layer, run: Run): Promise<void> {
  for (const { key, strip, left, width, density } of picturesOf(layer)) {
    // At 2 pixels per unit the second tile of 2000 units is cut from 4000 to 8000; its night
    // picture at density 1 is then halved to 2000.
    const frame = { left: left * rendered, top: 0, width: width * rendered, height: layer.height * rendered };
    await sharp(join(folder, `${strip}.png`))
      .extract(frame)
      .resize(width * density, layer.height * density)
      .webp({
        quality: Math.round(QUALITY[strip] * (layer.quality ?? 1)),
        alphaQuality: Math.floor(75 * (layer.quality ?? 1)),
        smartSubsample: true,
        effort: run.preview ? 0 : 5,
      })
      .toFile(target(picture(assetOf(map, key)), run));
  }
}

function job(map: MapTable, region: Region, layer: Layer): Job {
  const module = `maps.${map.name}.${region.name}`;
  const frame = { name: layer.name, width: widthOf(layer), height: layer.height, tiled: Boolean(layer.tiled) };
  return {
    name: `${map.name}/${layer.name}`,
    sources: ['art/maps/kit', ...scriptsOf(module)],
    data: [{ ...frame, quality: layer.quality }, picturesOf(layer)],
    outputs: picturesOf(layer).map(({ key }) => picture(assetOf(map, key))),
    async make(run) {
      // A preview renders at 1 pixel per unit, and `cut` enlarges its strips where needed, so the
      // files still have the table's size.
      const density = run.preview ? 1 : (layer.density ?? 2);
      await blender({ module, subject: { ...frame, density, negative: `${map.name}-${layer.name}` } }, run, (folder) =>
        cut(folder, density, map, layer, run),
      );
      const faults = await faultsOf(layer, (key) => target(picture(assetOf(map, key)), run));
      if (faults.length && !run.preview) throw new Error(faults.join('\n'));
      for (const fault of faults) console.warn(`  ${fault}`);
    },
  };
}

/** One job for each layer of each map, called `<map>/<layer>`. */
export function jobs(): Job[] {
  return MAPS.flatMap((map) => map.regions.flatMap((region) => region.layers.map((layer) => job(map, region, layer))));
}
