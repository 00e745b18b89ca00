"""Experience: its coin and bar, the medal of a new level, and the two crowned bubbles that stand for titles."""
from drawing import *
from pictures.play_screen import gold_star

TEAL = BUBBLE_COLOURS["teal"]


def experience_coin(p, cx, cy, r):
    p.circle(cx + r * 0.02, cy + r * 0.07, r, "#4A1E08")
    orb(p, cx, cy, r * 0.84, ("#B5FFF6", "#22C3D6", "#1A86B8", "#0E4F86"))
    ring(p, cx, cy, r * 0.87, r * 0.17, lw=r * 0.045)
    gold_star(p, cx, cy + r * 0.03, r * 0.56)


def coin_and_fill():
    p = Picture("progression/coin", 160, 160)
    experience_coin(p, 80, 77, 74)
    p.save()

    p = Picture("progression/fill", 320, 40)
    p.rect(0, 0, 320, 40, 20, TEAL[3])
    p.rect(2, 2, 316, 36, 18, p.linear([(0, TEAL[0]), (0.35, TEAL[1]), (1, "#1A9AD0")]))
    p.rect(14, 6, 292, 10, 5, "#FFFFFF", 'opacity=".55"')
    p.save()


def medal():
    p = Picture("progression/medal", 320, 320)
    for side in (-1, 1):
        tail = [(160 + side * x, y) for x, y in ((4, 190), (62, 170), (104, 286), (66, 276), (44, 310))]
        p.outlined(rounded_polygon(tail, 6), p.linear([(0, "#C22A44"), (0.6, "#FB6A62"), (1, "#FF9A8A")]), 10)
    for side in (-1, 1):
        for step in range(6):
            angle = 90 + side * (42 + step * 19)
            x, y = polar(160, 140, 122, angle)
            leaf = p.linear([(0, "#AEFA90"), (1, "#0B8F50")])
            p.ellipse(x, y, 25, 12, leaf, 'stroke="#00482E" stroke-width="4"', rot=angle + side * 52)
    p.outlined(star(160, 140, 108, 94, 16, -90, 8, 6), p.linear(GOLD, 0, 0, 1, 1), 9, "#4A1E08")
    experience_coin(p, 160, 138, 82)
    for x, y, r in ((238, 44, 22), (78, 62, 13)):
        p.path(sparkle(x, y, r), "#FFFFFF")
    p.save()


def crowned(name, colour):
    p = Picture("progression/" + name, 320, 320)
    p.circle(160, 190, 117, INK)
    orb(p, 160, 188, 112, BUBBLE_COLOURS[colour])
    for side in (-1, 1):
        x = 160 + side * 40
        p.ellipse(160 + side * 68, 216, 17, 11, "#FF6F91", 'opacity=".6"')
        p.ellipse(x, 186, 13, 18, INK)
        p.circle(x - 4, 179, 5, "#FFFFFF")
    return p


def crown(p, points, jewel):
    p.outlined(rounded_polygon(points, 6), p.linear(GOLD, 0, 0, 0.6, 1), 10, "#4A1E08")
    for x, y in points[1:-1:2]:
        p.circle(x, y, 12, "#4A1E08")
        p.circle(x, y, 8, "#FFF7C2")
    p.circle(160, 80, 14, "#4A1E08")
    orb(p, 160, 80, 11, BUBBLE_COLOURS[jewel])


def wearers():
    p = crowned("female", "orange")
    for side in (-1, 1):
        p.line(f"M{160 + side * 49} 176l{side * 13} -9M{160 + side * 52} 186l{side * 14} -2", INK, 5)
    p.line("M138 226Q160 248 182 226", INK, 9)
    crown(p, [(104, 106), (94, 58), (130, 72), (160, 26), (190, 72), (226, 58), (216, 106)], "teal")
    p.save()

    p = crowned("male", "teal")
    p.line("M144 244Q160 256 176 244", INK, 8)
    for side in (-1, 1):
        curl = [(0, 212), (22, 206), (40, 220), (58, 214), (44, 236), (16, 234), (0, 224)]
        p.path(smooth([(160 + side * x, y) for x, y in curl]), INK)
    crown(p, [(100, 106), (88, 34), (128, 62), (160, 24), (192, 62), (232, 34), (220, 106)], "red")
    p.save()


def draw():
    coin_and_fill()
    medal()
    wearers()
