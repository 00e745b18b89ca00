"""The weekly events' badges, each a motif before a sky, and the parts of their header."""
from drawing import *

RED, BLUE, GREEN, YELLOW, ORANGE, PINK, TEAL, PURPLE = (BUBBLE_COLOURS[name] for name in BUBBLE_NAMES)
WHITE = ("#FFFFFF", "#FFFBEF", "#D9D2F2", "#9C8FD0")
BROWN = ("#E8B27A", "#B9722F", "#8A4A1A", "#4A1E08")

# Top, bottom, ground.
DAY = ("#4FA8FF", "#CDEFFF", "#55C86A")
DAWN = ("#9A7BF0", "#FFD3E4", "#7ED36F")
DUSK = ("#7A52DC", "#FFB46A", "#C96A2C")
NIGHT = ("#22125A", "#6A46C8", "#3A2488")
SNOW = ("#3F6FE0", "#B5DCFF", "#F4F8FF")
BEACH = ("#2FB4F0", "#C8FBF6", "#FFDF94")
SEA = ("#34E4E2", "#1660C0", "#F2CF8A")


# Motifs are drawn around 0,0 and reach about 110 from there.


def solid(p, d, colour):
    p.outlined(d, p.linear([(0, colour[0]), (0.45, colour[1]), (1, colour[2])], 0.2, 0, 0.7, 1), 12)


def oval(cx, cy, rx, ry=None):
    ry = ry or rx
    return f"M{f(cx - rx)} {f(cy)} a{f(rx)} {f(ry)} 0 1 0 {f(2 * rx)} 0 a{f(rx)} {f(ry)} 0 1 0 {f(-2 * rx)} 0Z "


def stroke(p, d, colour, width):
    p.line(d, INK, width + 12)
    p.line(d, colour, width)


def turned(p, degrees):
    p.group(f'transform="rotate({f(degrees)})"')


def face(p, x, y, apart=26):
    for side in (-1, 1):
        p.ellipse(x + side * apart, y, 8, 11, INK)
        p.circle(x + side * apart - 2, y - 4, 3, "#FFFFFF")
    p.line(f"M{x - 14} {y + 20} q14 15 28 0", INK, 6)


def flower(p):
    for i in range(6):
        solid(p, oval(*polar(0, 0, 64, i * 60 - 90), 42), PINK)
    solid(p, oval(0, 0, 46), YELLOW)
    face(p, 0, -8, 18)


def sun(p):
    solid(p, star(0, 0, 122, 80, 12, rnd=12), ORANGE)
    solid(p, oval(0, 0, 68), YELLOW)
    face(p, 0, -10)


def leaf(p):
    turned(p, 30)
    stroke(p, "M0 60 V112", BROWN[1], 12)
    solid(p, "M0 -118 C86 -56 96 62 0 84 C-96 62 -86 -56 0 -118Z", ORANGE)
    p.line("M0 -66 V80 M0 -14 l32 -30 M0 -14 l-32 -30 M0 38 l42 -36 M0 38 l-42 -36", ORANGE[3], 7)
    p.end_group()


def snowman(p):
    solid(p, oval(0, 56, 66, 58), WHITE)
    solid(p, oval(0, -30, 52, 48), WHITE)
    stroke(p, "M-42 10 Q0 32 42 10 M28 20 l10 38", RED[1], 16)
    solid(p, rounded_polygon([(-32, -70), (-30, -116), (30, -116), (32, -70)], 8), PURPLE)
    stroke(p, "M-50 -70 H50", PURPLE[1], 9)
    face(p, 0, -36, 19)


def heart(p):
    solid(p, "M0 100 C-150 0 -104 -130 0 -52 C104 -130 150 0 0 100Z", RED)
    p.ellipse(-52, -42, 22, 12, "#FFFFFF", 'opacity="0.7"', -40)
    face(p, 0, 2)


def fireworks(p):
    for i in range(10):
        (x0, y0), (x1, y1) = polar(0, 0, 78, i * 36 - 54), polar(0, 0, 118 - 16 * (i % 2), i * 36 - 54)
        stroke(p, polygon([(x0, y0), (x1, y1)], False), (PINK, TEAL)[i % 2][1], 13)
    solid(p, star(0, 2, 72, 37, rnd=12), YELLOW)


def balloon(p):
    p.line("M-26 56 L-18 92 M26 56 L18 92", INK, 6)
    solid(p, "M-28 58 C-150 -30 -70 -120 0 -120 C70 -120 150 -30 28 58Z", RED)
    p.path("M-11 58 C-58 -30 -34 -120 0 -120 C34 -120 58 -30 11 58Z", YELLOW[1])
    solid(p, rounded_polygon([(-26, 86), (26, 86), (21, 118), (-21, 118)], 7), BROWN)


def paw(p):
    for x, y in ((-80, -8), (-32, -64), (32, -64), (80, -8)):
        solid(p, oval(x, y, 25, 33), BROWN)
    solid(p, smooth([(0, -8), (44, 22), (68, 72), (36, 94), (0, 86), (-36, 94), (-68, 72), (-44, 22)]), BROWN)


