"""The icons listed in icons.txt, and the number tiles."""
from .layers import FOLDER, layer, svg

# A thin dark rim, so that yellow icons stand out on yellow menus.
RIM = """<filter id="rim" filterUnits="userSpaceOnUse" x="0" y="0" width="64" height="64">
<feMorphology in="SourceAlpha" operator="dilate" radius="1"/><feGaussianBlur stdDeviation="0.5"/>
<feComponentTransfer result="rim"><feFuncA type="linear" slope="0.55"/></feComponentTransfer>
<feMerge><feMergeNode in="rim"/><feMergeNode in="SourceGraphic"/></feMerge></filter>"""


def rimmed(*layers):
    return svg(64, RIM, '<g filter="url(#rim)"><g transform="translate(1.3 1.3) scale(0.96)">', *layers, "</g></g>")


def icons():
    for line in (FOLDER / "icons.txt").read_text().splitlines():
        if line and not line.startswith("# "):
            path, pixels, *layers = line.split()
            yield path, int(pixels), rimmed(*map(layer, layers))


def numbers():
    """Levels and rules are numbered; the colour runs from easy green to hard red."""
    shades = [("#2ea55b", "#1f7d43"), ("#2f7fd6", "#1d5fae"), ("#8a63d2", "#5f3fa0"), ("#e04f40", "#b5352a")]
    for number in range(1, 18):
        face, edge = shades[min(3, (number - 1) // 4)]
        size = ["38=34", "44=43"] if number > 9 else []
        changes = [*size, f">1<=>{number}<", f"#2f7fd6={face}", f"#1d5fae={edge}"]
        yield f"n/n{number}", 64, rimmed(layer("icons/tile", *changes))
