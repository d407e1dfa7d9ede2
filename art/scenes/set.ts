import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp, { type Sharp } from 'sharp';
import { blender } from '../lib/blender';
import type { Job, Run } from '../lib/job';
import { picture, root } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { denoise } from './finish/denoise';
import { readExr } from './finish/exr';
import { DEFAULT_GRADE, grade } from './finish/grade';

const SHARED = ['art/scenes/kit', 'art/scenes/finish', 'art/scenes/cars', 'art/light'];
/** Cards are rendered larger than this, which smooths their edges. */
const CARD = { width: 680, height: 336 };
/** The lamp post that stands in front of the rising logo, in the pixels of `intro_bg`. */
const INTRO_LAMP = { left: 888, top: 172, width: 36, height: 334 };
/** Whatever is nearer than this many metres within that rectangle is the post. */
const INTRO_LAMP_DEPTH = 40;

interface Finished {
  image: Sharp;
  /** Metres from the camera, for each pixel. */
  depth: Float32Array;
  w: number;
  h: number;
}

function finish(folder: string, run: Run): Finished {
  const [first, second] = ['a', 'b'].map((half) => readExr(join(folder, `${half}.exr`)));
  const look = { ...DEFAULT_GRADE, ...JSON.parse(readFileSync(join(folder, 'grade.json'), 'utf8')) };
  const { w, h } = first;
  const depth = first.channels['Depth.Z'];
  const pixels = grade(denoise(first, second, run.preview ? 3 : 7), depth, look);
  return { image: sharp(pixels, { raw: { width: w, height: h, channels: 3 } }), depth, w, h };
}

async function cutOutLamp({ image, depth, w, h }: Finished): Promise<Sharp> {
  const near = Uint8Array.from(depth, (metres) => (metres < INTRO_LAMP_DEPTH ? 255 : 0));
  const mask = sharp(near, { raw: { width: w, height: h, channels: 1 } }).extract(INTRO_LAMP);
  const colours = await image.clone().extract(INTRO_LAMP).png().toBuffer();
  return sharp(colours).joinChannel(await mask.blur(0.6).toColourspace('b-w').png().toBuffer());
}

function scene(name: string): Job {
  const hasLamp = name === 'intro_bg';
  return {
    name,
    sources: [...SHARED, `art/scenes/pictures/${name}.py`],
    outputs: hasLamp ? [picture(name), picture('intro_lamp')] : [picture(name)],
    async make(run) {
      const finished = await blender({ module: `scenes.pictures.${name}` }, run, (folder) => finish(folder, run));
      if (hasLamp && !run.preview) await savePicture(await cutOutLamp(finished), 'intro_lamp', run, 94);
      await savePicture(name.startsWith('chapter_') ? finished.image.resize(CARD) : finished.image, name, run);
    },
  };
}

/** One job for each file in `pictures/`, named like the picture it makes. */
export function jobs(): Job[] {
  const files = readdirSync(join(root, 'art/scenes/pictures')).filter((file) => file.endsWith('.py'));
  return files.sort().map((file) => scene(file.replace(/\.py$/, '')));
}
