"""One sheet with every picture at 64, 32 and 16 pixels on the backgrounds of all colour schemes, to look at."""
import subprocess
import xml.etree.ElementTree as tree

WIDTH = 3080


def make_sheet(images, styles, target):
    files = sorted(images.rglob("*.png"))
    parts = []
    for style in sorted(styles.glob("*.xml")):
        colour = tree.parse(style).find("background/a").attrib
        for size in (64, 32, 16):
            parts.append(target.with_name(f"{target.stem}-{style.stem}-{size}.png"))
            command = ["montage", *files, "-background", f"rgb({colour['red']},{colour['green']},{colour['blue']})"]
            command += ["-tile", f"{WIDTH // (size + 6)}x", "-geometry", f"{size}x{size}+3+3", parts[-1]]
            subprocess.run(command, check=True)
    subprocess.run(["convert", *parts, "-append", target], check=True)
    for part in parts:
        part.unlink()
