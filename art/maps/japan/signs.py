"""Signs in Japanese. All are plain words: sushi, hotel, books."""

from maps.kit import *

FACES['kana'] = 'Mplus1-Bold.otf'

# None of these has a stroke that would have to be turned when written downwards.
WORDS = 'カラオケ 居酒屋 ホテル 寿司 焼鳥 くすり カメラ 喫茶店 うどん 映画館 古本 そば 銀座 麻雀'.split()
WORDS += '歯科 天ぷら 写真 酒場 旅行 音楽'.split()
SLOGANS = 'ラーメン ゲーム 東京 カメラ コーヒー 夜の街 さくら 未来へ タイヤ 新発売 アニメ 大安売'.split()
# Ground and ink.
INKS = (
    *(('#d8302c', '#ffffff'), ('#f4f0e4', '#c82828'), ('#f4c828', '#28242a'), ('#1c5cb0', '#ffffff')),
    *(('#20222c', '#58e8ff'), ('#e8508c', '#ffffff'), ('#1c9060', '#ffffff'), ('#20222c', '#ffd040')),
    *(('#f07c24', '#ffffff'), ('#f4f0e4', '#204890'), ('#6c3ca8', '#fff0a0')),
)


def _dealt(cards):
    """Gives out all of them before any comes again."""
    while True:
        yield from R.sample(cards, len(cards))


_WORDS, _SLOGANS = _dealt(WORDS), _dealt(SLOGANS)


def _letters(ink, words, x, y, z, h, w):
    """Printed on the board, so that they cast no shadow."""
    text('glow', ink, words, x, y - 0.01, z, h, 'kana', 0.004, w)


@kind_of('lightbox')
def _lightbox(s):
    """The ground of a sign: it takes the daylight, and at night shines less than its letters."""
    s.at_night(s.times(s.col, 0.3))
    return s.matt(s.times(s.col, 0.85))


def upright_sign(x, y, top, w=1.7):
    """Read downwards from `top`. Returns where it ends."""
    words, (col, ink) = next(_WORDS), R.choice(INKS)
    h = len(words) * w * 0.92 + 0.4
    box('lightbox', col, x, y, top - h, w, 0.35, h)
    for i, letter in enumerate(words):
        _letters(ink, letter, x, y, top - (i + 0.92) * w * 0.92 - 0.1, w * 0.68, w * 0.8)
    lamp(x, y - 1.4, top - h / 2, mix(col, ink, 0.25), 40 * w, 0.8)
    return top - h


def fascia(x, y, z, w, h, words=None):
    col, ink = R.choice(INKS)
    box('lightbox', col, x, y - 0.3, z, w, 0.3, h)
    _letters(ink, words or next(_WORDS), x, y - 0.3, z + h * 0.2, h * 0.68, w * 0.86)


def poster(x, y, z, w, h):
    """A large advertisement: waves, a blossom or a mountain over a slogan."""
    (col, ink), (other, _) = R.sample(INKS, 2)
    box('plain', '#3a3c42', x, y - 0.3, z - 0.15, w + 0.3, 0.5, h + 0.3)
    plate('lightbox', col, x, y - 0.32, z, w, h)
    r = min(w * 0.3, h * 0.26)
    with at(x, y - 0.34, z + h * 0.68):
        motif = R.randrange(3)
        if motif == 0:
            size = min(w / 9, r)
            for row, i, ring in np.ndindex(3, 4, 3):
                if i + row % 2 < 4:
                    crest = arc((2 * i + row % 2 - 3) * size, -row * size * 0.5, size * (1 - ring / 3))
                    prism('lightbox', other if ring % 2 else ink, crest, -0.002 * (3 * row + ring + 1), 0)
        else:
            prism('lightbox', other, arc(w * 0.14 * (motif - 1), 0, r, 0, 360, 20), -0.01, 0)
        if motif == 1:
            for i in range(5):
                prism('lightbox', ink, arc(*arc(0, 0, r * 0.5, 90, 450, 5)[i], r * 0.27, 0, 360, 8), -0.03, -0.02)
        if motif == 2:
            prism(
                'lightbox',
                ink,
                [(-w * 0.44, -r), (w * 0.24, -r), (-w * 0.05, r * 0.6), (-w * 0.15, r * 0.6)],
                -0.03,
                -0.02,
            )
    _letters(ink, next(_SLOGANS), x, y - 0.32, z + h * 0.1, min(h * 0.26, w * 0.24), w * 0.88)
    lamp(x, y - 2.5, z + h / 2, col, 6 * w * h, 1.5)


def banner(x, y):
    """A tall strip of cloth on a pole, put out in front of a shop."""
    col, ink = R.choice(INKS[:4])
    pole('plain', '#e8e8e4', (x, y, 0), (x, y, 2.9), 0.04, 4)
    plate('plain', col, x + 0.38, y, 0.6, 0.7, 2.2)
    for i in range(3):
        plate('plain', ink, x + 0.38, y - 0.01, 0.85 + i * 0.62, 0.38, 0.42)


def vending_machine(x, y, col):
    box('plain', col, x, y, 0, 1.1, 0.8, 1.9)
    plate('glow', '#e4f0f4', x, y - 0.01, 0.85, 0.94, 0.92)
    for i, row in np.ndindex(6, 3):
        plate('glow', R.choice(INKS)[0], x + (i - 2.5) * 0.15, y - 0.02, 0.9 + row * 0.29, 0.09, 0.19)
    plate('plain', '#24262a', x, y - 0.01, 0.2, 0.7, 0.2)
    plate('plain', '#c8ccd0', x + 0.33, y - 0.01, 0.52, 0.2, 0.24)
    lamp(x, y - 0.8, 1.2, '#dcecff', 14)
