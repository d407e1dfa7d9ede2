"""Makes the game font: an open typeface with digits of one width, and a gold coin. Usage: build.py SOURCE TARGET"""
import math
import sys
import tempfile
from pathlib import Path

from fontTools.fontBuilder import FontBuilder
from fontTools.merge import Merger
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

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


def around(radii, steps, drop=0):
    """A clockwise outline round the coin's centre, whose corners take the radii in turn."""
    corners = ((radii[i % len(radii)], math.tau * i / steps) for i in range(steps))
    return [(round(500 + r * math.sin(a)), round(350 - drop + r * math.cos(a))) for r, a in corners]


def coin_face(metrics):
    star = around([250, 105], 10)
    layers = [
        (around([460], 48, 14), '#a8690f'),
        (around([450], 48), '#ffd95e'),
        (around([345], 48), '#e8a422'),
        (star, '#fff3bd'),
    ]
    glyphs = {'.notdef': polygons(), 'coin': polygons(around([450], 48), star[::-1])}
    glyphs |= {f'layer{i}': polygons(outline) for i, (outline, _) in enumerate(layers)}
    builder = FontBuilder(1000, isTTF=True)
    builder.setupGlyphOrder(list(glyphs))
    builder.setupCharacterMap({0x1FA99: 'coin'})
    builder.setupGlyf(glyphs)
    builder.setupHorizontalMetrics({name: (1000, getattr(glyph, 'xMin', 0)) for name, glyph in glyphs.items()})
    builder.setupHorizontalHeader(ascent=metrics.ascent, descent=metrics.descent)
    builder.setupNameTable({'familyName': 'ZQFont Coin', 'styleName': 'Regular'})
    builder.setupOS2()
    builder.setupPost()
    builder.setupCOLR({'coin': [(f'layer{i}', i) for i in range(len(layers))]}, version=0)
    builder.setupCPAL([[(*(value / 255 for value in bytes.fromhex(colour[1:])), 1) for _, colour in layers]])
    return builder.font


faces = {f'text-{weight}': text_face(weight) for weight in (400, 700)}
faces['coin'] = coin_face(faces['text-400']['hhea'])
for name, face in faces.items():
    face.flavor = 'woff2'
    face.save(target / f'{name}.woff2')
