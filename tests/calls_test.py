#!/usr/bin/env python3
"""Counts how often a game calls its server: from an island at rest, and while the server answers errors.

    tests/calls_test.py build/game
"""
import pathlib
import subprocess
import sys
import tempfile

ROOT = pathlib.Path(__file__).resolve().parent.parent
MINUTES, FRAME = 20, 0.05


def calls(fault=""):
    """What the server prints of that time, a line for each call. The game's time stands still while it waits for an answer."""
    with tempfile.TemporaryDirectory() as folder, open(f"{folder}/calls", "w+", encoding="utf-8") as printed:
        server = subprocess.Popen([ROOT / "scripts/server.py", "--port", "0", "--data", f"{folder}/server", "--fault", fault],
                                  stdout=printed)
        while not (url := pathlib.Path(printed.name).read_text(encoding="utf-8").partition("\n")[0]):
            assert server.poll() is None
        subprocess.run([sys.argv[1], "--headless", "--seed", "5", "--no-lessons", "--won", "24", "--clock", "2027-01-05 12:00",
                        "--data", f"{folder}/device", "--server", url, "--network", "on", "--latency", "0.1",
                        "--step", str(FRAME), "--frames", str(int(MINUTES * 60 / FRAME)), "--play", "press Skip"],
                       stdout=subprocess.DEVNULL, check=True)
        server.terminate()
        server.wait()
        return pathlib.Path(printed.name).read_text(encoding="utf-8").splitlines()[1:]


at_rest = len(calls())
log_ins = sum(call.startswith("POST /mobile/auth") for call in calls("error /"))
print(f"In {MINUTES} minutes an island at rest calls {at_rest} times; a server in trouble gets {log_ins} log-ins")
if not MINUTES < at_rest < 4 * MINUTES:
    sys.exit("An island at rest calls less than four times a minute")
if not MINUTES < log_ins <= 7 * MINUTES:
    sys.exit("A server in trouble gets at most seven log-ins a minute")
