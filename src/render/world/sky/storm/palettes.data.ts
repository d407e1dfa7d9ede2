/**
 * The cloud ceiling's colours. `top`, `mid` and `hor` colour the sky behind the decks; a deck is shaded from `far` or
 * `deckTop`, where light reaches it, to `deckBot` or `near`, and from `rim` to `lit` under lightning.
 */
export type Palette = Record<'top' | 'mid' | 'hor' | 'deckTop' | 'deckBot' | 'far' | 'near' | 'lit' | 'rim', string>;

/** By mode: rain (yağmur) or overcast (kapalı), then day (gündüz) or night. */
export const GOK2_PAL = {
  yg: { top: '#4a5668', mid: '#8794a6', hor: '#b0bac4', deckTop: '#7d8a9d', deckBot: '#3e4859', far: '#a3aebc', near: '#252d3b', lit: '#e7efff', rim: '#ffffff' },
  yn: { top: '#18274a', mid: '#5a6ea0', hor: '#9a96b8', deckTop: '#6474a8', deckBot: '#1e2a4c', far: '#9a94bc', near: '#0c1328', lit: '#c9dcff', rim: '#f2f7ff' },
  kg: { top: '#7c8898', mid: '#aab3bd', hor: '#d2d3cf', deckTop: '#bcc3cb', deckBot: '#7b8594', far: '#cfd3d6', near: '#5d6878', lit: '#eef3fb', rim: '#ffffff' },
  kn: { top: '#1c2b50', mid: '#5c72a4', hor: '#949cc0', deckTop: '#687cac', deckBot: '#263456', far: '#909cc4', near: '#141e38', lit: '#c9dcff', rim: '#f2f7ff' },
} satisfies Record<string, Palette>;
