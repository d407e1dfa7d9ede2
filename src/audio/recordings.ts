import { downloadAsset, type Load, loadAsset } from '../shell/assets';

/** One try at loading and decoding a sound file of the asset folder. */
export async function loadRecording(ac: BaseAudioContext, file: string): Promise<AudioBuffer> {
  return ac.decodeAudioData(await downloadAsset(file));
}

/** Loads a sound with the tries of `loadAsset`. `use` gets it once, however late; if it cannot be decoded or used, `useless` is called. */
export function fetchRecording(
  ac: BaseAudioContext,
  file: string,
  use: (recording: AudioBuffer) => void,
  useless = () => {},
): Load {
  const decode = async (bytes: ArrayBuffer) => use(await ac.decodeAudioData(bytes));
  return loadAsset(file, (bytes) => void decode(bytes).catch(useless));
}
