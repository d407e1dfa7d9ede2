/*
 * Sets up two jobs for the plane. mesh runs Blender and writes the mesh as JSON, its atlas picture
 * and a table of anchor points. sprites draws flat pictures from that mesh in a browser page and
 * writes a table of their places. It lists the mesh file and the atlas among its sources, so mesh
 * has to be made first.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { PLANE_FILES } from '../../src/crash3d/plane/files';
import { blender } from '../lib/blender';
import type { Job } from '../lib/job';
import { picture, target } from '../lib/paths';
import { saveTable } from '../lib/table';
import { savePicture } from '../lib/webp';
import { renderSprites } from './sprites';
import { SUBJECTS } from './subjects';

const MESH_FILE = `public/assets/${PLANE_FILES.mesh}`;
const TABLES = 'src/missions/cargo/planeModel';

const ANCHORS = `${TABLES}/anchors.data.ts`;
const mesh: Job = {
  name: 'mesh',
  sources: ['art/plane'],
  data: PLANE_FILES,
  outputs: [MESH_FILE, picture(PLANE_FILES.atlas), ANCHORS],
  make: (run) =>
    blender({ module: 'plane', subject: null }, run, async (folder) => {
      const read = (name: string): object => JSON.parse(readFileSync(join(folder, `${name}.json`), 'utf8'));
      // doku comes after the spread so that it wins over a field of that name from Blender.
      // takePicture in inPage.ts loads the atlas by it.
      writeFileSync(target(MESH_FILE, run), JSON.stringify({ ...read('mesh'), doku: PLANE_FILES.atlas }));
      await savePicture(sharp(join(folder, 'picture.png')), PLANE_FILES.atlas, run);
      const about = "Points of the plane from the side, metres ahead of its tail's tip and above the road.";
      saveTable({ file: ANCHORS, job: 'plane mesh', about, name: 'PLANE_ANCHORS', rows: read('anchors') }, run);
    }),
};

const PLACES = `${TABLES}/spritePlaces.data.ts`;
const sprites: Job = {
  name: 'sprites',
  sources: ['art/plane', 'src/crash3d/plane', MESH_FILE, picture(PLANE_FILES.atlas)],
  outputs: [...Object.keys(SUBJECTS).map((id) => picture(`cargo/sprites/${id}`)), PLACES],
  async make(run) {
    const about = 'The pictures in `assets/cargo/sprites`: pixels in a metre, and the upper left corner in metres.';
    // slice(7) drops public/ and leaves the path that the page fetches, starting at /assets/.
    const rows = await renderSprites(`/${MESH_FILE.slice(7)}`, run);
    saveTable({ file: PLACES, job: 'plane sprites', about, name: 'SPRITE_PLACES', rows }, run);
  },
};

export const jobs = (): Job[] => [mesh, sprites];
