"""The weekly event's map: a road of stones through the sky, past floating gardens.

`skymap` has the parts that all events share; the pale ones are tinted by the event's theme. The bundle `eventmap` has
what belongs to one theme (sky, marker, cards), and the frames of badges.
"""
from drawing import *
from pictures.play_screen import icon_shape

WHITE = "#FFFFFF"
PALE = [(0, WHITE), (0.5, "#F0F0F0"), (1, "#B4B4C0")]

# theme: sky, clouds, what drifts in it and its colour, the marker's colour, the cards' ground and pictures
THEMES = {
    "spring": ("#8FD6F2", "#FFFFFF", "petal", "#FFC2DC", "pink", "#8FD65E", ("tree_blossom", "landmark_gazebo", "shrub_beehive")),
    "summer": ("#58B6F7", "#FFFFFF", "sparkle", "#FFF3A8", "red", "#6CC24E", ("shrub_sunflowers", "landmark_tent", "tree_apple")),
    "seaside": ("#4CCFD8", "#EFFFFC", "bubble", "#FFFFFF", "orange", "#FBE0A0", ("landmark_lighthouse", "landmark_sandcastle", "tree_palm")),
    "autumn": ("#F9B878", "#FFF0D2", "petal", "#D9562A", "purple", "#C9A040", ("shrub_pumpkin", "landmark_barn", "landmark_mushroom_house")),
    "winter": ("#93AEE8", "#F2F6FF", "flake", "#FFFFFF", "red", "#F2F6FF", ("landmark_snowman", "tree_snowy_fir", "landmark_cabin")),
    "night": ("#35267E", "#6A55BE", "sparkle", "#FFE98A", "teal", "#2F7A78", ("tree_teal_mushroom", "shrub_crystals", "tree_violet")),
}


def cloud(p, x, y, size, fill, extra=""):
    p.group(f'transform="translate({f(x)} {f(y)}) scale({f(size)})" fill="{fill}" {extra}')
    p.add('<rect x="-120" y="-10" width="240" height="56" rx="28"/>')
    for cx, cy, r in ((-62, -6, 38), (-6, -26, 54), (56, -4, 40)):
        p.add(f'<circle cx="{cx}" cy="{cy}" r="{r}"/>')
    p.end_group()


def drifter(p, kind, colour):
    if kind == "petal":
        p.path("M-13 0Q0 -14 14 0Q0 12 -13 0Z", colour)
    elif kind == "sparkle":
        p.path(sparkle(0, 0, 13, 0.2), colour)
    elif kind == "bubble":
        p.circle(0, 0, 11, colour, f'fill-opacity=".25" stroke="{colour}" stroke-width="3"')
    else:
        p.line("M-12 0H12M-6 -10.4L6 10.4M6 -10.4L-6 10.4", colour, 4)


