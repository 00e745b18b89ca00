#!/usr/bin/python3
"""Writes the SVG files of assets/art by calling draw() of every script in pictures/."""
import argparse
import importlib
import sys
from pathlib import Path

import drawing

SCRIPTS = Path(__file__).resolve().parent
ART = SCRIPTS.parent


def draw_all():
    """Runs the scripts, putting off those that embed a picture until it has been drawn."""
    waiting = sorted(path.stem for path in (SCRIPTS / "pictures").glob("*.py"))
    while waiting:
        put_off = {}
        for script in waiting:
            before = dict(drawing.drawn)
            try:
                importlib.import_module("pictures." + script).draw()
            except drawing.NotDrawnYet as missing:
                drawing.drawn = before
                put_off[script] = missing
        if len(put_off) == len(waiting):
            sys.exit("\n".join(f"{script}.py embeds {name}, which isn't drawn" for script, name in put_off.items()))
        waiting = list(put_off)
    return {ART / (name + ".svg"): text for name, text in drawing.drawn.items()}


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("--check", action="store_true", help="write nothing; fail if a file isn't as drawn")
    options = parser.parse_args()

    pictures = draw_all()
    changed = [path for path, text in pictures.items() if not path.exists() or path.read_text() != text]
    problems = [f"{path}: no script draws it" for path in sorted(ART.rglob("*.svg")) if path not in pictures]
    for path in changed:
        if options.check:
            problems.append(f"{path}: differs from its script; edit the script and run {Path(__file__).name}")
            continue
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(pictures[path])
        print("wrote", path.relative_to(ART))
    if problems:
        sys.exit("\n".join(problems))


if __name__ == "__main__":
    main()
