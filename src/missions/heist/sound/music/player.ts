/** Plays the track a little ahead of the audio clock. It follows the heist's tension at every bar, and ends in two. */

import { chain, filter, gain, player, type Seconds } from '../../../../audio/nodes';
import { type Notes, notesFor } from './buffers';
import { BAR, CHORDS, LAYERS, type Layer, MIX, STEP, STEPS_PER_BAR, type Tension, TRIM } from './score.data';

/** What the music is to play: a tension, an ending, or nothing. */
export type Mood = Tension | 'win' | 'lose' | 'off';

/** It schedules so far ahead, and takes up the beat anew when it has fallen so far behind. */
const LOOK_AHEAD: Seconds = 0.3;
const FALLEN_BEHIND: Seconds = 0.25;
const TAKE_UP: Seconds = 0.05;
/**
 * A bound for one call. After the beat is taken up anew, at most 0.55 s are to be filled, which is
 * about five steps.
 */
const MOST_STEPS = 32;
/** The layers that come in at once; the others swell. */
const SUDDEN: readonly Layer[] = ['kick', 'clap', 'perc'];
/** The highest tension lasts at least so many bars. */
const BARS_AT_THE_TOP = 2;
const ENDING_BARS = 2;

/**
 * `from` has to be the value that the parameter has at `t`, or the sound jumps. That is why the
 * class remembers its levels and its cut-off.
 */
function ramp(param: AudioParam, from: number, to: number, t: Seconds, length: Seconds): void {
  param.setValueAtTime(from, t);
  param.linearRampToValueAtTime(to, t + length);
}

/**
 * `tick` has to be called steadily, as each call schedules only the steps of the next 0.3 s. Notes
 * go through their layer, the pump, the low-pass and the output level; the kick and the effects
 * pass by the pump. Once `done`, an instance stays silent, and new music needs a new one.
 */
export class ActionMusic {
  /** It is over, or fading out. */
  done = false;
  /**
   * This map may still be filling while the track plays.
   */
  private readonly notes: Notes;
  private readonly out: GainNode;
  private readonly whole: BiquadFilterNode;
  /** It gives way to every kick. */
  private readonly pump: GainNode;
  private readonly layers: Record<Layer, GainNode>;
  /**
   * Where each layer's last ramp ends. The parameter itself tells only its present value, not the
   * one at a step that lies ahead.
   */
  private readonly levels: Record<Layer, number>;
  private cutoff = MIX[0].f;
  /**
   * Counts on from the beginning; the bar and the place in it are derived from it.
   */
  private step = 0;
  /** When the next step is due on the audio clock, and when the ending is over. */
  private next: Seconds;
  private end = Number.POSITIVE_INFINITY;
  /** −1 before the first bar. */
  private mood: Tension | 'win' | 'lose' | -1 = -1;
  private want: Mood = 0;
  private barsAtTheTop = 0;

  constructor(
    private readonly ac: BaseAudioContext,
    to: AudioNode,
    private master: number,
  ) {
    const now = ac.currentTime;
    this.notes = notesFor(ac);
    this.next = now + TAKE_UP;
    this.whole = filter(ac, 'lowpass', this.cutoff, 0.9);
    this.out = gain(ac, 0);
    this.pump = gain(ac, 1);
    chain(this.pump, this.whole, this.out, to);
    const layer = (through: AudioNode) => {
      const node = gain(ac, 0);
      node.connect(through);
      return node;
    };
    const { whole, pump } = this;
    // The kick must not be lowered by the dip that it causes itself.
    this.layers = {
      ...{ kick: layer(whole), fx: layer(whole) },
      ...{
        clap: layer(pump),
        hatO: layer(pump),
        hatC: layer(pump),
        bass: layer(pump),
        arp: layer(pump),
        perc: layer(pump),
      },
    };
    this.levels = { kick: 0, clap: 0, hatO: 0, hatC: 0, bass: 0, arp: 0, perc: 0, fx: 0 };
    ramp(this.out.gain, 0, master, now, 0.4);
  }

  tick(want: Mood): void {
    if (this.done) return;
    const now = this.ac.currentTime;
    this.want = want;
    // Switching off does not wait for a bar, unlike the other moods.
    if (want === 'off') this.stop();
    else if (now > this.end + 0.2) this.stop(0.1);
    else this.schedule(now);
  }

  private schedule(now: Seconds): void {
    // With `now` at 10 and `next` at 9, ten steps are missed: `next` becomes about 10.14, and
    // `step` moves on by ten. Without this, the late notes would all sound at once.
    if (this.next < now - FALLEN_BEHIND) {
      // The beat keeps its place in the bar.
      const missed = Math.ceil((now + TAKE_UP - this.next) / STEP);
      this.next += missed * STEP;
      this.step += missed;
    }
    for (let i = 0; i < MOST_STEPS && this.next < now + LOOK_AHEAD; i++) {
      // Steps after the ending are still counted, but play nothing.
      if (this.next < this.end) this.playStep(this.next);
      this.next += STEP;
      this.step++;
    }
  }

  private play(note: string, layer: Layer, t: Seconds, rate = 1): void {
    const buffer = this.notes.get(note);
    // A note that is not made yet is left out, and the beat goes on.
    if (!buffer) return;
    const source = player(this.ac, buffer);
    source.playbackRate.value = rate;
    source.connect(this.layers[layer]);
    source.start(t);
  }

