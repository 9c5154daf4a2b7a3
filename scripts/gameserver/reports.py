"""Crash reports, each in a file as it came. They know a device by the name that reports use."""
import json
import time

from gameserver import files


class Reports:
    def __init__(self, folder):
        self.folder = folder / "reports"

    def take(self, sent):
        files.write(self.folder / f"{time.time_ns()}.json", json.dumps(sent, ensure_ascii=False, indent=1))

    def of(self, reported):
        """The files about one device."""
        return [file for file in sorted(self.folder.glob("*.json")) if reported.encode() in file.read_bytes()]

    def forget(self, reported):
        for file in self.of(reported):
            file.unlink()
