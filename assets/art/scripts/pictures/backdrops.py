"""What lies behind the board: the landscapes of the level map at nightfall. The first one, the meadows, is
play_screen.background.

Bubbles hang above 1500 and the shooter covers the middle, so what tells a place stands at the sides between 1650
and 2150. Its things are those of the map (scenery.py), in the evening's colours.
"""
from drawing import *
from pictures.play_screen import hill
from pictures.scenery import CANVASES, WINDOW, glow

WIDTH, HEIGHT = 1080, 2400
PLACES = {**CANVASES, "mill": (220, 220, 110, 110)}  # the sails turn about their middle


# Light.


def evening(name, *sky):
    """the picture with its sky: six colours from the top to the horizon"""
    p = Picture(f"play/background_{name}", WIDTH, HEIGHT, f"{WIDTH}x{HEIGHT}")
    p.rect(0, 0, WIDTH, HEIGHT, 0, p.linear(list(zip((0, 0.3, 0.56, 0.68, 0.75, 0.8), sky))))
    return p


def stars(p, seed, count, top=300, bottom=1600, colour="#FFF3D0"):
    rnd = random.Random(seed)
    for i in range(count):
        p.circle(rnd.uniform(20, 1060), rnd.uniform(top, bottom), rnd.uniform(1.5, 3.6), colour, f'opacity="{f(rnd.uniform(0.15, 0.5))}"')


def moon(p, x, y, r, disc, edge, halo):
    p.circle(x, y, r * 6, p.radial([(0, halo, 0.5), (0.35, halo, 0.2), (1, halo, 0)]))
    p.circle(x, y, r, p.radial([(0, disc), (0.6, mix(disc, edge, 0.5)), (1, edge)], 0.36, 0.3, 0.8), 'opacity=".9"')
    for dx, dy, size in ((0.33, -0.22, 0.24), (-0.22, 0.37, 0.17), (-0.33, -0.3, 0.11)):
        p.ellipse(x + dx * r, y + dy * r, size * r, size * r * 0.85, mix(edge, halo, 0.6), 'opacity=".4"')


def lights(p, count, *colours):
    """fireflies and their like"""
    rnd = random.Random(6)
    for i in range(count):
        light = colours[i % len(colours)]
        p.circle(
            rnd.uniform(40, 1040),
            rnd.uniform(1780, 2230),
            rnd.uniform(10, 24),
            p.radial([(0, mix(light, "#FFFFFF", 0.7)), (0.18, light, 0.85), (0.5, light, 0.22), (1, light, 0)]),
            f'opacity="{f(rnd.uniform(0.5, 1))}"',
        )


def finish(p):
    """It is darker below, behind the buttons. Shade over the sky would show its edges as rings."""
    p.rect(0, 2000, WIDTH, 400, 0, p.linear([(0, "#0C0730", 0), (1, "#0C0730", 0.5)]))
    p.save()


# Land. A ridge is (height, swing, phase, waves), as hill() takes them.


def height_at(x, y, swing, phase, waves):
    turn = x / WIDTH * math.pi * waves
    return y + swing * math.sin(turn + phase) + swing * 0.35 * math.sin(turn * 2.3 + phase * 2)


def land(p, ridge, light, dark, depth=300):
    y, swing, phase, waves = ridge
    p.path(hill(y, swing, phase, n=waves), p.linear([(0, light), (1, dark)], 0, y - swing, 0, y + depth, u=True))


def dusk(colour, light, haze, distance):
    """a colour of the day when only `light` falls on it, seen through so much haze"""
    if colour == WINDOW:
        return colour
    dimmed = "#" + "".join(f"{a * b // 255:02X}" for a, b in zip(channels(colour), channels(light)))
    return mix(dimmed, haze, distance)