def fir(p):
    stroke(p, "M0 80 V104", BROWN[1], 26)
    for top, width in ((-14, 100), (-54, 80), (-94, 58)):
        solid(p, rounded_polygon([(0, top), (width, top + width), (-width, top + width)], 14), GREEN)
    for x, y, colour in ((-40, 62, RED), (36, 54, YELLOW), (14, 2, PINK), (-10, -52, RED)):
        p.circle(x, y, 11, colour[1])
    solid(p, star(0, -98, 30, 15, rnd=5), YELLOW)


def moon(p):
    solid(p, "M22 -104 A104 104 0 1 0 98 46 A86 86 0 0 1 22 -104Z", YELLOW)
    solid(p, star(62, -34, 34, 17, rnd=5), WHITE)
    p.line("M-70 0 q14 14 28 0 M-44 44 q18 14 34 4", INK, 6)


def egg(p):
    shell = "M0 -112 C52 -112 86 -22 86 26 A86 82 0 0 1 -86 26 C-86 -22 -52 -112 0 -112Z"
    solid(p, shell, TEAL)
    p.group(p.clip(f'<path d="{shell}"/>'))
    p.line("M-90 -30 Q0 -56 90 -30 M-90 58 Q0 84 90 58", PINK[1], 22)
    p.line("M-96 0 l24 24 24 -24 24 24 24 -24 24 24 24 -24 24 24 24 -24", YELLOW[1], 14)
    p.end_group()


def pumpkin(p):
    stroke(p, "M0 -60 q0 -36 22 -42", GREEN[2], 18)
    for x, width in ((-50, 58), (50, 58), (0, 56)):
        solid(p, oval(x, 14, width, 80), ORANGE)
    face(p, 0, 4)


def candy(p):
    turned(p, -25)
    for side in (-1, 1):
        solid(p, rounded_polygon([(side * 40, 0), (side * 122, -48), (side * 110, 0), (side * 122, 48)], 10), TEAL)
    solid(p, oval(0, 0, 68, 60), PINK)
    p.line("M-38 -36 q26 36 0 72 M-2 -50 q32 50 0 100 M36 -36 q18 36 0 72", "#FFFFFF", 10)
    p.end_group()


def mountain(p):
    solid(p, rounded_polygon([(52, -40), (128, 84), (-30, 84)], 14), BLUE)
    solid(p, rounded_polygon([(-24, -106), (84, 84), (-128, 84)], 16), PURPLE)
    solid(p, rounded_polygon([(-24, -106), (18, -32), (-6, -18), (-24, -38), (-44, -16), (-65, -32)], [16] + [4] * 5), WHITE)


def fish(p):
    solid(p, rounded_polygon([(40, 4), (118, -52), (104, 4), (118, 60)], 12), YELLOW)
    solid(p, "M-40 -48 Q0 -104 40 -36Z", YELLOW)
    solid(p, oval(-22, 4, 88, 62), ORANGE)
    p.line("M-20 -50 q22 54 0 108 M26 -38 q14 42 0 84", "#FFFFFF", 14)
    p.ellipse(-66, -10, 9, 12, INK)
    p.line("M-92 22 q14 12 28 6", INK, 6)


def kite(p):
    stroke(p, "M-28 56 q-30 10 -22 34 t-42 12", YELLOW[1], 7)
    solid(p, rounded_polygon([(48, -114), (98, -14), (-32, 62), (-62, -86)], 10), RED)
    p.path(polygon([(46, -109), (22, -48), (-58, -84)]) + polygon([(22, -48), (93, -15), (-29, 56)]), YELLOW[1])
    p.line("M46 -110 L-30 58 M-59 -85 L95 -15", INK, 5)


def umbrella(p):
    stroke(p, "M0 0 V82 a22 22 0 0 1 -44 0", BROWN[1], 12)
    solid(p, "M-112 10 A112 112 0 0 1 112 10 q-37 -30 -75 0 q-37 -30 -74 0 q-38 -30 -75 0Z", RED)
    p.path("M-37 10 Q-40 -70 0 -102 Q40 -70 37 10 q-37 -30 -74 0Z", WHITE[1])


def clover(p):
    stroke(p, "M0 0 q4 76 24 112", GREEN[2], 12)
    for i in range(4):
        turned(p, 45 + 90 * i)
        solid(p, "M0 0 C-84 -56 -48 -132 0 -88 C48 -132 84 -56 0 0Z", GREEN)
        p.end_group()


def ball(p):
    solid(p, oval(0, 0, 96), YELLOW)
    p.line("M-62 -68 q64 68 0 136 M62 -68 q-64 68 0 136", "#FFFFFF", 12)


def gift(p):
    for side in (-1, 1):
        solid(p, f"M0 -50 C{side * 20} -130 {side * 110} -84 {side * 40} -50Z", YELLOW)
    solid(p, rounded_polygon([(-78, -20), (78, -20), (78, 92), (-78, 92)], 14), RED)
    solid(p, rounded_polygon([(-92, -52), (92, -52), (92, -8), (-92, -8)], 12), RED)
    p.rect(-17, -52, 34, 144, 0, YELLOW[1])


