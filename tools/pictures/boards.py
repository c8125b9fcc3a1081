"""Miniatures of boards: the few cells and pieces by which one knows a game. boards.txt lists them."""
import math

from .layers import FOLDER, layer, svg

# Stones: face and lower edge.
STONES = dict(
    x=("#30343c", "#0d0f12"),
    o=("#ffffff", "#a9b2bd"),
    r=("#e8503f", "#9c2a1f"),
    u=("#3b8be6", "#1d5296"),
    y=("#fbc72e", "#b98208"),
    e=("#35b368", "#1b7040"),
    a=("#9aa6b4", "#5c6775"),
)
WHITE_MEN, BLACK_MEN = "♔♕♖♗♘♙", "♚♛♜♝♞♟"


def piece(sign, x, y, size):
    """A piece centred on (x, y) in a cell of the size."""
    if sign.lower() in STONES:
        face, edge = STONES[sign.lower()]
        r = 0.4 * size
        rim = f'<circle cx="{x}" cy="{y}" r="{r + 1}" fill="#d9dde3"/>' if sign in "xX" else ""
        crown = layer("icons/crown", at=f"{x - r * 0.72},{y - r * 0.8},{r * 1.44 / 64}") if sign.isupper() else ""
        disc = f'<circle cx="{x}" cy="{y + size * 0.02}" r="{r}" fill="{edge}"/>'
        top = f'<circle cx="{x}" cy="{y - size * 0.04}" r="{r * 0.93}" fill="{face}"/>'
        return rim + disc + top + crown
    if sign in WHITE_MEN + BLACK_MEN:
        colours = ["#ffffff=#444444", "#dcd8cf=#1c1c1c", "#222222=#f4f4f4"] if sign in BLACK_MEN else []
        glyph = BLACK_MEN[(WHITE_MEN + BLACK_MEN).index(sign) % 6]
        at = f"{x - size * 0.48},{y - size * 0.48},{size / 100}"
        return layer("pieces/chess", f"♟={glyph}", *colours, at=at).replace('"man"', f'"m{sign}"').replace("#man", f"#m{sign}")
    if sign == "#":
        side = 0.84 * size
        return f'<rect x="{x - side / 2}" y="{y - side / 2}" width="{side}" height="{side}" rx="{size / 10}" fill="#4d5c70"/>'
    if sign in "._":
        return ""
    text = f'<text x="{x}" y="{y + size * 0.27}" font-family="Noto Sans" font-weight="700" font-size="{size * 0.74}"'
    return f'{text} text-anchor="middle" fill="#22324a">{sign}</text>'


def square(kind, light, dark, rows):
    """checks: two cell colours; cells: one, with a grid; points: lines that cross under the pieces."""
    size = 56 / len(rows)
    drawn, pieces = [], []
    if not any("_" in row for row in rows):
        drawn.append(f'<rect x="1" y="2" width="62" height="61" rx="6" fill="{dark}"/>')
        drawn.append('<rect x="1" y="2" width="62" height="61" rx="6" fill="#000" opacity="0.35"/>')
        drawn.append(f'<rect x="1" y="1" width="62" height="60" rx="6" fill="{dark}"/>')
    for j, row in enumerate(rows):
        for i, sign in enumerate(row):
            x, y = 4 + i * size, 3 + j * size
            fill = dark if kind == "checks" and (i + j) % 2 else light
            inset = 0.7 if kind == "cells" else 0
            if sign != "_":
                box = f'x="{x + inset:g}" y="{y + inset:g}" width="{size - 2 * inset:g}" height="{size - 2 * inset:g}"'
                drawn.append(f'<rect {box} fill="{fill}"/>')
            if kind == "points":
                cross = f"M{x} {y + size / 2} h{size} M{x + size / 2} {y} v{size}"
                drawn.append(f'<path d="{cross}" stroke="{dark}" stroke-width="2.5"/>')
            pieces.append(piece(sign, x + size / 2, y + size / 2, size))
    return "".join(drawn + pieces)


def hexagonal(light, dark, rows):
    radius = 62 / (1.5 * len(rows) + 0.5) / 1.03
    width = radius * math.sqrt(3)
    drawn, pieces = [], []
    for j, row in enumerate(rows):
        for i, sign in enumerate(row):
            x, y = 32 + (i - (len(row) - 1) / 2) * width, 32 + (j - (len(rows) - 1) / 2) * 1.5 * radius
            turns = [k * math.pi / 3 for k in range(6)]
            path = " ".join(f"{x + radius * math.sin(turn):.1f},{y + radius * math.cos(turn):.1f}" for turn in turns)
            drawn.append(f'<polygon points="{path}" fill="{light}" stroke="{dark}" stroke-width="{radius / 6:.1f}"/>')
            pieces.append(piece(sign, x, y, 1.65 * radius))
    return "".join(drawn + pieces)


def layout(light, dark, rows):
    """A start position: many small men."""
    size = 60 / len(rows[0])
    top = 32 - len(rows) * size / 2
    drawn = [f'<rect x="0" y="{top - 3}" width="64" height="{len(rows) * size + 6}" rx="4" fill="{dark}"/>']
    for j, row in enumerate(rows):
        for i, sign in enumerate(row):
            box = f'x="{2.4 + i * size:g}" y="{top + 0.4 + j * size:g}" width="{size - 0.8:g}" height="{size - 0.8:g}"'
            drawn.append(f'<rect {box} rx="1" fill="{STONES[sign][0] if sign in STONES else light}"/>')
    return "".join(drawn)


def boards():
    for line in (FOLDER / "boards.txt").read_text().splitlines():
        if line and not line.startswith("# "):
            path, kind, light, dark, rows, *layers = line.split()
            rows = rows.split("/")
            if kind in ("hexagons", "layout"):
                drawn = dict(hexagons=hexagonal, layout=layout)[kind](light, dark, rows)
            else:
                drawn = square(kind, light, dark, rows)
            yield path, 64, svg(64, drawn, *map(layer, layers))
