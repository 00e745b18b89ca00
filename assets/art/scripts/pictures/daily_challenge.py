"""The daily challenge: crowns and calendar tiles, and for each month a landscape and a trophy."""
from drawing import *
from pictures.play_screen import hill, icon_shape

BROWN = "#4A1E08"


def crown_shape(p, fill, line, tips):
    points = [(26, 104), (12, 40), (42, 64), (64, 22), (86, 64), (116, 40), (102, 104)]
    p.outlined(rounded_polygon(points, [8, 3, 6, 3, 6, 3, 8]), fill, 9, line)
    for x, y in points[1::2]:
        p.circle(x, y - 2, 11, line)
        p.circle(x, y - 2, 7, tips)
    p.rect(19, 90, 90, 26, 12, line)
    p.rect(23.5, 94, 81, 17.5, 8, fill)


def crown(name, has_jewels):
    p = Picture(name, 128, 128)
    crown_shape(p, p.linear(GOLD[:4], 0, 0, 0.5, 1), BROWN, "#FFF7C2")
    p.line("M24 58L31 84", "#FFFFFF", 4, 'opacity=".75"')
    if has_jewels:
        p.circle(64, 72, 18, BROWN)
        orb(p, 64, 72, 15, BUBBLE_COLOURS["red"])
        for x in (40, 64, 88):
            p.circle(x, 103, 7, BROWN)
            orb(p, x, 103, 5.2, BUBBLE_COLOURS["teal"])
        p.path(sparkle(96, 22, 15), "#FFFFFF")
    p.save()


def calendar():
    crown("calendar/crown", False)
    crown("calendar/crown_jewelled", True)

    p = Picture("calendar/crown_missing", 128, 128)
    crown_shape(p, "#4E3A96", "#8E74DC", "#4E3A96")
    p.save()

    p = Picture("calendar/tile", 120, 120)  # tinted by its state
    p.rect(2, 6, 116, 112, 28, "#C9B8A4")
    p.rect(2, 2, 116, 109, 28, p.linear([(0, "#FFFFFF"), (1, "#F4EEE6")]))
    p.save()

    p = Picture("calendar/today", 136, 136)
    p.rect(7, 7, 122, 122, 33, "none", 'stroke="#A81E3C" stroke-width="12"')
    p.rect(7, 7, 122, 122, 33, "none", 'stroke="#FB6A62" stroke-width="7"')
    p.save()

    p = Picture("calendar/icon_trophy", 128, 128)
    handles = "M36 32H18C18 56 28 64 42 66M92 32H110C110 56 100 64 86 66"
    p.line(handles, INK, 21)
    icon_shape(p, "M34 18H94V48C94 66 84 78 71 81V94H86V110H42V94H57V81C44 78 34 66 34 48Z")
    p.line(handles, "#FFF3DA", 8)
    p.save()

    p = Picture("calendar/trophy_missing", 256, 256)
    p.line("M70 62H34C34 112 56 128 84 132M186 62H222C222 112 200 128 172 132", "#8E74DC", 15)
    outline = "M68 36H188V96C188 132 168 156 142 162V192H176V224H80V192H114V162C88 156 68 132 68 96Z"
    p.outlined(outline, "#4E3A96", 12, "#8E74DC")
    p.save()


# Trophies are grey: a material turns the middle grey into its metal, and leaves black and white.

EDGE = "#242424"
METAL = [(0, "#8C8C8C"), (0.2, "#E4E4E4"), (0.45, "#8E8E8E"), (0.8, "#5C5C5C"), (1, "#808080")]


def around(count, draw, turn=-90):
    return "".join(draw(turn + 360 * i / count) for i in range(count))


def disc(x, y, r):
    return f"M{f(x - r)} {f(y)}a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0Z"


def bar(angle, start, end, half_width):
    (x0, y0), (x1, y1), (dx, dy) = polar(0, 0, start, angle), polar(0, 0, end, angle), polar(0, 0, half_width, angle + 90)
    return rounded_polygon([(x0 + dx, y0 + dy), (x1 + dx, y1 + dy), (x1 - dx, y1 - dy), (x0 - dx, y0 - dy)], half_width)


