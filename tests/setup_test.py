#!/usr/bin/env python3
"""Commands that build can be started side by side."""
import contextlib
import os
import pathlib
import shutil
import signal
import subprocess
import tempfile
import unittest

# Each build waits until somebody writes into the gate, and leaves something running, as a compiler's cache may.
CMAKE = """#!/bin/sh
echo builds >&2
read -r _ <gate
sleep 1000 </dev/null >/dev/null 2>&1 &
"""


class Builds(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.folder = pathlib.Path(folder.name)
        for name in ("play", "scripts/setup.sh", "scripts/packages.txt"):
            (self.folder / name).parent.mkdir(exist_ok=True)
            shutil.copy(name, self.folder / name)
        os.mkfifo(self.folder / "gate")
        for name, text in {"bin/cmake": CMAKE, "build/game": "#!/bin/sh\necho plays >&2", "build/build.ninja": ""}.items():
            (self.folder / name).parent.mkdir(exist_ok=True)
            (self.folder / name).write_text(text, encoding="utf-8")
            (self.folder / name).chmod(0o755)

    def start(self):
        path = f"{self.folder}/bin:{os.environ['PATH']}"
        game = self.enterContext(subprocess.Popen(
            ["./play"], cwd=self.folder, env=os.environ | {"PATH": path}, text=True,
            stdout=subprocess.DEVNULL, stderr=subprocess.PIPE, start_new_session=True))
        self.addCleanup(self.end, game.pid)
        return game

    @staticmethod
    def end(group):
        with contextlib.suppress(ProcessLookupError):
            os.killpg(group, signal.SIGKILL)

    def finish_build(self):
        (self.folder / "gate").write_text("go on\n", encoding="utf-8")

    def test_the_second_waits_for_the_build_of_the_first_alone(self):
        first = self.start()
        self.assertEqual(first.stderr.readline(), "builds\n")
        second = self.start()
        self.assertIn("Another build is at work", second.stderr.readline())
        self.finish_build()
        self.assertEqual(first.stderr.read(), "plays\n")
        self.assertEqual(second.stderr.readline(), "builds\n")
        self.finish_build()
        self.assertEqual(second.stderr.read(), "plays\n")

    def test_a_start_changes_nothing_that_the_build_goes_by(self):
        alone = self.folder / "build/alone.txt"
        alone.write_text("src/Changed.cpp\n", encoding="utf-8")
        os.utime(alone, (1, 1))
        game = self.start()
        self.assertEqual(game.stderr.readline(), "builds\n")
        self.assertEqual((alone.read_text(encoding="utf-8"), alone.stat().st_mtime), ("src/Changed.cpp\n", 1))


unittest.main()
