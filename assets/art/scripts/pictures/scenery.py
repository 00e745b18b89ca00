"""The country around the level map's path. 100 units are one world unit.

Each thing is drawn around the point (0, 0) where it stands on the ground; assets/data/game/map/Landscapes.json
tells in which landscapes it grows.
"""
from drawing import *

# canvas width, height, and where the thing stands in it: the pivots of pictures.json
CANVASES = {
    "landmark": (280, 280, 130, 240),
    "tree": (200, 244, 90, 220),
    "shrub": (132, 100, 60, 84),
    "small": (40, 40, 20, 32),
}

# light, base, dark
LIME = ("#E4F58A", "#8ACB3E", "#3F8F3C")
GREEN = ("#C2F2A8", "#5FBF6A", "#247A56")
PINE = ("#8FE0A8", "#2F9E6E", "#15604E")
ORANGE = ("#FFD9A0", "#FF9D4A", "#D45E2A")
GOLDEN = ("#FFF4A8", "#FFCF3E", "#E08A1E")
RED = ("#FFB49A", "#F2604E", "#B02848")
PINK = ("#FFD0E0", "#FF8FB4", "#D4527F")
BLOSSOM = ("#FFFFFF", "#FFE0EE", "#E79AC0")
VIOLET = ("#E4CCFF", "#A678F0", "#5E38B4")
TEAL = ("#C8FFF2", "#44D4C4", "#187E94")
SNOW = ("#FFFFFF", "#F0F6FF", "#B4C6EE")
STONE = ("#EDE8F6", "#B7AECF", "#7D72A0")
WALL = [(0, "#FFF8E6"), (1, "#F0CE9E")]
WOOD, DARK_WOOD, WINDOW = "#B5763F", "#8A5230", "#FFE58A"


def thing(kind, name, paint, *arguments):
    width, height, x, y = CANVASES[kind]
    p = Picture(f"scenery/{kind}_{name}", width, height)
    p.group(f'transform="translate({x} {y})"')
    paint(p, *arguments)
    p.end_group()
    p.save()


def shadow(p, width, x=0):
    p.ellipse(x + width * 0.28, 3, width, width * 0.2 + 3, "#1E2A5A", 'opacity=".24"')


def lit(p, colours, x, y, r):
    """a fill that is lit from the top left, for what lies within r of x, y"""
    light, base, dark = colours
    return p.radial([(0, light), (0.45, base), (1, dark)], x - 0.36 * r, y - 0.55 * r, 1.7 * r, u=True)


def sideways(p, stops):
    return p.linear(stops, 0, 0, 1, 0)


def glints(p, *spots):
    for x, y, r in spots:
        p.ellipse(x, y, r, r * 0.7, "#FFFFFF", 'opacity=".38"', rot=-30)


def glow(p, x, y, r, colour):
    p.circle(x, y, r, p.radial([(0, colour, 0.75), (0.5, colour, 0.28), (1, colour, 0)]))


# Hills.


def hills():
    for number, waves in enumerate([((46, 1, 0.4), (14, 2, 2.0)), ((34, 1, 2.6), (24, 2, 0.3)), ((50, 1, 4.4), (10, 3, 1.0))], 1):
        ridge = [(x, 100 + sum(a * math.sin(x / 500 * math.pi * n + phase) for a, n, phase in waves)) for x in range(-100, 1101, 25)]
        line = smooth(ridge, False, 1)
        below = line + "V500H-100Z"

        p = Picture(f"scenery/hill_body_{number}", 1000, 480)
        for width in range(8, 57, 8):  # a blur would fade at the picture's edges and show as a seam
            p.line(line, "#30305A", width, 'opacity=".025"')
        p.path(below, "#FFFFFF")
        p.save()

        p = Picture(f"scenery/hill_light_{number}", 1000, 340)
        p.path(below, p.linear([(0, "#FFFFFF", 0.82), (0.45, "#FFFFFF", 0.42), (1, "#FFFFFF", 0)], 0, 40, 0, 336, u=True))
        p.line(line, "#FFFFFF", 7, 'transform="translate(0 2)"')
        p.save()


