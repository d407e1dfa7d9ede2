import { downloadAsset } from '../shell/assets';

/** One try at loading and decoding a sound file of the asset folder. */
export async function loadRecording(ac: BaseAudioContext, file: string): Promise<AudioBuffer> {
  return ac.decodeAudioData(await downloadAsset(file));
}
