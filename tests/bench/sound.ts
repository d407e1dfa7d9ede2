/** In the page: an audio context that renders offline, one frame at a time, and gives back what it has played. */
import { audio } from '../../src/audio/state';

const RATE = 48000;
/** The platform renders in blocks of this many samples. */
const BLOCK = 128;
const FRAME_HZ = 60;
/** All that one page can render. */
const LONGEST_SECONDS = 600;

const targets = new WeakMap<AudioParam, number>();

class BenchContext extends OfflineAudioContext {
  private readonly device = this.createGain();
  private readonly tap = this.createAnalyser();
  private frame = 0;
  private rendered = 0;

  constructor({ sampleRate = RATE }: AudioContextOptions = {}) {
    super(1, sampleRate * LONGEST_SECONDS, sampleRate);
    this.device.connect(this.tap).connect(this.destination);
    Object.defineProperties(this, {
      destination: { value: this.device, configurable: true },
      state: { value: 'running' },
    });
  }

  // The game may ask for these; only `renderFrame` moves the clock.
  override async suspend(): Promise<void> {}
  override async resume(): Promise<void> {}
  async close(): Promise<void> {}

  /** Renders up to the next frame, and gives the new samples. */
  async renderFrame(): Promise<Float32Array> {
    const from = this.rendered;
    this.rendered = Math.round((++this.frame * this.sampleRate) / FRAME_HZ / BLOCK) * BLOCK;
    const reached = super.suspend((this.rendered - 0.5) / this.sampleRate);
    void (from ? super.resume() : this.startRendering());
    await reached;
    const latest = new Float32Array(this.tap.fftSize);
    this.tap.getFloatTimeDomainData(latest);
    return latest.subarray(from - this.rendered);
  }
}

/** From now on the game's context is the bench's, and every target that a parameter is sent to is noted. */
export function holdSound(): void {
  Reflect.set(window, 'AudioContext', BenchContext);
  const { setTargetAtTime } = AudioParam.prototype;
  AudioParam.prototype.setTargetAtTime = function (this: AudioParam, value, time, tau) {
    targets.set(this, value);
    return setTargetAtTime.call(this, value, time, tau);
  };
}

/** Where each node of the engine's graph was last sent: a gain's gain, the others' frequency. */
export function soundTargets(): Record<string, number> {
  const nodes: [string, GainNode | OscillatorNode | BiquadFilterNode][] = Object.entries(audio.graph ?? {});
  return Object.fromEntries(
    nodes.map(([name, node]) => {
      const param = node instanceof GainNode ? node.gain : node.frequency;
      return [name, targets.get(param) ?? param.value];
    }),
  );
}

/** Runs `step` and renders its frame of sound, again and again. Gives the samples as base64 of 32-bit floats. */
export async function renderSound(seconds: number, step: () => void): Promise<string> {
  const context: unknown = audio.AC;
  if (!(context instanceof BenchContext)) throw new Error('Open the game with `sound: true`, and start its audio.');
  let bytes = '';
  for (let frame = 0; frame < Math.round(seconds * FRAME_HZ); frame++) {
    step();
    const { buffer, byteOffset } = await context.renderFrame();
    bytes += String.fromCharCode(...new Uint8Array(buffer, byteOffset));
  }
  return btoa(bytes);
}
