"""Reads every #include "folder/file.h" under src/ and fails on one that points the wrong way."""

import re
import sys
from pathlib import Path

# What the files of a folder may include besides their own: folders, or single headers.
GROUND = ["base", "system", "language"]
COMMON = GROUND + ["platform", "model"]
NEIGHBOURS = ["voice", "brains", "agents", "skills", "screen", "answers"]
WINDOWS = ["platform/panel_window.h", "platform/press_watch.h", "platform/screens.h"]
ALL = COMMON + NEIGHBOURS + ["assistant", "ui", "developer"]
MAY_INCLUDE = {
    "base": [],
    "system": ["base"],
    "language": ["base"],
    "platform": GROUND,
    "model": GROUND,
    **{neighbour: COMMON for neighbour in NEIGHBOURS},
    "assistant": COMMON + NEIGHBOURS,
    "ui": ["base", "language", "model", "platform/app_icon.h"] + WINDOWS,
    "developer": ALL + ["testing"],
    "": ALL,  # main.cpp and what stands beside it
    "testing": ["base", "system"],
}
TESTS_ALSO = ["testing"]  # for the files in any folder's tests/


def folder(path):
    return path.split("/")[0] if "/" in path else ""


def faults(source):
    for path in sorted(p for p in source.rglob("*") if p.suffix in (".h", ".cpp")):
        name = str(path.relative_to(source))
        if folder(name) not in MAY_INCLUDE:
            yield f"{path}: say in {Path(__file__).name} what src/{folder(name)} may include"
            continue
        allowed = [folder(name)] + MAY_INCLUDE[folder(name)]
        if "/tests/" in name:
            allowed += TESTS_ALSO
        for number, line in enumerate(path.read_text().splitlines(), 1):
            include = re.match(r'\s*#\s*include\s*"(.+\.h)"', line)
            if include and folder(include[1]) not in allowed and include[1] not in allowed:
                yield f'{path}:{number}: {folder(name) or "src"} may not include {include[1]}'


sys.exit("\n".join(faults(Path(sys.argv[1]))) or None)