def stand(p, name, x, y, size, tone):
    """a thing of the map on this spot; `tone` is what dusk takes after the colour"""
    width, height, foot_x, foot_y = PLACES[name.split("_")[0]]

    def draw():
        p.embed("scenery/" + name, width / 2 - foot_x, height / 2 - foot_y, height)
        p.b[-1] = re.sub("#[0-9A-F]{6}", lambda colour: dusk(colour[0], *tone), p.b[-1])

    p.use((name, tone), draw, f"translate({f(x)} {f(y)}) scale({f(size)})")


def plant(p, ridge, tone, *things):
    for name, x, size in things:
        stand(p, name, x, height_at(x, *ridge) + 10, size, tone)


def peaks(p, top, bottom, *points):
    """mountains: the corners of their outline, from left to right"""
    outline = rounded_polygon([(-90, 2000), *points, (WIDTH + 90, 2000)], 26)
    p.path(outline, p.linear([(0, top), (1, bottom)], 0, min(y for x, y in points), 0, 1880, u=True))


def blades(p, ridge, colour):
    """grass along the nearest ridge"""
    rnd = random.Random(4)
    for i in range(26):
        x = i * 44 + rnd.uniform(-12, 12)
        y = height_at(x, *ridge)
        h = rnd.uniform(26, 64)
        p.path(
            f"M{f(x - 7)} {f(y + 16)}Q{f(x - 3)} {f(y - h * 0.5)} {f(x + rnd.uniform(-16, 16))} {f(y - h)}Q{f(x + 6)} {f(y - h * 0.4)} {f(x + 8)} {f(y + 16)}Z",
            colour,
        )


# Places.


def lantern_string(p, x0, y0, x1, y1, count):
    """paper lanterns on a slack string"""
    middle, slack = (x0 + x1) / 2, max(y0, y1) + 70
    p.line(f"M{x0} {y0}Q{middle} {slack} {x1} {y1}", "#4C2056", 4)
    for i in range(count):
        t = (i + 0.5) / count
        x = x0 * (1 - t) ** 2 + middle * 2 * t * (1 - t) + x1 * t * t
        y = y0 * (1 - t) ** 2 + slack * 2 * t * (1 - t) + y1 * t * t + 24
        glow(p, x, y, 58, "#FFC890")
        p.rect(x - 8, y - 25, 16, 50, 4, "#7A3560")
        p.ellipse(x, y, 17, 20, "#FFDCA8" if i % 2 else "#FFB8A8")


def orchard():
    """Paper lanterns lead from the trees in bloom to a gazebo."""
    p = evening("orchard", "#220F38", "#381548", "#5A235E", "#863C6E", "#B8607E", "#D8888C")
    stars(p, 3, 40)
    far, middle, near, front = (1860, 36, 1.4, 2.2), (1965, 44, 3.6, 2), (2090, 40, 0.4, 2.2), (2185, 30, 1.2, 2.6)
    light = "#C890C0"
    land(p, far, "#8A4276", "#6A2E66")
    blossoms = ("tree_blossom", 70, 0.6), ("tree_pink", 190, 0.5), ("tree_blossom", 330, 0.55), ("tree_blossom", 640, 0.5), ("tree_pink", 700, 0.56), ("tree_blossom", 1010, 0.62)
    plant(p, far, (light, "#7E3C72", 0.75), *blossoms)
    land(p, middle, "#683064", "#4A2056")
    plant(p, middle, (light, "#6A3068", 0.6), ("tree_blossom", 30, 1.1), ("tree_pink", 330, 0.8), ("tree_blossom", 1050, 1.15))
    floor = height_at(800, *middle) + 10
    glow(p, 800, floor - 80, 190, "#FFC890")
    stand(p, "landmark_gazebo", 800, floor, 1.45, ("#DCA4B8", "#7A3A6C", 0.4))
    glow(p, 800, floor - 100, 80, "#FFC890")
    lantern_string(p, -20, 1790, 330, 1840, 4)
    lantern_string(p, 800, floor - 172 * 1.45, 1100, 1730, 3)
    land(p, near, "#4A2056", "#2C1240")
    plant(p, near, (light, "#451F50", 0.55), ("tree_blossom", 150, 1.2), ("shrub_roses", 320, 0.9), ("tree_pink", 1030, 1.2))
    land(p, front, "#30143F", "#1A0A2C", 200)
    blades(p, front, "#30143F")
    rnd = random.Random(5)
    for i in range(22):
        p.ellipse(rnd.uniform(20, 1060), rnd.uniform(1250, 2150), 9, 5, "#FFC8DC", f'opacity="{f(rnd.uniform(0.2, 0.5))}"', rot=rnd.uniform(0, 180))
    finish(p)