# Each month's emblem, 80 across around the origin.
EMBLEMS = [
    around(6, lambda a: bar(a, -2, 38, 5) + disc(*polar(0, 0, 33, a), 8)),  # snowflake
    "M0 36C-52 2 -38 -34 -17 -32C-8 -31 -3 -25 0 -19C3 -25 8 -31 17 -32C38 -34 52 2 0 36Z",  # heart
    around(4, lambda a: disc(*polar(0, 0, 21, a), 16), 45) + disc(0, 0, 10),  # clover
    "M0 -40C10 -20 28 -6 28 11A28 27 0 0 1 -28 11C-28 -6 -10 -20 0 -40Z",  # raindrop
    "M-28 -30L-13 -16L0 -38L13 -16L28 -30C36 8 22 22 5 24V38H-5V24C-22 22 -36 8 -28 -30Z",  # tulip
    disc(0, 0, 20) + around(8, lambda a: bar(a, 27, 42, 4.5)),  # sun
    "M-4 -40V12H-32ZM4 -30L28 12H4ZM-36 20H36L22 36H-22Z",  # boat
    "M0 -20C30 -38 46 -6 30 20C20 38 8 36 0 32C-8 36 -20 38 -30 20C-46 -6 -30 -38 0 -20ZM0 -24Q2 -42 20 -42Q18 -26 0 -24Z",
    "M-30 32C-44 -14 -8 -36 36 -36C36 10 14 40 -22 32L-32 42L-38 36Z",  # leaf
    "M-38 4C-38 -44 38 -44 38 4H12L15 36H-15L-12 4Z",  # mushroom
    "M8 -37A37 37 0 1 0 36 16A31 31 0 0 1 8 -37Z",  # moon
    rounded_polygon([(0, -42), (22, -12), (12, -12), (34, 24), (7, 24), (7, 38), (-7, 38), (-7, 24), (-34, 24), (-12, -12), (-22, -12)], 3),
]

# The right half of a bowl from its rim to the stem, and its right handle; x counts from the middle.
CUPS = [
    ([(72, 34), (72, 96), (52, 148), (14, 172)], "M66 54H106C108 104 86 124 56 130"),
    ([(84, 34), (66, 80), (56, 140), (14, 172)], "M70 62C122 40 118 118 54 130"),
    ([(60, 34), (80, 88), (60, 148), (14, 172)], "M62 50C104 22 122 72 76 108"),
]


def mirrored(p, draw):
    for side in (1, -1):
        p.group(f'transform="translate({f(p.w / 2)} 0) scale({side} 1)"')
        draw()
        p.end_group()


def cup(month):
    half, handle = CUPS[(month - 1) % len(CUPS)]
    p = Picture(f"trophies/cup_{month}", 256, 224)
    metal = p.linear(METAL, 0, 0, 1, 0)
    mirrored(p, lambda: p.line(handle, EDGE, 24).line(handle, "#9A9A9A", 13))
    p.outlined("M116 164H140C138 194 146 204 164 216H92C110 204 118 194 116 164Z", metal, 10, EDGE)
    outline = [(128 + x, y) for x, y in half] + [(128 - x, y) for x, y in reversed(half)]
    p.outlined(smooth(outline, False) + "Z", metal, 10, EDGE)
    for y, half_width, height in ((16, half[0][0] + 12, 28), (164, 30, 22)):
        p.rect(128 - half_width, y, 2 * half_width, height, height / 2, EDGE)
        p.rect(133 - half_width, y + 5, 2 * half_width - 10, height - 10, height / 2 - 5, metal)
    p.group('transform="translate(128 99)"')
    p.outlined(EMBLEMS[month - 1], p.linear([(0, "#FFFFFF"), (1, "#C4C4C4")]), 8, "#383838")
    p.end_group()
    p.save()


