/** The colours of the race screen's messages. */
export const TONE = {
  info: '#ffd166',
  warn: '#ff9f43',
  danger: '#ff6b6b',
  go: '#54c47a',
  success: '#4ecdc4',
  muted: '#8593a8',
  nitro: '#5ab8ff',
} as const;
