"""What games report: a file for each device in events/, in each line a batch of events as it came."""
import json
import re

from gameserver import files
from gameserver.description import Wrong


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
            self.known[file] = {number_of(event) for event in read(file)}
        new = [event for event in sent["events"] if number_of(event) not in self.known[file]]
        if not new:
            return
        files.append(file, json.dumps(sent | {"events": new}, ensure_ascii=False))
        self.known[file] |= {number_of(event) for event in new}

    def forget(self, reported):
        file = self.file_of(reported)
        file.unlink(missing_ok=True)
        self.known.pop(file, None)


def number_of(event):
    return event["args"].get("sessionNumber"), event["args"].get("number")


def read(file):
    """The device's events in their order, each once. Half a line, as a kill leaves it, is passed over."""
    events = {}
    for line in files.lines(file):
        try:
            batch = json.loads(line)
        except ValueError:
            continue
        for event in batch["events"]:
            events.setdefault(number_of(event), event)
    return list(events.values())
