"""Materials. The colour comes from the faces; a material's kind adds pattern, wear, and what it does at night.

Beside the daylight every material writes down where it is, what it gives off in the dark and how it takes snow, so that
one render yields the pictures of the day, the night and the winter, and the lights.
"""

import math

import bpy

from maps.kit.colours import lin

KINDS = {}
LEAFY = ('leaf', 'crop')  # shaded like the round crown that they belong to


def kind_of(*names):
    """Makes a function the material of these kinds. It gets a `Surface` and returns a shader."""

    def enter(make):
        KINDS.update(dict.fromkeys(names, make))
        return make

    return enter


class Nodes:
    """Shorthand for a node tree. Every argument may be a constant or another node's output."""

    def __init__(self, tree):
        self.tree = tree
        tree.nodes.clear()

    def node(self, kind, inputs=None, **props):
        node = self.tree.nodes.new('ShaderNode' + kind)
        for name, value in props.items():
            setattr(node, name, value)
        for name, value in (inputs or {}).items():
            if isinstance(value, bpy.types.NodeSocket):
                self.tree.links.new(value, node.inputs[name])
            else:
                is_colour = node.inputs[name].type == 'RGBA'
                node.inputs[name].default_value = (*lin(value), 1) if is_colour else value
        return node

    def out(self, kind, inputs=None, **props):
        return self.node(kind, inputs, **props).outputs[0]

    def calc(self, operation, a, b=0.0, c=0.0):
        return self.out('Math', {0: a, 1: b, 2: c}, operation=operation)

    def ramp(self, v, a, b, lo=0.0, hi=1.0):
        return self.out('MapRange', {0: v, 1: a, 2: b, 3: lo, 4: hi}, interpolation_type='SMOOTHSTEP')

    def blend(self, share, a, b, mode='MIX'):
        return self.out('MixRGB', {0: share, 1: a, 2: b}, blend_type=mode)

    def times(self, colour, *factors):
        for factor in factors:
            colour = self.out('VectorMath', {0: colour, 'Scale': factor}, operation='SCALE')
        return colour


class Surface(Nodes):
    """What a material knows: `col`, the place `P` with `x`, `y`, `z`, `up`, and three `dice` thrown for each piece.

    `snow` tells whether the surface bears any, whether it loses its green, and whether it vanishes whatever way it faces.
    """

    def __init__(self, tree, kind):
        super().__init__(tree)
        self.kind = kind
        self.snow = (1, 0, 0)
        self.col = self.out('Attribute', attribute_name='col')
        geometry = self.node('NewGeometry').outputs
        self.P = geometry['Position']
        self.x, self.y, self.z = self.node('SeparateXYZ', {0: self.P}).outputs
        self.up = self.node('SeparateXYZ', {0: geometry['Normal']}).outputs[2]
        self.behind = geometry['Backfacing']
        seed = geometry['Random Per Island']
        thrown = self.node('TexWhiteNoise', {'W': seed}, noise_dimensions='1D').outputs['Color']
        self.dice = self.node('SeparateColor', {0: thrown}).outputs

    def stretched(self, by):
        return self.out('Mapping', {'Vector': self.P, 'Scale': by})

    def noise(self, size, detail=2.0, stretch=None):
        place = self.stretched(stretch) if stretch else self.P
        return self.out('TexNoise', {'Vector': place, 'Scale': 1 / size, 'Detail': detail, 'Roughness': 0.6})

    def mottle(self, size, lo, hi, detail=2.0, stretch=None):
        """A factor between lo and hi in patches of that size."""
        return self.ramp(self.noise(size, detail, stretch), 0.3, 0.7, lo, hi)

    def stripes(self, v, pitch, width, dark):
        """A factor that draws dark joints `width` wide every `pitch`."""
        share = self.calc('FRACT', self.calc('DIVIDE', v, pitch))
        return self.ramp(share, width / pitch, width / pitch * 1.6, dark, 1.0)

    def matt(self, colour):
        return self.out('BsdfDiffuse', {'Color': colour})

    def painted(self, colour, strength=1.0):
        """Looks like this in any light, and lights nothing."""
        seen = self.node('LightPath').outputs['Is Camera Ray']
        return self.out('Emission', {'Color': colour, 'Strength': self.calc('MULTIPLY', seen, strength)})

    def at_night(self, colour):
        """What the surface gives off in the dark."""
        self.node('OutputAOV', {'Color': colour}, name='shine')


