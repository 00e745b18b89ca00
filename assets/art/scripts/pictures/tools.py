"""The level design tools: flat white parts that templates tint, and signs for what only designers see."""
from drawing import *

BASIC, SELF, OTHER, COLOUR_A, DARK = "#4F8FF0", "#F2B63A", "#AEB4C8", "#E4566F", "#1B1D26"
LETTER_A = "M70 138L100 58L130 138M80 114H120"
DIGITS = {
    1: "M84 76L104 62V138",
    2: "M78 80C80 54 124 54 122 84C120 104 84 116 78 138H124",
    3: "M78 72C96 50 138 72 98 97C144 104 114 158 76 129",
}


def controls():
    p = Picture("tools/box", 64, 64)
    p.rect(0, 0, 64, 64, 16, "#FFFFFF")
    p.save()

    signs = {
        "check": "M15 34L27 46L49 19",
        "down": "M16 24L32 41L48 24",
        "plus": "M32 14V50M14 32H50",
        "minus": "M14 32H50",
        "cross": "M18 18L46 46M46 18L18 46",
        "insert": "M18 12V40H48M38 28L50 40L38 52",
    }
    for name, path in signs.items():
        p = Picture("tools/sign_" + name, 64, 64)
        p.line(path, "#FFFFFF", 8)
        p.save()


def cell(name):
    return Picture("tools/cell_" + name, 200, 200)


def empty_ring(p):
    p.circle(100, 100, 86, "none", f'stroke="{OTHER}" stroke-width="10" stroke-dasharray="28 17"')


def half(p, colour, is_left):
    p.path(f"M100 8A92 92 0 0 {0 if is_left else 1} 100 192Z", colour)


def pattern_cells():
    """What a pattern's cell may hold. Halves mean "or"; a dashed ring stands for a free cell."""
    for name, left, right in [
        ("empty_only", None, None),
        ("basic_only", BASIC, BASIC),
        ("self_only", SELF, SELF),
        ("any_bubble", OTHER, OTHER),
        ("anything", OTHER, None),
        ("basic_or_self", BASIC, SELF),
        ("basic_or_empty", BASIC, None),
        ("empty_or_self", None, SELF),
    ]:
        p = cell(name)
        if not (left and right):
            empty_ring(p)
        if left and left == right:
            p.circle(100, 100, 92, left)
        else:
            for colour, is_left in ((left, True), (right, False)):
                if colour:
                    half(p, colour, is_left)
        p.save()

    p = cell("side_wall")
    p.rect(22, 22, 156, 156, 18, "#A8836A")
    p.line("M22 74H178M22 126H178M100 22V74M66 74V126M134 74V126M100 126V178", DARK, 8)
    p.save()

    p = cell("color_a")
    p.circle(100, 100, 92, COLOUR_A)
    p.line(LETTER_A, "#FFFFFF", 16)
    p.save()

    p = cell("not_color_a")
    p.circle(100, 100, 92, "#3FAE8C")
    p.line(LETTER_A, "#FFFFFF", 16)
    p.line("M44 156L156 44", DARK, 16)
    p.save()

    p = cell("target")
    for colour, width in ((DARK, 24), ("#FFFFFF", 12)):
        p.circle(100, 100, 48, "none", f'stroke="{colour}" stroke-width="{width}"')
        p.line("M100 26V72M100 128V174M26 100H72M128 100H174", colour, width)
    p.save()


def board_signs():
    p = cell("grid")
    p.circle(100, 100, 88, "none", 'stroke="#FFFFFF" stroke-width="6"')
    p.save()

    p = cell("grey")
    orb(p, 100, 100, 96, ("#E4E6EE", OTHER, "#7C8299", "#4C5166"))
    p.save()

    for count, digit in DIGITS.items():
        p = cell(f"counter_{count}")
        p.circle(100, 100, 62, INK)
        p.line(digit, "#FFFFFF", 16)
        p.save()


def draw():
    controls()
    pattern_cells()
    board_signs()
