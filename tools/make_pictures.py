#!/usr/bin/env python3
"""Draws the pictures in resources/images/ from the SVG files in tools/pictures/.

tools/make_pictures.py [WORD]   draws all, or those whose path holds WORD
Needs rsvg-convert (librsvg2-bin), ImageMagick and the fonts fonts-noto-core and fonts-noto-cjk.
"""
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

DRAWINGS = Path(__file__).parent / "pictures"
IMAGES = Path(__file__).parent.parent / "resources" / "images"


def drawing(layer):
    """One layer: FILE[@X,Y,SCALE[,SCALE_Y]][:OLD=NEW,...]; the second part moves it, the third replaces colours or text."""
    place, _, changes = layer.partition(":")
    name, _, place = place.partition("@")
    text = (DRAWINGS / f"{name}.svg").read_text()
    for change in filter(None, changes.split(",")):
        old, new = change.split("=")
        assert old in text, f"{layer}: no {old}"
        text = text.replace(old, new)
    view, body = re.fullmatch(r'<svg[^>]* viewBox="([^"]*)">\n(.*)</svg>\n', text, re.S).groups()
    if place:
        x, y, *scale = place.split(",")
        body = f'<g transform="translate({x} {y}) scale({" ".join(scale)})">{body}</g>'
    return view, body


def svg(layers):
    drawn = [drawing(layer) for layer in layers]
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{drawn[0][0]}">{"".join(body for _, body in drawn)}</svg>'


def icons():
    """The lines of icons.txt: path, pixels, layers."""
    for line in (DRAWINGS / "icons.txt").read_text().splitlines():
        if line and not line.startswith("# "):
            path, pixels, *layers = line.split()
            yield path, int(pixels), svg(layers)


def chess():
    """Men are stored at twice the size at which they are shown."""
    glyphs = dict(pawn="♟", bishop="♝", knight="♞", rook="♜", queen="♛", king="♚")
    colours = dict(w="", b=",#ffffff=#555555,#dcd8cf=#1c1c1c,#222222=#f4f4f4")
    for folder, size in {"chess": 20, "chess/45": 45, "chess/72": 72, "chess/96": 96}.items():
        for side, colour in colours.items():
            for piece, glyph in glyphs.items():
                yield f"{folder}/{side}_{piece}", 2 * size, svg([f"pieces/chess:♟={glyph}{colour}"])


def render(picture):
    path, pixels, text = picture
    target = IMAGES / f"{path}.png"
    target.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["rsvg-convert", "-w", str(pixels), "-o", target], input=text.encode(), check=True)


def main():
    word = sys.argv[1] if len(sys.argv) > 1 else ""
    wanted = [picture for make in (icons, chess) for picture in make() if word in picture[0]]
    with ThreadPoolExecutor() as pool:
        list(pool.map(render, wanted))
    print(f"{len(wanted)} pictures")


if __name__ == "__main__":
    main()