def material(kind):
    made = bpy.data.materials.get(kind)
    if not made:
        made = bpy.data.materials.new(kind)
        made.use_nodes = True
        made.cycles.sample_as_light = False
        s = Surface(made.node_tree, kind)
        s.node('OutputMaterial', {0: KINDS[kind](s)})
        if kind != 'void':
            s.node('OutputAOV', {'Color': s.P}, name='place')
            bears, withers, vanishes = s.snow
            s.node(
                'OutputAOV',
                {'Color': s.out('CombineXYZ', {0: s.up if bears else -1.0, 1: withers, 2: vanishes})},
                name='snow',
            )
    return made


GREEN = (1, 1, 0)
GONE = (1, 1, 1)
OPEN = (0, 0, 0)  # water and glass


@kind_of('plain')
def _plain(s):
    return s.matt(s.col)


@kind_of('bloom', 'lake')
def _plain_but_for_snow(s):
    """Flowers vanish under it, and on far water it melts."""
    s.snow = GONE if s.kind == 'bloom' else OPEN
    return s.matt(s.col)


def _weathered(s):
    return s.times(s.col, s.mottle(3, 0.84, 1.1), s.mottle(0.5, 0.88, 1.04, 0, (1, 1, 0.12)))


@kind_of('wall')
def _wall(s):
    return s.matt(_weathered(s))


@kind_of('board')
def _board(s):
    return s.matt(s.times(_weathered(s), s.stripes(s.z, 0.24, 0.035, 0.62)))


@kind_of('brick')
def _brick(s):
    bricks = s.mottle(0.22, 0.78, 1.16, 0, (0.8, 0.8, 2.2))
    return s.matt(s.times(s.col, s.mottle(3, 0.82, 1.1), s.stripes(s.z, 0.19, 0.03, 0.78), bricks))


@kind_of('stone')
def _stone(s):
    """Hewn blocks, large enough to be seen from afar."""
    face = s.out('CombineXYZ', {0: s.calc('ADD', s.x, s.y), 1: s.z})
    shades = {'Color1': (0.74, 0.72, 0.7), 'Color2': (1.12, 1.1, 1.05), 'Mortar': (0.55, 0.55, 0.55)}
    blocks = s.out('TexBrick', {'Vector': face, 'Scale': 0.36, **shades})
    return s.matt(s.times(s.blend(1.0, s.col, blocks, 'MULTIPLY'), s.mottle(6, 0.75, 1.12, 2, (1, 1, 0.35))))


@kind_of('roof')
def _roof(s):
    ribs = s.ramp(s.calc('SINE', s.calc('MULTIPLY', s.x, math.tau / 0.42)), -1, 1, 0.66, 1.1)
    return s.matt(s.times(s.col, ribs, s.stripes(s.z, 0.2, 0.04, 0.72), s.mottle(1.6, 0.72, 1.2, 3)))


@kind_of('pave')
def _pave(s):
    return s.matt(s.times(s.col, s.mottle(2.5, 0.85, 1.1), s.stripes(s.x, 1.6, 0.06, 0.8)))


@kind_of('grass')
def _grass(s):
    s.snow = GREEN
    return s.matt(s.times(s.col, s.mottle(5, 0.78, 1.22, 3)))


@kind_of('land')
def _land(s):
    s.snow = GREEN
    return s.matt(s.times(s.col, s.mottle(18, 0.84, 1.16, 3)))


@kind_of('bark')
def _bark(s):
    """The wind has blown snow against one side of it."""
    across = s.node('SeparateXYZ', {0: s.node('NewGeometry').outputs['Normal']}).outputs[0]
    s.up = s.ramp(across, -1, 0.45, 0.7, 0)
    return s.matt(s.times(s.col, s.stripes(s.z, 0.5, 0.1, 0.7)))


@kind_of('metal', 'paint')
def _glossy(s):
    """A sheen of sky on upper edges stands in for real mirroring, which would need many samples."""
    sheen = s.painted((0.55, 0.72, 0.9), s.ramp(s.up, 0.25, 0.9, 0, 0.25))
    return s.out('AddShader', {0: s.matt(s.col), 1: sheen})


