"""Crash reports, each in a file as it came. They know a device by the name that reports use."""
import json
import time


class Reports:
    def __init__(self, folder):
        self.folder = folder / "reports"

    def take(self, sent):
        self.folder.mkdir(exist_ok=True)
        text = json.dumps(sent, ensure_ascii=False, indent=1)
        (self.folder / f"{time.time_ns()}.json").write_text(text, encoding="utf-8")

    def of(self, reported):
        """The files about one device."""
        return [file for file in sorted(self.folder.glob("*.json")) if reported in file.read_text(encoding="utf-8")]

    def forget(self, reported):
        for file in self.of(reported):
            file.unlink()