# Trees.


def trunk(p, height=70, colour="#9A5B34"):
    p.path(rounded_polygon([(-10, 3), (-6, -height), (6, -height), (10, 3)], 4), colour)


def round_tree(p, colours, fruit=None):
    shadow(p, 60, 14)
    trunk(p)
    for x, y, r in ((0, -128, 60), (-32, -86, 46), (32, -86, 46)):
        p.circle(x, y, r, lit(p, colours, 0, -112, 78))
    glints(p, (-20, -150, 13), (5, -166, 7), (-46, -100, 9))
    for x, y in ((-30, -72), (28, -132), (48, -88), (4, -98), (-34, -126)) if fruit else ():
        p.circle(x, y, 8.5, lit(p, fruit, x, y, 8.5))


def tall_tree(p, colours):
    shadow(p, 42, 10)
    trunk(p, 50)
    p.path("M0 -212C34 -190 50 -120 46 -78C43 -44 22 -30 0 -30C-22 -30 -43 -44 -46 -78C-50 -120 -34 -190 0 -212Z", lit(p, colours, 0, -120, 84))
    glints(p, (-14, -160, 9), (-24, -118, 7))


def fir(p, colours, is_snowy=False):
    shadow(p, 54, 12)
    trunk(p, 40, DARK_WOOD)
    for foot, half, tall in ((-24, 74, 100), (-74, 58, 88), (-122, 42, 88)):
        tier = rounded_polygon([(-half, foot), (0, foot - tall), (half, foot)], [18, 16, 18])
        p.path(tier, lit(p, colours, 0, foot - 30, half))
        if is_snowy:
            y, w = foot - tall * 0.3, half / 2
            drift = f"M-90 -230V{y}H{-2 * w}" + f"q{w / 2} 20 {w} 0" * 4 + "H90V-230Z"
            p.path(drift, lit(p, SNOW, 0, foot - 40, half), p.clip(f'<path d="{tier}"/>'))


def willow(p):
    shadow(p, 66, 12)
    trunk(p, 90)
    fill = lit(p, ("#E0F8B0", "#7CCB78", "#2E8A6A"), 0, -112, 84)
    p.path("M-78 -104A78 78 0 0 1 78 -104Z", fill)
    for x, end in ((-65, -34), (-39, -52), (-13, -72), (13, -66), (39, -46), (65, -30)):
        p.rect(x - 13, -120, 26, 120 + end, 13, fill)
    for x, y in ((-52, -112), (-26, -126), (0, -130), (26, -124), (52, -108)):
        p.line(f"M{x} {y}v46", "#2E8A6A", 4, 'opacity=".3"')
    glints(p, (-28, -152, 13), (0, -166, 7))


def palm(p):
    shadow(p, 52, 22)
    stem = "M-6 -2Q-10 -80 10 -146"
    p.line(stem, WOOD, 19)
    p.path(stem, "none", f'stroke="{DARK_WOOD}" stroke-width="19" stroke-dasharray="5 17" opacity=".5"')
    for turn, length, colours in ((-60, 66, GREEN), (-120, 66, GREEN), (32, 74, GREEN), (148, 74, GREEN), (-14, 88, LIME), (194, 88, LIME)):
        flip = -1 if abs(turn) > 90 else 1
        p.path(
            f"M0 0Q{length * 0.5} -44 {length} 12Q{length * 0.5} 4 0 8Z",
            p.linear([(0, colours[0]), (0.5, colours[1]), (1, colours[2])]),
            f'transform="translate(10 -148) rotate({turn}) scale(1 {flip})"',
        )
    for x, y in ((2, -136), (19, -134)):
        p.circle(x, y, 10, lit(p, ("#D9A066", "#9A5B34", "#5E3218"), x, y, 10))


