import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';

/** A skin has four fields of this size: side and front above, top and back below. */
export const FIELD = { w: 1408, h: 768 };

/** What a spot is made of, in each of the skin's pictures: colour; paint, roughness, metal; white and red light. */
const MATERIALS = {
  paint: ['#9a9a9a', 'rgb(255,60,100)', '#000'],
  black: ['#0a0a0c', 'rgb(0,130,0)', '#000'],
  slat: ['#2c2e33', 'rgb(0,80,90)', '#000'],
  glass: ['#080a0d', 'rgb(0,12,0)', '#000'],
  chrome: ['#c4c9cf', 'rgb(0,50,220)', '#000'],
  plate: ['#a9adb2', 'rgb(0,110,0)', '#000'],
  amber: ['#b8600c', 'rgb(0,40,0)', '#000'],
  headlamp: ['#3a4048', 'rgb(0,30,160)', 'rgb(22,0,0)'],
  headlight: ['#d6dce2', 'rgb(0,30,60)', 'rgb(255,0,0)'],
  taillamp: ['#3c0506', 'rgb(0,30,0)', 'rgb(0,9,0)'],
  taillight: ['#8c0a08', 'rgb(0,40,0)', 'rgb(0,255,0)'],
};
export type Material = keyof typeof MATERIALS;

/** The three pictures that clothe a car's mesh, painted together. */
export class Skin {
  readonly pictures: Canvas[] = MATERIALS.paint.map(() => createCanvas(FIELD.w * 2, FIELD.h * 2));

  constructor() {
    this.fill('paint', (ctx) => ctx.rect(0, 0, FIELD.w * 2, FIELD.h * 2));
  }

  fill(material: Material, trace: (ctx: SKRSContext2D) => void): void {
    for (const [i, canvas] of this.pictures.entries()) {
      const ctx = canvas.getContext('2d');
      ctx.fillStyle = MATERIALS[material][i];
      ctx.beginPath();
      ctx.save();
      trace(ctx);
      ctx.fill();
      ctx.restore();
    }
  }
}