def wreath(month):
    """The left branch, in the frame of a whole trophy. Seasons differ in their leaves, months in their berries."""
    length, width = ((26, 8), (22, 12), (27, 11), (20, 14))[month % 12 // 3]
    p = Picture(f"trophies/wreath_{month}", 200, 400)
    place = lambda angle, out=0: polar(200, 205, 152 + out, angle)
    p.line(smooth([place(a) for a in range(100, 231, 10)], False), EDGE, 9)
    leaf = p.linear([(0, "#D8D8D8"), (1, "#666666")])
    for step, angle in enumerate(range(226, 105, -15)):
        for side in (1, -1):
            x, y = place(angle, side * 15)
            p.ellipse(x, y, length, width, leaf, f'stroke="{EDGE}" stroke-width="4"', rot=angle + 90 - side * 32)
        if step % (month % 3 + 1) == 0:
            p.circle(*place(angle - 5), 7, "#F4F4F4", f'stroke="{EDGE}" stroke-width="3.5"')
    p.save()


def trophy_parts():
    for name, top in (("normal", 6), ("short", 30)):
        p = Picture("trophies/stand_" + name, 176, 80)
        metal = p.linear(METAL, 0, 0, 1, 0)
        p.outlined(rounded_polygon([(38, top), (138, top), (148, 60), (28, 60)], 9), metal, 10, EDGE)
        p.rect(62, top + 9, 52, 36 - top, 4, "#E8E8E8", 'opacity=".8"')
        p.rect(8, 52, 160, 26, 13, EDGE)
        p.rect(13, 57, 150, 16, 8, metal)
        p.save()

    p = Picture("trophies/crown", 128, 128)
    crown_shape(p, p.linear(METAL, 0, 0, 1, 0), EDGE, "#F4F4F4")
    p.save()

    p = Picture("trophies/backing", 256, 256)  # tinted by the month
    p.circle(128, 128, 126, p.radial([(0, "#FFFFFF"), (0.7, "#D0D0D0", 0.9), (1, "#A0A0A0", 0)]))
    p.save()


# Sky from the top to the horizon, meadow from far to near, two trees, a landmark, a shrub, what lies about.
LANDSCAPES = [
    ("#6F9BE8", "#D8ECFF", "#F4F8FF", "#9DB4EC", "snowy_fir", "snowy_fir", "snowman", "snowy", "frost"),
    ("#8C7AE0", "#FFD6EA", "#F8F0FF", "#B4A0EC", "snowy_fir", "violet", "frozen_pond", "ice", "frost"),
    ("#62B0F4", "#E0F8FF", "#B4EC8C", "#48AC68", "lime", "willow", "well", "lime", "white"),
    ("#70A4F0", "#FFE4F0", "#A8E890", "#3CA878", "blossom", "pink", "duck_pond", "reeds", "pink"),
    ("#50B4F8", "#FFF8D0", "#98E070", "#2C9C58", "green", "blossom", "gazebo", "roses", "lilac"),
    ("#3C9CF8", "#C8F4FF", "#8CDC64", "#24945C", "cypress", "green", "cottage", "lavender", "poppy"),
    ("#24A8F0", "#C8FFF4", "#FFECB0", "#F0B868", "palm", "palm", "lighthouse", "rocks", "starfish"),
    ("#48A0EC", "#FFF0B0", "#E8E068", "#88B03C", "apple", "poplar", "haystacks", "sunflowers", "yellow"),
    ("#6890E0", "#FFE0A8", "#E4CC60", "#A88830", "golden", "apple", "barn", "beehive", "yellow_leaf"),
    ("#7858C8", "#FFB078", "#F0A850", "#B0542C", "red", "orange", "mushroom_house", "pumpkin", "red_leaf"),
    ("#38307C", "#C878A0", "#8868B4", "#40307C", "violet", "teal_mushroom", "tent", "mushrooms", "firefly"),
    ("#1C2468", "#6878D0", "#D0DCFC", "#6C7CCC", "snowy_fir", "fir", "cabin", "snowy", "firefly"),
]
FIRST_DARK_MONTH = 11


def landscape(month):
    """A phone shows the middle half of its width, a sideways tablet three quarters of its height. The sights
    stand on the horizon, which is high enough to show above the calendar."""
    zenith, horizon, far, near, tree, other_tree, landmark, shrub, small = LANDSCAPES[month - 1]
    size, chance = 1200, random.Random(month)
    p = Picture(f"months/landscape_{month}", size, size)

    def stand(name, x, foot, height):
        p.use(name, lambda: p.embed("scenery/" + name, 0, -44, 100), f"translate({f(x)} {f(foot)}) scale({f(height / 100)})")

    p.rect(0, 0, size, 330, 0, p.linear([(0, zenith), (0.85, horizon)]))
    if month >= FIRST_DARK_MONTH:
        for _ in range(46):
            p.path(sparkle(chance.uniform(0, size), chance.uniform(10, 220), chance.uniform(3, 8)), "#FFF7C2")
    else:
        for x in range(70, size, 215):
            y = chance.uniform(120, 200)
            p.path(disc(x, y, 17) + disc(x + 26, y - 9, 25) + disc(x + 54, y, 17), "#FFFFFF", 'opacity=".6"')
    p.path(hill(246, 16, month, size, size, 4), mix(far, zenith, 0.4))
    p.path(hill(276, 8, month * 2.1, size, size, 3), p.linear([(0, far), (0.7, near)]))
    for y in (520, 780, 1040):
        p.path(hill(y, 26, month + y, size, size, 3), p.linear([(0, "#FFFFFF", 0.16), (0.25, "#FFFFFF", 0)]))

    for _ in range(70):
        stand("small_" + small, chance.uniform(0, size), chance.uniform(320, size), chance.uniform(16, 26))
    for index, x in enumerate((50, 160, 270, 365, 455, 760, 845, 950, 1050, 1150)):
        stand("tree_" + (tree, other_tree)[index % 2], x, chance.uniform(288, 304), chance.uniform(100, 128))
    stand("landmark_" + landmark, 608, 300, 150)
    for x in (515, 705):
        stand("shrub_" + shrub, x, 306, 44)
    for row, y in enumerate(range(480, size + 1, 175)):
        for x in (70 + row % 2 * 90, 1130 - row % 2 * 90):
            if row % 2:
                stand("shrub_" + shrub, x, y, 84)
            else:
                stand("tree_" + tree, x, y, 170 + row * 12)
    for x in (350, 600, 850):
        stand("shrub_" + shrub, x, 1190, 70)
    p.save()


def draw():
    calendar()
    trophy_parts()
    for month in range(1, 13):
        landscape(month)
        cup(month)
        wreath(month)