def mushroom(p, x, size, colours):
    p.group(f'transform="translate({x} 0) scale({size / 100})"')
    p.ellipse(26, 2, 70, 17, "#1E2A5A", 'opacity=".24"')
    p.path("M-22 0L-16 -80H16L22 0Q0 12 -22 0Z", sideways(p, WALL))
    p.path("M-75 -66C-80 -162 80 -162 75 -66Q0 -44 -75 -66Z", lit(p, colours, 0, -92, 66))
    for dx, dy, r in ((-30, -106, 14), (20, -116, 11), (44, -82, 10), (-2, -78, 9), (-54, -78, 7)):
        p.ellipse(dx, dy, r, r * 0.8, "#FFFFFF", 'opacity=".92"')
    p.end_group()


# Shrubs and what else is as small.


def bush(p, colours, berries=None):
    shadow(p, 46)
    for x, r in ((-26, 23), (26, 22), (0, 33)):
        p.circle(x, -r * 0.72, r, lit(p, colours, 0, -24, 44))
    for x, y in ((-12, -33), (10, -20), (5, -43), (-26, -12), (28, -19)) if berries else ():
        p.circle(x, y, 4.6, berries)


def mushrooms(p, colours):
    mushroom(p, -14, 42, colours)
    mushroom(p, 32, 27, colours)


def rocks(p, colours):
    shadow(p, 44)
    p.path(rounded_polygon([(-44, 4), (-36, -32), (-6, -46), (22, -28), (28, 4)], 14), lit(p, colours, -8, -20, 36))
    p.path(rounded_polygon([(12, 9), (20, -16), (40, -19), (50, 9)], 10), lit(p, colours, 30, -4, 20))
    glints(p, (-20, -29, 8))


def pumpkin(p):
    shadow(p, 36)
    p.line("M0 -44q0 -10 8 -14", "#4E8A3A", 8)
    for x, rx in ((-19, 18), (19, 18), (0, 17)):
        p.ellipse(x, -21, rx, 25, lit(p, ("#FFD08A", "#FF8A1E", "#C4480E"), x, -21, 24))
    glints(p, (-5, -35, 5))


def reeds(p):
    shadow(p, 26)
    for x, lean, tall in ((-12, -14, 52), (0, 1, 70), (12, 14, 58)):
        p.line(f"M{x / 2} 0Q{x} {-tall / 2} {x + lean / 2} {-tall}", "#2E8A5A", 5)
        p.line(f"M{x + lean / 2} {-tall}l{-lean / 7} 15", DARK_WOOD, 11)
    for side in (-1, 1):
        p.path(f"M{side * 4} 3Q{side * 16} -30 {side * 38} -34Q{side * 22} -16 {side * 14} 3Z", GREEN[1])


def lavender(p):
    shadow(p, 34)
    for turn in (-42, 42, -21, 21, 0):
        p.group(f'transform="rotate({turn})"')
        p.line("M0 0V-30", "#4E9A5A", 5)
        for y, r in ((-32, 8), (-44, 7.5), (-55, 6)):
            p.circle(0, y, r, lit(p, VIOLET, 0, -44, 16))
        p.end_group()


def blossom(p, x, y, r, colour, heart, petals=5):
    for i in range(petals):
        p.circle(*polar(x, y, r * 0.62, i * 360 / petals - 90), r * 2.3 / petals, colour)
    p.circle(x, y, r * (0.38 if petals == 5 else 0.48), heart)


def sunflowers(p):
    shadow(p, 34)
    for x, y, r in ((-20, -58, 22), (22, -42, 19)):
        p.line(f"M{x * 0.6} 0L{x} {y}", "#3F8F3C", 6)
        p.ellipse(x * 0.7 - 9, y * 0.3, 11, 5.5, LIME[1], rot=28)
        blossom(p, x, y, r, "#FFD42F", DARK_WOOD, 9)