def lakes():
    """The moon over still water."""
    p = evening("lakes", "#06222E", "#0A3844", "#12545C", "#23757A", "#4A988E", "#80BCA0")
    stars(p, 5, 46)
    moon(p, 220, 1640, 48, "#F4FFF0", "#C8F0DC", "#A8F0DC")
    peaks(p, "#2C7C80", "#3E9088", (60, 1790), (180, 1745), (330, 1830), (520, 1700), (640, 1770), (800, 1640), (940, 1760), (1040, 1720))
    far, near, front = (1835, 20, 0.8, 3), (2130, 50, 0.2, 1.6), (2200, 26, 1.2, 2.6)
    light = "#80B0B8"
    land(p, far, "#226A70", "#1E5E66")
    firs = ((20, 0.5), (90, 0.66), (160, 0.5), (400, 0.5), (460, 0.62), (690, 0.55), (760, 0.7), (840, 0.6), (1000, 0.66), (1060, 0.5))
    plant(p, far, (light, "#1F646C", 0.8), *(("tree_fir", x, size) for x, size in firs))
    plant(p, far, (light, "#1F646C", 0.5), ("landmark_tent", 590, 0.55))
    glow(p, 645, height_at(645, *far), 60, "#FFC86A")
    p.rect(0, 1868, WIDTH, 400, 0, p.linear([(0, "#4E9C94"), (0.3, "#22686E"), (1, "#0A3440")]))
    for i in range(9):
        half = 26 + 7 * i + 14 * (i % 2)
        p.ellipse(220 + (-1) ** i * 9, 1884 + i * (15 + i * 2), half, 3 + i * 0.5, "#E8FFF0", f'opacity="{f(0.5 - i * 0.04)}"')
    land(p, near, "#124A4E", "#082A34")
    plant(p, near, (light, "#12454C", 0.55), ("tree_willow", 950, 1.7), ("shrub_reeds", 50, 1.6), ("shrub_reeds", 130, 1.2), ("shrub_reeds", 330, 1.3))
    land(p, front, "#082A34", "#041820", 200)
    blades(p, front, "#082A34")
    lights(p, 12, "#D8FFB0")
    finish(p)


