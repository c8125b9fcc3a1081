"""The icons listed in icons.txt, and the number tiles."""
from .layers import FOLDER, layer, svg


def icons():
    for line in (FOLDER / "icons.txt").read_text().splitlines():
        if line and not line.startswith("# "):
            path, pixels, *layers = line.split()
            yield path, int(pixels), svg(64, *map(layer, layers))


def numbers():
    """Levels and rules are numbered; the colour runs from easy green to hard red."""
    shades = [("#2ea55b", "#1f7d43"), ("#2f7fd6", "#1d5fae"), ("#8a63d2", "#5f3fa0"), ("#e04f40", "#b5352a")]
    for number in range(1, 18):
        face, edge = shades[min(3, (number - 1) // 4)]
        size = ["38=34", "44=43"] if number > 9 else []
        changes = [*size, f">1<=>{number}<", f"#2f7fd6={face}", f"#1d5fae={edge}"]
        yield f"n/n{number}", 64, svg(64, layer("icons/tile", *changes))
