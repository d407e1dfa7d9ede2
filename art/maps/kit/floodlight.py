"""Monuments that are lit from below all night, without a lamp for every wall."""

from maps.kit.materials import kind_of

_TINTS = {'gilded': '#ffc274', 'silvered': '#cfe0ff'}


@kind_of(*_TINTS)
def _floodlit(s):
    """Plaster or stone by day. At night walls shine in pools, and what faces the sky stays dimmer."""
    colour = s.times(s.col, s.mottle(5, 0.86, 1.08, 2, (1, 1, 0.4)))
    sideways = s.node('SeparateXYZ', {0: s.node('NewGeometry').outputs['Normal']}).outputs[0]
    strength = s.ramp(s.up, -0.4, 0.9, 0.95, 0.3), s.ramp(sideways, -1, 1, 1.2, 0.45), s.mottle(9, 0.35, 1.1, 0)
    s.at_night(s.times(s.blend(1.0, colour, _TINTS[s.kind], 'MULTIPLY'), *strength))
    return s.matt(colour)
