"""The container convoy of the heist, built to the measures of `src/missions/heist/convoy`."""

from objects.convoy.container import L, container, daylight, near_side
from objects.convoy.tractor import PIXELS as TRACTOR_PIXELS
from objects.convoy.tractor import tractor
from objects.convoy.trailer import PIXELS as TRAILER_PIXELS
from objects.convoy.trailer import trailer
from objects.convoy.wheel import even_light, wheel
from objects.kit import *


def aim(camera, width, height, middle_z):
    """A square-on view without perspective, `width` by `height`."""
    camera.data.ortho_scale = max(width, height)
    camera.location = (0, -50, middle_z)


def side(order):
    """The container's side, which fills the picture."""
    w, h = order['size']
    height = L * h / w
    reset()
    near_side(height, order['depth'] * L, 0.0062)
    daylight(height)
    ortho(L, height, 0, height / 2)
    save(shoot(w, h, 40, alpha=False, contrast=0.2))


def sheet(order):
    """The turned container, picture by picture."""
    height = order['height'] * L
    reset()
    container(height, order['depth'] * L, 0.013)
    parts = [(o, o.matrix_world.copy()) for o in bpy.data.objects]
    daylight(height)
    ortho(L, height, 0, height / 2)
    camera = bpy.context.scene.camera
    out = np.zeros((order['H'], order['W'], 4), np.uint8)
    for frame in order['frames']:
        x, y, w, h = (frame[key] for key in 'xywh')
        unit = L / frame['length']
        for part, place in parts:
            part.matrix_world = Matrix.Rotation(math.radians(-frame['r']), 4, 'Z') @ place
        aim(camera, w * unit, h * unit, height / 2)
        out[y : y + h, x : x + w] = shoot(w, h, 110, contrast=0.2, r=3)
    save(out)


def halve(px):
    """Half as large, each pixel weighted by its opacity."""
    px = px.astype(float)
    px[..., :3] *= px[..., 3:] / 255
    h, w = px.shape[:2]
    small = px.reshape(h // 2, 2, w // 2, 2, 4).mean((1, 3))
    small[..., :3] /= np.maximum(small[..., 3:], 1) / 255
    return np.clip(small + 0.5, 0, 255).astype(np.uint8)


def vehicle(build, pixels):
    """The picture of a vehicle that stands on the row `zemin`."""

    def shot(order):
        measures = order['measures']
        w, h = measures['W'], measures['H']
        reset()
        build(measures)
        studio(w / pixels, 3)
        ortho(w / pixels, h / pixels, w / pixels / 2, (measures['zemin'] - h / 2) / pixels)
        save(shoot(w, h, 48, sat=1.1, contrast=0.25))

    return shot


def loose_wheel(order):
    measures = order['measures']
    reset()
    wheel()
    even_light(1)
    view = measures['W'] / measures['r']
    ortho(view, view, 0, 0)
    save(halve(shoot(2 * measures['W'], 2 * measures['H'], 90, contrast=0.2, r=3)))


PARTS = dict(
    side=side,
    sheet=sheet,
    tractor=vehicle(tractor, TRACTOR_PIXELS),
    trailer=vehicle(trailer, TRAILER_PIXELS),
    wheel=loose_wheel,
)


def render(order):
    PARTS[order['part']](order)
