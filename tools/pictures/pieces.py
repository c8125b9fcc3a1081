"""The men of the games and the dice. All are stored at twice the size at which they are shown."""
from .layers import layer, svg

RED, BLUE, BLACK = "#b01818", "#14307f", "#1b1b1b"


def chess():
    glyphs = dict(pawn="♟", bishop="♝", knight="♞", rook="♜", queen="♛", king="♚")
    colours = dict(w=[], b=["#ffffff=#4a4a4a", "#dcd8cf=#161616", "#222222=#e9e4da", "4.4=2.6"])
    places = dict(pawn="9.6,17,0.8")  # smaller than the officers, on the same foot line
    for folder, size in {"chess": 40, "chess/45": 45, "chess/72": 72, "chess/96": 96}.items():
        for side, colour in colours.items():
            for piece, glyph in glyphs.items():
                drawn = layer("pieces/chess", f"♟={glyph}", *colour, at=places.get(piece, ""))
                yield f"{folder}/{side}_{piece}", 2 * size, svg(96, drawn)


# Shogi: letters in the file name; sign (the king's differs by side); letter and figure for western players; how the
# piece steps and slides, as on a number pad (+ is the knight's jump).
GOLD = "789462"
SHOGI = [
    ("p", "歩", "P", "glyph", "8", ""),
    ("k", "玉王", "K", "glyph:♟=♚", "78946123", ""),
    ("g", "金", "G", "sun", GOLD, ""),
    ("s", "銀", "S", "moon", "78913", ""),
    ("l", "香", "L", "spear", "", "8"),
    ("n", "桂", "N", "glyph:♟=♞", "+", ""),
    ("b", "角", "B", "glyph:♟=♝", "", "7913"),
    ("r", "飛", "R", "glyph:♟=♜", "", "8462"),
    ("pp", "と", "+P", "glyph", GOLD, ""),
    ("ps", "全", "+S", "moon", GOLD, ""),
    ("pb", "馬", "+B", "glyph:♟=♝", "8462", "7913"),
    ("pr", "竜", "+R", "glyph:♟=♜", "7913", "8462"),
    ("pl", "杏", "+L", "spear", GOLD, ""),
    ("pn", "圭", "+N", "glyph:♟=♞", GOLD, ""),
]


def move_marks(steps, slides):
    """Dots for steps and strokes for slides around the sign."""
    marks = ["M36 21 h.01 M60 21 h.01"] if steps == "+" else []
    for key in "12346789":
        x, y = (int(key) - 1) % 3 - 1, 1 - (int(key) - 1) // 3
        if key in steps:
            marks.append(f"M{48 + (28 + 4 * y) * x} {54 + 28 * y} h.01")
        if key in slides:
            marks.append(f"M{48 + (23 + 4 * y) * x} {54 + 23 * y} l{8 * x} {8 * y}")
    return f'<path d="{" ".join(marks)}" stroke="#1f6fc4" stroke-width="7" stroke-linecap="round"/>'


def shogi():
    """Both sides have the same pieces; those that move down are turned. Promoted ones are red."""
    wood = layer("pieces/shogi")
    for letters, signs, letter, figure, steps, slides in SHOGI:
        ink = [f"{BLACK}={RED}"] if len(letters) > 1 else []
        figured = wood + layer(f"pieces/{figure}", *ink, at="16,22,0.66")
        western = wood + layer("pieces/letter", f"K={letter}", *ink, at="11,14,0.77" if ink else "")
        for side in "sg":
            down = side == "g"
            sign = f"王={signs[-1] if down else signs[0]}"
            plain = wood + layer("pieces/sign", sign, *ink)
            large = wood + layer("pieces/sign", sign, *ink, at="-12,-15,1.25")
            marked = wood + layer("pieces/sign", sign, *ink, at="10,12,0.79") + move_marks(steps, slides)
            for size in (28, 50, 72):
                folder, width = f"shogi/{size}", 2 * size
                yield f"{folder}/original/{side}{letters}", width, svg(96, large if size == 28 else plain, turned=down)
                yield f"{folder}/western/{side}{letters}_e", width, svg(96, western, turned=down)
                if size != 28 or letters == "k":
                    yield f"{folder}/original1/{side}{letters}", width, svg(96, marked, turned=down)
            yield f"shogi/alfaerie/{side}{letters}_a", 98, svg(96, figured, turned=not down)


def xiangqi():
    pieces = [
        ("pawn", "兵卒", "glyph"),
        ("advisor", "仕士", "shield"),
        ("minister", "相象", "elephant"),
        ("cannon", "炮砲", "cannon"),
        ("chariots", "俥車", "glyph:♟=♜"),
        ("horse", "傌馬", "glyph:♟=♞"),
        ("general", "帥將", "glyph:♟=♚"),
    ]
    for piece, signs, figure in pieces:
        for side, sign, ink in zip("wb", signs, (RED, BLUE)):
            disc = layer("pieces/xiangqi", f"{RED}={ink}")
            signed = svg(96, disc, layer("pieces/sign", f"王={sign}", "JP=SC", f"{BLACK}={ink}", at="-5,-12,1.1"))
            western = svg(96, disc, layer(f"pieces/{figure}", f"{BLACK}={ink}", at="17,14,0.65"))
            figured = svg(96, layer("pieces/halo"), layer(f"pieces/{figure}", f"{BLACK}={ink}"))
            china, west = dict(_china=70, _china_small=45, _china_large=96), {"": 64, "_small": 32, "_large": 96}
            for drawn, suffixes in (signed, china), (western, west), (figured, dict(_alfaerie=50)):
                for suffix, size in suffixes.items():
                    yield f"xiangqi/xiangqi_{piece}_{side}{suffix}", 2 * size, drawn


def cells():
    """What stands on the cells of other games."""
    for name, size in {"": 128, "_small": 25, "_tiny": 16}.items():
        yield f"mine/mine{name}", 2 * size, svg(64, layer("pieces/mine"))
        yield f"mine/flag{name}", 2 * size, svg(64, layer("pieces/flag"))
    files = dict(dog="dog", cat="cat", musketeers="musketeer", soldier="soldier")
    for path, drawn in files.items():
        yield path, 128, svg(64, layer(f"pieces/{drawn}"))
    large = 320  # the cells of a small warehouse
    green = "#d08a3c=#3f9e52", "#e7a95c=#6cc777", "#5e3614=#17552a"
    yield "sokoban/sokoban", large, svg(64, layer("pieces/keeper"))
    yield "sokoban/treausure", large, svg(64, layer("pieces/box"))
    yield "sokoban/box_on_goal", large, svg(64, layer("pieces/box", *green), layer("pieces/tick"))


FACES = [4], [2, 6], [2, 4, 6], [0, 2, 6, 8], [0, 2, 4, 6, 8], [0, 2, 3, 5, 6, 8]


def dice():
    """Faces; those with _ds can't be used any more."""
    yield "dice/dice", 96, svg(64, layer("pieces/dice"))
    for number, places in enumerate(FACES, 1):
        spots = [layer("pieces/pip", at=f"{15 + 17 * (place % 3)},{14 + 17 * (place // 3)},1") for place in places]
        yield f"dice/dice{number}", 64, svg(64, layer("pieces/die"), *spots)
        faded = layer("pieces/die", "#fdfdfb=#c3c9d0"), '<g opacity="0.4">', *spots, "</g>"
        yield f"dice/dice{number}_ds", 64, svg(64, *faded)
