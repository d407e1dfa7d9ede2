"""Six lorries and the tow truck, side view. Lengths in hundredths of a picture pixel, ground at z = 0."""

import json

from objects.kit import *
from objects.lorries import fleet
from objects.lorries.fittings import marks
from objects.lorries.towing import tow_truck

ALL = dict(
    us_tir_1_uzunburun=239,
    us_tir_2_frigo=281,
    us_kamyon_kutu=382,
    eu_tir_tenteli=335,
    eu_tir_tanker=354,
    eu_kamyon_kutu=410,
)


def measure(name):
    """Positions as shares of the picture, y from the top; the fields are explained in lorries.ts."""
    reset()
    marks.clear()
    getattr(fleet, name)()
    h = ALL[name] / 100

    def share(x, z):
        return [round(x / 10, 4), round(1 - z / h, 4)]

    glass = np.array(marks['glass'])
    x0, y0, x1, y1 = share(*marks['cargo'][0][:2]) + share(*marks['cargo'][0][2:])
    return dict(
        oran=round(h / 10, 4),
        kasa=[y0, y1],
        kasaX=[x0, x1],
        cam=share(glass[:, 0].min(), glass[:, 1].max()) + share(glass[:, 2].max(), glass[:, 3].min()),
        far=share(*marks['head'][0]),
        stop=share(*marks['tail'][0]),
        tek=[[*share(x, r), round(r / 10, 4)] for x, r in sorted(marks['wheels'])],
    )


def render(name):
    if name == 'measures':
        with open(os.path.join(WORK, 'measures.json'), 'w') as file:
            json.dump({lorry: measure(lorry) for lorry in ALL}, file)
        return
    w, h = (700, 274) if name == 'cekici' else (1000, ALL[name])
    reset()
    (tow_truck if name == 'cekici' else getattr(fleet, name))()
    studio(w / 100, h / 100)
    ortho(w / 100, h / 100, w / 200, h / 200)
    save(shoot(w, h, 100, sat=1.12, contrast=0.25))