def crystals(p, colours):
    glow(p, 0, -30, 46, colours[0])
    for x, turn, tall in ((-12, -26, 44), (14, 28, 38), (0, 0, 64)):
        p.path(
            rounded_polygon([(-9, 2), (-13, -tall * 0.72), (0, -tall), (13, -tall * 0.72), (9, 2)], 4),
            sideways(p, [(0, colours[0]), (0.5, colours[1]), (0.51, mix(colours[1], colours[2], 0.5)), (1, colours[2])]),
            f'transform="translate({x} 0) rotate({turn})"',
        )


def fence(p):
    shadow(p, 48)
    for y in (-32, -16):
        p.rect(-52, y, 104, 8, 4, "#E2B670")
    for x in (-36, -12, 12, 36):
        p.path(rounded_polygon([(x - 7, 3), (x - 7, -38), (x, -50), (x + 7, -38), (x + 7, 3)], 4), sideways(p, WALL))


def beehive(p):
    shadow(p, 32)
    for y, half in ((-16, 30), (-30, 28), (-43, 22), (-54, 13)):
        p.rect(-half, y, 2 * half, 18, 9, lit(p, GOLDEN, 0, y + 9, 30))
    p.path("M-8 2V-8A8 8 0 0 1 8 -8V2Z", DARK_WOOD)


def flower(p, colour, heart="#FFB02E"):
    blossom(p, 0, -12, 13, colour, heart)


def tuft(p, colour, opacity):
    p.line("M-13 -9Q-4 -5 0 0Q0 -10 1 -17M0 0Q5 -7 13 -8", colour, 3.6, f'opacity="{opacity}"')


def leaf(p, colour):
    p.path("M-12 -4Q-10 -22 12 -19Q10 0 -12 -4Z", colour)


def starfish(p):
    p.path(star(0, -12, 15, 7, 5, -78, 4), lit(p, RED, 0, -12, 13))


def shell(p):
    p.path("M0 0L-13 -12A14 14 0 0 1 13 -12Z", lit(p, BLOSSOM, 0, -10, 12), 'stroke="#E79AC0" stroke-width="2" stroke-linejoin="round"')
    p.line("M0 -2V-18M-1 -2L-7 -16M1 -2L7 -16", "#E79AC0", 2)


def twinkle(p, colour):
    glow(p, 0, -12, 18, colour)
    p.path(sparkle(0, -12, 12), "#FFFFFF")


def ripple(p, colour):
    p.line("M-15 -10q7 -6 15 0t15 0", colour, 3.6, 'opacity=".5"')


# Landmarks.


def door(p, x, width, height):
    p.path(f"M{x - width / 2} 2V{width / 2 - height}a{width / 2} {width / 2} 0 0 1 {width} 0V2Z", DARK_WOOD)


def window(p, x, y):
    p.rect(x - 10, y - 11, 20, 22, 6, WINDOW, 'stroke="#C98F50" stroke-width="4"')


def cottage(p, roof, wall=WALL):
    shadow(p, 96)
    p.rect(34, -150, 22, 60, 5, sideways(p, [(0, "#E9A07A"), (1, "#B8584A")]))
    p.rect(-60, -86, 120, 88, 11, sideways(p, wall))
    p.path(rounded_polygon([(-90, -72), (0, -170), (90, -72)], 19), lit(p, roof, 0, -104, 74))
    door(p, 0, 32, 52)
    p.circle(0, -104, 13, WINDOW, f'stroke="{roof[2]}" stroke-width="6"')
    window(p, -39, -42)
    window(p, 39, -42)


def barn(p):
    shadow(p, 100)
    gable = [(-76, -70), (-52, -126), (0, -152), (52, -126), (76, -70)]
    p.path(rounded_polygon([(-68, 2), (-68, -76), *gable[1:4], (68, -76), (68, 2)], 8), lit(p, RED, 0, -70, 90))
    p.line(polygon(gable, False), "#FFF8E6", 14)
    p.rect(-30, -60, 60, 59, 4, RED[2], 'stroke="#FFF8E6" stroke-width="7"')
    p.line("M-28 -58L28 -3M28 -58L-28 -3", "#FFF8E6", 6)
    p.circle(0, -100, 13, WINDOW, 'stroke="#FFF8E6" stroke-width="6"')


