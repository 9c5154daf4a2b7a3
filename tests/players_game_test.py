#!/usr/bin/env python3
"""The game for players, as `cmake --install` gives it, knows nothing of what its makers have: players_game_test.py BUILD"""
import pathlib
import re
import subprocess
import sys
import tempfile
import unittest

OPTIONS = {"--data", "--server", "--offline", "--language", "--link", "--size", "--safe", "--help", "--headless", "--frames"}
BUILD = sys.argv.pop()
FOLDER = tempfile.TemporaryDirectory()
GAME = FOLDER.name + "/nearly"


def start(*options):
    return subprocess.run([GAME, *options], capture_output=True, text=True, check=False, timeout=300)


def setUpModule():
    subprocess.run(["cmake", "--install", BUILD, "--prefix", FOLDER.name], capture_output=True, check=True)
    unittest.addModuleCleanup(FOLDER.cleanup)


class PlayersGame(unittest.TestCase):
    def test_it_has_the_options_that_a_player_needs(self):
        self.assertEqual(set(re.findall(r"^  (--\S+)", start("--help").stdout, re.MULTILINE)), OPTIONS)

    def test_it_takes_no_others_and_no_acts(self):
        for option in ("--debug", "--play", "--won", "--edit", "--bot"):
            answer = start("--headless", "--frames", "2", option, "5")
            self.assertEqual(answer.returncode, 1, option)
            self.assertIn("unknown option " + option, answer.stderr)

    def test_it_is_linked_without_the_tools_and_plays(self):
        libraries = subprocess.run(["ldd", GAME], capture_output=True, text=True, check=True).stdout
        self.assertIn(FOLDER.name + "/libisland", libraries)
        self.assertNotIn("libtools", libraries)
        with tempfile.TemporaryDirectory() as folder:
            answer = start("--headless", "--frames", "900", "--data", folder)
            self.assertEqual((answer.returncode, answer.stderr), (0, ""))
            self.assertTrue(pathlib.Path(folder, "ud.json").exists(), "the player has a progress")

    def test_it_comes_with_the_licences_of_its_letters_and_instruments(self):
        texts = {file.name: file.read_text(encoding="utf-8") for file in pathlib.Path(FOLDER.name, "licences").iterdir()}
        for words in ("Caveat Project", "Comfortaa", "DejaVu", "SoundFont"):
            self.assertTrue([name for name, text in texts.items() if words in text], f"{words} isn't in {list(texts)}")


if __name__ == "__main__":
    unittest.main()
