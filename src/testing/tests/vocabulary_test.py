"""Reads every table of language/vocabulary/ and fails on a phrase that could never be found, because
it isn't in the normal form, or that stands twice in its table."""

import re
import sys
from pathlib import Path

TABLE = re.compile(r"constexpr (Phrase|Meaning<.*?>) (\w+)\[\] = \{(.*?)\};", re.DOTALL)
WORD = r"[a-z0-9%]+(\.[a-z0-9]+)*"
NORMAL = re.compile(f"{WORD}( {WORD})*")


def faults(folder):
    tables = [table for path in folder.glob("*.h") for table in TABLE.findall(path.read_text())]
    if not tables:
        yield f"no tables in {folder}"
    for kind, name, body in tables:
        phrase = r'"([^"]*)"' if kind == "Phrase" else r'\{"([^"]*)"'
        phrases = re.findall(phrase, re.sub(r"//.*", "", body))
        for number, phrase in enumerate(phrases):
            if not NORMAL.fullmatch(phrase):
                yield f'{name}: "{phrase}" is not in the normal form'
            if phrase in phrases[:number]:
                yield f'{name}: "{phrase}" stands twice'


sys.exit("\n".join(faults(Path(sys.argv[1]))) or None)
