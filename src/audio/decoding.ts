import { lineServing } from '../core/line';

/** The page's thread copies each sound that has been decoded, and a dozen at a time leave it none of a weak processor. */
const inLine = lineServing(1);
/** The next one doesn't wait any longer for a decoder that does not answer, ms. */
const PATIENCE_MS = 3000;

const patience = () => new Promise<void>((over) => setTimeout(over, PATIENCE_MS));

/** Decodes one sound file after another. `bytes` is asked for them when it is this one's turn, and loses them. */
export function decode(ac: BaseAudioContext, bytes: () => ArrayBuffer): Promise<AudioBuffer> {
  return new Promise((resolve, reject) => {
    void inLine(async () => {
      const work = ac.decodeAudioData(bytes());
      work.then(resolve, reject);
      await Promise.race([work, patience()]);
    }).catch(reject);
  });
}
