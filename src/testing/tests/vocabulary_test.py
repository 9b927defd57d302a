"""Reads every table of language/vocabulary/, and the names of agents, and fails on a phrase that
could never be found, because it isn't in the normal form, or that stands twice in its table; and on
two tables of one name, which few source files would notice."""

import re
import sys
from pathlib import Path

TABLE = re.compile(r"constexpr (Phrase|Meaning<.*?>) (\w+)\[\] = \{(.*?)\};", re.DOTALL)
NAMESPACE = re.compile(r"namespace ([\w:]+) \{")
WORD = r"[a-z0-9%]+(\.[a-z0-9]+)*"
NORMAL = re.compile(f"{WORD}( {WORD})*")


AGENT = re.compile(r"VEBO_AGENT\((\w+),.*?\.spoken = \{(.*?)\}", re.DOTALL)


def faults(folder):
    texts = [path.read_text() for path in folder.glob("*.h")]
    tables = [(NAMESPACE.search(text)[1], *table) for text in texts for table in TABLE.findall(text)]
    agents = AGENT.findall((folder.parent / "agent_rows.h").read_text())
    tables += [("AITarget", "Phrase", *agent) for agent in agents]
    if not tables:
        yield f"no tables in {folder}"
    names = [f"{namespace}::{name}" for namespace, _, name, _ in tables]
    yield from (f"{name} is the name of two tables" for name in set(names) if names.count(name) > 1)
    for _, kind, name, body in tables:
        phrase = r'"([^"]*)"' if kind == "Phrase" else r'\{"([^"]*)"'
        phrases = re.findall(phrase, re.sub(r"//.*", "", body))
        for number, phrase in enumerate(phrases):
            if not NORMAL.fullmatch(phrase):
                yield f'{name}: "{phrase}" is not in the normal form'
            if phrase in phrases[:number]:
                yield f'{name}: "{phrase}" stands twice'


sys.exit("\n".join(faults(Path(sys.argv[1]))) or None)
