#!/usr/bin/env python3
"""Draws the pictures in resources/images/.

tools/make_pictures.py [WORD]              draws all, or those whose path holds WORD
tools/make_pictures.py --sheet FILE.png    shows all on one sheet, on the backgrounds of all colour schemes
tools/make_pictures.py --icns FILE.icns    the program's icon for macOS, cmake/nuvik.icns
Needs rsvg-convert (librsvg2-bin), ImageMagick and the fonts fonts-noto-core and fonts-noto-cjk.
"""
import struct
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from pictures.boards import boards
from pictures.icons import icons, numbers
from pictures.pieces import chess, cells, dice, shogi, xiangqi
from pictures.sheet import make_sheet
from pictures.splash import splash
from pictures.textures import textures

RESOURCES = Path(__file__).parent.parent / "resources"
IMAGES = RESOURCES / "images"


def render(picture):
    """Makes the PNG of (path, width in pixels, SVG text) or (path, content of the file)."""
    target = IMAGES / (picture[0] if "." in picture[0] else picture[0] + ".png")
    target.parent.mkdir(parents=True, exist_ok=True)
    if len(picture) == 2:
        target.write_bytes(picture[1]())
    else:
        command = ["rsvg-convert", "-w", str(picture[1]), "-o", target]
        subprocess.run(command, input=picture[2].encode(), check=True)


def mac_icon():
    """A length behind each four letters: of the whole file, and of a PNG in each size."""
    svg = next(picture[2] for picture in icons() if picture[0] == "nuvik")
    parts = b""
    for kind, size in ((b"ic07", 128), (b"ic08", 256), (b"ic09", 512)):
        png = subprocess.run(["rsvg-convert", "-w", str(size)], input=svg.encode(), capture_output=True, check=True)
        parts += kind + struct.pack(">I", len(png.stdout) + 8) + png.stdout
    return b"icns" + struct.pack(">I", len(parts) + 8) + parts


def main():
    if sys.argv[1:2] == ["--icns"]:
        return Path(sys.argv[2]).write_bytes(mac_icon())
    if sys.argv[1:2] == ["--sheet"]:
        return make_sheet(IMAGES, RESOURCES / "styles", Path(sys.argv[2]))
    word = sys.argv[1] if len(sys.argv) > 1 else ""
    sets = (icons, numbers, boards, chess, shogi, xiangqi, cells, dice, textures, splash)
    wanted = [picture for make in sets for picture in make() if word in picture[0]]
    with ThreadPoolExecutor() as pool:
        list(pool.map(render, wanted))
    print(f"{len(wanted)} pictures")


if __name__ == "__main__":
    main()