def mill(p):
    shadow(p, 76)
    p.path(rounded_polygon([(-48, 2), (-30, -148), (30, -148), (48, 2)], 11), sideways(p, WALL))
    p.path(rounded_polygon([(-42, -140), (0, -200), (42, -140)], 11), lit(p, VIOLET, 0, -160, 36))
    door(p, 0, 28, 42)


def mill_sails():
    p = Picture("scenery/mill_sails", 220, 220)
    for i in range(4):
        p.group(f'transform="translate(110 110) rotate({i * 90})"')
        p.rect(3, 24, 25, 74, 6, "#FFFFFF", 'stroke="#C98F50" stroke-width="4"')
        p.rect(-4, 0, 8, 102, 4, DARK_WOOD)
        p.end_group()
    p.circle(110, 110, 10, "#FFB02E", f'stroke="{DARK_WOOD}" stroke-width="4"')
    p.save()


def water(p, bank, top, bottom):
    turns = [i * math.pi / 6 for i in range(12)]
    d = smooth([(math.cos(t) * 108 * (1 + 0.1 * math.sin(3 * t)), -16 + math.sin(t) * 44 * (1 + 0.1 * math.cos(2 * t))) for t in turns])
    p.path(d, bank, f'stroke="{bank}" stroke-width="13"')
    p.path(d, p.linear([(0, top), (1, bottom)]))
    p.line("M-66 -24h48M12 -2h48M-34 9h26", "#FFFFFF", 5, 'opacity=".65"')


def pond(p):
    water(p, "#E9F2A8", "#4FC3E8", "#8CE9F2")
    for x, y, r in ((54, -28, 15), (-48, 0, 12)):
        p.ellipse(x, y, r * 1.25, r * 0.7, "#58B85A")
        p.circle(x + 2, y - 5, r * 0.45, "#FF9CC8")


def duck_pond(p):
    water(p, "#E9F2A8", "#3FB0E8", "#8CE9F2")
    for x, y, size in ((24, -22, 1), (-22, -8, 0.6)):
        p.group(f'transform="translate({x} {y}) scale({size})"')
        p.path("M-24 -18Q-10 -8 4 -14H20Q24 6 0 6Q-22 6 -24 -18Z", lit(p, GOLDEN, 0, -8, 22))
        p.path(rounded_polygon([(20, -28), (35, -23), (20, -18)], 3), "#FF7A0A")
        p.circle(13, -24, 11, lit(p, GOLDEN, 13, -24, 12))
        p.circle(16, -26, 2, INK)
        p.end_group()


def boat_pond(p):
    water(p, "#FFF6D2", "#2FB8E0", "#8CF2E6")
    p.line("M0 -26V-116", DARK_WOOD, 5)
    p.path(rounded_polygon([(5, -116), (52, -42), (5, -42)], 5), "#FFFFFF")
    p.path(rounded_polygon([(-5, -100), (-38, -42), (-5, -42)], 5), "#FB6A62")
    p.path(rounded_polygon([(-50, -34), (56, -34), (36, -8), (-34, -8)], 8), p.linear([(0, "#D99A5A"), (1, DARK_WOOD)]))


def gazebo(p):
    shadow(p, 86)
    p.rect(-72, -16, 144, 20, 10, sideways(p, WALL))
    p.rect(-56, -48, 112, 7, 3, "#F0CE9E")
    for x in (-54, -20, 20, 54):
        p.rect(x - 6, -104, 12, 92, 5, sideways(p, WALL))
    p.circle(0, -172, 9, lit(p, GOLDEN, 0, -172, 9))
    p.path("M-78 -100Q-66 -150 0 -166Q66 -150 78 -100" + "q-19.500 20 -39 0" * 4 + "Z", lit(p, PINK, 0, -122, 66))
    glints(p, (-28, -138, 12))


