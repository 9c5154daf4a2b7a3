#!/usr/bin/env python3
"""The bot plays the whole story, and scripts/reported tells the same as the run itself.

    tests/reported_test.py build/game
"""
import pathlib
import re
import subprocess
import sys
import tempfile

ROOT = pathlib.Path(__file__).resolve().parent.parent

with tempfile.TemporaryDirectory() as folder:
    run = subprocess.run([sys.argv[1], "--headless", "--bot", "--story", "--seed", "3", "--reports", folder],
                         stdout=subprocess.PIPE, text=True)
    print(run.stdout)
    if run.returncode:
        sys.exit(run.returncode)
    told = subprocess.run([ROOT / "scripts/reported", folder], stdout=subprocess.PIPE, text=True, check=True).stdout
    events = subprocess.run([ROOT / "scripts/reported", folder, "--player", "1"], stdout=subprocess.PIPE, text=True,
                            check=True).stdout
    print(told)

lines = re.findall(r"^day (\d+) (\w+): .* (\d+) levels won", run.stdout, re.M)
won = len(re.findall(r"^ +\d+ +1 +1 ", told, re.M))
quests = {name for name in re.findall(r'"questName": "(\w+)", "questState": "Abandoned"', events)}
wrong = [what for what, is_right in {
    "levels won": won == int(lines[-1][2]),
    "quests": {name for _, name, _ in lines} <= quests,
    "days": re.search(rf"day {lines[-1][0]}( ended)? by 1\b", told) is not None,
}.items() if not is_right]
with tempfile.TemporaryDirectory() as folder:  # each visit of a day is a run of its own
    subprocess.run([sys.argv[1], "--headless", "--bot", "--days", "1", "--won", "20", "--seed", "3", "--reports", folder],
                   stdout=subprocess.PIPE, check=True)
    events = subprocess.run([ROOT / "scripts/reported", folder, "--player", "1"], stdout=subprocess.PIPE, text=True,
                            check=True).stdout
if len(set(re.findall(r'"sessionNumber": "(\d+)"', events))) < 2:
    wrong.append("later visits")
sys.exit(f"The reports tell something else of: {', '.join(wrong)}" if wrong else 0)
