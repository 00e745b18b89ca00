"""The end of a game: the banner's ribbon and shade, and the signs of the results screen."""
from drawing import *
from pictures.play_screen import gold_star

BROWN = "#4A1E08"


def ribbon():
    """Violet, so that golden and blue letters both stand out on it."""
    p = Picture("victory/ribbon", 1040, 280)
    for side in (-1, 1):
        tail = [(520 + side * x, y) for x, y in ((380, 84), (510, 96), (474, 176), (506, 262), (380, 250))]
        p.outlined(rounded_polygon(tail, 12), p.linear([(0, "#6A42CC"), (1, "#3C2288")]), 10)
        p.outlined(polygon([(520 + side * x, y) for x, y in ((380, 250), (446, 222), (380, 206))]), "#280768", 6)
    band = "M74 58Q74 40 94 38Q520 0 946 38Q966 40 966 58V208Q966 226 946 224Q520 186 94 224Q74 226 74 208Z"
    p.outlined(band, p.linear([(0, "#9C78F5"), (0.45, "#7A52DC"), (1, "#4E2FA6")]), 11)
    trim = p.linear(GOLD, 0, 0, 1040, 60, u=True)
    for y in (54, 208):
        p.line(f"M98 {y}Q520 {y - 38} 942 {y}", trim, 7)
    p.line("M110 74Q260 60 400 57", "#FFFFFF", 9, 'opacity=".3"')
    p.save()


def vignette():
    p = Picture("victory/vignette", 128, 128)
    p.rect(0, 0, 128, 128, 0, p.radial([(0, "#1C0E40", 0.35), (1, "#1C0E40", 0.9)], r=0.7))
    p.save()


def laurel(p, cx, cy, r):
    leaf = p.linear([(0, "#AEFA90"), (1, "#0B8F50")])
    for side in (-1, 1):
        for step in range(7):
            angle = 90 + side * (16 + step * 18)
            x, y = polar(cx, cy, r, angle)
            p.ellipse(x, y, 26, 12, leaf, 'stroke="#00482E" stroke-width="4"', rot=angle + side * 52)


def cup():
    p = Picture("victory/cup", 320, 320)
    gold = p.linear(GOLD, 60, 30, 260, 220, u=True)
    for side in (-1, 1):
        handle = f"M{160 + side * 72} 66h{side * 44}q{side * 6} 78 {side * -66} 96"
        p.line(handle, BROWN, 26)
        p.line(handle, gold, 16)
    p.outlined("M144 186h32q-2 40 26 62h-84q28 -22 26 -62Z", gold, 10, BROWN)
    p.outlined("M80 44h160q4 150 -80 156q-84 -6 -80 -156Z", gold, 10, BROWN)
    p.outlined(rounded_polygon([(70, 28), (250, 28), (250, 54), (70, 54)], 12), p.linear(GOLD), 10, BROWN)
    p.line("M100 72q0 52 18 84", "#FFFFFF", 10, 'opacity=".7"')
    p.outlined(rounded_polygon([(98, 246), (222, 246), (232, 298), (88, 298)], 12), p.linear([(0, "#B79BFF"), (1, "#4E2FA6")]), 10)
    p.rect(130, 262, 60, 20, 8, p.linear(GOLD))
    p.circle(162, 116, 38, BROWN)
    orb(p, 162, 116, 34, BUBBLE_COLOURS["teal"])
    for x, y, r in ((262, 30, 22), (48, 176, 15)):
        p.path(sparkle(x, y, r), "#FFFFFF")
    p.save()


def wreath():
    p = Picture("victory/wreath", 320, 320)
    laurel(p, 160, 156, 128)
    gold_star(p, 160, 156, 104)
    p.path(sparkle(226, 50, 20), "#FFFFFF")
    p.save()


def draw():
    ribbon()
    vignette()
    cup()
    wreath()
