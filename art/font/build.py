"""Makes the game font: an open typeface with digits of one width, our own signs, and our icons.

Usage: build.py SOURCE TARGET
"""
import sys
import tempfile
from pathlib import Path

from fontTools.fontBuilder import FontBuilder
from fontTools.merge import Merger
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

from icons import ICONS, around

source, target = map(Path, sys.argv[1:3])


def text_face(weight):
    with tempfile.TemporaryDirectory() as work:
        files = []
        for subset in ('latin', 'latin-ext'):
            part = TTFont(source / f'chakra-petch-{subset}-{weight}-normal.woff2')
            part.flavor = None
            # Kerning would undo the equal width of the digits.
            for table in ('GPOS', 'GSUB', 'GDEF'):
                if table in part:
                    del part[table]
            files.append(f'{work}/{subset}.ttf')
            part.save(files[-1])
        font = Merger().merge(files)

    digits = [font.getBestCmap()[ord(digit)] for digit in '0123456789']
    width = max(font['hmtx'][name][0] for name in digits)
    for name in digits:
        advance, bearing = font['hmtx'][name]
        shift = (width - advance) // 2
        glyph = font['glyf'][name]
        glyph.coordinates.translate((shift, 0))
        glyph.removeHinting()
        font['hmtx'][name] = (width, bearing + shift)
    add_signs(font, stem=weight // 7 + 25)
    for record in font['name'].names:
        if record.nameID in (1, 3, 4, 6, 16):
            record.string = 'ZQFont'
    return font


def polygons(*outlines):
    pen = TTGlyphPen(None)
    for points in outlines:
        pen.moveTo(points[0])
        for point in points[1:]:
            pen.lineTo(point)
        pen.closePath()
    return pen.glyph()


def signs(stem):
    """The interface's signs, which the typeface lacks and a device's fallback draws too small. Outlines run clockwise."""
    h = stem // 2
    d = round(stem * 0.7)
    flip = lambda points: [(1000 - x, y) for x, y in reversed(points)]
    turn = lambda points: [(500 - (y - 350), 350 + (x - 500)) for x, y in points]
    arrow = [(90, 350 + h), (900 - h - 2 * d, 350 + h), (620 - d, 630 - d), (620, 630), (900, 350),
             (620, 70), (620 - d, 70 + d), (900 - h - 2 * d, 350 - h), (90, 350 - h)]
    wedge = [(220, 700), (820, 350), (220, 0)]
    bar = [(200, 650 - d), (200 + d, 650), (800, 50 + d), (800 - d, 50)]
    tick = [(110, 320), (110 + d, 320 + d), (370, 60 + 2 * d), (890 - d, 660), (890, 660 - d), (370, 60)]
    return {
        '→': [arrow], '←': [flip(arrow)], '▶': [wedge], '◀': [flip(wedge)], '▲': [turn(wedge)], '▼': [turn(flip(wedge))],
        '✕': [bar, flip(bar)], '✓': [tick], '★': [around([430, 180], 10, 30)],
        '●': [around([290], 32)], '○': [around([290], 32), around([290 - stem * 0.8], 32)[::-1]],
    }


def add_signs(font, stem):
    two = font.getBestCmap()[ord('2')]
    small_two = TTGlyphPen(None)
    font.getGlyphSet()[two].draw(TransformPen(small_two, (0.62, 0, 0, 0.62, 0, -110)))
    # Narrower than an em, as the layouts expect of a sign in a line of text.
    glyphs = {sign: (polygons(*([(round(x * 0.9) - 40, round(y * 0.9) + 35) for x, y in o] for o in outlines)), 820)
              for sign, outlines in signs(stem).items()}
    glyphs['₂'] = (small_two.glyph(), round(font['hmtx'][two][0] * 0.62))
    for sign, (glyph, advance) in glyphs.items():
        name = f'sign{ord(sign):04X}'
        font['glyf'][name] = glyph
        glyph.recalcBounds(font['glyf'])
        font['hmtx'][name] = (advance, glyph.xMin)
        for table in font['cmap'].tables:
            table.cmap[ord(sign)] = name
    font.setGlyphOrder(font['glyf'].glyphOrder)


def icon_face(metrics):
    icons = {f'icon{ord(sign):X}': draw() for sign, draw in ICONS.items()}
    glyphs = {'.notdef': polygons()}
    # Where a browser knows no layers, an icon is its outline.
    glyphs |= {name: polygons(*layers[0][1:], *layers[1][1:]) for name, layers in icons.items()}
    colours = sorted({colour for layers in icons.values() for colour, *_ in layers})
    coloured = {}
    for name, layers in icons.items():
        coloured[name] = [(f'{name}.{i}', colours.index(colour)) for i, (colour, *_) in enumerate(layers)]
        glyphs |= {f'{name}.{i}': polygons(*outlines) for i, (_, *outlines) in enumerate(layers)}
    builder = FontBuilder(1000, isTTF=True)
    builder.setupGlyphOrder(list(glyphs))
    builder.setupCharacterMap({ord(sign): f'icon{ord(sign):X}' for sign in ICONS})
    builder.setupGlyf(glyphs)
    builder.setupHorizontalMetrics({name: (1000, getattr(glyph, 'xMin', 0)) for name, glyph in glyphs.items()})
    builder.setupHorizontalHeader(ascent=metrics.ascent, descent=metrics.descent)
    builder.setupNameTable({'familyName': 'ZQFont Icons', 'styleName': 'Regular'})
    builder.setupOS2()
    builder.setupPost(keepGlyphNames=False)
    builder.setupCOLR(coloured, version=0)
    builder.setupCPAL([[(*(value / 255 for value in bytes.fromhex(colour[1:])), 1) for colour in colours]])
    return builder.font


faces = {f'text-{weight}': text_face(weight) for weight in (400, 700)}
faces['icons'] = icon_face(faces['text-400']['hhea'])
for name, face in faces.items():
    face.flavor = 'woff2'
    face.save(target / f'{name}.woff2')
