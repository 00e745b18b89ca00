"""What the player may choose: avatars, backgrounds and mats, and the picker's frame."""
from drawing import *
from pictures.play_screen import icon_shape

BROWN = "#4A1E08"
WHITE_FUR = ("#FFFFFF", "#F0E8FF", "#B9A6E6", "#7D64BE")

# Avatars: bubbles as the garden's animals, in a round window. A head stands around 160, 176.


def fur(p, colours):
    return p.linear([(0, colours[1]), (1, colours[2])])


def mirrored(points, side):
    return [(160 + side * x, y) for x, y in points]


def head(p, colours):
    p.circle(160, 178, 97, INK)
    orb(p, 160, 176, 92, colours, 0.7)


def eyes(p, apart=34, y=172, cheeks=True):
    for side in (-1, 1):
        if cheeks:
            p.ellipse(160 + side * 58, 200, 14, 9, "#FF6F91", 'opacity=".6"')
        p.ellipse(160 + side * apart, y, 11, 15, INK)
        p.circle(157 + side * apart, y - 6, 4.2, "#FFFFFF")


def snout(p, y=198):
    p.path(rounded_polygon([(147, y - 8), (173, y - 8), (160, y + 9)], 6), INK)
    p.line(f"M140 {y + 16}q10 12 20 -4q10 16 20 4", INK, 5)


def pointed_ears(p, colours, inner, top):
    for side in (-1, 1):
        p.outlined(rounded_polygon(mirrored([(14, 104), (84, top), (88, 156)], side), 16), fur(p, colours))
        p.path(rounded_polygon(mirrored([(42, 104), (76, top + 24), (78, 128)], side), 8), inner)


def cat(p, colours):
    pointed_ears(p, colours, "#FFDCEC", 58)
    head(p, colours)
    eyes(p)
    snout(p)
    for side in (-1, 1):
        p.line(f"M{160 + side * 70} 196l{side * 40} -8M{160 + side * 70} 210l{side * 38} 8", INK, 5)


def fox(p, colours):
    pointed_ears(p, colours, "#962702", 44)
    head(p, colours)
    p.path("M72 192Q124 178 160 212Q196 178 248 192A92 92 0 0 1 72 192Z", p.linear([(0, "#FFFFFF"), (1, "#FFDDB8")]))
    eyes(p, y=164, cheeks=False)
    snout(p, 214)


def rabbit(p, colours):
    for side in (-1, 1):
        p.ellipse(160 + side * 42, 76, 25, 54, fur(p, colours), f'stroke="{INK}" stroke-width="5"', rot=side * 12)
        p.ellipse(160 + side * 42, 76, 11, 36, "#FF97C0", rot=side * 12)
    head(p, colours)
    eyes(p)
    p.outlined(rounded_polygon([(150, 216), (170, 216), (170, 236), (150, 236)], 5), "#FFFFFF", 7)
    snout(p)


def bear(p, colours):
    for side in (-1, 1):
        p.circle(160 + side * 68, 104, 32, fur(p, colours), f'stroke="{INK}" stroke-width="5"')
        p.circle(160 + side * 68, 104, 17, colours[0])
    head(p, colours)
    p.ellipse(160, 210, 38, 30, "#FFF1D6")
    eyes(p, y=166)
    snout(p, 202)


def frog(p, colours):
    for side in (-1, 1):
        p.circle(160 + side * 50, 104, 41, INK)
    head(p, colours)
    for side in (-1, 1):
        p.circle(160 + side * 50, 104, 36, p.linear([(0, colours[0]), (1, colours[1])]))
        p.circle(160 + side * 50, 104, 24, "#FFFFFF")
    eyes(p, 47, 106)
    p.line("M116 190Q160 234 204 190", INK, 8)


def beak(p, y):
    p.outlined(rounded_polygon([(142, y), (160, y - 10), (178, y), (160, y + 24)], 6), p.linear([(0, "#FFC07A"), (1, "#FF7A0A")]), 8, BROWN)