def beach():
    """The sun has just gone into the sea; the lighthouse is lit."""
    p = evening("beach", "#10205A", "#20306C", "#3C3F78", "#784C76", "#C8746E", "#F0A67C")
    stars(p, 8, 36, 300, 1300)
    for x, y, half in ((230, 1606, 170), (320, 1634, 120), (850, 1560, 180), (760, 1588, 120), (90, 1716, 150), (660, 1730, 110)):
        p.rect(x - half, y, 2 * half, 22, 11, "#FFB090", 'opacity=".16"')
    p.rect(0, 1800, WIDTH, 400, 0, p.linear([(0, "#DC8C84"), (0.1, "#8A6A98"), (0.45, "#35588E"), (1, "#1E4274")]))
    rnd = random.Random(4)
    for i in range(26):
        y = 1812 + i * 8
        p.rect(rnd.uniform(0, 1000), y, 30 + i * 3, 3 + i * 0.1, 2, "#FFD8B0", f'opacity="{f(rnd.uniform(0.15, 0.4))}"')
    shore, front = (2080, 40, 2.6, 1.4), (2190, 26, 0.6, 2)
    light = "#A08CB0"
    foot = height_at(940, *shore) + 10
    lamp = foot - 176 * 1.75
    for side, far, up in ((-1, 940, 270), (1, 260, 75)):
        end = 940 + side * far
        beam = polygon([(940, lamp - 8), (end, lamp - up * 1.2), (end, lamp - up * 0.6), (940, lamp + 8)])
        p.path(beam, p.linear([(0, "#FFE9B0", 0.4), (0.8, "#FFE9B0", 0)], 940, 0, 940 + side * 940, 0, u=True))
    land(p, (2064, 40, 2.7, 1.4), "#D0B4C0", "#8A7098")
    land(p, shore, "#A07A7E", "#5E4670")
    plant(p, shore, (light, "#4A3A6A", 0.6), ("tree_palm", 100, 1.9), ("tree_palm", 290, 1.3))
    stand(p, "landmark_lighthouse", 940, foot, 1.75, (light, "#4A3A6A", 0.6))
    land(p, front, "#5A4270", "#241C48", 200)
    plant(p, front, (light, "#4A3A6A", 0.6), ("landmark_sandcastle", 790, 0.6), ("small_starfish", 250, 1.5), ("small_shell", 960, 1.5))
    finish(p)


def fields():
    """The harvest moon behind the mill."""
    p = evening("fields", "#0E2430", "#17383C", "#335246", "#6C7048", "#B4924C", "#DCB05C")
    stars(p, 9, 40)
    moon(p, 830, 1700, 72, "#FFF6D0", "#FFD070", "#FFC860")
    far, middle, near, front = (1850, 26, 0.4, 1.8), (1945, 34, 2.8, 1.6), (2080, 36, 5, 1.8), (2185, 30, 1.2, 2.6)
    light = "#B0A080"
    land(p, far, "#807A44", "#5E6640")
    plant(p, far, (light, "#6A6A3E", 0.75), ("tree_cypress", 380, 0.6), ("tree_cypress", 425, 0.5), ("tree_cypress", 650, 0.6), ("tree_cypress", 700, 0.5), ("landmark_barn", 985, 0.75))
    land(p, middle, "#5E5468", "#3E3850")
    for x in range(-400, 1500, 76):
        top = min(max(x, 0), WIDTH)
        p.path(polygon([(x, height_at(top, *middle) + 6), (540 + (x - 540) * 1.7 - 26, 2170), (540 + (x - 540) * 1.7 + 26, 2170)]), "#9080A8", 'opacity=".28"')
    tone = (light, "#46483E", 0.55)
    plant(p, middle, tone, ("landmark_mill", 170, 1.3), ("tree_cypress", 1040, 1.1))
    stand(p, "mill_sails", 170, height_at(170, *middle) + 10 - 134 * 1.3, 1.3, tone)
    land(p, near, "#4C5032", "#28362C")
    plant(p, near, (light, "#3A4230", 0.5), ("landmark_haystacks", 880, 0.9), ("shrub_sunflowers", 60, 1.3), ("shrub_sunflowers", 330, 1.1))
    land(p, front, "#22322A", "#0E1C1E", 200)
    blades(p, front, "#22322A")
    lights(p, 12, "#FFE56E")
    finish(p)


