"""Leagues: the tiers' badges in layers, the parts of the table, and forty rivals, each a bubble with a hat."""
from drawing import *
from pictures.play_screen import gold_star
from pictures.popups import bubble_figure, pencil

BROWN = "#4A1E08"
TIER_COLOURS = {  # light, base, dark, deep
    "bronze": ("#FFD9B0", "#E0914E", "#A85A26", "#6A3010"),
    "silver": ("#FFFFFF", "#C9D3EC", "#8792BE", "#4A5088"),
    "gold": ("#FFF7C2", "#FFD65A", "#E08A1A", "#8A4608"),
    "emerald": BUBBLE_COLOURS["green"],
    "diamond": ("#EAFDFF", "#7FDCFF", "#3F89FF", "#12318F"),
    "master": BUBBLE_COLOURS["purple"],
}
SHIELD = "M160 44Q200 70 248 68Q258 68 258 80V160Q256 236 160 282Q64 236 62 160V80Q62 68 72 68Q120 70 160 44Z"


def shrunk(scale):
    return f'transform="translate(160 160) scale({scale}) translate(-160 -160)"'


def shields():
    for tier, (light, base, dark, deep) in TIER_COLOURS.items():
        is_metal = tier in ("bronze", "silver", "gold")
        p = Picture("leagues/shield_" + tier, 320, 320)
        rim = [(0, light), (0.35, base), (0.8, dark), (1, base)] if is_metal else GOLD
        p.outlined(SHIELD, p.linear(rim, 0, 0, 1, 1), 12, INK if tier == "silver" else BROWN)
        p.group(shrunk(0.8))
        p.outlined(SHIELD, p.radial([(0, mix(light, base, 0.5)), (0.45, base), (1, dark)], 0.35, 0.3, 0.8), 8, deep)
        p.path("M74 84Q122 84 160 60V150Q110 156 74 180Z", "#FFFFFF", 'opacity=".25"')
        p.end_group()
        if tier == "bronze":  # it has no prize
            p.circle(160, 158, 47, deep)
            orb(p, 160, 157, 42, TIER_COLOURS[tier])
        p.path(sparkle(82, 84, 20), "#FFFFFF")
        p.save()

        p = Picture("leagues/points_" + tier, 128, 128)
        edge = star(64, 64, 59, 51, 12, -90, 6, 4)
        p.outlined(edge, p.linear([(0, light), (0.4, base), (1, dark)], 0, 0, 1, 1), 8, INK)
        p.circle(64, 64, 43, p.linear([(0, deep), (1, dark)]))
        p.save()


def gem(p, x, y, r, colours):
    light, base, dark, deep = colours
    at = lambda points: [(x + a * r, y + b * r) for a, b in points]
    p.outlined(rounded_polygon(at([(-0.55, -0.7), (0.55, -0.7), (1, -0.2), (0, 0.95), (-1, -0.2)]), 4), base, 10, deep)
    p.path(polygon(at([(-0.55, -0.7), (0.55, -0.7), (0.4, -0.2), (-0.4, -0.2)])), "#FFFFFF")
    p.path(polygon(at([(-0.55, -0.7), (-0.4, -0.2), (-0.97, -0.2)])), light)
    p.path(polygon(at([(-0.4, -0.2), (0.4, -0.2), (0, 0.9)])), light)
    p.path(polygon(at([(0.4, -0.2), (0.97, -0.2), (0, 0.9)])), dark)


def crown(p, x, y, r):
    corners = [(-0.8, 0.6), (-1, -0.5), (-0.45, -0.05), (0, -0.8), (0.45, -0.05), (1, -0.5), (0.8, 0.6)]
    points = [(x + a * r, y + b * r) for a, b in corners]
    p.outlined(rounded_polygon(points, r * 0.1), p.linear(GOLD, 0, 0, 0.6, 1), 9, BROWN)
    for tip in points[1::2]:
        p.circle(*tip, r * 0.15, "#FFF7C2", f'stroke="{BROWN}" stroke-width="4"')
    p.circle(x, y + r * 0.22, r * 0.19, "#E4123F", f'stroke="{BROWN}" stroke-width="3"')


def prizes_and_laurel():
    for name, paint in {
        "star": lambda p: gold_star(p, 160, 160, 64),
        "emerald": lambda p: gem(p, 160, 156, 56, BUBBLE_COLOURS["green"]),
        "diamond": lambda p: gem(p, 160, 156, 56, TIER_COLOURS["diamond"]),
        "crown": lambda p: crown(p, 160, 158, 56),
    }.items():
        p = Picture("leagues/prize_" + name, 320, 320)
        paint(p)
        p.save()

    p = Picture("leagues/laurel", 320, 320)
    leaf = p.linear([(0, "#AEFA90"), (1, "#0B8F50")])
    for side in (-1, 1):
        for step in reversed(range(7)):
            angle = 90 - side * (14 + step * 17)
            for radius, turn in ((134, 62), (114, 104)):
                x, y = polar(160, 164, radius, angle)
                p.ellipse(x, y, 24, 11, leaf, 'stroke="#00482E" stroke-width="4"', rot=angle - side * turn)
    p.save()