def well(p):
    shadow(p, 62)
    for x in (-40, 40):
        p.line(f"M{x} -40V-112", DARK_WOOD, 9)
    p.line("M0 -104V-76", DARK_WOOD, 4)
    p.rect(-11, -80, 22, 19, 5, WOOD)
    p.rect(-48, -46, 96, 50, 14, lit(p, STONE, 0, -22, 48))
    p.line("M-40 -22H40M-16 -38V-22M18 -38V-22M0 -22V-4", STONE[2], 4, 'opacity=".45"')
    p.rect(-53, -52, 106, 15, 7, STONE[0])
    p.path(rounded_polygon([(-68, -100), (-40, -146), (40, -146), (68, -100)], 11), lit(p, ("#A6E6FF", "#3FA0F0", "#1C5CB8"), 0, -120, 58))


def haystacks(p):
    shadow(p, 90)
    for x, r in ((-26, 58), (54, 36)):
        p.path(f"M{x - r} 0C{x - r * 1.1} {-r * 2.3} {x + r * 1.1} {-r * 2.3} {x + r} 0Q{x} {r * 0.25} {x - r} 0Z", lit(p, GOLDEN, x, -r * 0.8, r))
        for dx, dy in ((-0.5, 0.5), (0, 0.7), (0.5, 0.45), (-0.2, 1.2), (0.3, 1.1)):
            p.line(f"M{f(x + dx * r)} {f(-dy * r)}l{f(dx * 8)} {f(r * 0.28)}", "#C9720F", 4, 'opacity=".5"')


def tent(p):
    shadow(p, 96)
    p.line("M-10 -120V-160", DARK_WOOD, 5)
    p.path(rounded_polygon([(-8, -162), (26, -151), (-8, -140)], 3), "#FB6A62")
    p.path(rounded_polygon([(-96, 2), (-10, -134), (76, 2)], 12), lit(p, TEAL, -10, -54, 80))
    p.path("M-42 2Q-16 -34 -10 -84Q-4 -34 22 2Z", "#1D4A6E")
    glow(p, 100, -10, 42, "#FFC83A")
    p.line("M84 14L116 4M84 4L116 14", DARK_WOOD, 8)
    p.path("M100 6C76 2 92 -22 100 -36C108 -22 124 2 100 6Z", p.linear([(0, "#FFE98A"), (1, "#FF6A1E")]))


def mushroom_house(p):
    shadow(p, 84)
    p.path("M-50 2Q-58 -50 -38 -104H38Q58 -50 50 2Z", sideways(p, WALL))
    p.path("M-102 -96C-108 -232 108 -232 102 -96Q0 -68 -102 -96Z", lit(p, RED, 0, -134, 90))
    for x, y, r in ((-42, -152, 19), (26, -166, 15), (60, -118, 14), (-2, -114, 13), (-74, -112, 9)):
        p.ellipse(x, y, r, r * 0.8, "#FFFFFF", 'opacity=".92"')
    door(p, -14, 30, 50)
    glow(p, 26, -48, 30, WINDOW)
    window(p, 26, -48)


def lantern(p):
    shadow(p, 36)
    p.line("M-14 0V-140Q-14 -164 8 -164Q28 -164 28 -144", "#4E2FA6", 9)
    p.rect(-28, -14, 28, 18, 7, "#4E2FA6")
    glow(p, 28, -116, 74, WINDOW)
    p.rect(11, -136, 34, 40, 10, p.radial([(0, "#FFFFFF"), (1, "#FFD65A")]), 'stroke="#4E2FA6" stroke-width="5"')
    p.path(rounded_polygon([(2, -131), (28, -154), (54, -131)], 6), "#7A52DC")


