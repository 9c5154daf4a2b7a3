#!/usr/bin/env python3
"""Plays every talk of the story that asks the player something, once with each answer.

    tests/answers_test.py build/game
"""
import pathlib
import re
import subprocess
import sys

STORY = pathlib.Path(__file__).resolve().parent.parent / "content/story"

runs, failed = 0, []
for script in sorted(STORY.glob("day_*.talk")):
    for talk in re.split(r"^talk: ", script.read_text(), flags=re.M)[1:]:
        name = re.match(r"\w+", talk)[0]
        for number in range(1, len(re.findall(r"^ *\d+ > ", talk, re.M)) + 1):
            words = [sys.argv[1], "--headless", "--talk", name, "--answers", f"{number},{number}"]
            run = subprocess.run(words, stdout=subprocess.PIPE, text=True)
            if "there is no answer" in run.stdout:
                break  # the others are those of another question
            print(run.stdout, flush=True)
            runs += 1
            if run.returncode:
                failed.append(f"{name} {number}")
sys.exit(f"{', '.join(failed)} failed" if failed else 0 if runs else "There is nothing to answer")
