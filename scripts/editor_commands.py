#!/usr/bin/env python3
"""Gives editors a command for each source file: compile_commands.json has those of the joined ones that the build compiles."""
import json
import pathlib
import re
import sys

commands = pathlib.Path(sys.argv[1])
root = pathlib.Path(__file__).parent.parent.resolve()
entries = []
for entry in json.loads(commands.read_text()):
    if "/joined/" not in entry["file"]:
        entries.append(entry)
        continue
    for source in re.findall('"(.+)"', pathlib.Path(entry["file"]).read_text()):
        file = str(root / source)
        entries.append(entry | {"file": file, "command": entry["command"].replace(entry["file"], file)})
commands.write_text(json.dumps(entries, indent=0))