def lighthouse(p):
    shadow(p, 70)
    tower = rounded_polygon([(-44, 2), (-26, -152), (26, -152), (44, 2)], 8)
    p.path(tower, sideways(p, WALL))
    for y in (-130, -72):
        p.rect(-50, y, 100, 29, 0, sideways(p, [(0.2, "#FF8A7A"), (0.9, "#D8344E")]), p.clip(f'<path d="{tower}"/>'))
    glow(p, 0, -176, 58, WINDOW)
    p.rect(-19, -194, 38, 38, 6, WINDOW, 'stroke="#4E2FA6" stroke-width="5"')
    p.rect(-36, -160, 72, 12, 6, "#7A52DC")
    p.path(rounded_polygon([(-32, -190), (0, -224), (32, -190)], 8), lit(p, RED, 0, -202, 26))
    door(p, 0, 24, 34)


def parasol(p):
    shadow(p, 74)
    p.path(rounded_polygon([(-30, -14), (70, -14), (88, 18), (-16, 18)], 7), "#7FC8FA")
    p.line("M-8 2H64", "#FFFFFF", 7)
    p.group('transform="translate(-34 0) rotate(9)"')
    p.line("M0 0V-150", "#FFF8E6", 7)
    p.path("M-84 -96Q-66 -156 0 -156Q66 -156 84 -96" + "q-28 -12 -56 0" * 3 + "Z", lit(p, RED, 0, -120, 70))
    p.path("M-28 -96Q-22 -140 0 -156Q22 -140 28 -96q-28 -12 -56 0Z", "#FFF8E6")
    p.end_group()
    orb(p, 96, -10, 20, BUBBLE_COLOURS["yellow"])


def sandcastle(p):
    shadow(p, 84)
    sand = ("#FFF0BE", "#EDB868", "#C27F3A")
    p.line("M0 -100V-146", DARK_WOOD, 4)
    p.path(rounded_polygon([(2, -148), (32, -138), (2, -127)], 3), "#3F89FF")
    for x, half, tall in ((0, 30, 96), (-50, 23, 60), (50, 23, 60)):
        fill = lit(p, sand, x, -tall / 2, tall * 0.6)
        p.rect(x - half, -tall, 2 * half, tall + 3, 6, fill)
        for step in (0, 0.75, 1.5):
            p.rect(x - half + step * half, -tall - 12, half / 2, 22, 3, fill)
    door(p, 0, 24, 36)


def snowman(p):
    shadow(p, 56)
    p.line("M-28 -78L-66 -104M28 -78L64 -108M-54 -96l-16 4M52 -98l16 2", DARK_WOOD, 5)
    for y, r in ((-34, 42), (-80, 31), (-120, 24)):
        p.circle(0, y, r, lit(p, SNOW, 0, y, r), 'stroke="#9DB2E4" stroke-width="3"')
    p.line("M-21 -100Q0 -90 21 -100M12 -96l6 24", "#F2404E", 10)
    p.rect(-17, -170, 34, 32, 6, "#5A38B8")
    p.rect(-28, -143, 56, 9, 4.5, "#452696")
    for x, y in ((-8, -124), (8, -124), (0, -74), (0, -48), (0, -30)):
        p.circle(x, y, 3.4, INK)
    p.path(rounded_polygon([(-2, -121), (24, -114), (-2, -111)], 2), "#FF7A0A")


def gate():
    """Where the path begins: an arch of hedge and bubbles."""
    p = Picture("scenery/gate", 520, 360)
    p.group('transform="translate(260 320)"')
    for side in (-1, 1):
        p.group(f'transform="translate({side * 196} 0)"')
        fence(p)
        p.end_group()
        shadow(p, 48, side * 112)
        p.rect(side * 112 - 24, -150, 48, 154, 12, sideways(p, WALL))
        p.rect(side * 112 - 32, -22, 64, 28, 10, sideways(p, WALL))
    for degrees in [180, 360, 198, 342, 216, 324, 234, 306, 252, 288, 270]:
        x, y = polar(0, -150, 114, degrees)
        p.circle(x, y, 35, lit(p, GREEN, x, y, 40))
    for degrees, colour in zip(range(195, 346, 25), ("red", "orange", "yellow", "pink", "teal", "blue", "purple")):
        orb(p, *polar(0, -150, 116, degrees), 19, BUBBLE_COLOURS[colour])
    p.end_group()
    p.save()


