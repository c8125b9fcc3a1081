"""The seamless tiles of the colour schemes: periodic noise between two colours, written as PNGs with a palette."""
import math
import random
import struct
import zlib
from functools import partial

SIDE = 256  # pixels of a tile
SHADES = 32


def noise(seed, columns, rows):
    """Smooth noise over the tile with columns x rows random knots; its edges fit together."""
    rng = random.Random(seed)
    knots = [[rng.random() for _ in range(columns)] for _ in range(rows)]

    def steps(count):
        for pixel in range(SIDE):
            whole, part = divmod(pixel * count / SIDE, 1)
            yield int(whole), (int(whole) + 1) % count, part * part * (3 - 2 * part)

    across = list(steps(columns))
    lines = [[row[a] + (row[b] - row[a]) * part for a, b, part in across] for row in knots]
    return [[u + (v - u) * part for u, v in zip(lines[a], lines[b])] for a, b, part in steps(rows)]


def mix(*parts):
    """Weighted sum of noises given as (weight, noise)."""
    return [[sum(w * n[y][x] for w, n in parts) for x in range(SIDE)] for y in range(SIDE)]


def waves(count, bend, warp):
    """Level lines over the tile, bent by a noise."""
    turn = 2 * math.pi
    return [[0.5 + 0.5 * math.sin(turn * (count * y / SIDE + bend * part)) for part in warp[y]] for y in range(SIDE)]


def grained(seed):
    """Wood: long fibres and wavy year rings."""
    fibres, fine = noise(seed + 1, 4, 128), noise(seed + 2, 16, 256)
    return mix((0.45, waves(5, 0.8, noise(seed, 2, 3))), (0.35, fibres), (0.2, fine))


def speckled(seed):
    """Sand, felt and snow."""
    return mix((0.3, noise(seed, 5, 5)), (0.3, noise(seed + 1, 64, 64)), (0.4, noise(seed + 2, 128, 128)))


def rippled(seed):
    """Water."""
    return mix((0.6, waves(8, 0.9, noise(seed, 4, 3))), (0.4, noise(seed + 1, 24, 64)))


def png(pattern, seed, dark, light):
    """A PNG of the pattern whose palette runs from dark to light."""
    ends = [(int(dark[i : i + 2], 16), int(light[i : i + 2], 16)) for i in (1, 3, 5)]
    palette = bytes(round(a + (b - a) * shade / (SHADES - 1)) for shade in range(SHADES) for a, b in ends)
    rows = b"".join(b"\0" + bytes(min(SHADES - 1, int(value * SHADES)) for value in row) for row in pattern(seed))

    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    header = struct.pack(">IIBBBBB", SIDE, SIDE, 8, 3, 0, 0, 0)
    chunks = (b"IHDR", header), (b"PLTE", palette), (b"IDAT", zlib.compress(rows, 9)), (b"IEND", b"")
    return b"\x89PNG\r\n\x1a\n" + b"".join(chunk(*parts) for parts in chunks)


TILES = {
    "desert/dark": (speckled, "#d19a58", "#dfae70"),
    "desert/light": (speckled, "#f2dfba", "#faecd0"),
    "desert/background": (speckled, "#e6c48c", "#efd3a2"),
    "forest/dark": (speckled, "#6f9a55", "#82ad67"),
    "forest/light": (speckled, "#dfebcb", "#ecf4dd"),
    "winter/dark": (speckled, "#98b3d3", "#abc3df"),
    "winter/light": (speckled, "#e9f0f8", "#f7fafd"),
    "orange/dark": (speckled, "#e8913a", "#f2a351"),
    "orange/light": (speckled, "#fce0b0", "#ffebc8"),
    "orange/background_shogi": (grained, "#eab868", "#f6cd85"),
    "sea/dark": (rippled, "#4d97b8", "#63aac8"),
    "sea/light": (rippled, "#cfe8ef", "#e0f2f6"),
    "sea/background": (rippled, "#8fcbdd", "#a3d8e7"),
    "wood/dark": (grained, "#98633a", "#b98150"),
    "wood/light": (grained, "#e8c894", "#f5dcb0"),
    "wood/background": (grained, "#d9a763", "#eac183"),
    "wood/background_shogi": (grained, "#e4bd7c", "#f3d49b"),
    "night/dark": (speckled, "#5b667e", "#636e87"),
    "night/light": (speckled, "#8793ac", "#909cb5"),
    # Behind the board: quiet, and a little darker than the cards that lie on it.
    "desert/ground": (speckled, "#e8dfd2", "#ede5d9"),
    "forest/ground": (speckled, "#dbe2d6", "#e1e7dc"),
    "winter/ground": (speckled, "#d9e0ea", "#dfe5ee"),
    "orange/ground": (speckled, "#ede1d6", "#f1e7dd"),
    "sea/ground": (speckled, "#d9e4e7", "#dfe9ec"),
    "wood/ground": (grained, "#dbcebd", "#e2d6c6"),
    "night/ground": (speckled, "#16181e", "#1b1d24"),
    "night/background": (speckled, "#737f98", "#7b87a0"),  # black pieces must be seen on it
}


def textures():
    for seed, (path, (pattern, dark, light)) in enumerate(TILES.items()):
        yield f"schemes/{path}", partial(png, pattern, 7 * seed, dark, light)
