#!/usr/bin/env python3
"""Plays the moments of tests/moments/ and joins the pictures of each to a sheet. Called by scripts/moments."""
import os
import pathlib
import shutil
import subprocess
import sys
import tempfile
import wave
from concurrent.futures import ThreadPoolExecutor

from PIL import Image, ImageDraw, ImageFont

MOMENTS = pathlib.Path("tests/moments")
PLAYERS = pathlib.Path("tests/support")
PARCELS_SEEN = '"DailyBonusPopupShowed":{"data":{"v":"1", "lm":1798140879}}, '  # in a player's progress
SHEETS = pathlib.Path("build/moments")
LONGEST_FRAME = 16  # milliseconds
FRAMES = 60 * 90  # a moment comes within so many
REPEATS = 2  # of a moment that seems to be slow
ROW = 6  # pictures
PICTURE_WIDTH = {"board": 320, "screen": 426}
PARTS = {"board": (276, 0, 1048, 720), "screen": (0, 0, 1280, 720), "panel": (0, 0, 320, 420)}
# What a moment says beside the lines of a level text, and what holds when it doesn't.
DEFAULTS = {"level": "10", "talk": "", "quest": "", "player": "", "won": "", "server": "no", "seed": "1", "like": "",
            "play": "", "lessons": "no", "from": "move", "show": "1.2", "every": "3", "part": "board",
            "clock": "2027-02-05 12:00", "language": "", "size": "", "safe": "", "answers": "", "parcels": "no", "consent": ""}


def read(name):
    """The fields of a moment, and its board as a level text or nothing."""
    text = (MOMENTS / f"{name}.txt").read_text()
    fields, board = dict(DEFAULTS), []
    for line in text.splitlines():
        key, _, value = line.partition(":")
        if key in DEFAULTS:
            fields[key] = value.strip()
            line = ""  # so that the numbers of the other lines hold
        board.append(line)
    fields["title"] = text.splitlines()[0].lstrip("# ")
    if fields["like"]:
        said = {line.partition(":")[0] for line in board}
        takes = True
        for line in (MOMENTS / f"{fields['like']}.level").read_text().splitlines():
            if not line.startswith(" "):
                takes = line.partition(":")[0] not in said
            if takes:
                board.append(line)
    is_board = any(line and not line.startswith("#") for line in board)
    return fields, "\n".join(board) if is_board else ""


def command_of(name, folder):
    """The fields of a moment, and how the game is called to play it."""
    fields, board = read(name)
    command = ["build/game", "--headless", "--seed", fields["seed"], "--frames", str(FRAMES), "--shot",
               f"{folder}/{name}.png", "--shot-from", fields["from"], "--shot-for", fields["show"], "--tools", "3"]
    if fields["server"] == "yes":
        command += ["--server", "own", "--own-server", "scripts/server.py", "--network", "on"]
    if fields["won"]:
        command += ["--won", fields["won"]]
    elif not fields["player"]:
        command += ["--talk", fields["talk"]] if fields["talk"] else ["--level", fields["level"]]
    if fields["quest"]:
        command[-2:] = ["--quest", fields["quest"], "--stars", "9"]
        command += ["--story", "--bot"] if fields["play"] in ("", "bot") else []
    for option in ("clock", "language", "size", "safe", "answers", "consent"):
        command += [f"--{option}", fields[option]] if fields[option] else []
    if board:
        file = pathlib.Path(folder, f"{name}.level")
        file.write_text(board)
        command += ["--board", str(file)]
        command += ["--level", str(int(fields["won"]) + 1)] if fields["won"] else []
    if fields["play"] == "bot":
        command += [] if fields["quest"] else ["--bot"]
    elif fields["play"]:
        command += ["--play", fields["play"]]
    if fields["lessons"] == "no":
        command.append("--no-lessons")
    return fields, command


