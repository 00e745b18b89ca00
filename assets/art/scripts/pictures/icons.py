"""Signs on buttons and switches, the small pictures inside texts (icons/), and what map and board lacked."""
from drawing import *
from pictures.play_screen import icon_shape, gold_star
from pictures.level_map import rounded_rect
from pictures.popups import BLUE, GREEN, CHECK_MARK, badge, scene, shadow, triangle


def sign(name):
    return Picture("hud/icon_" + name, 128, 128, 128)


def waves(p, x, y, radii, spread=42):
    """sound that leaves a point to the right"""
    for width, color in ((24, INK), (12, "#FFF3DA")):
        for r in radii:
            p.line(circle_arc(x, y, r, -spread, spread), color, width)


def signs():
    p = sign("sound")
    waves(p, 52, 64, (34, 56))
    icon_shape(p, rounded_polygon([(16, 46), (34, 46), (62, 22), (62, 106), (34, 82), (16, 82)], [8, 4, 7, 7, 4, 8]), "", 13)
    p.save()

    p = sign("music")
    beam = rounded_polygon([(46, 26), (104, 14), (104, 36), (46, 48)], 5)
    stems = "M46 30H57V92H46ZM93 20H104V82H93Z"
    heads = "".join(
        f"M{x-17} {y}C{x-17} {y-16} {x+17} {y-20} {x+17} {y-3}C{x+17} {y+14} {x-17} {y+16} {x-17} {y}Z"
        for x, y in ((40, 94), (87, 84))
    )
    icon_shape(p, beam + stems + heads, "", 13)
    p.save()

    # the shapes that tell bubbles apart without their colours
    p = sign("symbols")
    icon_shape(p, star(40, 44, 30, 15, 5, -90, 7, 3), "", 13)
    icon_shape(p, "M92 22C100 36 110 46 110 60A18 18 0 0 1 74 60C74 46 84 36 92 22Z", "", 13)
    icon_shape(p, "M64 112C50 102 38 94 38 82C38 68 56 64 64 78C72 64 90 68 90 82C90 94 78 102 64 112Z", "", 13)
    p.save()

    # back to the map: a pin on its path
    p = sign("map")
    p.ellipse(64, 106, 40, 14, INK)
    p.ellipse(64, 104, 33, 9, "#9ADB5C")
    pin = "M64 100C52 82 30 68 30 44A34 34 0 0 1 98 44C98 68 76 82 64 100Z"
    p.outlined(pin, p.linear([(0, "#FFB09A"), (0.5, "#FA5C5C"), (1, "#D12C4A")]), 13)
    p.circle(64, 44, 16, INK)
    p.circle(64, 43, 12, "#FFF8E6")
    p.ellipse(46, 30, 9, 5, "#FFFFFF", 'opacity=".7"', rot=-40)
    p.save()

    p = sign("play")
    icon_shape(p, triangle(60, 64, 50, 14), "", 13)
    p.save()

    p = sign("bell")
    icon_shape(p, "M64 20C88 20 94 38 94 56C94 74 100 80 106 90H22C28 80 34 74 34 56C34 38 40 20 64 20Z", "", 13)
    icon_shape(p, "M50 98A14 13 0 0 0 78 98Z", "", 13)
    p.save()

    # laid over a sign whose setting is off
    p = sign("off")
    p.line("M24 104L104 24", INK, 30)
    p.line("M24 104L104 24", p.linear([(0, "#FF9A8A"), (1, "#E0304A")], 24, 104, 104, 24, u=True), 17)
    p.save()

    p = sign("goals_done")
    p.embed("hud/icon_goals", 60, 62, 124)
    badge(p, 92, 94, 25, GREEN, CHECK_MARK, 0.32)
    p.save()


def round_button(p, cx, cy, r, color):
    light, base, dark, deep = color
    p.circle(cx, cy, r, INK)
    p.circle(cx, cy, r - 8, deep)
    p.circle(cx, cy - 4, r - 10, p.linear([(0, mix(light, base, 0.35)), (0.5, base), (1, dark)]))
    q = r - 20
    p.path(
        f"M{cx-q} {cy-12}A{q} {q} 0 0 1 {cx+q} {cy-12}Q{cx} {cy-q*.62:g} {cx-q} {cy-12}Z",
        "#FFFFFF",
        'opacity=".45"',
    )


