import sharp from 'sharp';
import type { Job } from '../lib/job';
import { picture, target } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { emblem } from './emblem';
import { heat, mark, name, place, shiftLights, svg } from './lettering';

const SOURCES = ['art/brand'];
const ICON = 'public/icon.png';

const ground = (colour: string) => `<rect width="100%" height="100%" fill="${colour}"/>`;
const signature = (lights = 30) => name() + place(0, 72, 1, shiftLights(lights));

/** The glow ends inside the picture: its edges must be as black as the screen around it. */
const splash = () =>
  svg(
    1600,
    900,
    ground('#000'),
    place(800, 440, 1, heat(760, 420)),
    place(800, 300, 1.6, mark()),
    place(800, 580, 1.15, signature()),
  );

const PICTURES = {
  splash_v7: splash,
  splash_v6: splash,
  gorev_icon: emblem,
  logo: () => svg(1020, 240, place(510, 96, 1, signature())),
  // The water line, at row 494, cuts the shift lights and leaves the name dry.
  intro_logo: () => svg(1040, 549, place(520, 168, 1.6, mark()), place(518, 406, 1.02, signature(60))),
};

const icon: Job = {
  name: 'icon',
  sources: SOURCES,
  outputs: [ICON],
  async make(run) {
    await sharp(svg(512, 512, ground('#0b0e13'), place(256, 256, 1, heat(400, 400)), place(256, 256, 2.2, mark())))
      .png({ compressionLevel: 9 })
      .toFile(target(ICON, run));
  },
};

export function jobs(): Job[] {
  const pictures = Object.entries(PICTURES).map(
    ([key, draw]): Job => ({
      name: key,
      sources: SOURCES,
      outputs: [picture(key)],
      make: (run) => savePicture(sharp(draw()), key, run, 95),
    }),
  );
  return [...pictures, icon];
}
