#!/usr/bin/env python3
"""No two things open to the player at once, and scripts/openings would find them."""
import json
import pathlib
import subprocess
import tempfile
import unittest

BOOSTS = """boosts:
  - {resource: hammer, level: 8}
  - {resource: amuletMoves, level: 13}
  - {resource: boostSwapElements, level: 13}
  - {resource: spare, level: 9}
  - {resource: fromServer, parameter: fromServer}
"""
IN_LEVELS = "parts: [{A: {skillModelName: hammer}}, {A: {skillModelName: amuletMoves}}, {B: {skillModelName: boostSwapElements}}]"
RACE = "node: {0}\nparts: [{{Race: {{group: races}}}}]"


def openings(*content):
    return subprocess.run(["scripts/openings", *content], capture_output=True, text=True, check=False)


class Openings(unittest.TestCase):
    def test_what_ships_opens_one_by_one(self):
        printed = openings()
        self.assertEqual((printed.returncode, printed.stderr), (0, ""), printed.stdout)

    def test_two_at_one_level_are_found(self):
        cases = [
            ({"bonuses": [{"type": "Daily", "parameters": {"availableFromLevel": 9}}]}, ""),
            ({"bonuses": [{"type": "Daily", "parameters": {"availableFromLevel": 8}}]}, "Daily, hammer"),
            ({"Wheel": {"levelShowFrom": 7}}, "Wheel, hammer"),  # level 7 must have been won
            ({"Wheel": {"levelShowFrom": 8}, "Chest": {"availableFromLevel": 9}}, "Chest, Wheel"),
            ({"SkyRace": {"levelShowFrom": 20}, "SeaRace": {"levelShowFrom": 20}}, ""),  # never together
            ({"SkyRace": {"levelShowFrom": 20}, "Wheel": {"levelShowFrom": 20}}, "SkyRace, Wheel"),
            ({"overrides": {"31": {"Wheel": {"levelShowFrom": 7}}}}, ""),
        ]
        for parameters, together in cases:
            with self.subTest(parameters), tempfile.TemporaryDirectory() as folder:
                files = {
                    "resources/BoostOpenings.asset.yaml": BOOSTS,
                    "resources/Boosts.blueprint.yaml": IN_LEVELS,
                    "resources/SimplifiedHints.asset.yaml": "settings: [{tag: box, startLevel: 8}]",
                    "resources/live/SkyRace.blueprint.yaml": RACE.format("SkyRace"),
                    "resources/live/SeaRace.blueprint.yaml": RACE.format("SeaRace"),
                    "shipped/parameters.json": json.dumps(parameters),
                }
                for name, text in files.items():
                    file = pathlib.Path(folder, name)
                    file.parent.mkdir(exist_ok=True, parents=True)
                    file.write_text(text, encoding="utf-8")
                printed = openings(folder)
                faults = [line for line in printed.stdout.splitlines() if "at once" in line]
                self.assertEqual(printed.returncode, bool(together), printed.stdout + printed.stderr)
                self.assertEqual(len(faults), bool(together))
                self.assertIn(together, "".join(faults))


unittest.main()
