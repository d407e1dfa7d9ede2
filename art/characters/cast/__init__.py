"""The profile pictures: one short function each, in the order of the atlas."""

from characters.cast.legendary import asphalt_ruler, clutch_fairy, garage_ghost, genie, sixth_gear, socket
from characters.cast.paddock import *
from characters.cast.ranked import dragon, knight, lion, owl, pharaoh, shogun
from characters.cast.rare import count_clutch, detective, hedgehog, shaman, teapot, tow_reaper
from characters.cast.street import *

# figure, tint of its disc, size and shift to sit well in the circle; the tier follows from the place: 28 series, 6 rare, 6 legendary, 6 ranked
CAST = [
    (visor, '#41dfea'),
    (night_ghost, '#cb41ea'),
    (snail, '#eac641', 0.93, -0.05, -0.01),
    (gear_master, '#41bdea'),
    (wolf, '#ea9341', 1.02, 0, 0),
    (asphalt_king, '#eacb41'),
    (drag_lord, '#ea414f', 1.08, 0, -0.02),
    (clutch_eater, '#eacb41'),
    (weaver, '#41e7ea', 0.86, 0, 0),
    (rich_kid, '#eacb41'),
    (raccoon, '#416eea'),
    (drift_master, '#ea41e7'),
    (baron, '#e441ea', 1.14, 0, 0.06),
    (legend, '#eaa441', 1, 0.04, -0.24),
    (mechanic, '#ea9e41', 0.94, 0, 0),
    (professional, '#41b5ea'),
    (iceman, '#41dfea'),
    (piston, '#ea5841'),
    (tyre_face, '#a9ea41'),
    (track_rat, '#ea41ea'),
    (veteran, '#ea9641'),
    (vip, '#eacb41'),
    (pump_girl, '#ea5241', 1, -0.08, 0),
    (dealer, '#eaac41', 1.04, -0.04, 0.02),
    (boxer, '#ea41ea'),
    (nitro_man, '#41c0ea'),
    (hot_exhaust, '#ea6641'),
    (disc_bender, '#9eea41'),
    (hedgehog, '#41dcea', 0.96, 0, 0),
    (shaman, '#ea8841'),
    (count_clutch, '#ea41ea', 0.94, 0, 0),
    (teapot, '#ea6b41', 0.92, -0.02, 0),
    (detective, '#b241ea'),
    (tow_reaper, '#eacb41', 0.95, -0.04, -0.04),
    (socket, '#418dea', 0.92, 0, 0),
    (sixth_gear, '#5541ea', 0.86, 0, -0.03),
    (clutch_fairy, '#bd41ea', 0.98, -0.07, 0),
    (genie, '#419bea', 1.03, 0, 0.02),
    (garage_ghost, '#4158ea', 0.92, 0, 0),
    (asphalt_ruler, '#4174ea', 0.92, 0, -0.07),
    (dragon, '#e0483e'),
    (lion, '#4ecdc4', 0.92, 0, 0),
    (shogun, '#d24fd8'),
    (pharaoh, '#3ecf6a'),
    (owl, '#8a5cf0'),
    (knight, '#e0b04e'),
]
TIERS = ['seri'] * 28 + ['nadir'] * 6 + ['efsanevi'] * 6 + ['ranked'] * 6
