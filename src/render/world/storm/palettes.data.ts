/**
 * The cloud ceiling's colours. `top`, `mid` and `hor` colour the sky behind the decks; a deck is shaded from `far` or
 * `deckTop` down to `deckBot` or `near`, and from `lit` down to `rim` under lightning.
 */
export type Palette = Record<'top' | 'mid' | 'hor' | 'deckTop' | 'deckBot' | 'far' | 'near' | 'lit' | 'rim', string>;

/** By mode: rain (yağmur) or overcast (kapalı), then day (gündüz) or night. */
export const GOK2_PAL = {
  yg: { top: '#3b4452', mid: '#56606e', hor: '#6c7682', deckTop: '#4d5663', deckBot: '#262c35', far: '#5f6975', near: '#1d2229', lit: '#e7efff', rim: '#ffffff' },
  yn: { top: '#0c0f15', mid: '#141922', hor: '#1d232d', deckTop: '#171c25', deckBot: '#0a0d12', far: '#1b212b', near: '#07090c', lit: '#c9dcff', rim: '#f2f7ff' },
  kg: { top: '#6f7883', mid: '#858d97', hor: '#9aa1a9', deckTop: '#7c848e', deckBot: '#5a626c', far: '#8d949d', near: '#4d545d', lit: '#eef3fb', rim: '#ffffff' },
  kn: { top: '#11151b', mid: '#181d25', hor: '#222832', deckTop: '#1c222b', deckBot: '#12161d', far: '#20262f', near: '#0d1015', lit: '#c9dcff', rim: '#f2f7ff' },
} satisfies Record<string, Palette>;
