"""The framework's toolbar with its signs, and the card that the play menu's buttons form."""
from drawing import *
from pictures.play_screen import icon_shape


def panel():
    p = Picture("toolbar/panel", 200, 180)
    p.rect(6, 12, 188, 162, 60, "#0A0528", 'opacity=".5"' + p.blur(3))
    p.rect(2, 2, 196, 168, 62, INK)
    p.rect(6, 6, 188, 160, 58, p.linear([(0, "#FFE07A"), (0.5, "#F6B93A"), (1, "#B8620E")]))
    p.rect(13, 13, 174, 146, 51, INK)
    p.rect(16, 16, 168, 140, 48, p.linear([(0, "#8B66E6"), (0.4, "#6C47CF"), (1, "#4E2FA6")]))
    p.rect(21, 21, 158, 130, 43, "none", 'stroke="#FFFFFF" stroke-width="3" opacity=".22"')
    p.save()


def menu_parts():
    """Where a part joins the next one, its card runs on beyond the picture."""
    for name, top, bottom in (("full", 0, 120), ("half", 0, 200), ("square", -80, 200)):
        p = Picture("toolbar/menu_" + name, 120, 120)
        p.rect(0, top, 120, bottom - top, 40, INK)
        p.rect(5, top + 5, 110, bottom - top - 10, 35, "#B79BFF")
        p.rect(9, top + 9, 102, bottom - top - 18, 31, "#7A52DC")
        p.save()


def signs():
    p = Picture("toolbar/icon_hint", 128, 128)
    icon_shape(p, rounded_polygon([(48, 88), (80, 88), (77, 114), (51, 114)], 8), "", 13)
    bulb = "M49 86C49 72 30 68 30 46A34 33 0 0 1 98 46C98 68 79 72 79 86Z"
    icon_shape(p, bulb, "", 13, [(0, "#FFFCAF"), (0.4, "#FFDC2F"), (1, "#F4A814")])
    p.line("M55 54L64 64L73 54M64 64V82", "#C96A0C", 6)
    p.ellipse(49, 32, 10, 6, "#FFFFFF", 'opacity=".9"', rot=-40)
    p.save()

    p = Picture("toolbar/icon_themes", 128, 128)
    palette = "M64 14C96 14 116 34 116 58C116 76 102 80 90 78C78 76 74 84 79 93C84 104 76 112 62 112C32 112 12 90 12 63C12 36 34 14 64 14Z"
    icon_shape(p, palette, "", 13)
    for x, y, colour in ((39, 78, "blue"), (36, 49, "red"), (62, 34, "yellow"), (91, 48, "green")):
        orb(p, x, y, 12, BUBBLE_COLOURS[colour])
    p.save()


def draw():
    panel()
    menu_parts()
    signs()