def sky(name, colour, clouds, kind, drifting):
    """Tiles in both directions."""
    p = Picture(f"eventmap/sky_{name}", 1000, 1000)
    p.rect(0, 0, 1000, 1000, 0, colour)

    def content():
        for x, y, size, opacity in ((130, 120, 1, 0.4), (720, 300, 0.7, 0.3), (330, 520, 0.55, 0.26), (900, 690, 1.1, 0.4), (470, 880, 0.75, 0.3)):
            cloud(p, x, y, size, clouds, f'opacity="{opacity}"')
        scatter = random.Random(7)
        for cell in range(25):
            x, y = (cell % 5 + scatter.random()) * 200, (cell // 5 + scatter.random()) * 200
            p.group(f'opacity=".7" transform="translate({f(x)} {f(y)}) rotate({scatter.randrange(180)}) scale({f(scatter.uniform(0.6, 1.2))})"')
            drifter(p, kind, drifting)
            p.end_group()

    for dx in (-1000, 0, 1000):
        for dy in (-1000, 0, 1000):
            p.use("content", content, f"translate({dx} {dy})")
    p.save()


def marker(name, colour):
    """A hot-air balloon; it stands on its basket."""
    light, base, dark, _ = BUBBLE_COLOURS[colour]
    p = Picture(f"eventmap/marker_{name}", 140, 200)
    p.line("M52 132L58 166M88 132L82 166", INK, 5)
    skin = "M70 8C108 8 130 34 130 64C130 96 100 118 90 138H50C40 118 10 96 10 64C10 34 32 8 70 8Z"
    p.outlined(skin, p.radial([(0, light), (0.45, base), (1, dark)], 48, 40, 110, u=True), 9)
    p.path("M70 8C100 20 100 90 78 138H62C40 90 40 20 70 8Z", p.linear([(0, "#FFFBEF"), (1, "#F2D3A0")]))
    p.ellipse(36, 40, 13, 7, WHITE, 'opacity=".8"', rot=-52)
    p.outlined(rounded_polygon([(50, 164), (90, 164), (86, 193), (54, 193)], 7), p.linear(GOLD), 8, "#4A1E08")
    p.save()


def card(name, colour, ground, subject):
    p = Picture(f"eventmap/card_{name}", 200, 240)
    p.group(p.clip('<rect width="200" height="240" rx="20"/>'))
    p.rect(0, 0, 200, 240, 0, p.linear([(0, colour), (1, mix(colour, WHITE, 0.5))]))
    cloud(p, 40, 48, 0.36, WHITE, 'opacity=".6"')
    cloud(p, 176, 90, 0.28, WHITE, 'opacity=".5"')
    p.ellipse(100, 246, 170, 70, p.linear([(0, ground), (1, mix(ground, INK, 0.5))]))
    y, height = {"tree": (122, 200), "landmark": (112, 220), "shrub": (152, 150)}[subject.split("_")[0]]
    p.embed("scenery/" + subject, 100, y, height)
    p.end_group()
    p.save()


def card_parts():
    p = Picture("skymap/card_tile", 260, 300)
    p.rect(22, 26, 226, 266, 32, INK, 'opacity=".35"' + p.blur(4))
    p.rect(12, 12, 236, 276, 36, INK)
    p.rect(17, 17, 226, 266, 31, p.linear([(0, "#FFFBEF"), (1, "#FFE6BC")]))
    p.save()
    p = Picture("skymap/card_back", 260, 300)
    p.rect(24, 24, 212, 252, 28, WHITE)
    p.save()
    p = Picture("skymap/card_outline", 260, 300)
    p.rect(24, 24, 212, 252, 28, "none", f'stroke="{WHITE}" stroke-width="9" stroke-linecap="round" stroke-dasharray="22 21.9"')
    p.line("M98 122C98 84 162 84 162 122C162 146 130 146 130 174", WHITE, 18)
    p.circle(130, 208, 11, WHITE)
    p.save()
    p = Picture("skymap/card_gloss", 260, 300)
    p.path("M30 130V50Q30 30 50 30H150Z", p.linear([(0, WHITE, 0.55), (0.6, WHITE, 0)], 0, 0, 1, 1))
    p.save()
    p = Picture("skymap/node_picture", 100, 100)  # the sign of a decoration
    p.rect(12, 16, 76, 68, 14, "none", f'stroke="{WHITE}" stroke-width="10"')
    p.path(rounded_polygon([(20, 76), (42, 42), (56, 62), (66, 52), (82, 76)], 4), WHITE)
    p.circle(66, 35, 7, WHITE)
    p.save()


def node_parts():
    p = Picture("skymap/node_side", 200, 200)
    p.ellipse(104, 122, 82, 68, INK, 'opacity=".35"' + p.blur(4))
    for y in (94, 108):
        p.circle(100, y, 80, INK)
    p.circle(100, 108, 75, p.linear([(0, WHITE), (1, "#A0A0A8")], 0, 0, 1, 0))
    p.save()
    p = Picture("skymap/node_outline", 200, 200)
    p.circle(100, 94, 75, p.linear([(0, WHITE), (1, "#CFCFD6")], 0.2, 0, 0.8, 1))
    p.circle(100, 94, 62, "#6A6478")
    p.save()
    p = Picture("skymap/node_base", 200, 200)
    p.circle(100, 94, 59, p.radial(PALE, 86, 70, 92, u=True))
    p.save()
    p = Picture("skymap/node_center", 200, 200)
    p.path("M45 88A55 55 0 0 1 155 88Q100 70 45 88Z", p.linear([(0, WHITE, 0.6), (1, WHITE, 0.08)]))
    p.save()
    p = Picture("skymap/node_ring", 260, 260)
    p.circle(130, 130, 100, WHITE, 'opacity=".55"' + p.blur(9))
    p.circle(130, 130, 98, "none", f'stroke="{WHITE}" stroke-width="9"')
    p.save()
    p = Picture("skymap/lock_shackle", 100, 100)
    p.line("M32 56V36A18 18 0 0 1 68 36V56", WHITE, 12)
    p.save()
    p = Picture("skymap/lock_body", 100, 100)
    p.path(rounded_polygon([(18, 44), (82, 44), (82, 92), (18, 92)], 13) + "M45 67A9 9 0 1 1 55 67V79H45Z", WHITE, 'fill-rule="evenodd"')
    p.save()
    p = Picture("skymap/stone", 64, 56)
    p.ellipse(32, 29, 29, 23, "#6E6A88")
    p.ellipse(32, 25.5, 26, 18, p.linear(PALE[:2]))
    p.save()


def badge_frames():
    p = Picture("eventmap/badge_shadow", 320, 320)
    p.circle(164, 168, 142, INK, 'opacity=".4"' + p.blur(4))
    p.save()
    p = Picture("eventmap/badge_fill", 320, 320)
    p.circle(160, 160, 140, "#FFF1D6")
    p.save()
    p = Picture("eventmap/badge_locked", 320, 320)
    p.circle(160, 160, 140, p.radial(PALE, 130, 110, 220, u=True))
    p.path(star(160, 166, 116, 66, rnd=20), INK, 'opacity=".3"')
    p.save()
    p = Picture("eventmap/badge_border", 320, 320)
    ring(p, 160, 160, 141, 20, [(0, WHITE), (0.4, "#F0F0F0"), (0.8, "#A8A8B4"), (1, "#DCDCE2")], INK, 6)
    p.save()


def blocker():
    """Two wings of a garden gate, which swing apart."""
    p = Picture("skymap/gate_wing", 150, 200)
    wood = p.linear([(0, "#FFFBEF"), (1, "#F0C88A")], 0, 0, 1, 0)
    for y in (84, 142):
        p.outlined(rounded_polygon([(20, y), (146, y), (146, y + 20), (20, y + 20)], 4), "#D9A15C", 8, "#4A1E08")
    for x, top in ((58, 46), (92, 28), (127, 18)):
        p.outlined(rounded_polygon([(x - 12, top + 18), (x, top), (x + 12, top + 18), (x + 12, 184), (x - 12, 184)], 6), wood, 8, "#4A1E08")
    p.outlined(rounded_polygon([(8, 52), (36, 52), (36, 192), (8, 192)], 9), p.linear([(0, "#B79BFF"), (1, "#4E2FA6")], 0, 0, 1, 0), 8)
    p.circle(22, 38, 20, INK)
    orb(p, 22, 38, 16, BUBBLE_COLOURS["red"])
    p.save()
    p = Picture("skymap/timer_plate", 280, 72)
    p.rect(2, 2, 276, 68, 34, INK)
    p.rect(7, 7, 266, 58, 29, p.linear([(0, "#7A52DC"), (1, "#4E2FA6")]))
    p.save()


def islands():
    """Things stand on the middle of the lawn, at 200,70."""
    tips = ((120, 190, 200, 268, 290, 176), (110, 220, 180, 170, 260, 250), (150, 250, 230, 190, 300, 200))
    for number, (ax, ay, bx, by, cx, cy) in enumerate(tips, 1):
        p = Picture(f"skymap/island_{number}", 400, 280)
        rock = rounded_polygon([(26, 80), (70, 150), (ax, ay), (bx, by), (cx, cy), (334, 146), (374, 80)], 26)
        p.path(rock, p.linear([(0, "#C98F62"), (0.5, "#9A6260"), (1, "#5E3F78")], 0.3, 0, 0.7, 1))
        for x, y, r in ((120, 150, 14), (215, 166, 10), (282, 142, 12)):
            p.ellipse(x, y, r * 1.4, r, "#FFE6BC", 'opacity=".25"')
        for i in range(9):
            x, y = polar(0, 0, 1, 14 + i * 19)
            p.ellipse(200 + 160 * x, 80 + 36 * y, 30, 20, "#3F9E52")
        p.ellipse(200, 72, 186, 46, p.linear([(0, "#B4E878"), (1, "#62BE56")], 0.3, 0, 0.6, 1))
        p.save()
    p = Picture("skymap/cloud", 260, 150)
    cloud(p, 130, 98, 1, "#D5D8F8")
    cloud(p, 128, 89, 0.97, WHITE)
    p.save()


def screen_parts():
    p = Picture("skymap/vignette", 128, 128)
    p.rect(0, 0, 128, 128, 0, p.radial([(0.5, INK, 0), (1, INK, 0.3)], r=0.75))
    p.save()
    p = Picture("skymap/button", 144, 126)  # tinted
    p.rect(2, 2, 140, 122, 52, INK)
    p.rect(7, 7, 130, 112, 47, "#9A9AA8")
    p.rect(7, 7, 130, 98, 47, p.linear([(0, WHITE), (1, "#D6D6DC")]))
    p.save()
    p = Picture("skymap/bar", 16, 128)  # tinted, as are the next three
    p.rect(0, 0, 16, 128, 0, p.linear([(0, "#C4C4D0"), (1, WHITE)]))
    p.save()
    p = Picture("skymap/bar_below", 16, 128)
    p.rect(0, 0, 16, 128, 0, p.linear([(0, WHITE), (1, "#C4C4D0")]))
    p.save()
    for name, height in (("edge", 16), ("edge_shadow", 48)):  # the header's falls on the map
        p = Picture(f"skymap/{name}", 16, height)
        if height > 16:
            p.rect(0, 16, 16, height - 16, 0, p.linear([(0, INK, 0.5), (1, INK, 0)]))
        p.rect(0, 0, 16, 16, 0, "#5A3A50")
        p.rect(0, 0, 16, 11, 0, p.linear([(0, WHITE), (0.4, "#FFF0E0"), (1, "#E0A080")]))
        p.save()
    p = Picture("skymap/fill", 320, 40)  # tinted
    p.rect(0, 0, 320, 40, 20, p.linear(PALE))
    p.save()
    p = Picture("skymap/icon_home", 128, 128)
    house = [(64, 14), (116, 62), (102, 66), (102, 110), (76, 110), (76, 78), (52, 78), (52, 110), (26, 110), (26, 66), (12, 62)]
    icon_shape(p, rounded_polygon(house, 7))
    p.save()
    p = Picture("skymap/icon_badges", 128, 128)
    for side in (-1, 1):
        tail = [(64 + side * x, y) for x, y in ((0, 70), (26, 62), (40, 108), (24, 104), (14, 118))]
        p.outlined(rounded_polygon(tail, 3), "#FB6A62", 11)
    p.outlined(star(64, 52, 46, 37, 10, rnd=6), p.linear(GOLD[:4]), 11)
    p.path(star(64, 54, 26, 13, rnd=4), "#FFFBEF")
    p.save()


def draw():
    for name, (colour, clouds, kind, drifting, balloon, ground, subjects) in THEMES.items():
        for number, subject in enumerate(subjects, 1):
            card(f"{name}_{number}", colour, ground, subject)
        sky(name, colour, clouds, kind, drifting)
        marker(name, balloon)
    for part in (card_parts, node_parts, badge_frames, blocker, islands, screen_parts):
        part()