def woods():
    """Autumn leaves fall around a cottage."""
    p = evening("woods", "#260E26", "#3A142C", "#582230", "#803634", "#B45E3C", "#D8884C")
    stars(p, 11, 30)
    far, middle, near, front = (1850, 30, 2.4, 2), (1960, 40, 0.8, 2), (2080, 40, 3.4, 1.8), (2185, 30, 1.2, 2.6)
    light = "#C88878"
    land(p, far, "#8A4236", "#6A2E32")
    kinds = "tree_poplar", "tree_golden", "tree_red", "tree_fir"
    plant(p, far, (light, "#7C3A34", 0.75), *((kinds[i % 4], 40 + i * 92, 0.6 + 0.12 * (i * 7 % 3)) for i in range(12)))
    land(p, middle, "#642C32", "#461C2C")
    plant(p, middle, (light, "#582630", 0.6), ("tree_red", 50, 1.3), ("tree_golden", 250, 1), ("landmark_cottage", 870, 1), ("tree_orange", 1040, 1.3))
    land(p, near, "#461C2C", "#281020")
    plant(p, near, (light, "#3E182A", 0.55), ("tree_fir", 60, 1.4), ("shrub_pumpkin", 340, 1.1), ("shrub_pumpkin", 255, 0.8), ("shrub_mushrooms", 800, 1), ("tree_poplar", 1020, 1.2))
    land(p, front, "#2E1022", "#160816", 200)
    blades(p, front, "#2E1022")
    rnd = random.Random(12)
    for i in range(16):
        leaf = "small_red_leaf" if i % 2 else "small_yellow_leaf"
        stand(p, leaf, rnd.uniform(20, 1060), rnd.uniform(1350, 2150), rnd.uniform(0.7, 1.1), ("#D89070", "#7A3834", 0.5))
    lights(p, 8, "#FFB84A")
    finish(p)


def dell():
    """Mushrooms, as tall as trees, that glow."""
    p = evening("dell", "#0C0A30", "#14124A", "#1E2068", "#24408C", "#2A6CA0", "#38A0AC")
    stars(p, 13, 70, 300, 1700, "#D8E4FF")
    for x, size, name in ((390, 1.9, "tree_teal_mushroom"), (700, 1.7, "tree_pink_mushroom"), (90, 3.2, "tree_pink_mushroom"), (980, 4, "tree_teal_mushroom")):
        stand(p, name, x, 1880, size, ("#4458B4", "#20327C", 0.93))
    far, middle, near, front = (1860, 30, 0.2, 2), (1960, 40, 2.2, 2), (2080, 40, 4.6, 1.8), (2185, 30, 1.2, 2.6)
    light = "#8C84E0"
    land(p, far, "#284A90", "#28327C")
    caps = ("tree_pink_mushroom", 260, 0.5), ("tree_teal_mushroom", 400, 0.6), ("tree_pink_mushroom", 690, 0.6), ("tree_teal_mushroom", 800, 0.5)
    plant(p, far, (light, "#2A468E", 0.7), *caps)
    land(p, middle, "#2C2A78", "#221A5E")
    for name, x, size, colour in (("tree_teal_mushroom", 120, 1.5, "#44D4C4"), ("tree_pink_mushroom", 950, 1.7, "#FF8FB4")):
        glow(p, x, height_at(x, *middle) - 70 * size, 150 * size, colour)
        plant(p, middle, (light, "#2A2A74", 0.3), (name, x, size))
        glow(p, x, height_at(x, *middle) - 46 * size, 62 * size, colour)
    land(p, near, "#221A5E", "#120C3C")
    plant(p, near, (light, "#201858", 0.3), ("shrub_crystals", 310, 1.2), ("tree_pink_mushroom", 30, 0.9), ("shrub_crystals", 800, 0.9), ("tree_teal_mushroom", 1040, 0.9))
    land(p, front, "#18124C", "#0A072C", 200)
    blades(p, front, "#18124C")
    lights(p, 14, "#7CF4E4", "#FFB0E0")
    finish(p)


def aurora(p, y, tall, swing, phase, colour, opacity):
    """a curtain of light, made of strips that fade upwards"""
    fill = p.linear([(0, colour, 0), (0.7, colour, 0.6), (0.88, colour, 1), (1, colour, 0)])
    for x in range(-20, WIDTH + 20, 12):
        turn = x / WIDTH * math.pi * 2
        foot = y + swing * math.sin(turn + phase) + swing * 0.3 * math.sin(turn * 2.7 + phase)
        strength = opacity * (0.7 + 0.3 * math.sin(turn * 3.1 + phase * 2))
        p.rect(x, foot - tall, 12, tall, 0, fill, f'opacity="{f(strength)}"')


