#!/usr/bin/env python3
"""Who leaves levels behind for gold, buys whatever is offered, puts the phone away in the middle of anything and changes it on the
way gets to the story's last word, also where the server takes its time.

    tests/spending_test.py build/game
"""
import pathlib
import re
import shutil
import subprocess
import sys
import tempfile

ROOT = pathlib.Path(__file__).resolve().parent.parent
CONNECT = "press Skip; wait 3; connect Ada coral-42; wait 10"


def play(folder, *words):
    server = ["--server", "own", "--own-server", ROOT / "scripts/server.py"]
    words = [sys.argv[1], "--headless", "--step", "0.03", "--seed", "1", "--data", folder, *server, *words]
    run = subprocess.run([str(word) for word in words], stdout=subprocess.PIPE, text=True)
    print(run.stdout, flush=True)
    return run


def connect(folder, time, sign, *acts):
    """Once more where the machine was so busy that the game ended before the server had answered: then the sign is missing."""
    for _ in range(20):
        run = play(folder, "--clock", time, "--frames", 1500, "--play", "; ".join([CONNECT, *acts]))
        if run.returncode == 0 and list(folder.glob(sign)):
            return
    sys.exit("Bottle Post connects nobody")


with tempfile.TemporaryDirectory() as folder:
    first, second = pathlib.Path(folder, "first"), pathlib.Path(folder, "second")
    shutil.copytree(ROOT / "tests/support/first_week/day_6", first)
    spend = ["--bot", "--story", "--buys", "much"]
    connect(first, "2026-12-26 10:00", "server/network/*.json", "gold 20000")
    begun = play(first, "--clock", "2026-12-26 11:00", "--frames", 40000, *spend)
    second.mkdir()
    (first / "server").rename(second / "server")
    connect(second, "2027-01-10 10:00", "ud.json.20*")  # its own progress, which gave way to the other phone's
    ended = play(second, "--clock", "2027-01-10 11:00", "--latency", "0.1-10", *spend)

counts = [int(count) for run in (begun, ended) for count in re.findall(r"(\d+) levels left behind", run.stdout)]
if ended.returncode or "day 12 six_oclock:" not in ended.stdout:
    sys.exit("The story doesn't end")
if "day " not in begun.stdout or len(counts) != 2 or not all(counts):
    sys.exit("There is too little of the story on one of the phones")
