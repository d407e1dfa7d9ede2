/** The three volumes. */

import { musLvlSet, setMuted, sfxSetVol } from '../../audio/buses';
import { MUS } from '../../audio/sfx/state';
import { audio } from '../../audio/state';
import { musSetVol, musVol, musVolOk } from '../../audio/stereo/player';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp01, roundTo } from '../../core/math';
import { gaugePercent } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { framed, framedDisc } from '../../shell/draw/panels';
import { writeFitted } from '../../shell/draw/text';
import { INK } from '../../shell/palette';
import { pointerMap, shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { BAR_TRACK } from '../colours';
import { controlRect } from './layout';
import { setField } from './widgets';

/**
 * Draws the volume sliders and turns taps and drags into volumes. Each entry of `SLIDERS` carries
 * its own getter and setter, so the drawing and the finger handling are the same for all of them
 * and the levels stay with the audio modules. A press sets the volume at once and then leaves a
 * `move` handler in `pointerMap`, through which the drag goes on. A slider that does not work on
 * the device shows only its label and a notice, and takes no taps.
 */
type SliderKey = 'sfx' | 'mus' | 'tape';

interface Slider {
  y: number;
  label: string;
  hint: string;
  value(): number;
  set(value: number): void;
}

const HEIGHT = 48;
/** Between the control's edges and the track; the percentage stands on the right. */
const INSET = { left: 12, right: 72 };
/**
 * Less than the inset of 72, so a press may land up to 8 beyond the track's end and still give
 * full volume.
 */
const PERCENTAGE_WIDTH = 64;

/** Whoever raises a volume wants to hear it. */
function unmuteFor(volume: number): void {
  if (S.muted && volume > 0) setMuted(false);
}

const SLIDERS: Record<SliderKey, Slider> = {
  sfx: {
    y: 176,
    label: _T('Motor & efektler'),
    hint: _T('motor, lastik, kesici, çarpma sesleri'),
    // Muting shows as 0 here while the level itself stays as it was.
    value: () => (S.muted ? 0 : audio.SFX_VOL),
    set(volume) {
      unmuteFor(volume);
      sfxSetVol(volume);
    },
  },
  mus: {
    y: 248,
    label: _T('Menü müziği'),
    hint: _T('ana menü ve garaj müziği'),
    value: () => (S.muted || !MUS.on ? 0 : audio.MUS_LVL),
    set(level) {
      unmuteFor(level);
      musLvlSet(level);
    },
  },
  tape: {
    y: 320,
    label: _T('Müzik çalar'),
    hint: _T('telefonundaki müzikler (teyp)'),
    value: musVol,
    set: musSetVol,
  },
};
const KEYS: readonly SliderKey[] = ['sfx', 'mus', 'tape'];

const setTapeOk = (): boolean => musVolOk();
const works = (key: SliderKey): boolean => key !== 'tape' || setTapeOk();
const rectOf = (key: SliderKey): Rect => controlRect(SLIDERS[key].y, HEIGHT);
/**
 * The track's centre lies at 20 + 4 = 24, half of `HEIGHT`, in line with the knob and the
 * percentage.
 */
const trackOf = (r: Rect): Rect => ({ x: r.x + INSET.left, y: r.y + 20, w: r.w - INSET.left - INSET.right, h: 8 });

function setSlider(r: Rect, value: number, accent: string): void {
  const { ctx } = shell;
  const track = trackOf(r);
  const middle = r.y + r.h / 2;
  framed(track, 4, BAR_TRACK);
  ctx.save();
  ctx.shadowColor = accent;
  ctx.shadowBlur = 10;
  // At 0 nothing is filled; above it the fill is at least as wide as the track is high, 8, so that
  // its rounded ends fit.
  if (value > 0) framed({ ...track, w: Math.max(track.h, track.w * value) }, 4, accent);
  // Ends the glow before the knob is drawn.
  ctx.restore();
  framedDisc(track.x + track.w * value, middle, 10, INK.white, accent, 2.5);
  const percent = Math.round(value * 100);
  const [text, colour] = percent ? [gaugePercent(percent), accent] : [_L('KAPALI'), INK.grey];
  writeFitted(text, r.x + r.w, middle, 14, colour, 'right', 58);
}

export function drawSoundTab(accent: string): void {
  for (const key of KEYS) {
    const { label, hint, value } = SLIDERS[key];
    setField(rectOf(key), _L(label), works(key) ? _L(hint) : _L('bu cihazda yok'));
    if (works(key)) setSlider(rectOf(key), value(), accent);
  }
}

/** Sets a volume slider to a finger's place. */
export function setSliderFromX(key: SliderKey, x: number): void {
  const track = trackOf(rectOf(key));
  // A finger a third of the way along gives 0.33; one beyond either end gives 0 or 1.
  SLIDERS[key].set(roundTo(clamp01((x - track.x) / track.w), 2));
}

export function soundTabTap(g: Point, pointerId?: number): void {
  const key = KEYS.filter(works).find((slider) => {
    const r = rectOf(slider);
    return inRect(g, { ...r, w: r.w - PERCENTAGE_WIDTH });
  });
  if (!key) return;
  setSliderFromX(key, g.x);
  // The drag follows x alone and checks no rectangle, so the finger may stray above or below the
  // slider. Without a pointer id the press sets the volume just once.
  if (pointerId !== undefined)
    pointerMap.set(pointerId, { type: 'setslider', key, move: ({ x }) => setSliderFromX(key, x) });
}
