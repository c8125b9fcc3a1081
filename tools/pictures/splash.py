"""The picture shown while the program starts."""
import subprocess

from .layers import layer

WIDTH, HEIGHT = 1280, 800


def picture():
    """A board that runs into the distance, men of several games in front of it, the mark and the name above."""
    cells = []
    for row in range(9):
        near, far = (HEIGHT - 330 * (1 - 0.8**k) / (1 - 0.8**9) for k in (row, row + 1))
        for column in range(-9, 9):
            if (row + column) % 2:
                corners = (column, near), (column + 1, near), (column + 1, far), (column, far)
                points = " ".join(f"{640 + x * 190 * (1 - (HEIGHT - y) / 620):.0f},{y:.0f}" for x, y in corners)
                cells.append(f'<polygon points="{points}"/>')
    shade = '<ellipse cx="{}" cy="{}" rx="{}" ry="{}" fill="#000" opacity="0.35"/>'
    men = [
        ("pieces/chess:♟=♚,#ffffff=#555555,#dcd8cf=#1c1c1c,#222222=#f4f4f4", 140, 395, 2.5),
        ("pieces/shogi", 360, 505, 1.75),
        ("pieces/sign", 360, 505, 1.75),
        ("pieces/chess:♟=♞", 520, 400, 2.8),
        ("pieces/dice", 790, 560, 1.9),
        ("pieces/crowned:#ffffff=#ff8a70,#cfc6b2=#a92d20,#f1ead9=#e8503f,#3a3026=#5c140d", 910, 440, 2.2),
    ]
    drawn = []
    for number, (name, x, y, scale) in enumerate(men):
        side = 64 if "dice" in name else 96
        if "sign" not in name:
            drawn.append(shade.format(x + side * scale / 2, y + side * scale * 0.9, side * scale * 0.46, 16))
        body = layer(name, at=f"{x},{y},{scale}")
        drawn.append(body.replace('id="', f'id="s{number}').replace("url(#", f"url(#s{number}"))
    text = f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}">
<linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#123f73"/>
<stop offset="0.6" stop-color="#2f7fd6"/><stop offset="1" stop-color="#1b4f8c"/></linearGradient>
<linearGradient id="dusk" x1="0" y1="0" x2="0" y2="1">
<stop offset="0.5" stop-color="#0b2340" stop-opacity="0"/><stop offset="1" stop-color="#0b2340" stop-opacity="0.9"/></linearGradient>
<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><g fill="#bfe0ff" opacity="0.35">{"".join(cells)}</g>
<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#dusk)"/>
{"".join(drawn)}
{layer("icons/nuvik", at="238,110,3")}
<text x="473" y="262" font-family="Noto Sans" font-weight="800" font-size="190" fill="#ffffff">Nuvik</text></svg>'''
    png = subprocess.run(["rsvg-convert"], input=text.encode(), stdout=subprocess.PIPE, check=True).stdout
    command = ["convert", "png:-", "-quality", "88", "jpeg:-"]
    return subprocess.run(command, input=png, stdout=subprocess.PIPE, check=True).stdout


def splash():
    yield "splash/main.jpeg", picture
