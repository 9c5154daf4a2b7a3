"""docs/server.md as the judge of what the game and the server say."""
import json
import re


class Wrong(Exception):
    """Something isn't what docs/server.md allows."""


def is_number(value):
    return isinstance(value, (int, float)) and not isinstance(value, bool)


TYPES = {
    "text": lambda value: isinstance(value, str),
    "whole number": lambda value: is_number(value) and isinstance(value, int),
    "number": is_number,
    "yes or no": lambda value: isinstance(value, bool),
    "object": lambda value: isinstance(value, dict),
    "list": lambda value: isinstance(value, list),
}


class Example:
    """A call as the description shows it. In a text "…" stands for anything."""

    def __init__(self, block):
        method_and_path, *lines = block.splitlines()
        self.method, self.path = method_and_path.split()
        documents = re.split(r"^([<>]) ", "\n".join(lines), flags=re.MULTILINE)
        found = dict(zip(documents[1::2], map(read, documents[2::2])))
        self.sent, self.answered = found.get(">"), found.get("<")


def read(shown):
    """A document, or the words of an answer that is none."""
    return json.loads(shown) if re.match(r"[\[{\"]", shown) else shown.strip()


def fits(shown, document):
    """Whether the document is what an example shows."""
    if isinstance(shown, dict) and isinstance(document, dict):
        names = shown.keys() - {"…"}
        return ((names <= document.keys() if "…" in shown else names == document.keys()) and
                all(fits(shown[name], document[name]) for name in names))
    if isinstance(shown, list) and isinstance(document, list):
        if shown[-1:] == ["…"]:
            shown, document = shown[:-1], document[:len(shown) - 1]
        return len(shown) == len(document) and all(map(fits, shown, document))
    if isinstance(shown, str) and isinstance(document, str):
        return re.fullmatch(".*".join(map(re.escape, shown.split("…"))), document, re.DOTALL) is not None
    return shown in (document, "…")


class Description:
    """A table "sent" or "answered" belongs to the call above it; "each change" tells everywhere what a change is."""

    def __init__(self, text):
        self.tables = {}  # of rows (name of the field, type, may be missing), by heading and first words
        heading = table = None
        for line in text.splitlines():
            if line.startswith("#"):
                heading = line.strip("# ").replace("`", "")
            elif not line.startswith("|"):
                table = None
            elif table is None:
                what = line.split("|")[1].strip()
                table = self.tables.setdefault(what if what.startswith("each ") else (heading, what), [])
            elif row := re.match(r"\| (all of it|`\w+`) \| ([^|,]+)(, may be missing)? \|", line):
                table.append((row[1].strip("`"), row[2].strip(), bool(row[3])))
        self.examples = [Example(block) for block in re.findall(r"^```\n([A-Z]+ /.*?)^```", text, re.M | re.S)]

    def check(self, call, what, document):
        """Raises Wrong unless the document fits the call's table. What the game sends must all stand there."""
        rows = self.tables.get((call, what))
        if document is None and rows and all(may_be_missing for _, _, may_be_missing in rows):
            return
        if rows is not None:
            self.check_rows(call, rows, document, is_strict=what == "sent")
        elif what == "sent" and document not in (None, {}):
            raise Wrong(f"{call}: nothing is to be sent, not {shortened(document)}")

    def check_rows(self, where, rows, document, is_strict):
        if rows[0][0] == "all of it":
            return self.check_type(where, rows[0][1], document, is_strict)
        if not isinstance(document, dict):
            raise Wrong(f"{where}: no object but {shortened(document)}")
        for name, kind, may_be_missing in rows:
            if name in document:
                self.check_type(f"{where}: {name}", kind, document[name], is_strict)
            elif not may_be_missing:
                raise Wrong(f"{where}: {name} is missing")
        unknown = document.keys() - {name for name, _, _ in rows}
        if is_strict and unknown:
            raise Wrong(f"{where}: nobody knows {', '.join(sorted(unknown))}")

    def check_type(self, where, kind, value, is_strict):
        container, _, elements = kind.partition(" of ")
        container = TYPES.get(container)
        if not (container(value) if container else f"each {kind}" in self.tables):
            raise Wrong(f"{where} must be a {kind}, not {shortened(value)}")
        if elements:
            for element in value.values() if isinstance(value, dict) else value:
                self.check_type(where, elements.removesuffix("s"), element, is_strict)
        elif not container:
            self.check_rows(f"{where}: {kind}", self.tables[f"each {kind}"], value, is_strict)


def shortened(document):
    return json.dumps(document, ensure_ascii=False)[:80]
