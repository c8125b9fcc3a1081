"""The icons listed in icons.txt."""
from .layers import FOLDER, layer, svg


def icons():
    for line in (FOLDER / "icons.txt").read_text().splitlines():
        if line and not line.startswith("# "):
            path, pixels, *layers = line.split()
            yield path, int(pixels), svg(64, *map(layer, layers))
