/** The interface's colours. */
export const UI = {
  bg0: '#080D14',
  bg1: '#101722',
  bg2: '#192332',
  panel: '#141E2B',
  border: '#35465C',
  primary: '#42D6CD',
  secondary: '#92A9FF',
  success: '#72D99C',
  warn: '#FFB65C',
  danger: '#FF737D',
  gold: '#F5CB62',
  text: '#F1F5FA',
  text2: '#BCC9D8',
  muted: '#8A9BB0',
  disFill: '#202A37',
  disText: '#7B8B9F',
} as const;
