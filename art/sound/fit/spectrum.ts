/*
 * Follows sound through linear filters as one complex gain per frequency, without rendering
 * samples. Calls chain from a flat spectrum through filters and gains, and end in powers. Values
 * are matched by index, so spectra that are combined must share one list of frequencies.
 */
import { TAU } from '../../../src/core/math';
import { type Biquad, RATE } from '../measure';

/** A complex value at each of a list of frequencies; 1 everywhere at first. Every operation gives a new one. */
export class Spectrum {
  constructor(
    readonly hz: readonly number[],
    private readonly cos = hz.map((at) => Math.cos((TAU * at) / RATE)),
    private readonly sin = hz.map((at) => Math.sin((TAU * at) / RATE)),
    private readonly re = hz.map(() => 1.0),
    private readonly im = hz.map(() => 0.0),
  ) {}

  private copy(): Spectrum {
    // The frequencies and their cosines and sines are never written, so copies share them; the
    // values are sliced because multiply changes them in place.
    return new Spectrum(this.hz, this.cos, this.sin, this.re.slice(), this.im.slice());
  }

  private multiply(i: number, re: number, im: number): void {
    // The imaginary part still needs the old real part.
    const before = this.re[i];
    this.re[i] = before * re - this.im[i] * im;
    this.im[i] = before * im + this.im[i] * re;
  }

  withValues(re: Float64Array, im: Float64Array, scale: number): Spectrum {
    const result = this.copy();
    for (let i = 0; i < this.hz.length; i++) {
      result.re[i] = scale * re[i];
      result.im[i] = scale * im[i];
    }
    return result;
  }

  through(...filters: Biquad[]): Spectrum {
    const result = this.copy();
    // The biquad's response with top and bottom both multiplied by z, which cancels out. That
    // leaves b0·z + b1 + b2/z over z + a1 + a2/z, so the cosine and sine of a single angle are
    // enough.
    for (const [b0, b1, b2, a1, a2] of filters) {
      for (let i = 0; i < this.hz.length; i++) {
        const topRe = (b0 + b2) * this.cos[i] + b1;
        const topIm = (b0 - b2) * this.sin[i];
        const bottomRe = (1 + a2) * this.cos[i] + a1;
        const bottomIm = (1 - a2) * this.sin[i];
        const size = bottomRe * bottomRe + bottomIm * bottomIm;
        result.multiply(i, (topRe * bottomRe + topIm * bottomIm) / size, (topIm * bottomRe - topRe * bottomIm) / size);
      }
    }
    return result;
  }

  times(other: Spectrum): Spectrum {
    const result = this.copy();
    for (let i = 0; i < this.hz.length; i++) result.multiply(i, other.re[i], other.im[i]);
    return result;
  }

  scaled(gain: number): Spectrum {
    const result = this.copy();
    for (let i = 0; i < this.hz.length; i++) result.multiply(i, gain, 0);
    return result;
  }

  /**
   * Phase is lost here. Adding powers suits unrelated sounds, while sum lets waves interfere: 1
   * and -1 give a power of 2 one way and 0 the other.
   */
  power(): Float64Array {
    const powers = new Float64Array(this.hz.length);
    for (let i = 0; i < powers.length; i++) powers[i] = this.re[i] * this.re[i] + this.im[i] * this.im[i];
    return powers;
  }

  /**
   * Needs at least one spectrum, as the first supplies the frequencies.
   */
  static sum([first, ...others]: Spectrum[]): Spectrum {
    const result = first.copy();
    for (const other of others) {
      for (let i = 0; i < result.hz.length; i++) {
        result.re[i] += other.re[i];
        result.im[i] += other.im[i];
      }
    }
    return result;
  }
}
