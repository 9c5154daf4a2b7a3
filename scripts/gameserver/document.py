import json

from gameserver import files


class Document:
    """A file that people can read and change, also while the server runs."""

    def __init__(self, path, **data):
        self.path, self.data = path, data
        self.example = {name: type(value)() for name, value in data.items()}
        self.read_at = self.kept = None
        self.refresh()

    def __getitem__(self, key):
        return self.data[key]

    def __setitem__(self, key, value):
        self.data[key] = value

    def changed_at(self):
        try:
            return self.path.stat().st_mtime_ns
        except FileNotFoundError:
            return None

    def refresh(self):
        """False when there is no such file, or none that can be read."""
        changed_at = self.changed_at()
        if changed_at != self.read_at:
            document = files.read(self.path, self.example)
            self.data |= document or {}
            self.read_at, self.kept = (None, None) if document is None else (changed_at, self.text())
        return self.read_at is not None

    def text(self):
        return json.dumps(self.data, ensure_ascii=False, indent=1)

    def save(self):
        text = self.text()
        if text != self.kept:
            files.write(self.path, text)
            self.read_at, self.kept = self.changed_at(), text