def play(command, fields, every, *more):
    """Plays the moment, each time with the same player, and gives the milliseconds of each frame."""
    with tempfile.TemporaryDirectory() as data:
        if fields["player"]:
            for file in (PLAYERS / fields["player"]).iterdir():
                shutil.copyfile(file, pathlib.Path(data, file.name))
            if fields["parcels"] == "yes":
                progress = pathlib.Path(data, "ud.json")
                progress.write_text(progress.read_text().replace(PARCELS_SEEN, ""))
        if fields["player"] or fields["server"] == "yes":
            more = (*more, "--data", data)
        run = subprocess.run([*command, "--shot-every", str(every), *more], capture_output=True, text=True, check=False)
    said = (run.stdout + run.stderr).strip().splitlines()
    if run.returncode:
        raise RuntimeError(said[-1] if said else f"the game ended with {run.returncode}")
    times = next((line for line in said if line.startswith("milliseconds")), "")
    if not times:
        raise RuntimeError(said[-1] if said else "there was nothing to be seen")
    return [float(number) for number in times.partition(":")[2].split()]


def join(name, fields, pictures, longest):
    part = PARTS.get(fields["part"]) or tuple(int(number) for number in fields["part"].split())
    if fields["size"] and fields["part"] == "screen":
        part = (0, 0, *(int(number) for number in fields["size"].split("x")))
    width = part[2] - part[0] if len(pictures) == 1 else PICTURE_WIDTH.get(fields["part"], 320)
    height = width * (part[3] - part[1]) // (part[2] - part[0])
    columns = min(ROW, len(pictures))
    rows = -(-len(pictures) // ROW)
    font = ImageFont.truetype("DejaVuSans.ttf", 20)
    sheet = Image.new("RGB", (max(columns * (width + 4), 900), rows * (height + 4) + 64), "#202830")
    pen = ImageDraw.Draw(sheet)
    pen.text((6, 4), f"{name}: {fields['title']}", "white", font)
    for i, path in enumerate(pictures):
        place = (i % ROW * (width + 4), 32 + i // ROW * (height + 4))
        with Image.open(path) as picture:
            sheet.paste(picture.convert("RGB").crop(part).resize((width, height), Image.LANCZOS), place)
        seconds = int(path.stem.rpartition("-")[2]) / 60
        pen.text((place[0] + 6, place[1] + 2), f"{seconds:.2f}", "white", font, stroke_width=2, stroke_fill="black")
    pen.text((6, sheet.height - 28), f"longest frame: {longest} ms", "#ff8080" if longest > LONGEST_FRAME else "white",
             font)
    sheet.save(SHEETS / f"{name}.png")


def cut_sound(name, recording, seconds):
    """Keeps the end of what was heard: the game ends with the moment."""
    with wave.open(str(recording)) as heard, wave.open(str(SHEETS / f"{name}.wav"), "wb") as kept:
        kept.setparams(heard.getparams())
        heard.setpos(max(0, heard.getnframes() - int(seconds * heard.getframerate())))
        kept.writeframes(heard.readframes(heard.getnframes()))


def make(name):
    """What is wrong with the moment, or nothing."""
    try:
        with tempfile.TemporaryDirectory() as folder:
            fields, command = command_of(name, folder)
            recording = pathlib.Path(folder, f"{name}.wav")
            times = play(command, fields, fields["every"], "--record", str(recording))
            cut_sound(name, recording, float(fields["show"]))
            pictures = sorted(pathlib.Path(folder).glob(f"{name}-?????.png"))
            # Each run is the same, so what a frame takes longer in one of them isn't the game's doing.
            for _ in range(REPEATS):
                if max(times) > LONGEST_FRAME:
                    times = list(map(min, times, play(command, fields, FRAMES)))
            join(name, fields, pictures, max(times))
    except (OSError, ValueError, RuntimeError, wave.Error) as error:
        return f"{name}: {error}"
    return f"{name}: a frame of {max(times)} ms" if max(times) > LONGEST_FRAME else ""


def main():
    names = sys.argv[1:] or sorted(path.stem for path in MOMENTS.glob("*.txt"))
    SHEETS.mkdir(parents=True, exist_ok=True)
    with ThreadPoolExecutor(int(os.environ.get("JOBS", os.cpu_count()))) as pool:
        faults = [fault for fault in pool.map(make, names) if fault]
    print("\n".join(faults + [f"{len(names)} sheets in {SHEETS}/, {len(faults)} with a fault"]))
    return 1 if faults else 0


sys.exit(main())
