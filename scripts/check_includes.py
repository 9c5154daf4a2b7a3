#!/usr/bin/env python3
"""Fails on an include that points up the order of folders, closes a circle of them, or makes files slow to compile."""
import functools
import os
import pathlib
import re
import sys

# Each folder may include itself, the folders named here, and all that those may include.
# Folders of tests/ may include what their counterpart may.
# docs/code.md tells what is in them, in this order.
FOLDERS = {
    "engine/base": [],
    "engine/libs": ["engine/base"],
    "engine/assets": ["engine/base"],
    "engine/scene": ["engine/assets"],
    "engine/motion": ["engine/scene"],
    "engine/device": ["engine/scene"],
    "engine/draw": ["engine/motion", "engine/device"],
    "engine/ui": ["engine/draw"],
    "engine": ["engine/ui", "engine/libs"],
    "core": ["engine"],
    "net": ["core"],
    "data": ["net"],
    "models": ["data"],
    "ui": ["data"],
    "goods": ["models", "ui"],
    "level": ["goods"],
    "presentation": ["level"],
    "app/bundles": ["presentation"],
    "app/scenes": ["app/bundles"],
    "app/bundles/download": ["app/scenes"],
    "app/panel": ["app/scenes"],
    "app/focus": ["app/scenes"],
    "app/login": ["app/focus"],
    "app/video": ["app/scenes"],
    "app/startup": ["app/bundles/download", "app/video"],
    "app": ["app/startup", "app/login", "app/panel"],
    "dialogue": ["app"],
    "lobby": ["dialogue"],
    "quests": ["lobby"],
    "shop": ["quests"],
    "live": ["shop"],
    "social": ["shop"],
    "telemetry": ["live", "social"],
    "outreach": ["telemetry"],
    "main": ["outreach"],
    "tools": ["main"],
    "packer": ["app/bundles"],
    "support": ["tools", "packer"],
    "benchmarks": ["support"],
}

# Outside libraries whose headers take long to compile: who may include them, with its tests, and there only .cpp files.
HEAVY = {
    "SDL": "src/engine/",
    "lua": "src/engine/libs/",
    "sqlite3": "src/engine/libs/",
    "curl/": "src/engine/libs/",
    "zstd": "src/engine/assets/",
    "yaml-cpp/": "packer/",
    "librsvg/": "packer/",
}


def folder_of(path):
    """The entry of FOLDERS that a file belongs to."""
    path = re.sub("^(src|tests)/", "", path)
    return max((folder for folder in FOLDERS if path.startswith(folder + "/")), key=len, default=None)


@functools.cache
def may_include(folder, other):
    return folder == other or any(may_include(lower, other) for lower in FOLDERS[folder])


@functools.cache
def precompiled():
    return set(re.findall("<[a-z_]+>", pathlib.Path("src/std.h").read_text(encoding="utf-8")))


def fault(file, include):
    """What is wrong with an include, written as in the source: "engine/base/Ref.h" or <vector>."""
    name = include[1:-1]
    if include[0] == "<":
        if include in precompiled():
            return "src/std.h has it already"
        for library, place in HEAVY.items():
            if name.startswith(library) and not (re.sub("^tests/", "src/", file).startswith(place) and file.endswith(".cpp")):
                return f"only a .cpp file in {place} may include this"
    elif not any(pathlib.Path(root, name).is_file() for root in ("src", ".")):
        return "no such file; paths start below src/"
    elif name.startswith("tests/support/") and file.startswith(("tests/", "benchmarks/")):
        return None
    elif not may_include(folder_of(file), folder_of(name)):
        return f"{folder_of(file)} may not include {folder_of(name)}"


def faults(file):
    if re.search(r"\.(c|cc|cxx|hh|hpp|hxx|inl|ipp)$", file):
        yield f"{file}: source files end in .cpp and .h, others are neither built nor checked"
    elif file.endswith((".cpp", ".h")) and file != "src/std.h":
        if not folder_of(file):
            yield f"{file}: its folder isn't in the table of {sys.argv[0]}"
            return
        for number, line in enumerate(open(file, encoding="utf-8"), 1):
            include = re.match(r'\s*#\s*include\s*("[^"]+"|<[^>]+>)', line)
            problem = include and fault(file, include[1])
            if problem:
                yield f"{file}:{number}: {include[1]}: {problem}"


def sides(folder, other):
    """A folder and one that it includes, and the two side by side in which these lie."""
    yield folder, other
    below = os.path.commonpath((folder, other))
    if below not in (str(folder), str(other)):
        depth = len(pathlib.Path(below).parts) + 1
        yield tuple(pathlib.Path(*path.parts[:depth]) for path in (folder, other))


def circles(files):
    """Folders of src/ that need each other, directly or round about, with the includes that close the circle."""
    needs = {}  # folder: {folder that it includes: one such include}
    for file in files:
        if file.startswith("src/"):
            for name in re.findall(r'^#include "([^"]+)"', open(file, encoding="utf-8").read(), re.MULTILINE):
                for folder, other in sides(pathlib.Path(file).parent, pathlib.Path("src", name).parent):
                    needs.setdefault(str(folder), {}).setdefault(str(other), f"{file} includes {name}")
    told = set()
    for start in sorted(needs):
        ways = {start: []}  # the shortest way to each folder that can be reached
        queue = [start]
        for folder in queue:
            for other, include in needs.get(folder, {}).items():
                if other == start != folder and not told.intersection(ways[folder] + [include]):
                    told.update(ways[folder] + [include])
                    yield "folders in a circle:\n    " + "\n    ".join(ways[folder] + [include])
                if other not in ways:
                    ways[other] = ways[folder] + [include]
                    queue.append(other)


def faults_of_plan():
    """docs/code.md has a row for each top folder of src/, in the order of FOLDERS."""
    order = [*dict.fromkeys(folder.split("/")[0] for folder in FOLDERS if pathlib.Path("src", folder).is_dir())]
    plan = re.findall(r"^\| `(\w+)/` \|", pathlib.Path("docs/code.md").read_text(encoding="utf-8"), re.MULTILINE)
    if plan[: len(order)] != order:
        yield f"docs/code.md: its plan should list {', '.join(order)}"


files = [str(path) for root in ("src", "packer", "tests", "benchmarks") for path in pathlib.Path(root).rglob("*.*")]
found = [text for file in sorted(files) for text in faults(file)] + list(circles(sorted(files))) + list(faults_of_plan())
print("\n".join(found) or f"{len(files)} files are in order")
sys.exit(bool(found or not files))

