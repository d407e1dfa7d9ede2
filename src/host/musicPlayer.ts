/** Stands in for the phone's music player: a folder that the player picks, and one audio element. */

import type { MusicBridge } from './bridges';

const SOUND_FILE = /\.(mp3|m4a|aac|ogg|oga|opus|flac|wav|weba)$/i;

const titleOf = (song: File): string => song.name.replace(/\.\w+$/, '');

/** The sound files of a folder, in the order of their names. */
const songsAmong = (files: File[]): File[] =>
  files
    .filter(({ name, type }) => type.startsWith('audio/') || SOUND_FILE.test(name))
    .sort((a, b) => a.name.localeCompare(b.name, undefined, { numeric: true }));

function askForFolder(chosen: (files: File[]) => void): void {
  // Where a browser cannot pick a folder, it lets several files be picked.
  const picker = Object.assign(document.createElement('input'), {
    type: 'file',
    multiple: true,
    webkitdirectory: true,
  });
  picker.addEventListener('change', () => chosen([...(picker.files ?? [])]));
  picker.click();
}

class MusicPlayer implements MusicBridge {
  private songs: File[] = [];
  private current = -1;
  private playing = false;
  private volume = 1;
  /** How many songs in a row would not play, and the way in which to pass over such a one. */
  private failures = 0;
  private heading = 1;
  private element: HTMLAudioElement | null = null;

  state(): string {
    const song = this.songs[this.current];
    const name = song ? titleOf(song) : '';
    return JSON.stringify({ n: this.songs.length, i: this.current, p: +this.playing, v: this.volume, name });
  }

  names(): string {
    return JSON.stringify(this.songs.map(titleOf));
  }

  play(index: number): void {
    if (this.songs[index]) this.start(index, 1);
  }

  next(): void {
    this.start(this.current + 1, 1);
  }

  prev(): void {
    this.start(Math.max(0, this.current) - 1, -1);
  }

  toggle(): void {
    if (this.playing) this.pause();
    else this.resume();
  }

  pause(): void {
    this.playing = false;
    this.element?.pause();
  }

  resume(): void {
    if (this.current < 0 || !this.element) return;
    this.playing = true;
    this.element.play().catch((error: unknown) => {
      // A file that will not play tells so by its own event.
      if (error instanceof DOMException && error.name === 'NotAllowedError') this.playing = false;
    });
  }

  setVol(volume: number): void {
    this.volume = volume;
    if (this.element) this.element.volume = volume;
  }

  /** The game asks on the press, but a touch screen opens a picker only on the release. */
  pick(): void {
    window.addEventListener('pointerup', this.openPicker, { once: true });
  }

  private readonly openPicker = (): void =>
    askForFolder((files) => {
      this.pause();
      this.songs = songsAmong(files);
      this.current = -1;
    });

  private start(index: number, heading: number, failures = 0): void {
    const count = this.songs.length;
    if (failures >= count) {
      this.pause();
      return;
    }
    Object.assign(this, { current: (index + count) % count, heading, failures });
    this.element ??= this.newElement();
    URL.revokeObjectURL(this.element.src);
    this.element.src = URL.createObjectURL(this.songs[this.current]);
    this.resume();
  }

  private newElement(): HTMLAudioElement {
    const element = new Audio();
    element.volume = this.volume;
    element.addEventListener('ended', () => this.next());
    element.addEventListener('error', () => {
      if (this.playing) this.start(this.current + this.heading, this.heading, this.failures + 1);
    });
    // Behind another page or a locked screen the game is silent, and nobody could reach its buttons.
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) element.pause();
      else if (this.playing) this.resume();
    });
    return element;
  }
}

export const newMusicPlayer = (): MusicBridge => new MusicPlayer();
