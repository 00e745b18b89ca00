"""The goals screen and its toasts. The cards and letters are in popups.py."""
from drawing import *
from pictures.popups import BLUE, CHECK_MARK, GREEN, RED, badge


def panel():
    p = Picture("goals/panel", 320, 320)
    p.rect(10, 16, 304, 300, 68, "#0A0528", 'opacity=".35"' + p.blur(3, 0.2))
    p.rect(6, 6, 308, 304, 68, INK)
    p.rect(11, 11, 298, 294, 63, p.linear([(0, "#FFE58A"), (1, "#E08A16")]))
    p.rect(22, 22, 276, 270, 53, INK)
    p.rect(26, 26, 268, 262, 49, p.linear([(0.25, "#2B2270"), (0.75, "#452C8C")]))
    p.save()


def shade():
    """White, in the outline of a card."""
    p = Picture("goals/shade", 160, 160)
    p.rect(4, 4, 152, 150, 48, "#FFFFFF")
    p.save()


def draw():
    panel()
    shade()
    for number, colours in enumerate((GREEN, BLUE, RED), 1):
        p = Picture(f"goals/check_{number}", 144, 144)
        badge(p, 72, 69, 58, colours, CHECK_MARK, 0.24)
        p.save()
