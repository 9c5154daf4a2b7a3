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

    def refresh(self):
        """False when there is no such file, or none that can be read."""
        changed_at = files.changed_at(self.path)
        if changed_at != self.read_at:
            document = files.read(self.path, self.example)
            self.data |= document or {}
            self.read_at, self.kept = (None, None) if document is None else (changed_at, json.dumps(self.data))
        return self.read_at is not None

    def save(self):
        data = json.dumps(self.data)
        if data != self.kept:
            files.write(self.path, json.dumps(self.data, ensure_ascii=False, indent=1))
            self.read_at, self.kept = files.changed_at(self.path), data
