#!/usr/bin/env python3
"""The game for players, as `cmake --install` gives it, knows nothing of what its makers have: players_game_test.py BUILD"""
import json
import pathlib
import re
import shutil
import sqlite3
import subprocess
import sys
import tempfile
import unittest

OPTIONS = {"--data", "--server", "--offline", "--language", "--link", "--size", "--safe", "--help", "--headless", "--frames"}
BUILD = sys.argv.pop()
SOURCE = pathlib.Path(__file__).resolve().parent.parent
FOLDER = tempfile.TemporaryDirectory()
GAME = FOLDER.name + "/nearly"


def start(*options, game=GAME):
    return subprocess.run([game, *options], capture_output=True, text=True, check=False, timeout=300)


def replace(file, old, new):
    text = file.read_text(encoding="utf-8")
    assert old in text, f"{file} has no {old}"
    file.write_text(text.replace(old, new, 1), encoding="utf-8")


def rows(database, query):
    connection = sqlite3.connect(database)
    try:
        return connection.execute(query).fetchall()
    finally:
        connection.close()


def setUpModule():
    subprocess.run(["cmake", "--install", BUILD, "--prefix", FOLDER.name], capture_output=True, check=True)
    unittest.addModuleCleanup(FOLDER.cleanup)


class PlayersGame(unittest.TestCase):
    def test_who_makes_it_has_its_content(self):
        inputs = subprocess.run(["ninja", "-C", BUILD, "-t", "inputs", "nearly"], capture_output=True, text=True, check=True)
        self.assertIn("/content/shipped/parameters.json", inputs.stdout)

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

    def test_who_has_it_gets_what_an_update_brings_and_keeps_what_is_his(self):
        with tempfile.TemporaryDirectory() as folder:
            root = pathlib.Path(folder)
            player = shutil.copytree(SOURCE / "tests/support/player", root / "player")
            start("--headless", "--frames", "300", "--offline", "--data", player)
            prefs = (player / "prefs").read_text(encoding="utf-8")
            (player / "prefs").write_text(re.sub(r"_version\t\d+", "_version\t5", prefs), encoding="utf-8")  # as it was once
            before = json.loads((player / "ud.json").read_text(encoding="utf-8"))

            newer = shutil.copytree(FOLDER.name, root / "newer", ignore=lambda *_: ["content"])
            shutil.copytree(BUILD + "/content", newer / "content")
            content = shutil.copytree(SOURCE / "content", root / "content")
            shutil.copy(content / "levels/60.level", content / "levels/50.level")
            shutil.copy(content / "levels/60.level", content / "levels/91.level")
            replace(content / "levels/season1.season", "76-90", "76-91")
            replace(content / "products/boosts.products", "\n", "\nof_the_update: 5 gold\n")
            replace(content / "bundles/streak/streak.parameters.json", '"levelShowFrom": 15', '"levelShowFrom": 17')
            subprocess.run([BUILD + "/packer", content, newer / "content"], check=True, capture_output=True)
            start("--headless", "--frames", "300", "--offline", "--data", player, game=newer / "nearly")

            self.assertTrue(rows(player / "gems.sqlite", "select * from products where name = 'of_the_update'"))
            self.assertTrue(rows(player / "gems.sqlite", "select * from levels where name = '91'"))
            board = "select * from inGameModels where name = '50'"
            self.assertEqual(rows(player / "adaptivity_lvls.sqlite", board),
                             rows(newer / "content/shipped/adaptivity_lvls.sqlite", board))
            parameters = json.loads((player / "parameters.json").read_text(encoding="utf-8"))
            self.assertEqual(parameters["streak"]["levelShowFrom"], 17)
            after = json.loads((player / "ud.json").read_text(encoding="utf-8"))
            self.assertEqual(after["lvls"], before["lvls"])
            self.assertEqual(after["resources"]["gold"], before["resources"]["gold"])

    def test_it_comes_with_the_licences_of_its_letters_and_instruments(self):
        texts = {file.name: file.read_text(encoding="utf-8") for file in pathlib.Path(FOLDER.name, "licences").iterdir()}
        for words in ("Caveat Project", "Comfortaa", "DejaVu", "SoundFont"):
            self.assertTrue([name for name, text in texts.items() if words in text], f"{words} isn't in {list(texts)}")


if __name__ == "__main__":
    unittest.main()
