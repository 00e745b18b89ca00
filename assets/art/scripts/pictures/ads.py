"""The house banner. Its words are a text on top, between the bubbles and the arrow."""
from drawing import *


def draw():
    p = Picture("popup/house_banner", 640, 100)
    p.rect(2, 2, 636, 96, 30, "#4A1E08")
    p.rect(4, 4, 632, 92, 28, p.linear(GOLD))
    p.rect(9, 9, 622, 82, 23, p.linear([(0, "#9A78F0"), (0.5, "#7A52DC"), (1, "#4E2FA6")]))
    p.rect(24, 13, 592, 12, 6, "#FFFFFF", 'opacity="0.18"')
    for x, y, r, colour in [(52, 52, 28, "red"), (186, 54, 22, "green"), (146, 44, 27, "blue"), (100, 52, 33, "yellow")]:
        orb(p, x, y, r, BUBBLE_COLOURS[colour])
    p.path(sparkle(216, 28, 11), "#FFF7C2")
    orb(p, 582, 50, 32, BUBBLE_COLOURS["green"])
    p.outlined(rounded_polygon([(571, 33), (601, 50), (571, 67)], 6), "#FFFFFF", 6)
    p.save()
