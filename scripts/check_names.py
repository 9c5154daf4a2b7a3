#!/usr/bin/env python3
"""Fails on a function, field or variable that starts with a capital letter or an underscore."""
import json
import re
import subprocess
import sys

# These functions override those of outside libraries.
THEIRS = r"packer/Yaml\.cpp: On[A-Z]\w+"

tags = subprocess.run(
    # Functions, their declarations, members, variables and their declarations.
    ["ctags", "--recurse", "--languages=C++", "--kinds-C++=fpmvx", "--fields=+ns", "--output-format=json", "-f", "-",
     "src", "packer"], check=True, capture_output=True, text=True).stdout.splitlines()
found = []
for tag in map(json.loads, tags):
    name = tag["name"]
    is_constructor = name == tag.get("scope", "").split("::")[-1]
    is_generated = name.startswith("__anon")  # ctags calls lambdas so
    is_macro = re.match(r"/\^(DESCRIBE|DESCRIBE_ENUM)\(|/\^template class ", tag["pattern"])
    if re.match("[A-Z_]", name) and not (is_constructor or is_generated or is_macro):
        if not re.fullmatch(THEIRS, f"{tag['path']}: {name}"):
            found.append(f"{tag['path']}:{tag['line']}: {name} must start with a small letter")
print("\n".join(found) or f"{len(tags)} names are in order")
sys.exit(bool(found or not tags))
