"""The server's own files. No end of the server, or of the machine, leaves half of one."""
import contextlib
import difflib
import json
import os
import sys

UNFINISHED, UNREADABLE = ".unfinished", ".unreadable"  # behind the name


def write(path, text):
    """It is on the disk when this returns; until then the old one is."""
    path.parent.mkdir(parents=True, exist_ok=True)
    new = path.with_name(path.name + UNFINISHED)
    new.unlink(missing_ok=True)  # of a server that was killed
    try:
        with open(new, "x", encoding="utf-8", newline="") as file:
            file.write(text)
            file.flush()
            os.fsync(file.fileno())
        if path.exists():
            new.chmod(path.stat().st_mode & 0o777)
        new.replace(path)
    except BaseException:
        new.unlink(missing_ok=True)
        raise
    folder = os.open(path.parent, os.O_RDONLY)
    try:
        os.fsync(folder)
    finally:
        os.close(folder)


def append(path, line):
    """For files that grow. Of a line that was cut short only that one is lost."""
    path.parent.mkdir(parents=True, exist_ok=True)
    with open(path, "ab+") as file:
        if file.tell():
            file.seek(-1, os.SEEK_END)
            line = line if file.read() == b"\n" else f"\n{line}"
        file.write(f"{line}\n".encode("utf-8"))
        file.flush()
        os.fsync(file.fileno())


def lines(path):
    """Of a file that grows. The last one may be half a line."""
    text = path.read_text(encoding="utf-8", errors="replace") if path.exists() else ""
    return [line for line in text.split("\n") if line]


def changed_at(path):
    try:
        return path.stat().st_mtime_ns
    except FileNotFoundError:
        return None


def put_aside(path):
    with contextlib.suppress(FileNotFoundError):
        path.replace(path.with_name(path.name + UNREADABLE))


KINDS = (dict, "object"), (list, "list"), (str, "text"), ((int, float), "number")


def misfit(document, example, *where):
    """Which value is of another kind than in the example; empty: none. What the example lacks may be anything, but new rows of
    a table are like the others."""
    for kind, word in KINDS:
        if isinstance(example, kind) and not isinstance(document, kind):
            return f"{'.'.join(where) or 'it'} is no {word}"
    parts = []
    if isinstance(example, list) and example:
        parts = [(str(number), value, example[0]) for number, value in enumerate(document, 1)]
    if isinstance(example, dict):
        is_table = example and all(isinstance(row, dict) for row in example.values())
        row = {name: value for row in example.values() for name, value in row.items()} if is_table else None
        parts = [(name, value, example.get(name, row)) for name, value in document.items()]
    return next(filter(None, (misfit(value, shown, *where, name) for name, value, shown in parts)), "")


def line_of(text, *names):
    """Where the value stands to which these names lead: "line 3"."""
    at = 0
    for name in names:
        at = max(at, text.find(f'"{name}"', at))
    line = text.count("\n", 0, at) + 1
    return f"line {line}"


def no_such(name, names):
    near = difflib.get_close_matches(str(name), names, 1)
    return f"there is no {name}" + (f", did you mean {near[0]}?" if near else "")


def read(path, example={}):
    """The JSON document, or None when there is none. One that can't be read, or doesn't fit the example, is put aside, and
    counts as absent."""
    try:
        document = json.loads(path.read_text(encoding="utf-8"))
        reason = misfit(document, example)
        if not reason:
            return document
    except FileNotFoundError:
        return None
    except (ValueError, RecursionError) as error:
        reason = error
    print(f"{path} can't be read, and is put aside: {reason}", file=sys.stderr, flush=True)
    put_aside(path)
    return None


def forget_remains(folder, words):
    """Of what was written halfway or can't be read, all that has one of the words in its name or its text."""
    for file in folder.rglob("*"):
        if file.suffix in (UNFINISHED, UNREADABLE):
            text = file.name.encode() + file.read_bytes()
            if any(word.encode() in text for word in words):
                file.unlink()
