"""Reads every #include "folder/file.h" under src/ and fails on one that points the wrong way."""

import re
import sys
from pathlib import Path

# What the files of a folder may include besides their own: folders, or single headers.
DEEDS = "model/deeds/"  # what Vebo can do, as the language and the desktop name it
GROUND = ["base", "system", "language", DEEDS]
COMMON = GROUND + ["platform", "model"]
NEIGHBOURS = ["voice", "brains", "agents", "skills", "screen", "answers"]
WINDOWS = ["platform/compositor.h", "platform/panel_window.h", "platform/place_watch.h",
           "platform/press_watch.h", "platform/screens.h", "platform/strip_watch.h"]
ALL = COMMON + NEIGHBOURS + ["assistant", "ui", "developer"]
MAY_INCLUDE = {
    "base": [],
    "system": ["base"],
    "language": ["base", DEEDS],
    "platform": GROUND,
    "model": GROUND,
    **{neighbour: COMMON for neighbour in NEIGHBOURS},
    "assistant": COMMON + NEIGHBOURS,
    "ui": ["base", "language", "model", "platform/app_icon.h", "platform/clipboard.h",
           "platform/desktop_limits.h"] + WINDOWS,
    "developer": ALL + ["testing"],
    "": ALL,  # main.cpp and what stands beside it
    "testing": ["base", "system"],
}
TESTS_ALSO = ["testing"]  # for the files in any folder's tests/
# Inside assistant/, each of these sees only those before it; what stands beside them sees all.
ASSISTANT = ["assistant_log.", "questions/", "voice/", "brains/", "outside.", "jobs/", "services.", "deeds/", "turns/", "requests/"]


def folder(path):
    return path.split("/")[0] if "/" in path else ""


def rank(path):
    places = (n for n, part in enumerate(ASSISTANT) if path.startswith("assistant/" + part))
    return next(places, len(ASSISTANT))


def may_include(name, header, allowed):
    if header.startswith("platform/linux/"):
        return folder(name) == "platform"
    if folder(name) == folder(header) == "assistant":
        return rank(header) <= rank(name)
    if name.startswith(DEEDS):
        return header.startswith((DEEDS, "base/"))
    return folder(header) in allowed or header in allowed or header.startswith(DEEDS) and DEEDS in allowed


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
            if include and not may_include(name, include[1], allowed):
                yield f"{path}:{number}: may not include {include[1]}"


sys.exit("\n".join(faults(Path(sys.argv[1]))) or None)
