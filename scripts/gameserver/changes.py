"""What a player did: a file with a change in each line, in the order in which they came. People can read and edit it."""
import contextlib
import json
import re
import sys

from gameserver import files
from gameserver.description import Wrong

FIELDS = {"device_id": str, "id": int, "model_name": str, "model_type": str, "field_name": str, "field_value": str,
          "field_delta": str, "apply_time": int, "is_string": bool}
PLACE = re.compile(r'"p[XYZ]":[^,}]*,?')  # where something stands on the island


class Changes:
    """A new one is appended. What later ones have overtaken goes when the file is read."""

    def __init__(self, path):
        self.path, self.read_at, self.known = path, None, {}  # by device and number

    def __iter__(self):
        return iter(self.known.values())

    def refresh(self):
        if files.changed_at(self.path) == self.read_at:
            return
        lines, changes = files.lines(self.path), []
        for line in lines:
            if change := change_in(line):
                changes.append(change)
            else:
                print(f"{self.path}: a line can't be read, and is put aside: {line[:80]}", file=sys.stderr, flush=True)
                files.append(self.path.with_name(self.path.name + files.UNREADABLE), line)
        self.keep(changes, len(lines))

    def keep(self, changes, lines=None):
        """These take the place of all others. `lines` are in the file already."""
        self.known = {key_of(change): change for change in without_overtaken(changes)}
        if len(self.known) != lines:
            files.write(self.path, "".join(f"{text_of(change)}\n" for change in self))
        self.read_at = files.changed_at(self.path)

    def add(self, changes):
        """One that comes again counts once."""
        new = {}
        for change in changes:
            known = self.known.get(key_of(change)) or new.setdefault(key_of(change), change)
            if known != change:
                raise Wrong(f"one number for two changes: {known} and {change}")
        if new:
            files.append(self.path, "\n".join(map(text_of, new.values())))
            self.known |= new
            self.read_at = files.changed_at(self.path)


def key_of(change):
    return change["device_id"], change["id"]


def text_of(change):
    return json.dumps(change, ensure_ascii=False)


def is_change(document):
    return isinstance(document, dict) and all(type(document.get(name)) is kind for name, kind in FIELDS.items())


def change_in(line):
    """None when it is none."""
    with contextlib.suppress(ValueError, RecursionError):
        change = json.loads(line)
        return change if is_change(change) else None
    return None


def without_overtaken(changes):
    """The changes that still say something. One is overtaken by a later one of the same device and field, a number only by one
    that isn't lower, and of the things of the island, of which each state counts, only by one that differs in nothing but the
    place. All amounts stay, since they add up, and the last change of each device, by which it is known how much there is."""
    last, latest, kept = {}, {}, set()
    for change in changes:
        last[change["device_id"]] = max(change["id"], last.get(change["device_id"], 0))
    for change in sorted(changes, key=lambda change: -change["apply_time"]):
        if change["field_delta"]:
            kept.add(key_of(change))
            continue
        moment, device, text = change["apply_time"], change["device_id"], change["field_value"]
        value = 0 if change["is_string"] or not re.fullmatch(r"-?\d+", text) else int(text)
        state = PLACE.sub("", text) if change["model_type"] == "IsoObjects" else ""
        later = latest.setdefault((device, change["model_type"], change["model_name"], change["field_name"], state), [])
        if change["id"] == last[device] or all(moment == since or value > other for since, other in later):
            kept.add(key_of(change))
            later.append((moment, value))
    return [change for change in changes if key_of(change) in kept]
