#!/usr/bin/env python3
"""scripts/server.py answers as docs/server.md shows, and the game asks as it says.

    tests/server_test.py build/game
"""
import contextlib
import json
import pathlib
import re
import subprocess
import sys
import tempfile
import time
import unittest
import urllib.parse
import urllib.request

ROOT = pathlib.Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "scripts"))

from gameserver.description import Description

GAME = pathlib.Path(sys.argv.pop()).resolve()


@contextlib.contextmanager
def running_server(folder):
    """Its address. What it printed stands in the folder's file "printed" afterwards."""
    command = [ROOT / "scripts/server.py", "--port", "0", "--data", folder, "--content", GAME.parent / "content"]
    with open(folder / "printed", "w", encoding="utf-8") as printed, subprocess.Popen(command, stdout=printed) as program:
        try:
            while not (lines := (folder / "printed").read_text().splitlines()):
                time.sleep(0.01)
            yield lines[0]
        finally:
            program.kill()


def ask(url, example, token):
    headers = {"Authorization": f"Bearer {token}"} if token else {}
    form = {"_method": example.method.lower()}
    if example.path.endswith("/item/"):
        form = {"payload": json.dumps(example.sent)}
    elif example.path.endswith("/switch-focus-group"):
        form |= example.sent
    elif example.sent is not None:
        form["data"] = json.dumps(example.sent)
    body = None if example.method == "GET" else urllib.parse.urlencode(form).encode()
    with urllib.request.urlopen(urllib.request.Request(url + example.path, body, headers)) as answer:
        return json.load(answer)


def fits(shown, document):
    if isinstance(shown, dict) and isinstance(document, dict):
        return shown.keys() == document.keys() and all(fits(shown[name], document[name]) for name in shown)
    if isinstance(shown, list) and isinstance(document, list):
        if shown[-1:] == ["…"]:
            shown = shown[:-1]
            document = document[:len(shown)]
        return len(shown) == len(document) and all(map(fits, shown, document))
    if isinstance(shown, str) and isinstance(document, str):
        return re.fullmatch(".*".join(map(re.escape, shown.split("…"))), document, re.DOTALL) is not None
    return shown in (document, "…")


class ServerTest(unittest.TestCase):
    maxDiff = None

    def setUp(self):
        temporary = tempfile.TemporaryDirectory()
        self.addCleanup(temporary.cleanup)
        self.folder = pathlib.Path(temporary.name)

    def complaints(self):
        file = self.folder / "complaints.txt"
        return file.read_text(encoding="utf-8") if file.exists() else ""

    def test_the_server_answers_as_described(self):
        examples = Description((ROOT / "docs/server.md").read_text(encoding="utf-8")).examples
        token = None
        with running_server(self.folder) as url:
            for example in examples:
                with self.subTest(f"{example.method} {example.path}"):
                    answered = ask(url, example, token)
                    self.assertTrue(fits(example.answered, answered), json.dumps(answered, ensure_ascii=False)[:2000])
                    if example.path == "/mobile/auth":
                        token = answered["token"]
        self.assertEqual(self.complaints(), "")

    def test_the_game_asks_as_described(self):
        with running_server(self.folder) as url:
            game = subprocess.run([GAME, "--headless", "--server", url, "--data", self.folder / "device", "--level", "1",
                                   "--bot", "--frames", "1000", "--step", "0.05"], capture_output=True, text=True)
        self.assertEqual(game.returncode, 0, game.stderr)
        self.assertEqual(self.complaints(), "")
        calls = set(re.findall(r"^([A-Z]+ /\S*) 200$", (self.folder / "printed").read_text(), re.MULTILINE))
        for call in ("POST /mobile/auth", "POST /mobile/modifications", "PUT /mobile/modifications",
                     "GET /mobile/user-persistent-prefs", "GET /parameters.json", "GET /karma/constants"):
            self.assertIn(call, calls)
        shipped, stored = (json.loads((folder / "karma.json").read_text())
                           for folder in (GAME.parent / "content/shipped", self.folder / "device"))
        for name in "decreaseOnStars", "decreaseOnSuccessiveWins", "tierBorders", "startFromLevel":
            self.assertEqual(stored[name], shipped[name])


if __name__ == "__main__":
    unittest.main()
