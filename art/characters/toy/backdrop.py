"""The light on a figure, and the disc and rim around it."""

from scipy.ndimage import gaussian_filter

from objects.kit import *
from characters.toy.bodies import blob, gloss, gold, steel


def sky(k=1):
    """Something bright for metal to mirror; nothing else sees it."""
    nt = bpy.context.scene.world.node_tree
    new, link = nt.nodes.new, nt.links.new
    tc, sx, mr, r, lp, bg, add = (
        new('ShaderNode' + n)
        for n in ('TexCoord', 'SeparateXYZ', 'MapRange', 'ValToRGB', 'LightPath', 'Background', 'AddShader')
    )
    mr.inputs['From Min'].default_value = -1
    link(tc.outputs['Generated'], sx.inputs[0])
    link(sx.outputs[2], mr.inputs['Value'])
    link(mr.outputs[0], r.inputs['Fac'])
    stops = ((0, 0.08), (0.33, 0.25), (0.42, 1.15), (0.49, 1.0), (0.55, 0.2), (0.70, 0.70), (1, 1.25))
    e = r.color_ramp.elements
    while len(e) < len(stops):
        e.new(0.5)
    for q, (x, v) in zip(e, stops):
        q.position, q.color = x, (v * k, v * k * 1.01, v * k * 1.05, 1)
    link(r.outputs['Color'], bg.inputs['Color'])
    link(lp.outputs['Is Glossy Ray'], bg.inputs['Strength'])
    link(nt.nodes['Background'].outputs[0], add.inputs[0])
    link(bg.outputs[0], add.inputs[1])
    link(add.outputs[0], nt.nodes['World Output'].inputs['Surface'])


def stage(tint, up=0.9, half=1):
    """Camera on the disc, warm key light, soft front light, two edge lights in the disc's colour."""
    lens((0, -7, up), (0, 0, 0), 126 / half)
    world(0.42, 'studio', 150)
    sky()
    softbox((-2.6, -4, 3.6), (0, 0, 0), 2, 2, 125, '#fff0dc')
    softbox((0.6, -9, -0.6), (0, 0, 0), 6, 5, 100, '#f2f6ff').visible_glossy = False
    for x in (-4.2, 4.6):  # streaks on round metal
        softbox((x, -2.6, 0.2), (0, 0, 0), 0.5, 4, 34)
    c = '#%02x%02x%02x' % tuple(int(255 - (255 - int(tint[i : i + 2], 16)) * 0.6) for i in (1, 3, 5))
    softbox((2.6, 2.4, 1.6), (0, 0, 0.1), 1, 3, 230, c)
    softbox((-2.6, 2.4, 1.0), (0, 0, 0.1), 1, 3, 150, c)


def disc(tint, tier, n=384):
    """The painted disc behind a figure: plain, with rays, or deep with rays, by tier."""
    x, y = np.meshgrid((np.arange(n) + 0.5) / n * 2 - 1, (np.arange(n) + 0.5) / n * 2 - 1)
    q, a = np.hypot(x, y), np.arctan2(y, x)
    c = np.array([int(tint[i : i + 2], 16) / 255 for i in (1, 3, 5)])
    deep, bright, rays = {
        'seri': (0.80, 1, 0),
        'nadir': (0.60, 1, 12),
        'efsanevi': (0.34, 0.95, 16),
        'ranked': (0.15, 0.74, 20),
    }[tier]
    k = ss(1.35, 0.15, np.hypot(x * 0.9, y + 0.2))[..., None]
    dark = (
        c * deep * ((1.1, 0.84, 1.06) if c[0] > c[1] or c[2] > 0.6 else (0.72, 0.94, 1.1))
    )  # shade never turns to mud
    rgb = dark * (1 - k) + (c * 0.84 + 0.16) * bright * k
    if rays:
        rgb = rgb * (1 + 0.17 * (ss(-0.25, 0.25, np.sin(a * rays + 0.3)) * ss(0.1, 0.5, q))[..., None])
    return np.clip(rgb, 0, 1)


def rim(tier):
    """Metal frame of the higher tiers, more precious at each step."""
    if tier == 'nadir':
        ring((0, 0, 0), (0, 1, 0), 0.968, 0.036, steel('#a9cdf5', 0.16), 160, 20)
    else:
        best = tier == 'ranked'
        ring((0, 0, 0), (0, 1, 0), 0.955, 0.054 if best else 0.046, gold(0.14), 160, 20)
        for i in range(16 if best else 8):
            a = 2 * math.pi * (i + 0.5) / (16 if best else 8)
            blob(
                (0.95 * math.cos(a), -0.04, 0.95 * math.sin(a)),
                0.046,
                gloss(('#e8243a', '#ffffff')[i % 2] if best else '#a23af0', 0.3),
                n=24,
                k=16,
            )


def compose(px, tint, tier, frame=None):
    """Figure on its disc with a soft shadow; it steps out of the frame at the top and stays behind it below."""
    n = px.shape[0]
    rgb, f, a = disc(tint, tier, n), px[..., :3] / 255, px[..., 3:] / 255.0
    over = np.zeros((n, n, 1))
    if frame is not None:
        r, ra = frame[..., :3] / 255, frame[..., 3:] / 255.0
        over = ra * ss(0.42, 0.62, np.arange(n) / n)[:, None, None]
        rgb = rgb * (1 - 0.45 * gaussian_filter(ra[..., 0], n / 50)[..., None])
        rgb = rgb * (1 - ra) + r * ra
    sh = gaussian_filter(np.roll(a[..., 0], (n // 24, n // 60), (0, 1)), n / 40)[..., None]
    rgb = rgb * (1 - 0.38 * sh * (1 - 0.4 * rgb))
    rgb = rgb * (1 - a) + f * a
    if frame is not None:
        rgb = rgb * (1 - over) + r * over
    return Image.fromarray((np.clip(rgb, 0, 1) * 255 + 0.5).astype(np.uint8))
