import { assetUrl } from '../shell/images';

const TIME_OUT_MS = 8000;

/** Loads and decodes a sound file of the asset folder. Not by `fetch`, which refuses the local files of the app. */
export function loadRecording(ac: BaseAudioContext, file: string): Promise<AudioBuffer> {
  return new Promise<ArrayBuffer>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('GET', assetUrl(file));
    request.responseType = 'arraybuffer';
    request.timeout = TIME_OUT_MS;
    request.onloadend = () => {
      const { status, response } = request;
      if ((status === 200 || status === 0) && response instanceof ArrayBuffer) resolve(response);
      else reject(new Error(`${file} did not load`));
    };
    request.send();
  }).then((bytes) => ac.decodeAudioData(bytes));
}
