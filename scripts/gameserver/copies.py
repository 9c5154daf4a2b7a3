"""Copies of all that is kept of a player: files that a browser opens for a day, under addresses that nobody can guess."""
import html
import json
import re
import secrets

from gameserver import files

OPEN_FOR = 86400  # seconds


class Copies:
    """Their names tell the player and until when."""

    def __init__(self, folder, clock):
        self.folder, self.clock = folder / "copies", clock

    def write(self, player, parts):
        """The file's name. Of each part the title and the document."""
        self.drop_old()
        name = f"{player}.{int(self.clock()) + OPEN_FOR}.{secrets.token_hex(16)}.html"
        page = "<!doctype html><meta charset=utf-8><title>Nearly</title>"
        for title, part in parts.items():
            if part:
                text = json.dumps(part, ensure_ascii=False, indent=1)
                page += f"<h2>{html.escape(title)}</h2><pre>{html.escape(text)}</pre>"
        files.write(self.folder / name, page)
        return name

    def read(self, name):
        self.drop_old()
        file = self.folder / name
        return file.read_bytes() if re.fullmatch(r"\d+\.\d+\.[0-9a-f]{32}\.html", name) and file.exists() else None

    def drop_old(self):
        for file in self.folder.glob("*.html"):
            if int(file.name.split(".")[1]) < self.clock():
                file.unlink()

    def forget(self, player):
        for file in self.folder.glob(f"{player}.*"):
            file.unlink()
