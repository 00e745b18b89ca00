"""The popups before and after a level."""
from drawing import *


def frame():
    """Lies over a picture that begins 16 units inside it, and hides its corners."""
    p = Picture("popup/picture_frame", 160, 160)
    p.rect(21, 23, 118, 118, 27, "none", f'stroke="#1C0E40" stroke-width="10" opacity=".3"')
    p.rect(13, 13, 134, 134, 33, "none", f'stroke="{INK}" stroke-width="20"')
    p.rect(13, 13, 134, 134, 33, "none", 'stroke="#F2A21E" stroke-width="12"')
    p.rect(12, 11.5, 135, 135, 34, "none", 'stroke="#FFE27A" stroke-width="6"')
    p.save()


def dusk():
    """Stretched behind bubbles in a frame."""
    p = Picture("popup/picture_dusk", 96, 64)
    p.rect(0, 0, 96, 64, 0, p.linear([(0, "#2A2470"), (0.6, "#4B3A9C"), (1, "#8A55B0")]))
    p.save()


def badge():
    """Pale, to be tinted."""
    p = Picture("popup/badge_plain", 72, 72)
    p.circle(36, 36, 34, INK)
    p.circle(36, 36, 30, p.linear([(0, "#FFFFFF"), (1, "#BDBDBD")]))
    p.save()


def draw():
    frame()
    dusk()
    badge()