def table_parts():
    p = Picture("leagues/row_player", 240, 128)
    p.rect(0, 0, 240, 128, 36, BROWN)
    p.rect(3, 3, 234, 122, 33, "#C96A0C")
    p.rect(3, 3, 234, 115, 33, "#FFF7C2")
    p.rect(8, 8, 224, 106, 28, p.linear([(0, "#FFF2A8"), (1, "#FFCF4A")]))
    p.save()

    p = Picture("leagues/frame", 160, 160)
    p.circle(80, 80, 72, p.linear([(0, "#4E2FA6"), (1, "#B79BFF")]))
    ring(p, 80, 80, 72, 9)
    p.save()

    for name, angle, colour in (("up", -90, "green"), ("down", 90, "red")):
        light, base, dark, deep = BUBBLE_COLOURS[colour]
        p = Picture("leagues/arrow_" + name, 64, 64)
        p.outlined(arrow(32, 32, angle, 54, 22, 52, 30), p.linear([(0, base), (1, dark)]), 7, deep)
        p.save()

    p = Picture("leagues/icon_edit", 128, 128)
    p.group('transform="translate(59 69) rotate(42) scale(1.35 .86)"')
    pencil(p)
    p.end_group()
    p.save()

    p = Picture("leagues/icon", 128, 128)
    p.embed("leagues/shield_gold", 64, 63, 156)
    p.embed("leagues/prize_star", 64, 63, 156)
    p.save()


# Hats sit on a bubble around 80,92 with radius 50.


def cap(p, colours):
    p.outlined("M38 62Q42 24 82 24Q120 26 122 62Q80 50 38 62Z", p.linear([(0, colours[0]), (1, colours[1])]), 7)
    p.outlined("M74 56Q116 44 146 62Q140 72 122 67Q98 60 74 56Z", colours[2], 7)


def flower(p, colours):
    for petal in range(5):
        x, y = polar(112, 46, 16, petal * 72 - 90)
        p.circle(x, y, 13, mix(colours[0], colours[1], 0.4), f'stroke="{INK}" stroke-width="3.5"')
    p.circle(112, 46, 10, "#FFDC2F", f'stroke="{INK}" stroke-width="3.5"')


def party_hat(p, colours):
    p.outlined("M48 56L66 14L102 46Q74 44 48 56Z", p.linear([(0, colours[0]), (1, colours[2])], 0, 0, 1, 1), 7)
    p.line("M57 40Q68 32 82 32", "#FFFFFF", 5)
    p.circle(66, 13, 8, "#FFF7C2", f'stroke="{INK}" stroke-width="3.5"')


def ears(p, colours):
    for side in (-1, 1):
        ear = [(80 + side * x, y) for x, y in ((14, 44), (46, 18), (47, 66))]
        p.outlined(rounded_polygon(ear, 8), p.linear([(0, colours[0]), (1, colours[1])]), 7)


def sprout(p, _):
    p.line("M80 44V32", INK, 11)
    for side in (-1, 1):
        p.ellipse(80 + side * 18, 24, 19, 10, "#5CDB70", f'stroke="{INK}" stroke-width="3.5"', rot=-side * 26)
    p.line("M80 44V32", "#2CC765", 4)


def rivals():
    for row, hat in enumerate((cap, flower, party_hat, ears, sprout)):
        for column, colour in enumerate(BUBBLE_NAMES):
            p = Picture(f"rivals/{hat.__name__}_{colour}", 160, 160)
            mood = ("happy", "calm", "joy", "oh")[(row + column) % 4]
            bubble_figure(p, 80, 92, 50, colour, mood, look=(column % 3 - 1) * 3, sh=False)
            hat(p, BUBBLE_COLOURS[colour if hat is ears else BUBBLE_NAMES[(column + row + 3) % 8]])
            p.save()


def how_to_play():
    p = Picture("leagues/how_to_play", 720, 400)
    for x, top, tier, rival in (
        (170, 280, "silver", "flower_pink"),
        (550, 310, "bronze", "cap_green"),
        (360, 235, "gold", "party_hat_blue"),
    ):
        light, base, dark, deep = TIER_COLOURS[tier]
        p.rect(x - 97, top - 5, 194, 395 - top, 24, INK)
        p.rect(x - 92, top, 184, 385 - top, 20, p.linear([(0, light), (0.3, base), (1, dark)]))
        p.rect(x - 76, top + 9, 152, 10, 5, "#FFFFFF", 'opacity=".6"')
        p.embed("rivals/" + rival, x, top - 84, 200)
    gold_star(p, 360, 318, 46)
    for x, y, r in ((250, 70, 20), (470, 56, 26), (640, 130, 16), (66, 120, 14)):
        p.path(sparkle(x, y, r), "#F2A21E")
    p.save()


def draw():
    shields()
    prizes_and_laurel()
    table_parts()
    rivals()
    how_to_play()
