#!/usr/bin/env python3
"""scripts/server.py answers as docs/server.md shows, and the game asks as it says.

    tests/server_test.py build/game
"""
import collections
import contextlib
import http.client
import json
import os
import pathlib
import re
import subprocess
import sys
import tempfile
import time
import unittest
import urllib.error
import urllib.parse
import urllib.request

ROOT = pathlib.Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "scripts"))

from gameserver.description import Description

GAME = pathlib.Path(sys.argv.pop()).resolve()


@contextlib.contextmanager
def running_server(folder, now=""):
    """Its address. What it printed stands in the folder's file "printed" afterwards."""
    command = [ROOT / "scripts/server.py", "--port", "0", "--data", folder, "--content", GAME.parent / "content",
               "--now", now]
    with open(folder / "printed", "w", encoding="utf-8") as printed, subprocess.Popen(command, stdout=printed) as program:
        try:
            while not (lines := (folder / "printed").read_text().splitlines()):
                time.sleep(0.01)
            yield lines[0]
        finally:
            program.kill()


Asked = collections.namedtuple("Asked", "method path sent")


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
        return answer.read().decode() if example.path == "/events" else json.load(answer)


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
        token, account = None, {"token": None}
        with running_server(self.folder, "2027-02-02 12:00") as url:
            for example in examples:
                with self.subTest(f"{example.method} {example.path}"):
                    if example.path == "/mobile/auth" and example.sent["accessToken"]:
                        example.sent |= {"socialUserId": account["userId"], "accessToken": account["token"]}
                    answered = ask(url, example, account["token"] if example.path.startswith("/network/") else token)
                    self.assertTrue(fits(example.answered, answered), json.dumps(answered, ensure_ascii=False)[:2000])
                    if example.path == "/mobile/auth":
                        token = answered["token"]
                    if example.path == "/network/login":
                        account = answered
        self.assertEqual(self.complaints(), "")

    def test_it_refuses_what_no_game_asks(self):
        def status(url, path="/mobile/auth", body=None, headers={}):
            connection = http.client.HTTPConnection(urllib.parse.urlsplit(url).netloc, timeout=10)
            with contextlib.closing(connection):
                connection.request("POST" if body is not None else "GET", path, body, headers)
                return connection.getresponse().status

        with running_server(self.folder) as url:
            (self.folder / "files").mkdir()
            (self.folder / "files/a.txt").write_text("for all")
            (self.folder / "players/1.json").write_text("{}")
            port = url.rpartition(":")[2]
            brackets = "data=" + "[" * 200_000
            for name, expected, asked in (
                    ("a file", 200, {"path": "/files/a.txt"}),
                    ("a player's file", 404, {"path": "/files/../players/1.json"}),
                    ("the same in other letters", 404, {"path": "/files/%2e%2e/players/1.json"}),
                    ("the game's own page", 200, {"path": "/files/a.txt", "headers": {"Origin": url}}),
                    ("another page", 400, {"path": "/files/a.txt", "headers": {"Origin": "http://a.example"}}),
                    ("another name", 400, {"path": "/files/a.txt", "headers": {"Host": f"a.example:{port}"}}),
                    ("too long", 400, {"headers": {"Content-Length": "400000000"}, "body": ""}),
                    ("no length", 400, {"headers": {"Content-Length": "much"}, "body": ""}),
                    ("less than nothing", 400, {"headers": {"Content-Length": "-1"}, "body": ""}),
                    ("no text", 400, {"body": b"data=\xff\xfe"}),
                    ("half a letter", 400, {"body": 'data={"deviceId": "\\ud800"}'}),
                    ("brackets", 400, {"body": brackets})):
                with self.subTest(name):
                    self.assertEqual(status(url, **asked), expected)

    def test_a_changed_level_can_be_taken_back(self):
        def level(url):
            with urllib.request.urlopen(f"{url}/focus-group/28/levels") as answer:
                date = next(one["updated_at"] for one in json.load(answer) if one["name"] == "7")
            with urllib.request.urlopen(f"{url}/focus-group/28/levels/7") as answer:
                return date, json.load(answer)

        with running_server(self.folder) as url:
            shipped = level(url)
            file = self.folder / "levels/7.json"
            file.parent.mkdir()
            dates = [shipped[0]]
            for day, changes in enumerate(('{"lobby_data": {"new": 1}}', "{}"), 1):
                file.write_text(changes)
                os.utime(file, (time.time() + day * 86400,) * 2)
                date, now = level(url)
                dates.append(date)
                self.assertEqual(now == shipped[1], changes == "{}")
        self.assertEqual(dates, sorted(set(dates)))

    def test_a_tournament_from_its_beginning_to_the_next_league(self):
        """Each point counts once, others play meanwhile, and the league is that of the place."""
        description = Description((ROOT / "docs/server.md").read_text(encoding="utf-8"))
        log_in = next(example for example in description.examples if example.path == "/mobile/auth")

        def call(url, token, method, path="", sent=None):
            return ask(url, Asked(method, f"/tournament/{path}", sent), token)

        def at(url, token, date):
            (self.folder / "now.txt").write_text(date)
            return call(url, token, "GET", name)

        def scores(tournament):
            return {key: one["score"] for key, one in tournament["team_stat"].items() if isinstance(one, dict)}

        with running_server(self.folder, "2027-02-03 10:01") as url:
            first, second = (ask(url, Asked("POST", "/mobile/auth", log_in.sent | {"deviceId": device}), None)["token"]
                             for device in ("a", "b"))
            name = next(one["id"] for one in call(url, first, "GET") if one["event_id"] == "2")
            joined = call(url, first, "POST", name)
            self.assertEqual(len(scores(joined)), 20)
            self.assertEqual(sum(scores(joined).values()), 0)
            self.assertEqual(call(url, second, "POST", name)["team_stat"]["groupId"], joined["team_stat"]["groupId"])
            call(url, first, "PUT", name, {"incScore": 2000})
            evening = scores(at(url, first, "2027-02-04 22:00"))
            self.assertEqual(evening["0"], 2000)
            self.assertGreater(sum(evening.values()), 2500)
            self.assertEqual(at(url, second, "2027-02-05 18:14")["team_stat"]["0"]["score"], 0)
            self.assertEqual(call(url, first, "GET", "league")["league"], "Wood")
            final = at(url, first, "2027-02-05 18:16")
            self.assertEqual(scores(final), scores(at(url, first, "2027-02-09 18:16")))
            self.assertEqual(call(url, first, "GET", "league"),
                             {"league": "Iron", "prev_league": "Wood", "tournament_id": name})
            self.assertEqual(call(url, second, "GET", "league")["league"], "Wood")
            (self.folder / "now.txt").write_text("2027-04-30 12:00")
            with self.assertRaises(urllib.error.HTTPError) as gone:
                call(url, first, "GET", name)
            self.assertEqual(gone.exception.code, 418)

    def test_a_game_brings_its_own_server_which_ends_with_it(self):
        def until(happens, seconds):
            end = time.monotonic() + seconds
            while not happens() and time.monotonic() < end:
                time.sleep(0.05)
            return happens()

        def servers():
            return [file.parent.name for file in pathlib.Path("/proc").glob("[0-9]*/cmdline")
                    if str(players / "server").encode() in read(file)]

        def read(file):
            with contextlib.suppress(OSError):  # it has just ended
                return file.read_bytes()
            return b""

        players = self.folder / "own"
        command = [GAME, "--headless", "--own-server", ROOT / "scripts/server.py", "--server", "own", "--data", players]
        for _ in range(2):  # a new start at once goes on with the same files
            with subprocess.Popen(command) as game:
                has_met = until(lambda: len(servers()) == 1 and list(players.glob("server/players/1.json")), 40)
                game.kill()
            self.assertTrue(has_met)
            self.assertTrue(until(lambda: not servers(), 3))  # one second, when nothing else runs
        self.assertEqual(len(list(players.glob("server/players/*.json"))), 1)
        command[3] = ROOT / "none"
        without = subprocess.run([*command, "--frames", "100"], capture_output=True, text=True)
        self.assertEqual(without.returncode, 0, without.stderr)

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