def saucer(p):
    p.path(polygon([(-34, 20), (34, 20), (78, 124), (-78, 124)]), YELLOW[0], 'opacity="0.55"')
    solid(p, oval(0, -40, 56, 54), GREEN)
    face(p, 0, -62, 20)
    solid(p, oval(0, 8, 118, 36), WHITE)
    for x, y in ((-72, 6), (-26, 16), (26, 16), (72, 6)):
        p.circle(x, y, 11, PINK[2])


def bird(p):
    p.line("M-14 70 v34 M22 70 v34", INK, 8)
    solid(p, rounded_polygon([(-50, 30), (-122, -22), (-104, 44)], 10), BLUE)
    solid(p, rounded_polygon([(66, -42), (120, -20), (70, 2)], 6), ORANGE)
    solid(p, oval(4, -4, 80), YELLOW)
    solid(p, "M14 8 C-10 70 -66 40 -62 -6 Q-20 -16 14 8Z", BLUE)
    p.ellipse(42, -32, 9, 12, INK)


def turtle(p):
    for x, y, r in ((-58, 52, 23), (30, 52, 23), (86, -4, 36)):
        solid(p, oval(x, y, r), GREEN)
    solid(p, "M-104 40 C-104 -104 70 -104 70 40Z", BROWN)
    p.line("M-42 -26 h50 l16 34 h-82Z M-58 8 l-14 30 M24 8 l14 30 M-42 -26 l-16 -24 M8 -26 l16 -24", BROWN[3], 6)
    p.ellipse(96, -12, 7, 9, INK)


def tent(p):
    p.line("M0 -80 v-36", INK, 7)
    solid(p, polygon([(0, -120), (40, -106), (0, -92)]), RED)
    solid(p, rounded_polygon([(0, -90), (118, 78), (-118, 78)], 14), ORANGE)
    p.path("M0 -26 Q12 44 50 78 H-50 Q-12 44 0 -26Z", INK)


MOTIFS = {
    flower: DAY, sun: BEACH, leaf: DUSK, snowman: SNOW, heart: DAWN, fireworks: NIGHT, balloon: DAY, paw: DAWN,
    fir: SNOW, moon: NIGHT, egg: DAWN, pumpkin: NIGHT, candy: DUSK, mountain: SNOW, fish: SEA, kite: DAY,
    umbrella: BEACH, clover: DAWN, ball: DAY, gift: DUSK, saucer: NIGHT, bird: DAY, turtle: BEACH, tent: NIGHT,
}


def window(p, sky):
    """The round landscape, 84 % of the picture wide: the rest is left for a badge's border."""
    top, bottom, ground = sky
    p.circle(200, 200, 160, p.linear([(0, top), (0.8, bottom)]))
    p.group(p.clip('<circle cx="200" cy="200" r="160"/>'))
    p.path("M20 290 Q120 250 220 284 T390 270 V400 H20Z", p.linear([(0, ground), (1, mix(ground, INK, 0.35))]))
    p.end_group()
    for x, y, size in ((88, 132, 14), (304, 112, 11), (328, 214, 8)):
        p.path(sparkle(x, y, size), "#FFFFFF", 'opacity="0.85"')
    ring(p, 200, 200, 160, 12)


def badge(name, motif, sky):
    p = Picture(name, 400, 400)
    window(p, sky)
    p.group('transform="translate(200 200)"')
    motif(p)
    p.end_group()
    p.save()


def padlock(p):
    stroke(p, "M-44 -10 v-38 a44 44 0 0 1 88 0 v38", WHITE[2], 22)
    solid(p, rounded_polygon([(-78, -20), (78, -20), (78, 96), (-78, 96)], 26), YELLOW)
    p.circle(0, 26, 17, INK)
    p.line("M0 30 v32", INK, 14)


def sprig(name, side):
    p = Picture(name, 130, 170)
    p.group(f'transform="translate(65 85) scale({side * 0.62} 0.62)"')
    stroke(p, "M34 112 Q-44 30 8 -76", GREEN[2], 8)
    for x, y, degrees in ((16, 88, -78), (-6, 36, -56), (-6, -22, -34), (-4, 40, 40), (-4, -20, 52), (4, -64, 16)):
        p.group(f'transform="translate({x} {y}) rotate({degrees})"')
        solid(p, "M0 0 C-30 -20 -20 -52 0 -64 C20 -52 30 -20 0 0Z", YELLOW)
        p.end_group()
    p.end_group()
    p.save()


def plate():
    p = Picture("weekly/plate", 240, 140)
    p.rect(4, 4, 232, 132, 46, "#5E2A0A")
    p.rect(7, 7, 226, 126, 43, p.linear(GOLD))
    p.rect(15, 15, 210, 110, 36, "#5E2A0A")
    p.rect(17, 17, 206, 106, 34, p.linear([(0, "#FFFBEF"), (1, "#FFE6BC")]))
    p.save()


def draw():
    for motif, sky in MOTIFS.items():
        badge(f"badges/{motif.__name__}", motif, sky)
    badge("weekly/locked", padlock, NIGHT)
    sprig("badges/sprig_left", 1)
    sprig("badges/sprig_right", -1)
    plate()
