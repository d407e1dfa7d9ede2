import { askAgain, downloadAsset, type Load, loadAsset } from '../shell/assets';
import { onRelease } from '../shell/cache';
import { decode } from './decoding';
import { audio } from './state';

/** One try at loading and decoding a sound file of the asset folder. */
export async function loadRecording(ac: BaseAudioContext, file: string): Promise<AudioBuffer> {
  const bytes = await downloadAsset(file);
  return decode(ac, () => bytes);
}

/** Loads a sound with the tries of `loadAsset`. `use` gets it once, however late; if it cannot be decoded or used, `useless` is called. */
export function fetchRecording(
  ac: BaseAudioContext,
  file: string,
  use: (recording: AudioBuffer) => void,
  useless = () => {},
): Load {
  return loadAsset(
    file,
    (bytes) =>
      void decode(ac, () => bytes)
        .then(use)
        .catch(useless),
  );
}

/** Sound files by name, which are fetched and decoded together when they are first needed, and kept while memory lasts. */
export class Recordings<Name extends string> {
  private readonly loads = new Map<Name, Load>();
  /** Null for one that can't be decoded. */
  private readonly decoded = new Map<Name, AudioBuffer | null>();

  constructor(
    private readonly files: Readonly<Record<Name, string>>,
    private readonly decodeOne = (ac: AudioContext, bytes: ArrayBuffer) => decode(ac, () => bytes),
  ) {
    onRelease('offChip', () => this.forget());
  }

  /** As soon as there is sound. May be called in every frame. */
  prepare(): void {
    const { AC } = audio;
    if (!AC) return;
    for (const name in this.files) {
      const load = this.loads.get(name);
      if (load) askAgain(load);
      else this.fetch(AC, name);
    }
  }

  private fetch(ac: AudioContext, name: Name): void {
    const load = loadAsset(this.files[name], (bytes) => {
      const take = (recording: AudioBuffer | null) => {
        // It may have been forgotten in the meantime.
        if (this.loads.get(name) === load) this.decoded.set(name, recording);
      };
      void this.decodeOne(ac, bytes).then(take, () => take(null));
    });
    this.loads.set(name, load);
  }

  get(name: Name): AudioBuffer | null {
    return this.decoded.get(name) ?? null;
  }

  /** It is on its way. */
  awaits(name: Name): boolean {
    return !this.decoded.has(name) && this.loads.get(name)?.failed === false;
  }

  /** Frees them all; tells how many there were. */
  forget(): number {
    const { size } = this.decoded;
    this.loads.clear();
    this.decoded.clear();
    return size;
  }
}
