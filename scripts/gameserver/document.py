import json


class Document:
    """A file that people can read and change, also while the server runs."""

    def __init__(self, path, **data):
        self.path, self.data = path, data
        self.read_at = self.kept = None
        self.refresh()

    def __getitem__(self, key):
        return self.data[key]

    def __setitem__(self, key, value):
        self.data[key] = value

    def refresh(self):
        changed_at = self.path.stat().st_mtime_ns if self.path.exists() else None
        if changed_at != self.read_at:
            self.kept = self.path.read_text(encoding="utf-8")
            self.data |= json.loads(self.kept)
            self.read_at = changed_at

    def text(self):
        return json.dumps(self.data, ensure_ascii=False, indent=1)

    def save(self):
        text = self.text()
        if text == self.kept:
            return
        self.path.parent.mkdir(parents=True, exist_ok=True)
        new = self.path.with_suffix(".new")
        new.write_text(text, encoding="utf-8")
        new.replace(self.path)
        self.read_at, self.kept = self.path.stat().st_mtime_ns, text
