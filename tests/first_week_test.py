#!/usr/bin/env python3
"""Who left at the end of a day of the first week, when there was no second one, plays on to the story's last word.

    tests/first_week_test.py build/game 1 2 3 4 5 6
"""
import pathlib
import shutil
import subprocess
import sys
import tempfile

SAVES = pathlib.Path(__file__).resolve().parent / "support/first_week"

failed = []
for day in sys.argv[2:]:
    with tempfile.TemporaryDirectory() as folder:
        shutil.copytree(SAVES / f"day_{day}", folder, dirs_exist_ok=True)
        print(f"After day {day}:", flush=True)
        words = ["--headless", "--bot", "--story", "--seed", day, "--data", folder, "--clock", "2026-12-26 10:00"]
        run = subprocess.run([sys.argv[1], *words], stdout=subprocess.PIPE, text=True)
    print(run.stdout)
    if run.returncode or "day 12 six_oclock:" not in run.stdout:
        failed.append(day)
sys.exit(f"No end of the story after day {', '.join(failed)}" if failed else 0)