def snow():
    """Northern lights over the snow."""
    p = evening("snow", "#0A1838", "#102850", "#1C4470", "#34688E", "#6A9CBC", "#A0C8D8")
    aurora(p, 1050, 620, 90, 0.6, "#4AE0B0", 0.3)
    aurora(p, 1330, 520, 70, 3.4, "#5AC8E8", 0.26)
    stars(p, 15, 50)
    peaks(p, "#7CA8CC", "#6A98C0", (80, 1740), (210, 1650), (380, 1790), (560, 1720), (700, 1790), (880, 1620), (1040, 1750))
    far, middle, near, front = (1850, 40, 1.4, 2), (1960, 40, 3.2, 2), (2080, 36, 0.2, 1.8), (2185, 30, 1.2, 2.6)
    light = "#90A8DC"
    land(p, far, "#7C9CCC", "#5478B0")
    plant(p, far, (light, "#6084BA", 0.7), *(("tree_snowy_fir", 30 + i * 104, 0.5 + 0.12 * (i * 5 % 3)) for i in range(11)))
    land(p, middle, "#5E7EBA", "#3C5A98")
    plant(p, middle, (light, "#4664A2", 0.45), ("tree_snowy_fir", 40, 1.4), ("tree_snowy_fir", 200, 1), ("landmark_cabin", 890, 1.1))
    land(p, near, "#4462A2", "#263E7A")
    plant(p, near, (light, "#36528E", 0.4), ("landmark_snowman", 310, 0.8), ("tree_snowy_fir", 1040, 1.4), ("shrub_snowy", 790, 1))
    land(p, front, "#2C4682", "#122250", 200)
    stars(p, 16, 60, 1300, 2200, "#FFFFFF")
    finish(p)


def sides(name, dark, light):
    """woven leaves beside the play field of a wide screen; tiles both ways"""
    p = Picture(name, 256, 256)
    p.rect(0, 0, 256, 256, 0, dark)
    leaf = "M0 -46C26 -30 26 16 0 46C-26 16 -26 -30 0 -46Z"
    for x, y, turn, strength in ((64, 64, 35, 0.23), (192, 64, -35, 0.17), (64, 192, -35, 0.17), (192, 192, 35, 0.23)):
        p.group(f'transform="translate({x} {y}) rotate({turn})"')
        p.path(leaf, mix(dark, light, strength))
        p.line("M0 -30V40M0 -8L10 -20M0 -8L-10 -20M0 14L12 0M0 14L-12 0", dark, 4)
        p.end_group()
    for x, y in ((0, 0), (256, 0), (0, 256), (256, 256), (128, 128)):
        p.circle(x, y, 11, mix(dark, light, 0.39))
        p.circle(x, y, 5, light)
    for x, y in ((128, 0), (128, 256), (0, 128), (256, 128)):
        p.circle(x, y, 6, mix(dark, light, 0.3))
    p.save()


def draw():
    sides("play/letterbox", "#1D1350", "#5A48A8")
    orchard()
    sides("play/letterbox_orchard", "#33123E", "#A0588E")
    lakes()
    sides("play/letterbox_lakes", "#0A2C38", "#3E8C88")
    beach()
    sides("play/letterbox_beach", "#18235A", "#6474B4")
    fields()
    sides("play/letterbox_fields", "#162F36", "#7C8C58")
    woods()
    sides("play/letterbox_woods", "#36132A", "#B0604A")
    dell()
    sides("play/letterbox_dell", "#121048", "#4078C0")
    snow()
    sides("play/letterbox_snow", "#10274C", "#649AC0")
