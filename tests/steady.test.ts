/** Parts of menus that are copied from their pictures: nobody may see it. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_money: 25_000 } });
  await game.eval(`
    globalThis.screenAfter = (draw, on) => {
      STEADY.on = on;
      resetContext();
      ctx.setTransform(RS, 0, 0, RS, 0, 0);
      ctx.fillStyle = '#000';
      ctx.fillRect(0, 0, DW, DH);
      draw();
      STEADY.on = true;
      return ctx.getImageData(0, 0, cv.width, cv.height).data;
    };
    // How much the pictures differ from the drawing itself, at most, of 255. Soft edges differ a little.
    globalThis.difference = (draw) => {
      const [copied, drawn] = [true, false].map((on) => screenAfter(draw, on));
      return drawn.reduce((most, value, i) => Math.max(most, Math.abs(value - copied[i])), 0);
    }; 0`);
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

test.each([
  ["navPush('garage')", 'drawGarageY'],
  ["garEnterTab('body')", 'drawGarageY'],
  ["garEnterTab('wheels')", 'drawGarageY'],
  ["garEnterTab('paint')", 'drawGarageY'],
  ["navPush('geartune')", 'drawGearTune'],
  ["navPush('dyno')", 'drawDyno'],
  ["navReset('menu'); navPush('cars')", 'drawCarShop'],
])('after %s the pictures show what is drawn, also once that has changed', async (open, draw) => {
  await game.eval(open);
  await game.frames(150, 20);
  expect(await game.eval(`difference(${draw})`)).toBeLessThan(32);
  await game.eval('MONEY += 1000; UPG.motor ^= 2; 0');
  await game.frames(40, 20);
  expect(await game.eval(`difference(${draw})`)).toBeLessThan(32);
});

test('any drawing is noted whole, and shows canvases that were painted anew or lost', async () => {
  await game.eval(`
    globalThis.lamps = new PictureCache({ scope: 'offChip' });
    globalThis.paintLamp = (colour) => lamps.paint('lamp', { x: 0, y: 0, w: 20, h: 20, scale: 1 }, (c) => {
      c.fillStyle = colour;
      c.fillRect(0, 0, 20, 20);
    });
    paintLamp('#f00');
    globalThis.freed = newSurface(9, 9).canvas;
    tvkSifirla(freed);
    globalThis.drawAll = () => {
      const g = ctx;
      attempt(() => g.drawImage(freed, 0, 0), null);
      g.save();
      g.translate(30, 20);
      g.rotate(0.3);
      g.scale(1.5, 1);
      g.beginPath();
      g.ellipse(60, 40, 50, 30, 0, 0, 7);
      g.clip();
      const before = g.getTransform();
      g.translate(40, 20);
      g.drawImage(lamps.get('lamp').cv, 0, 0, 60, 60);
      g.setTransform(before);
      g.globalAlpha = 0.5;
      if (g.globalAlpha !== 0.5) throw new Error('read back wrong');
      write('steady', 20, 40, boldFont(widthOf('steady', font(20)) / 4), '#fff');
      g.restore();
      if (g.globalAlpha !== 1) throw new Error('not restored');
    };
    globalThis.drawBoth = () => drawSteady('all', { x: 0, y: 0, w: 240, h: 140 }, drawAll, 40, 60); 0`);
  expect(await game.eval('difference(drawBoth)')).toBeLessThan(32);
  await game.eval("difference(drawBoth); paintLamp('#00f'); 0");
  expect(await game.eval('difference(drawBoth)')).toBeLessThan(32);
  await game.eval(`
    ctx.drawImage = (picture, ...place) => {
      CanvasRenderingContext2D.prototype.drawImage.call(ctx, picture, ...place);
      globalThis.copied = picture;
    };
    screenAfter(drawBoth, true);
    delete ctx.drawImage;
    if (copied === lamps.get('lamp').cv) throw new Error('no picture was copied');
    // Emptied, as a browser gives it back.
    copied.width += 0;
    cv.dispatchEvent(new Event('contextrestored')); 0`);
  expect(await game.eval('difference(drawBoth)')).toBeLessThan(32);
});
