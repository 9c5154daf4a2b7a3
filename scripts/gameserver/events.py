"""What games report: a file for each device in events/, in each line a batch of events as it came."""
import json
import re

from gameserver import files
from gameserver.description import Wrong

KEPT_FOR = 8 * 7 * 86400  # seconds before the device's latest batch
MOST_AT_ONCE = 500  # events of a batch: no more can come again


class Events:
    def __init__(self, folder):
        self.folder, self.known = folder / "events", {}

    def file_of(self, device):
        if not re.fullmatch("[0-9a-f]{16}", device):
            raise Wrong(f"{device[:40]} is no device")
        return self.folder / f"{device}.txt"

    def take(self, sent):
        """Keeps what is new: a batch whose answer got lost comes again, maybe with later events."""
        file = self.file_of(sent["device_id"])
        if file not in self.known:
            self.known[file] = self.open(file)
        new = [event for event in sent["events"] if number_of(event) not in self.known[file]]
        if not new:
            return
        files.append(file, json.dumps(sent | {"events": new}, ensure_ascii=False))
        self.known[file] |= {number_of(event) for event in new}

    @staticmethod
    def open(file):
        """Drops what is old, and gives the numbers of the last events."""
        lines = files.lines(file)
        oldest = begin_of(lines[-1]) - KEPT_FOR if lines else 0
        young = [line for line in lines if begin_of(line) > oldest]
        if len(young) < len(lines):
            files.write(file, "".join(f"{line}\n" for line in young))
        numbers = set()
        for line in reversed(young):
            if len(numbers) >= MOST_AT_ONCE:
                break
            numbers |= {number_of(event) for event in events_in(line)}
        return numbers

    def forget(self, reported):
        file = self.file_of(reported)
        file.unlink(missing_ok=True)
        self.known.pop(file, None)


def number_of(event):
    return event["args"].get("sessionNumber"), event["args"].get("number")


def begin_of(line):
    """When the first event of a batch was; 0 in half a line."""
    found = re.search(r'"timestamp": "(\d+)"', line)
    return int(found[1]) if found else 0


def events_in(line):
    """None in half a line, as a kill leaves it."""
    try:
        return json.loads(line)["events"]
    except ValueError:
        return []


def read(file):
    """The device's events in their order, each once."""
    events = {}
    for line in files.lines(file):
        for event in events_in(line):
            events.setdefault(number_of(event), event)
    return list(events.values())