@kind_of(*LEAFY)
def _leaf(s):
    """Crops are leaves that snow covers."""
    s.snow = GONE if s.kind == 'crop' else GREEN
    # A leaf that is seen from behind is part of the same round crown.
    s.up = s.calc('MULTIPLY', s.up, s.calc('MULTIPLY_ADD', s.behind, -2.0, 1.0))
    colour = s.times(s.col, s.ramp(s.dice[0], 0, 1, 0.62, 1.35))
    colour = s.blend(s.ramp(s.dice[1], 0.5, 1, 0, 0.5), colour, (1.5, 1.4, 0.8), 'MULTIPLY')
    leaf = s.out('MixShader', {0: 0.2, 1: s.matt(colour), 2: s.out('BsdfTranslucent', {'Color': colour})})
    return s.out('AddShader', {0: leaf, 1: s.painted(colour, 0.1)})  # for the bounces that are not traced


@kind_of('water')
def _water(s):
    """Its own colour with what stands behind it mirrored in ripples."""
    s.snow = OPEN
    ripples = s.out('Bump', {'Height': s.noise(1.2, 1, (0.35, 1, 1)), 'Strength': 0.1, 'Distance': 0.3})
    mirror = s.out('BsdfGlossy', {'Color': (0.8, 0.86, 0.9), 'Roughness': 0.06, 'Normal': ripples})
    return s.out('MixShader', {0: 0.55, 1: s.painted(s.col), 2: mirror})


def _room_light(s):
    warm = s.blend(s.dice[1], '#ff9c42', '#ffd696')
    tint = s.blend(s.calc('GREATER_THAN', s.dice[2], 0.86), warm, '#b6dcff')
    return s.times(tint, s.mottle(0.9, 0.55, 1.15, 1), s.calc('MULTIPLY_ADD', s.dice[1], 0.5, 0.35))


def _mirrored_sky(s, dark):
    cloud = s.calc('MULTIPLY_ADD', s.dice[0], 0.22, s.noise(1.3, 1, (0.5, 0.5, 1.4)))
    return s.blend(s.ramp(cloud, 0.48, 0.74), dark, '#9fc3d8')


@kind_of('glass')
def _glass(s):
    """By day the sky mirrored over dark rooms; at night two rooms in five are lit."""
    s.snow = OPEN
    s.at_night(s.times(_room_light(s), s.calc('LESS_THAN', s.dice[0], 0.42)))
    return s.painted(_mirrored_sky(s, '#20303c'), 0.62)


@kind_of('pane')
def _pane(s):
    """A far window: by day a patch of its own colour that takes the light, at night like glass."""
    s.at_night(s.times(_room_light(s), s.calc('LESS_THAN', s.dice[0], 0.4)))
    return s.matt(s.times(s.col, s.ramp(s.dice[2], 0, 1, 0.7, 1.25)))


@kind_of('shop')
def _shop(s):
    """A window full of goods, lit all night."""
    s.snow = OPEN
    cells = {'Vector': s.stretched((1, 1, 1.5)), 'Scale': 2.2}
    goods = s.node('TexVoronoi', cells, distance='CHEBYCHEV').outputs['Color']
    s.at_night(s.blend(0.45, s.times(_room_light(s), 0.8), s.times(s.blend(0.35, goods, '#ffb866'), 0.5)))
    return s.painted(s.blend(0.3, _mirrored_sky(s, '#2c3436'), s.times(s.blend(0.4, goods, '#a07850'), 0.5)), 0.62)


# How brightly they shine at night: lit letters, lamps, and road signs in the headlights.
_SHINE = {'glow': 0.95, 'lampglass': 1.95, 'mirror': 0.22}


@kind_of(*_SHINE)
def _shining(s):
    s.snow = OPEN
    s.at_night(s.times(s.col, _SHINE[s.kind]))
    return s.painted(s.col, 0.75)


@kind_of('spark')
def _spark(s):
    """A far lamp, too small to be noticed by day."""
    s.at_night(s.times(s.col, 3.0))
    return s.matt('#9a9a96')


@kind_of('void')
def _void(s):
    """Cuts a hole in the picture: water that the game paints itself."""
    return s.out('Holdout')


@kind_of('crag')
def _crag(s):
    """Bare rock, cracked down its face, from some twenty metres away and more."""
    cracks = s.noise(3.5, 4, (1, 1, 0.3))
    rough = s.out('Bump', {'Height': cracks, 'Strength': 0.8, 'Distance': 2.5})
    return s.out('BsdfDiffuse', {'Color': s.times(s.col, s.ramp(cracks, 0.3, 0.7, 0.8, 1.12)), 'Normal': rough})
