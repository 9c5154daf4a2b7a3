#!/usr/bin/env python3
"""scripts/server.py --editor answers as docs/server.md shows, and writes levels alone.

    tests/editor_server_test.py build/leveltext

REQUESTS=10000 sends more random ones.
"""
import contextlib
import http.client
import json
import os
import pathlib
import random
import re
import shutil
import socket
import subprocess
import sys
import tempfile
import unittest
import urllib.parse

ROOT = pathlib.Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "scripts"))

from gameserver.description import Description, fits

PROGRAM = pathlib.Path(sys.argv.pop()).resolve()
SECRETS = {"login": "editor", "password": "Sand4Castle7", "key": "coral0reef1"}
ADMIN = "/index.php?r=level_editor/"


def files_in(folder):
    return {str(file.relative_to(folder)): file.read_bytes() for file in sorted(folder.rglob("*")) if file.is_file()}


class EditorServerTest(unittest.TestCase):
    maxDiff = None

    def setUp(self):
        temporary = tempfile.TemporaryDirectory()
        self.addCleanup(temporary.cleanup)
        self.folder = pathlib.Path(temporary.name)
        self.levels = self.folder / "project/content/levels"
        shutil.copytree(ROOT / "content/levels", self.levels)
        self.start(self.levels)

    def start(self, levels):
        (self.folder / "data").mkdir(exist_ok=True)
        listening = socket.create_server(("127.0.0.1", 0))  # as the game does it
        self.addCleanup(listening.close)
        words = [sys.executable, ROOT / "scripts/server.py", "--socket", str(listening.fileno()), "--data", self.folder / "data",
                 "--content", PROGRAM.parent / "content", "--editor", levels, "--leveltext", PROGRAM]
        self.printed = open(self.folder / "printed", "w+", encoding="utf-8")
        self.addCleanup(self.printed.close)
        program = self.program = subprocess.Popen(words, stdin=subprocess.PIPE, stdout=self.printed, stderr=self.printed,
                                                  pass_fds=[listening.fileno()])
        self.addCleanup(program.wait)
        self.addCleanup(program.kill)
        self.addCleanup(program.stdin.close)
        program.stdin.write(json.dumps(SECRETS).encode() + b"\n")
        program.stdin.flush()
        while not (lines := (self.folder / "printed").read_text().splitlines()):
            self.assertIsNone(program.poll())
        self.host = lines[0].removeprefix("http://")

    def send(self, method, path, body, headers):
        """Status and text of the answer."""
        connection = http.client.HTTPConnection(self.host, timeout=60)
        with contextlib.closing(connection):
            connection.request(method, path, body, headers)
            answer = connection.getresponse()
            return answer.status, answer.read().decode()

    def request(self, method, path, sent=None, headers=None, secrets=SECRETS):
        """What the editor would send."""
        if path.startswith(ADMIN + "auth"):
            return "PUT", path, json.dumps(secrets | {"key": None} if sent is None else sent), {}
        query = urllib.parse.urlencode({name: secrets[name] for name in ("login", "password") if name in secrets})
        form = {"_method": method.lower()} | ({} if sent is None else {"data": json.dumps(sent)})
        more = {"M3EditorAPIKey": secrets["key"], "M3EditorUser": "Ann"} if "r=" in path and "key" in secrets else {}
        return ("POST", f"{path}{'&' if '?' in path else '?'}{query}", urllib.parse.urlencode(form),
                {"Content-Type": "application/x-www-form-urlencoded"} | more | (headers or {}))

    def ask(self, *words, **more):
        status, text = self.send(*self.request(*words, **more))
        return status, json.loads(text) if text else None

    def text(self, name):
        return (self.levels / name).read_text(encoding="utf-8")

    def test_it_answers_as_shown(self):
        before = files_in(self.levels)
        for example in Description((ROOT / "docs/server.md").read_text(encoding="utf-8")).examples:
            if example.path.startswith(("/editor-api/", "/index.php")):
                sent = {name: SECRETS[name] for name in example.sent} if "auth" in example.path else example.sent
                with self.subTest(f"{example.method} {example.path}"):
                    status, answered = self.ask(example.method, example.path, sent)
                    self.assertEqual(status, 200, answered)
                    self.assertTrue(fits(example.answered, answered), json.dumps(answered, ensure_ascii=False)[:2000])
        now = files_in(self.levels)
        self.assertEqual([name for name in now | before if now.get(name) != before.get(name)], ["60.level"])
        self.assertEqual(now["60.level"], before["60.level"].replace(b": The Squid", b": The Giant Squid"))

    def test_a_level_comes_at_the_end_and_goes_there(self):
        before, season = files_in(self.levels), "/editor-api/season/1/episode"
        for _ in range(2):  # an answer may get lost
            self.assertEqual(self.ask("POST", f"{season}/6/level", {"name": "91", "title": "Sand"}), (200, {"id": 91}))
        self.assertEqual(self.ask("POST", season, {"name": "The Atoll"}), (200, {"id": 7}))
        self.assertEqual(self.ask("POST", f"{season}/7/level", {"name": "92"}), (200, {"id": 92}))
        self.assertIn("6 The Way Home: 76-91\n7 The Atoll: 92\n", self.text("season1.season"))
        self.assertTrue(self.text("91.level").startswith("name: Sand\nmoves: 20\ngoals: redBlock 20\n"))
        for method, path, sent in (("POST", f"{season}/6/level", {"name": "93"}),  # later ones would get other numbers
                                   ("POST", f"{season}/7/level", {"name": "95"}), ("DELETE", f"{season}/4", None),
                                   ("DELETE", f"{season}/1/level/1", None), ("DELETE", "/editor-api/season/1", None)):
            self.assertEqual(self.ask(method, path, sent)[0], 400, path)
        for _ in range(2):
            self.assertEqual(self.ask("DELETE", f"{season}/7"), (200, {"id": 7}))
            self.assertEqual(self.ask("DELETE", f"{season}/6/level/91"), (200, {"id": 91}))
        self.assertEqual(files_in(self.levels), before)

    def test_levels_of_a_live_event_are_written_in_its_folder_alone(self):
        levels = self.folder / "project/content/bundles/buoys/levels"
        shutil.copytree(ROOT / "content/bundles/buoys/levels", levels)
        before = files_in(self.folder / "project")
        self.start(levels)
        status, models = self.ask("GET", f"{ADMIN}models")
        self.assertEqual((status, [one["name"] for one in models["levels"]]), (200, [f"buoys/{i + 1}" for i in range(10)]))
        for name, new in (("buoys/4", "moves: 23"), ("buoys/10", "moves: 24")):
            number = next(one["id"] for one in models["levels"] if one["name"] == name)
            opened = self.ask("GET", f"{ADMIN}level/view&id={number}")[1]
            self.assertEqual(opened["file"], f"{name.removeprefix('buoys/')}.level")
            text = re.sub(r"moves: \d+", new, opened["text"])
            sent = {"text": text, "version": opened["version"]}
            self.assertEqual(self.ask("PUT", f"{ADMIN}level/save&id={number}", sent)[0], 200)
            self.assertEqual((levels / opened["file"]).read_text(encoding="utf-8"), text)
        for path, sent in (("season", {"name": "season3"}), ("season/1/episode", {"name": "The Atoll"}),
                           ("season/1/episode/6/level", {"name": "91"})):
            self.assertIn(self.ask("POST", f"/editor-api/{path}", sent)[0], (400, 404), path)
        now = files_in(self.folder / "project")
        self.assertEqual({name.rpartition("/")[2] for name in now | before if now.get(name) != before.get(name)},
                         {"4.level", "10.level"})

    def test_what_somebody_has_changed_meanwhile_stays(self):
        save, view = f"{ADMIN}level/save&id=60", f"{ADMIN}level/view&id=60"
        opened = self.ask("GET", view)[1]
        mine = opened["text"].replace("moves: 22", "moves: 19")
        theirs = opened["text"].replace("moves: 22", "moves: 21")
        (self.levels / "60.level").write_text(theirs, encoding="utf-8")
        status, answer = self.ask("PUT", save, {"text": mine, "version": opened["version"]})
        self.assertEqual((status, answer), (409, {"error": "60.level has changed since you opened it"}))
        self.assertEqual(self.text("60.level"), theirs)
        status, answer = self.ask("PUT", save, {"text": mine, "version": self.ask("GET", view)[1]["version"]})
        self.assertEqual((status, self.text("60.level")), (200, mine))
        self.assertEqual(self.ask("PUT", save, {"text": mine, "version": opened["version"]})[0], 200)  # it got lost
        board = opened["ingame_data"] | {"name": "60"}  # a model is called like its level
        self.assertEqual(self.ask("PUT", save, {"title": "The Squid", "ingame_data": json.dumps(board)})[0], 200)
        self.assertEqual(self.text("60.level"), opened["text"])  # with all its comments

    def test_faults_are_put_right_by_the_next_save(self):
        save, text = f"{ADMIN}level/save&id=60", self.text("60.level")
        for number, fault in enumerate(("lost", "cut", "error", "twice")):
            new = text.replace("moves: 22", f"moves: {number + 20}")
            (self.folder / "data/fault.txt").write_text(fault)
            with contextlib.suppress(http.client.HTTPException, ValueError, OSError):
                self.assertEqual(self.ask("PUT", save, {"text": new})[0] == 200, fault == "twice")
            (self.folder / "data/fault.txt").write_text("")
            self.assertEqual(self.ask("PUT", save, {"text": new})[0], 200)
            self.assertEqual(self.text("60.level"), new)

    def test_it_ends_with_whoever_started_it(self):
        self.assertEqual(self.ask("GET", f"{ADMIN}level/view&id=60")[0], 200)
        self.program.stdin.close()
        self.assertEqual(self.program.wait(60), 0)

    def test_nobody_else_can_write(self):
        before = files_in(self.folder / "project")
        port = self.host.rpartition(":")[2]
        text = self.text("60.level").replace("moves: 22", "moves: 18")
        words = "PUT", f"{ADMIN}level/save&id=60", {"text": text}
        cases = [{"secrets": {name: value for name, value in SECRETS.items() if name != missing}} for missing in SECRETS]
        cases += [{"secrets": SECRETS | {name: "guessed"}} for name in SECRETS]
        cases += [{"headers": headers} for headers in (
            {"Origin": f"http://{self.host}"}, {"Origin": "null"}, {"Host": f"evil.example:{port}"},
            {"Host": f"localhost:{port}"}, {"Host": "127.0.0.1"})]
        for case in cases:
            self.assertEqual(self.send(*self.request(*words, **case))[0], 403, case)
        for sent in ({"login": "editor", "password": "guessed"}, {}, [], "text"):
            self.assertEqual(self.ask("PUT", f"{ADMIN}auth/index", sent)[0], 403, sent)
        for path in ("/reported", "/files/a.txt", "/mobile/auth"):
            self.assertEqual(self.send("GET", path, None, {})[0], 403)
        self.assertEqual(files_in(self.folder / "project"), before)
        self.assertEqual(self.ask(*words)[0], 200)
        printed = (self.folder / "printed").read_text() + str(files_in(self.folder / "data"))
        commands = b"".join(file.read_bytes() for file in pathlib.Path("/proc").glob("[0-9]*/cmdline") if os.access(file, os.R_OK)
                            and self.levels.as_posix() in file.read_text(errors="replace"))
        for secret in (SECRETS["password"], SECRETS["key"]):
            self.assertNotIn(secret, printed)
            self.assertNotIn(secret.encode(), commands)

    def test_it_writes_no_other_files(self):
        outside = self.folder / "outside"
        outside.mkdir()
        (outside / "60.level").write_text("mine")
        (self.levels / "payed_recently").symlink_to(outside)
        (self.levels / "61.level").unlink()
        (self.levels / "61.level").symlink_to(outside / "61.level")
        (outside / "61.level").write_text(text := (ROOT / "content/levels/61.level").read_text())
        before, others = files_in(self.folder / "project"), files_in(outside)
        good = self.text("60.level")
        save = f"{ADMIN}level/save&id="
        for method, path, sent in (
                ("PUT", f"{save}61", {"text": text.replace("moves: ", "moves: 1")}),
                ("PUT", f"{ADMIN}level/create-adaptation", {"condition": "payed_recently", "level_id": 60, "text": good}),
                ("PUT", f"{ADMIN}level/create-adaptation", {"condition": "../passed", "level_id": 60}),
                ("POST", "/editor-api/season", {"name": "../season3"}), ("POST", "/editor-api/season", {"name": "a/b"}),
                ("POST", "/editor-api/season", {"name": "/tmp/a"}), ("POST", "/editor-api/season", {"name": ""}),
                ("POST", "/editor-api/season/1/episode", {"name": "A\nmain: no"}),
                ("PUT", f"{save}60", {"text": good + "# " + "x" * 1_000_000}),
                ("PUT", f"{save}60", {"text": good.replace("moves: 22", "moves: 0")}),
                ("PUT", f"{save}60", {"text": good.replace("o o o", "o ? o")}),
                ("PUT", f"{save}60", {"ingame_data": {"name": "x"}}), ("PUT", f"{save}60", []),
                ("PUT", "/editor-api/level/load", {"server": "http://evil.example", "levels": ["1"]})):
            self.assertEqual(self.ask(method, path, sent)[0], 400, (path, str(sent)[:80]))
        self.assertEqual((files_in(self.folder / "project"), files_in(outside)), (before, others))

    def test_random_requests_change_levels_alone(self):
        chance = random.Random(7)
        (self.folder / "project/other.txt").write_text("mine")
        examples = [one for one in Description((ROOT / "docs/server.md").read_text(encoding="utf-8")).examples
                    if one.path.startswith(("/editor-api/", "/index.php"))]
        words = ["../", "..%2f", "/etc/passwd", "\0", "-1", "60", "91", "7", "null", "%", "name", "text", "{}", "[", "é", "1e9",
                 "season", "main", "true", "\n", "\\", "60.level", "passed", str(self.folder / "project/other.txt")]
        for _ in range(int(os.environ.get("REQUESTS", "250"))):
            example = chance.choice(examples)
            path, sent = example.path, json.dumps(example.sent)
            for _ in range(chance.randrange(4)):
                at, word = chance.randrange(len(path)), chance.choice(words)
                path = "/" + path[1:at] + urllib.parse.quote(word, safe="%/.") + path[at + chance.randrange(3):]
                at = chance.randrange(len(sent))
                sent = sent[:at] + chance.choice(words) + sent[at + chance.randrange(5):]
            method, path, _, headers = self.request(example.method, path)
            body = urllib.parse.urlencode({"_method": example.method.lower(), "data": sent})
            status, answer = self.send(method, path, body, headers)
            self.assertIn(status, (200, 400, 403, 404, 409), (path, sent, answer))
        for name in files_in(self.folder / "project"):
            self.assertRegex(name, r"^other.txt$|^content/levels/([\w-]+/)?([1-9]\d*\.level|[\w-]+\.season|levels.texts.csv)$")
        self.assertEqual((self.folder / "project/other.txt").read_text(), "mine")
        self.assertEqual(sorted(path.name for path in self.folder.iterdir()), ["data", "printed", "project"])
        self.assertNotIn("Traceback", (self.folder / "printed").read_text())
        self.assertEqual(json.loads(subprocess.run([PROGRAM, "catalogue", self.levels], capture_output=True, check=True,
                                                   stdin=subprocess.DEVNULL).stdout)["errors"], [])


if __name__ == "__main__":
    unittest.main()
