"""Rendering, denoising and tone."""

import os
import bpy
import numpy as np
from PIL import Image
from scipy.ndimage import uniform_filter

from lib.order import PREVIEW, THREADS, WORK


def denoise(A, B, guide, r=5, k=0.55):
    """Two half renders clean each other: non-local means whose weights come from the other half, led by albedo and normal."""
    f32 = lambda x: x.astype(np.float32)
    A, B, guide = f32(np.minimum(A, 6)), f32(np.minimum(B, 6)), f32(guide)
    box3 = lambda x, n=3: uniform_filter(x, (n, n) + (0,) * (x.ndim - 2) if x.ndim == 2 else (n, n, 1))
    var = box3(((A - B) ** 2)[..., :3] / 2, 7) + 1e-6
    out = []
    for F, G in ((A, B), (B, A)):
        acc, ws = np.zeros_like(F), np.zeros(F.shape[:2] + (1,), np.float32)
        for dy in range(-r, r + 1):
            for dx in range(-r, r + 1):
                S = lambda a: np.roll(a, (dy, dx), (0, 1))
                v = S(var)
                d = ((G[..., :3] - S(G)[..., :3]) ** 2 - var - np.minimum(var, v)) / (k * k * (var + v) + 1e-5)
                d = box3(d.mean(-1))
                w = np.exp(-np.maximum(d, 0) - ((S(guide) - guide) ** 2).sum(-1) / 0.004)[..., None]
                acc += S(F) * w
                ws += w
        out.append(acc / ws)
    return (out[0] + out[1]) / 2


def tone(c, exposure=1, shoulder=0.55):
    """Linear light to sRGB with a soft shoulder, as the cars have it."""
    c = c * exposure
    k = 1 - shoulder
    c = np.where(c > shoulder, shoulder + k * (1 - np.exp(-(c - shoulder) / k)), c)
    return np.where(c < 0.0031308, c * 12.92, 1.055 * np.maximum(c, 1e-9) ** (1 / 2.4) - 0.055)


def shoot(w, h, spp=160, alpha=True, exposure=1, r=5, shoulder=0.55, sat=1, bounces=6, contrast=0):
    """Renders the scene; returns an 8-bit RGBA array."""
    s = bpy.context.scene
    s.render.engine = 'CYCLES'
    s.render.threads_mode, s.render.threads = 'FIXED', THREADS
    s.render.resolution_x, s.render.resolution_y = w, h
    s.render.film_transparent = alpha
    cy = s.cycles
    cy.use_denoising = False
    cy.samples, cy.use_adaptive_sampling = max(4, spp // (10 if PREVIEW else 2)), False
    cy.sample_clamp_indirect, cy.caustics_reflective, cy.caustics_refractive = 4, False, False
    cy.max_bounces, cy.transparent_max_bounces, cy.filter_width = bounces, 8, 1.3
    vl = s.view_layers[0]
    vl.use_pass_normal = vl.use_pass_diffuse_color = True
    s.use_nodes = True
    nt = s.node_tree
    nt.nodes.clear()
    rl = nt.nodes.new('CompositorNodeRLayers')
    f = os.path.join(WORK, 'passes')
    o = nt.nodes.new('CompositorNodeOutputFile')
    o.base_path, o.format.file_format, o.format.color_depth = f, 'OPEN_EXR', '32'
    o.file_slots.clear()
    for n in ('Image', 'Normal', 'DiffCol'):
        o.file_slots.new(n)
        nt.links.new(rl.outputs[n], o.inputs[n])
    s.render.filepath = f + '.png'
    s.render.use_persistent_data = True

    def load(n):
        p = f'{f}/{n}{s.frame_current:04d}.exr'
        im = bpy.data.images.load(p)
        im.colorspace_settings.name = 'Non-Color'
        a = np.empty(w * h * 4, np.float32)
        im.pixels.foreach_get(a)
        bpy.data.images.remove(im)
        os.remove(p)
        return a.reshape(h, w, 4)[::-1].astype(np.float64)

    half = []
    for seed in (1, 2):
        cy.seed = seed
        bpy.ops.render.render(write_still=False)
        half.append((load('Image'), load('Normal')[..., :3] * 0.5, load('DiffCol')[..., :3]))
    os.rmdir(f)
    (A, n0, d0), (B, n1, d1) = half
    c = denoise(A, B, np.concatenate([n0 + n1, d0 + d1], -1) / 2, r).astype(np.float64) if r else (A + B) / 2
    a = np.clip(c[..., 3:], 0, 1)
    rgb = tone(np.maximum(c[..., :3], 0) / np.maximum(a, 1e-3), exposure, shoulder)
    l = rgb @ np.array([0.3, 0.59, 0.11])
    rgb = l[..., None] + (rgb - l[..., None]) * sat
    rgb = rgb + contrast * (rgb * rgb * (3 - 2 * rgb) - rgb)
    return (np.clip(np.concatenate([rgb, a], -1), 0, 1) * 255 + 0.5).astype(np.uint8)


def save(px):
    """Hands over the finished RGBA array."""
    Image.fromarray(px[..., :3] if px[..., 3].min() == 255 else px).save(os.path.join(WORK, 'picture.png'))
