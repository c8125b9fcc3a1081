"""Pictures put together from the SVG files of this folder."""
import re
from functools import cache
from pathlib import Path

FOLDER = Path(__file__).parent


@cache
def content(name):
    text = (FOLDER / f"{name}.svg").read_text()
    return re.fullmatch(r"<svg[^>]*>\n(.*)</svg>\n", text, re.S)[1]


def layer(text, *changes, at=""):
    """One drawing: FILE[@X,Y,SCALE[,SCALE_Y]][:OLD=NEW,...]. @ moves it, : replaces colours or texts in it."""
    name, place, listed = re.fullmatch("([^@:]*)@?([^:]*):?(.*)", text).groups()
    body = content(name)
    for change in (*filter(None, listed.split(",")), *changes):
        old, new = change.split("=")
        assert old in body, f"{text}: no {old}"
        body = body.replace(old, new)
    if at or place:
        x, y, *scale = (at or place).split(",")
        body = f'<g transform="translate({x} {y}) scale({" ".join(scale)})">{body}</g>'
    return body


def svg(side, *layers, turned=False):
    """A square picture of the layers, the first one at the back."""
    turn = f' transform="rotate(180 {side / 2} {side / 2})"' if turned else ""
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {side} {side}"><g{turn}>{"".join(layers)}</g></svg>'
