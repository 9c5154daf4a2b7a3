#!/usr/bin/env python3
"""Fails on a function, field or variable that starts with a capital letter or an underscore, and on a local name that two
files of a folder give to different things: these files compile together."""
import collections
import json
import os
import re
import subprocess
import sys

# These functions override those of outside libraries.
THEIRS = r"packer/Yaml\.cpp: On[A-Z]\w+"


def tags_of(kinds, *folders):
    lines = subprocess.run(
        ["ctags", "--recurse", "--languages=C++", "--kinds-C++=" + kinds, "--fields=+nsKS", "--output-format=json",
         "-f", "-", *folders], check=True, capture_output=True, text=True).stdout.splitlines()
    return [tag for tag in map(json.loads, lines) if not tag["name"].startswith("__anon")]  # lambdas and the like


def badly_written():
    for tag in named:
        name = tag["name"]
        is_constructor = name == tag.get("scope", "").split("::")[-1]
        is_macro = re.match(r"/\^(DESCRIBE|DESCRIBE_ENUM)\(|/\^template class ", tag["pattern"])
        if re.match("[A-Z_]", name) and not (is_constructor or is_macro):
            if not re.fullmatch(THEIRS, f"{tag['path']}: {name}"):
                yield f"{tag['path']}:{tag['line']}: {name} must start with a small letter"


def given_twice():
    places = collections.defaultdict(dict)  # (folder, name, parameters): {file: (line, text)}
    for tag in tags_of("fvscgtu", "src", "packer", "tests", "benchmarks"):
        is_local = ("__anon" in tag.get("scope", "") or re.match(r"/\^(static|constexpr|const|inline)\b", tag["pattern"])
                    or tag["kind"] not in ("function", "variable"))
        if tag["path"].endswith(".cpp") and is_local and tag.get("scopeKind", "namespace") == "namespace":
            key = os.path.dirname(tag["path"]), tag["name"], tag.get("signature") if tag["kind"] == "function" else None
            places[key][tag["path"]] = tag["line"], tag["pattern"]
    for (_, name, _), files in places.items():
        if len(files) > 1 and not (len({text for _, text in files.values()}) == 1 and "using " in str(files)):
            yield " and ".join(f"{file}:{line}" for file, (line, _) in files.items()) + f" both have their own {name}"


named = tags_of("fpmvx", "src", "packer")  # functions, their declarations, members, variables and their declarations
found = [*badly_written(), *given_twice()]
print("\n".join(found) or f"{len(named)} names are in order")
sys.exit(bool(found or not named))