def owl(p, colours):
    for side in (-1, 1):
        p.outlined(rounded_polygon(mirrored([(20, 100), (92, 72), (80, 146)], side), 10), fur(p, colours))
    head(p, colours)
    for side in (-1, 1):
        p.circle(160 + side * 37, 170, 37, "#FFF1D6", f'stroke="{colours[3]}" stroke-width="5"')
        p.circle(160 + side * 36, 171, 22, "#FFD65A")
    eyes(p, 35, cheeks=False)
    beak(p, 204)


def chick(p, colours):
    for turn in (-34, 0, 34):
        x, y = polar(160, 104, 32, turn - 90)
        p.ellipse(x, y, 11, 26, colours[1], f'stroke="{INK}" stroke-width="5"', rot=turn)
    head(p, colours)
    eyes(p, 38)
    beak(p, 194)


def piglet(p, colours):
    pointed_ears(p, colours, colours[2], 74)
    head(p, colours)
    eyes(p, 38, 164)
    p.ellipse(160, 206, 32, 23, colours[0], f'stroke="{colours[3]}" stroke-width="5"')
    for side in (-1, 1):
        p.ellipse(160 + side * 11, 206, 5, 9, colours[3])


def avatar(paint, colours, sky):
    p = Picture("looks/avatar_" + paint.__name__, 320, 320)
    p.circle(162, 165, 154, "#1C0E40", 'opacity=".3"')
    p.circle(160, 160, 146, p.radial([(0, sky[0]), (1, sky[1])], 0.35, 0.25, 0.9))
    ring(p, 160, 160, 146, 13)
    paint(p, colours)
    p.save()


def avatars():
    day, dusk, lawn = ("#D8FFFA", "#58A6F0"), ("#FFD9B0", "#C86AA8"), ("#F0FFC8", "#48B878")
    avatar(fox, BUBBLE_COLOURS["orange"], lawn)
    avatar(cat, BUBBLE_COLOURS["teal"], dusk)
    avatar(rabbit, WHITE_FUR, dusk)
    avatar(frog, BUBBLE_COLOURS["green"], day)
    avatar(owl, BUBBLE_COLOURS["purple"], day)
    avatar(chick, BUBBLE_COLOURS["yellow"], day)
    avatar(bear, BUBBLE_COLOURS["blue"], dusk)
    avatar(piglet, BUBBLE_COLOURS["pink"], lawn)


# Backgrounds: square, of the map's scenery. A phone shows their middle half, a tablet on its side their lower part.

LANDSCAPES = {
    # sky from the top, sun, hills from the back, landmark, trees, shrub, whether the last hill is the sea
    "meadow": (("#3F89FF", "#8FD0FF", "#FFF4CE"), "#FFF7C2", ("#A4DE8C", "#74C862", "#48A850"), "cottage", ("apple", "lime"), "sunflowers"),
    "blossom": (("#8A7CF0", "#F5B0DC", "#FFEBD6"), "#FFFFFF", ("#C4E6A4", "#98D488", "#66B878"), "gazebo", ("blossom", "pink"), "roses"),
    "autumn": (("#6A4AB8", "#F08A78", "#FFDC8A"), "#FFF0A8", ("#E8B060", "#D48A44", "#A85E38"), "barn", ("orange", "red"), "pumpkin"),
    "winter": (("#3A52B8", "#86B0F0", "#EAF4FF"), "#FFFFFF", ("#BCD0F6", "#D8E6FF", "#F4F8FF"), "snowman", ("snowy_fir", "snowy_fir"), "snowy"),
    "shore": (("#1C9CE0", "#7CE4F0", "#FFF7D8"), "#FFF7C2", ("#2CB8D4", "#FFE6A8", "#F6CC80"), "lighthouse", ("palm", "palm"), "rocks", True),
    "mushrooms": (("#141244", "#33297A", "#2E8CA0"), "#D8FFFA", ("#2C6088", "#264474", "#1E2A5A"), "mushroom_house", ("teal_mushroom", "pink_mushroom"), "crystals"),
}