  private playStep(t: Seconds): void {
    const s = this.step % STEPS_PER_BAR;
    const bar = Math.floor(this.step / STEPS_PER_BAR) % CHORDS.length;
    // Comes before the notes, so that a new mood already holds for the first step of its bar.
    if (s === 0) this.startBar(t);
    if (this.mood === 'win') return;
    // A lost heist keeps the pattern of tension 2 while the music sinks.
    const tension = this.mood === 'lose' ? 2 : this.mood;
    const offBeat = s % 4;

    if (offBeat === 0 && tension >= 1) this.playKick(t, tension >= 3 ? 0.5 : 0.65);
    if (offBeat === 2) this.play('hatO', 'hatO', t);
    // The bass leaves the beat itself to the kick. A rate of 2 plays the note an octave higher.
    if (offBeat !== 0) this.play(`b${CHORDS[bar].bass}`, 'bass', t, tension >= 3 && (s === 3 || s === 11) ? 2 : 1);
    if (tension >= 2) {
      if (s % 2 === 1) this.play('hatC', 'hatC', t);
      // Claps fall on the second and fourth beats, with two more at the end of the last bar.
      if (s === 4 || s === 12 || (bar === CHORDS.length - 1 && s >= 14)) this.play('clap', 'clap', t);
      this.play(`a${CHORDS[bar].arpeggio[s]}`, 'arp', t);
    }
    if (tension >= 3) {
      if (s === 2 || s === 6 || s === 10) this.play('rim', 'perc', t);
      if (s >= 13) this.play(s === 13 ? 'tomH' : 'tomL', 'perc', t);
    }
    // At twice its pace it rises into the next bar.
    if (tension === 2 && this.want === 3 && s === 8) this.play('riser', 'fx', t, 2);
  }

  private playKick(t: Seconds, dip: number): void {
    this.play('kick', 'kick', t);
    const level = this.pump.gain;
    // Down within 6 ms and back after 160 ms, well before the next kick, which is four steps or
    // 0.45 s away.
    level.setValueAtTime(1, t);
    level.linearRampToValueAtTime(dip, t + 0.006);
    level.linearRampToValueAtTime(1, t + 0.16);
  }

  private startBar(t: Seconds): void {
    const { mood } = this;
    // Only a step down from 3 to 2 is held back. A lower tension or an ending takes effect at this
    // bar.
    const want = mood === 3 && this.want === 2 && this.barsAtTheTop > 0 ? 3 : this.want;
    // No ending returns to a tension, and a win is never followed by a loss.
    if (want === 'win' && mood !== 'win') this.win(t);
    else if (want === 'lose' && mood !== 'lose' && mood !== 'win') this.lose(t);
    else if (typeof want === 'number' && typeof mood === 'number' && want !== mood) this.follow(want, t);
    // The bar that begins the top counts too: 2 becomes 1 here, the next bar makes it 0, and the
    // third may step down.
    if (this.mood === 3 && this.barsAtTheTop > 0) this.barsAtTheTop--;
  }

  private follow(tension: Tension, t: Seconds): void {
    if (tension === 3) {
      this.play('crash', 'fx', t);
      this.barsAtTheTop = BARS_AT_THE_TOP;
    }
    this.mood = tension;
    for (const name of LAYERS) this.level(name, MIX[tension][name], t, SUDDEN.includes(name) ? 0.02 : 0.15);
    this.open(MIX[tension].f, t, tension === 3 ? 0.4 : 1.2);
  }

  private win(t: Seconds): void {
    this.mood = 'win';
    for (const note of ['kick', 'crash', 'stab']) this.play(note, 'fx', t);
    // The effects layer stays open, because the closing chord sounds through it.
    for (const name of LAYERS) if (name !== 'fx') this.level(name, 0, t + 0.02, 0.15);
    this.open(9000, t, 0.05);
    this.level('fx', 0.8, t, 0.01);
    this.end = t + ENDING_BARS * BAR;
  }

  private lose(t: Seconds): void {
    this.mood = 'lose';
    this.open(120, t, ENDING_BARS * BAR);
    const level = this.out.gain;
    // The level holds for 0.6 of a bar and reaches zero at 1.9, shortly before the end at two.
    level.setValueAtTime(this.master, t + 0.6 * BAR);
    level.linearRampToValueAtTime(0, t + 1.9 * BAR);
    this.master = 0;
    this.end = t + ENDING_BARS * BAR;
  }

  private level(layer: Layer, value: number, t: Seconds, length: Seconds): void {
    ramp(this.layers[layer].gain, this.levels[layer], value * TRIM, t, length);
    this.levels[layer] = value * TRIM;
  }

  private open(hz: number, t: Seconds, length: Seconds): void {
    // The longest ramp between tensions takes 1.2 s and a bar 1.82 s, so the remembered cut-off
    // has been reached by the next bar. An exponential ramp also needs both values above zero.
    this.whole.frequency.setValueAtTime(this.cutoff, t);
    this.whole.frequency.exponentialRampToValueAtTime(hz, t + length);
    this.cutoff = hz;
  }

  /** Leaves what was scheduled, and goes from the present level to another. */
  private fade(to: number, length: Seconds): void {
    const { gain: level } = this.out;
    const now = this.ac.currentTime;
    // Read before the cancelling, which can itself change the value.
    const present = level.value;
    level.cancelScheduledValues(now);
    ramp(level, present, to, now, length);
  }

  setMaster(level: number): void {
    this.master = level;
    this.fade(level, 0.2);
  }

  stop(fade: Seconds = 0.25): void {
    if (this.done) return;
    this.done = true;
    this.fade(0, fade);
    // The nodes stay connected until the fade is over, about 0.6 s by default; cutting them off at
    // once would click.
    setTimeout(() => this.out.disconnect(), Math.ceil((fade + 0.3) * 1000) + 50);
  }
}