THINGS = {
    "tree": {
        "lime": (round_tree, LIME),
        "green": (round_tree, GREEN),
        "apple": (round_tree, LIME, RED),
        "orange": (round_tree, ORANGE),
        "golden": (round_tree, GOLDEN),
        "red": (round_tree, RED),
        "pink": (round_tree, PINK),
        "blossom": (round_tree, BLOSSOM, PINK),
        "violet": (round_tree, VIOLET, GOLDEN),
        "cypress": (tall_tree, GREEN),
        "poplar": (tall_tree, GOLDEN),
        "fir": (fir, PINE),
        "snowy_fir": (fir, PINE, True),
        "willow": (willow,),
        "palm": (palm,),
        "teal_mushroom": (mushroom, 0, 104, TEAL),
        "pink_mushroom": (mushroom, 0, 104, PINK),
    },
    "shrub": {
        "lime": (bush, LIME),
        "berries": (bush, GREEN, "#FF6F7D"),
        "roses": (bush, PINK, "#FFFFFF"),
        "autumn": (bush, RED),
        "teal": (bush, TEAL, "#FFF3A0"),
        "snowy": (bush, SNOW, "#F2404E"),
        "mushrooms": (mushrooms, RED),
        "rocks": (rocks, STONE),
        "pumpkin": (pumpkin,),
        "reeds": (reeds,),
        "lavender": (lavender,),
        "sunflowers": (sunflowers,),
        "crystals": (crystals, ("#FFE0FA", "#F48AE0", "#9A45C4")),
        "ice": (crystals, ("#FFFFFF", "#A6E6FF", "#4F96E8")),
        "fence": (fence,),
        "beehive": (beehive,),
    },
    "small": {
        "white": (flower, "#FFFFFF"),
        "yellow": (flower, "#FFE15A", "#FFFFFF"),
        "pink": (flower, "#FF9CC8"),
        "lilac": (flower, "#D9B4FF"),
        "blue": (flower, "#8FD0FF", "#FFFFFF"),
        "poppy": (flower, "#FB6A62", "#7A2E3A"),
        "grass": (tuft, "#2F7A4A", 0.42),
        "dry_grass": (tuft, "#9A5B24", 0.42),
        "night_grass": (tuft, "#C8B4FF", 0.4),
        "red_leaf": (leaf, "#E8503E"),
        "yellow_leaf": (leaf, "#FFE070"),
        "starfish": (starfish,),
        "shell": (shell,),
        "firefly": (twinkle, "#FFF08A"),
        "frost": (twinkle, "#8FC0FF"),
        "sand": (ripple, "#C98F50"),
        "drift": (ripple, "#8FA8E0"),
    },
    "landmark": {
        "cottage": (cottage, RED),
        "blue_cottage": (cottage, ("#A6E6FF", "#3FA0F0", "#1C5CB8")),
        "cabin": (cottage, SNOW, [(0, "#E0A468"), (1, "#A8663A")]),
        "barn": (barn,),
        "mill": (mill,),
        "pond": (pond,),
        "duck_pond": (duck_pond,),
        "boat": (boat_pond,),
        "frozen_pond": (water, "#FFFFFF", "#8FC8F6", "#D2F2FF"),
        "gazebo": (gazebo,),
        "well": (well,),
        "haystacks": (haystacks,),
        "tent": (tent,),
        "mushroom_house": (mushroom_house,),
        "lantern": (lantern,),
        "lighthouse": (lighthouse,),
        "parasol": (parasol,),
        "sandcastle": (sandcastle,),
        "snowman": (snowman,),
    },
}


def draw():
    hills()
    mill_sails()
    gate()
    for kind, things in THINGS.items():
        for name, (paint, *arguments) in things.items():
            thing(kind, name, paint, *arguments)