def landscape(name, sky, sun, hills, landmark, trees, shrub, has_sea=False):
    p = Picture(name, 1000, 1000)
    p.rect(0, 0, 1000, 1000, 0, p.linear([(0, sky[0]), (0.42, sky[1]), (0.7, sky[2])]))
    p.circle(630, 330, 240, p.radial([(0, sun, 0.7), (0.3, sun, 0.3), (1, sun, 0)]))
    p.circle(630, 330, 46, sun)
    for x, y, size in ((110, 300, 1.2), (390, 200, 1), (860, 230, 1.3), (330, 450, 0.7), (760, 500, 0.8)):
        p.group(f'opacity=".4" transform="translate({x} {y}) scale({size})"')
        p.rect(-80, -4, 160, 36, 18, sun)
        p.circle(-24, -2, 30, sun)
        p.circle(22, -10, 38, sun)
        p.end_group()

    def plant(picture, x, ground, height):
        p.use(picture, lambda: p.embed("scenery/" + picture, 0, -40, 100), f"translate({x} {ground}) scale({height / 100})")

    rows = (
        (660, 70, (60, 170, 330, 420, 690, 800, 930)),
        (750, 130, (110, 300, 700, 880)),
        (860, 230, (40, 210, 790, 960)),
    )
    for row, (colour, (top, height, places)) in enumerate(zip(hills, rows)):
        crest = [(x, top + 20 * math.sin(x / 170 + row * 2.1)) for x in range(-100, 1101, 100)]
        p.path(smooth(crest, False) + "V1000H-100Z", p.linear([(0, mix(colour, sky[2], 0.25)), (0.5, colour)]))
        for i, x in enumerate(() if has_sea and row == 0 else places):
            plant("tree_" + trees[(i + row) % 2], x, top + 34 + row * 14 + i % 2 * 12, height)
        if row == 1:
            plant("landmark_" + landmark, 490, 836, 230)
    for x, ground in ((130, 975), (340, 930), (640, 945), (880, 985)):
        plant("shrub_" + shrub, x, ground, 72)
    p.save()


def backgrounds():
    for name, parts in LANDSCAPES.items():
        landscape("looks/scene_" + name, *parts)
        landscape("looks/thumbnail_" + name, *parts)
    Picture("looks/thumbnail_dusk", 1200, 1200).embed("title/loading_background", 600, 600, 1200).save()


# Mats: a quarter of a cloth, which is mirrored at its right and upper edge.


def mat(name, colours, motif):
    p = Picture("looks/mat_" + name, 400, 280)
    p.rect(0, 0, 400, 280, 0, p.radial([(0, colours[0]), (1, colours[1])], 1, 0, 1.3))
    for row in range(5):
        for column in range(row % 2, 7, 2):
            p.path(motif(400 - column * 62, row * 62), "#FFFFFF", 'opacity=".16"')
    p.line("M26 0V224Q26 254 56 254H400", "#FFE98A", 5, 'stroke-dasharray="12 14" opacity=".8"')
    p.save()


def mats():
    mat("stars", ("#6A42CC", "#33207E"), lambda x, y: sparkle(x, y, 32))
    mat("flowers", ("#2CA866", "#0A5A44"), lambda x, y: star(x, y, 38, 15, 5, -90, 18, 2))
    mat("diamonds", ("#D8446A", "#7A1030"), lambda x, y: star(x, y, 42, 30, 2, -90, 8, 8))
    mat("suns", ("#2C8CE0", "#12318F"), lambda x, y: star(x, y, 32, 22, 8, -90, 5, 3))


def frames():
    p = Picture("looks/selector", 160, 160)
    p.rect(16, 16, 128, 128, 34, "none", 'stroke="#AEFA90" stroke-width="24" opacity=".8"' + p.blur(2))
    p.rect(18, 18, 124, 124, 30, "none", 'stroke="#00603C" stroke-width="22"')
    p.rect(18, 18, 124, 124, 30, "none", 'stroke="#2CC765" stroke-width="14"')
    p.rect(17, 16.5, 125, 125, 31, "none", 'stroke="#AEFA90" stroke-width="6"')
    p.save()

    p = Picture("looks/icon_pencil", 128, 128)
    icon_shape(p, rounded_polygon([(20, 108), (26, 78), (86, 18), (110, 42), (50, 102)], 7))
    p.line("M28 78L50 100M74 31L97 54", INK, 6)
    p.save()


def draw():
    avatars()
    backgrounds()
    mats()
    frames()