def text_icons():
    """drawn for 40 to 60 pixels: large signs, no small parts"""
    for color in BUBBLE_NAMES:
        p = Picture("icons/bubble_" + color, 200, 200)
        p.embed("bubbles/bubble_" + color, 100, 100, 200)
        p.embed("bubbles/symbol_" + color, 100, 100, 250)
        p.save()
    for effector, name, color in (
        ("armor", "armor", "blue"),
        ("heavy_armor", "heavy_armor", "blue"),
        ("cage_closed", "cage", "green"),
        ("firefly", "firefly", "purple"),
    ):
        p = Picture("icons/" + name, 200, 200)
        p.embed("bubbles/bubble_" + color, 100, 100, 200)
        p.embed("specials/effector_" + effector, 100, 100, 200)
        p.save()
    # bubbles of any colour, to count
    p = Picture("icons/bubbles", 200, 200)
    for x, y in ((100, 54), (52, 138), (148, 138)):
        p.circle(x, y, 52, INK)
        orb(p, x, y, 46, ("#FFFFFF", "#E2E6FF", "#A8A8E0", "#5C52A0"))
    p.save()
    # the button that opens the settings, as the header shows it
    p = Picture("icons/settings_button", 200, 200)
    round_button(p, 100, 100, 98, BLUE)
    p.embed("hud/icon_settings", 100, 98, 136)
    p.save()


def messages():
    p = scene("daily_challenge", "gold")
    shadow(p, 160, 262, 84)
    p.outlined(rounded_rect(68, 70, 184, 178, 26), p.linear([(0, "#FFFAEC"), (1, "#FFE6BC")], 0, 70, 0, 248, u=True), 12)
    p.group(p.clip(f'<path d="{rounded_rect(68, 70, 184, 178, 26)}"/>'))
    p.rect(
        60, 60, 200, 62, 0, p.linear([(0, "#FF9A7A"), (0.5, "#FB6A62"), (1, "#D12C4A")], 0, 70, 0, 122, u=True)
    )
    p.rect(60, 120, 200, 6, 0, INK, 'opacity=".5"')
    p.end_group()
    for x in (110, 210):
        p.outlined(rounded_rect(x - 9, 48, 18, 44, 9), p.linear(GOLD), 9)
    gold_star(p, 160, 186, 52)
    badge(p, 238, 238, 34, GREEN, CHECK_MARK, 0.3)
    p.save()


def hard_levels():
    # stands behind the node and turns a little to and fro
    p = Picture("map/challenge_flames", 200, 200)
    p.circle(100, 100, 100, p.radial([(0, "#FF7A1E", 1), (0.75, "#FF5A1E", 0.6), (1, "#FF4A1E", 0)]))
    for foot, tip, turn, colors in (
        (76, 97, -90, ("#FF9A3A", "#F8502E", "#D42440")),
        (74, 89, -76, ("#FFF3A0", "#FFC83A", "#FF8A1E")),
    ):
        fill = p.linear([(0, colors[0]), (0.5, colors[1]), (1, colors[2])], 0, 4, 0, 196, u=True)
        p.path(
            ring_of_fire(foot, tip, turn),
            fill,
            f'stroke="{colors[2]}" stroke-width="4" stroke-linejoin="round"',
        )
    p.save()


def ring_of_fire(foot, tip, turn, tongues=13):
    """flames that lean clockwise around the middle, by turns long and short"""
    step = 360 / tongues
    d = ""
    for i in range(tongues):
        a = turn + i * step
        reach = tip - (0, 9, 4)[i % 3]
        points = (
            polar(100, 100, foot, a),
            polar(100, 100, foot + 2, a + step * 0.55),
            polar(100, 100, (foot + reach) / 2, a + step * 0.5),
            polar(100, 100, reach, a + step * 0.95),
            polar(100, 100, (foot + reach) / 2 + 4, a + step * 1.15),
            polar(100, 100, foot + 2, a + step * 1.2),
            polar(100, 100, foot, a + step),
        )
        xy = [f"{f(x)} {f(y)}" for x, y in points]
        d += ("M" if i == 0 else "L") + f"{xy[0]}C{xy[1]} {xy[2]} {xy[3]}C{xy[4]} {xy[5]} {xy[6]}"
    return d + "Z"


def draw():
    hard_levels()
    signs()
    text_icons()
    messages()
