#!/usr/bin/env python3
"""A whole game server, for play and for tests. docs/server.md says what it answers, and judges what the game sends.

    scripts/server.py --port 8080 --data FOLDER
    ./play --server http://127.0.0.1:8080

FOLDER keeps a readable file of each player; others in it change what the game ships with, as docs/server.md tells. What
the game sent wrongly is refused, printed, and noted in FOLDER/complaints.txt. FOLDER/fault.txt may hold a --fault, and
FOLDER/delay.txt a --delay, which count from the next request on.
"""
import argparse
import contextlib
import copy
import datetime
import gzip
import html
import http.server
import json
import mimetypes
import os
import pathlib
import random
import re
import socket
import sys
import tempfile
import threading
import time
import urllib.parse

sys.dont_write_bytecode = True

import gameserver.social  # answers calls
from gameserver import editor, files, reported, websocket
from gameserver.calls import CALLS, Failed, Refused
from gameserver.content import Content
from gameserver.description import Description, Wrong
from gameserver.game import Game
from gameserver.tournaments import Gone, print_groups

MOST_BYTES = 4_000_000  # of a request
PACKED_FROM = 1000  # bytes of an answer
ROOT = pathlib.Path(__file__).resolve().parent.parent


def wrong_types(value):
    """The same document with every value of another type."""
    if isinstance(value, dict):
        return {name: wrong_types(one) for name, one in value.items()}
    if isinstance(value, list):
        return [7, None, {}] + [wrong_types(one) for one in value]
    return {} if isinstance(value, str) else f"no {value}"


def stranger(value):
    """The same document as if it belonged to somebody with a lot of gold."""
    if not isinstance(value, dict) or "modifications" not in value:
        return value
    gold = {"device_id": "stranger", "id": 1, "model_name": "gold", "model_type": "Resources", "field_name": "count",
            "field_value": "", "field_delta": "300000", "apply_time": 1700000000, "is_string": False}
    return {"modifications": [gold]}


# What --fault can name. Those that change the answer get its text; the call has been done then.
FAULTS = {
    "silence": "never answers",
    "late": "answers after a second",
    "twice": "takes each request twice",
    "lost": "does as asked, and the connection ends without an answer",
    "cut": "sends the first half of the answer as if it were all",
    "broken": "sends 60 % of the answer, and the connection ends",
    "damaged": "changes one byte in the middle of the answer",
    "slow": "sends 100 KB a second",
    "restart": "sends files from their beginning, whatever part is asked for",
    "empty": "sends empty lists and objects",
    "types": "sends every value with a wrong type",
    "stranger": "sends the changes of another player",
    "error": "answers everything with status 503",
    "unauthorised": "answers everything with status 401",
    "overnight": "forgets all sessions when its date changes",
    "drip": "sends a byte every half second",
    "merging": "the same, and the log-in finds further progress of the player",
    "endless": "sends an answer without end",
    "brackets": "answers with 3 million brackets",
    "cancelled": "the player closes the window in which Bottle Post sends a message",
    "refused": "Bottle Post doesn't send it",
    "fail": "that window breaks",
}
DIALOGS = {"cancelled": "Cancelled", "refused": "Refused", "fail": "Failed"}  # the types of their errors


class Delay:
    """How long an answer takes, in seconds, by chance: "0.1-0.2". Folder/delay.txt sets it."""

    def __init__(self, folder, span):
        self.file, self.span, self.chance = folder / "delay.txt", span, random.Random(1)
        self.ends(span)  # a wrong one is no server

    @staticmethod
    def ends(span):
        least, _, most = (span.strip() or "0").partition("-")
        return float(least), float(most or least)

    def __call__(self):
        return self.chance.uniform(*self.ends(self.file.read_text() if self.file.exists() else self.span))


class Clock:
    """The time, in seconds since 1970: the machine's, or what was asked for and goes on from then. Folder/now.txt sets it."""

    def __init__(self, folder, date):
        self.file, self.read_at = folder / "now.txt", None
        self.ahead = self.seconds(date) - time.time() if date else 0

    @staticmethod
    def seconds(date):
        return datetime.datetime.fromisoformat(date.strip()).replace(tzinfo=datetime.timezone.utc).timestamp()

    def __call__(self):
        changed_at = self.file.stat().st_mtime_ns if self.file.exists() else None
        if changed_at != self.read_at:
            self.read_at = changed_at
            with contextlib.suppress(ValueError):  # half a line
                self.ahead = self.seconds(self.file.read_text()) - changed_at / 1e9 if changed_at else 0
        return time.time() + self.ahead


class Server(http.server.ThreadingHTTPServer):
    daemon_threads = True

    def __init__(self, arguments, folder):
        super().__init__(("127.0.0.1", arguments.port), Handler, bind_and_activate=arguments.socket is None)
        if arguments.socket is not None:  # it listens already
            self.socket.close()
            self.socket = socket.socket(fileno=arguments.socket)
            self.server_port = self.socket.getsockname()[1]
        self.description = Description((ROOT / "docs/server.md").read_text(encoding="utf-8"))
        self.folder, self.fault, self.is_quiet = folder, arguments.fault, arguments.quiet
        self.url = f"http://127.0.0.1:{self.server_port}"
        content = Content(arguments.content, folder, self.complain)
        self.editor = editor.open_folder(arguments, content, sys.stdin.buffer) if arguments.editor else None
        self.calls = editor.CALLS if self.editor else CALLS
        self.game = self.editor or Game(folder, content, self.url, Clock(folder, arguments.now))
        self.looked_at, self.faults = None, []  # files with their times, and what is wrong in them
        self.lock = threading.Lock()
        self.delay = Delay(folder, arguments.delay)
        # The names in braces become groups of the pattern; a file may lie in a folder, a path has steps.
        self.patterns = {heading: re.compile(re.sub(r"\\{(\w+)\\}", self.group_of, re.escape(heading)))
                         for heading in self.calls}

    @staticmethod
    def group_of(name):
        return f"(?P<{name[1]}>{'.+' if name[1] in ('file', 'path') else '[^/]+'})"

    def handle_error(self, request, client_address):
        if not isinstance(sys.exc_info()[1], OSError):  # the game may hang up at any time
            super().handle_error(request, client_address)

    def complain(self, text):
        text = self.printable(text.encode("utf-8", "backslashreplace").decode("utf-8"))
        print("WRONG", text, flush=True)
        if self.editor:  # which writes levels alone
            return
        files.append(self.folder / "complaints.txt", text)

    def tell_faults(self):
        """Of the folder's files, as soon as one of them has changed."""
        if self.editor:
            return
        written = [(file, file.stat().st_mtime_ns) for file in [*self.folder.glob("*.json"), *self.folder.glob("group-*/*.json")]]
        if written == self.looked_at:
            return
        self.looked_at, before, self.faults = written, self.faults, self.game.faults()
        for fault in self.faults:
            if fault not in before:
                self.complain(fault)

    def printable(self, text):
        return self.editor.without_secrets(text) if self.editor else text

    def fault_of(self, path):
        """The present fault, if it concerns this path: "cut", or "cut /mobile/auth" for one call alone."""
        file = self.folder / "fault.txt"
        name, _, only = (file.read_text(encoding="utf-8") if file.exists() else self.fault).strip().partition(" ")
        if only:
            return name if path.startswith(only) else ""
        if name in DIALOGS:
            return name if path == "/network/requests" else ""
        return name if path != "/mobile/auth" or name == "merging" else ""


class Handler(http.server.BaseHTTPRequestHandler):
    protocol_version = "HTTP/1.1"

    def parse_request(self):
        """The player's browser runs on the same machine: no page that is open there may ask anything."""
        if not super().parse_request():
            return False
        if self.server.editor:
            if "Origin" not in self.headers and self.headers["Host"] == f"127.0.0.1:{self.server.server_port}":
                return True
            self.close_connection = True
            self.answer(403)
            return False
        own = [f"{host}:{self.server.server_port}" for host in ("127.0.0.1", "localhost")]
        origin = self.headers.get("Origin", self.server.url).removeprefix("http://")
        if origin in own and self.headers.get("Host", own[0]) in own:
            return True
        self.refuse_unread()
        return False

    def do_GET(self):
        if self.headers["Upgrade"] == "websocket" and not self.server.editor:
            return self.talk()
        if self.path == "/reported" and not self.server.editor:
            page = f"<!doctype html><title>Reported</title><pre>{html.escape(reported.summary(self.server.folder))}</pre>"
            return self.answer(200, page.encode("utf-8"), {"Content-Type": "text/html; charset=utf-8"})
        self.serve("GET", None)

    def do_POST(self):
        length = self.headers["Content-Length"] or "0"
        if not re.fullmatch(r"[0-9]{1,9}", length) or int(length) > MOST_BYTES or self.headers["Transfer-Encoding"]:
            return self.refuse_unread()
        text = self.rfile.read(int(length))
        if len(text) < int(length):
            return  # the game was killed meanwhile
        try:
            text = text.decode("utf-8")
            form = dict(urllib.parse.parse_qsl(text, strict_parsing=True, keep_blank_values=True)) if text else {}
            method = form.pop("_method", "post").upper()
            document = form.pop("data", form.pop("payload", None))
            sent = json.loads(document, parse_constant=self.refuse) if document is not None else form or None
            json.dumps(sent, ensure_ascii=False).encode("utf-8")  # half a letter can't be stored
            self.serve(method, sent)
        except (ValueError, RecursionError) as error:
            self.server.complain(f"{self.path}: {str(error)[:200]} in {text[:200]}")
            self.answer(400)

    def do_PUT(self):
        """The editor's log-in: its JSON text is the whole body."""
        length = self.headers["Content-Length"] or ""
        if not self.server.editor or not re.fullmatch(r"[0-9]{1,4}", length):
            return self.refuse_unread()
        try:
            self.serve("PUT", json.loads(self.rfile.read(int(length))))
        except (ValueError, RecursionError):
            self.answer(400)

    def refuse_unread(self):
        self.close_connection = True  # what follows is no request
        self.answer(400)

    @staticmethod
    def refuse(word):
        raise ValueError(f"{word} is no number")

    def serve(self, method, sent):
        self.command = method  # for the printed line
        if self.server.editor and not self.may_edit(sent):
            return self.answer(403)
        fault = self.server.fault_of(self.path)
        if fault == "merging":
            fault = "" if self.path == "/mobile/auth" else "drip"
            if not fault and "mergeDirection" not in sent:
                return self.answer(200, b'{"mergeRequired": true, "deviceUserRank": 5, "serverUserRank": 9}')
        if fault == "silence":
            time.sleep(3600)
        if fault in DIALOGS:
            error = {"error": {"type": DIALOGS[fault], "description": FAULTS[fault]}}
            return self.answer(200, json.dumps(error).encode("utf-8"))
        if fault in ("error", "unauthorised"):
            return self.answer(503 if fault == "error" else 401)
        way = self.server.delay() / 2  # there, and back
        time.sleep(way)
        with self.server.lock:
            if fault == "overnight":
                self.server.game.end_old_sessions()
            status, document = self.call(method, copy.deepcopy(sent))
            if fault == "twice":
                status, document = self.call(method, sent)
        time.sleep(way)
        if fault == "late":
            time.sleep(1)
        if fault == "lost":
            return self.hang_up()
        if status != 200:
            return self.answer(status, json.dumps({"error": document}).encode("utf-8") if document else b"",
                               reason=" ".join((document or "").encode("ascii", "replace").decode().split())[:300])
        if isinstance(document, bytes):
            return self.send(*self.part_of(document, fault), fault)
        if fault == "empty":
            document = {name: type(value)() for name, value in document.items()} if isinstance(document, dict) else []
        if fault == "types":
            document = wrong_types(document)
        if fault == "stranger":
            document = stranger(document)
        self.send(200, json.dumps(document, ensure_ascii=False).encode("utf-8"), {}, fault)

    def may_edit(self, sent):
        query = dict(urllib.parse.parse_qsl(self.path.partition("?")[2]))
        return self.server.editor.knows(sent, self.headers, query, query.get("r") == "level_editor/auth/index")

    def part_of(self, file, fault):
        """Status, bytes and headers for the part of a file that is asked for: "bytes=600-"."""
        kind = mimetypes.guess_type(self.path.partition("?")[0])[0]
        asked = re.fullmatch(r"bytes=(\d+)-(\d*)", self.headers["Range"] or "")
        if not asked or fault == "restart":
            return 200, file, {"Accept-Ranges": "bytes"} | ({"Content-Type": kind} if kind else {})
        start, end = int(asked[1]), min(int(asked[2] or len(file)), len(file) - 1)
        if start > end:
            return 416, b"", {"Content-Range": f"bytes */{len(file)}"}
        return 206, file[start:end + 1], {"Content-Range": f"bytes {start}-{end}/{len(file)}"}

    def call(self, method, sent):
        """Gives the status and the document to answer with."""
        path, _, query = self.path.partition("?")
        wanted = {name: values if name == "id" else values[-1] for name, values in urllib.parse.parse_qs(query).items()}
        if self.server.editor:
            wanted = {name: value for name, value in wanted.items() if name not in ("login", "password")}
            path += f"?r={wanted.pop('r')}" if "r" in wanted else ""
        game, description = self.server.game, self.server.description
        found = ((heading, match) for heading, pattern in self.server.patterns.items()
                 if (match := pattern.fullmatch(f"{method} {urllib.parse.unquote(path)}")))
        heading, match = next(found, (None, None))
        if not heading:
            return 404, None
        function, asks, ends = self.server.calls[heading]
        token = (self.headers["Authorization"] or "").removeprefix("Bearer ")
        asking = asks and game.who_asks(asks, token)
        if asks and not asking:
            return (200, {}) if ends and token in game.ended else (401, None)
        self.server.tell_faults()
        try:
            description.check(heading, "sent", sent)
            document = function(game, asking, sent, **match.groupdict(), **wanted)
            if ends:
                game.ended.add(token)
        except Refused as refusal:
            return 200, {"error": dict(zip(("type", "description"), refusal.args))}
        except Failed as failure:
            return failure.args
        except Gone:
            return 418, None
        except (Wrong, TypeError, ValueError) as wrong:
            self.server.complain(f"{self.command} {self.path}: {wrong}")
            return 400, self.server.printable(str(wrong))
        if document is None:
            return 404, None
        if not isinstance(document, bytes):
            try:
                description.check(heading, "answered", document)
            except Wrong as wrong:  # a file that somebody changed
                print("My own answer isn't right:", wrong, flush=True)
        return 200, document

    def send(self, status, body, headers, fault):
        """An answer, after a fault has had its way with the bytes."""
        if fault == "cut":
            body = body[:len(body) // 2]
        if fault == "damaged" and body:
            body = bytearray(body)
            body[len(body) // 2] ^= 1
        if fault == "brackets":
            body = b"[" * 3_000_000
        if fault == "drip":
            return self.pour(b" ", 0.5)
        if fault == "endless":
            return self.pour(b"[1, 2, 3], " * 10_000, 0)
        if fault not in ("broken", "slow"):
            return self.answer(status, body, headers)
        self.answer(status, b"", headers | {"Content-Length": str(len(body))})
        end = len(body) * 6 // 10 if fault == "broken" else len(body)
        for start in range(0, end, 10_000):
            self.wfile.write(body[start:min(start + 10_000, end)])
            time.sleep(0.1 if fault == "slow" else 0)
        if fault == "broken":
            self.hang_up()

    def answer(self, status, body=b"", headers={}, reason=""):
        """A document, which has no headers of its own, is packed for whoever can unpack it."""
        if len(body) >= PACKED_FROM and not headers and "gzip" in self.headers.get("Accept-Encoding", ""):
            body, headers = gzip.compress(body, 6), {"Content-Encoding": "gzip"}
        self.send_response(status, reason or None)
        for name, value in ({"Content-Type": "application/json", "Content-Length": str(len(body))} | headers).items():
            self.send_header(name, value)
        self.end_headers()
        self.wfile.write(body)

    def hang_up(self):
        self.close_connection = True
        self.connection.shutdown(socket.SHUT_RDWR)

    def pour(self, piece, pause):
        self.answer(200, b"", {"Content-Length": str(10 ** 12)})
        while True:
            self.wfile.write(piece)
            time.sleep(pause)

    def talk(self):
        self.close_connection = True
        self.send_response(101)
        for name, value in (("Upgrade", "websocket"), ("Connection", "Upgrade"),
                            ("Sec-WebSocket-Accept", websocket.accept(self.headers["Sec-WebSocket-Key"]))):
            self.send_header(name, value)
        self.end_headers()
        websocket.talk(self.rfile, self.wfile)

    def log_request(self, code="-", size="-"):
        if not self.server.is_quiet:
            line = f"{self.command} {self.server.printable(self.path)} {getattr(code, 'value', code)}\n"
            print(line, end="", flush=True)  # in one piece, since others print, too


def end_with_input():
    """Whoever started this server holds the other end, which closes however that program ends."""
    sys.stdin.buffer.read()
    os._exit(0)


def main():
    faults = "\n".join(f"  {name:<13} {what}" for name, what in FAULTS.items())
    parser = argparse.ArgumentParser(
        description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter,
        epilog=f"faults, of all calls but the log-in:\n{faults}\n"
               'With a path after it a fault concerns that call alone: "cut /mobile/auth"; "silence /" all of them.')
    parser.add_argument("--port", type=int, default=8080, help="0 takes a free one")
    parser.add_argument("--data", type=pathlib.Path, help="without it the players are gone at the end")
    parser.add_argument("--content", type=pathlib.Path, default=ROOT / "build/content", help="what the packer wrote")
    parser.add_argument("--fault", default="", help="see below")
    parser.add_argument("--delay", default="", metavar="SECONDS", help="that each answer takes, or a range: 0.1-0.2")
    parser.add_argument("--quiet", action="store_true", help="prints no requests")
    parser.add_argument("--now", default="", help="its date and time, UTC: '2027-02-03 19:59'")
    parser.add_argument("--socket", type=int, help="an open file that listens already, in place of a port; the server ends "
                        "with its input")
    parser.add_argument("--editor", type=pathlib.Path, metavar="FOLDER", help="serves the level editor alone, which changes "
                        "these levels; the input begins with a line with login, password and key")
    parser.add_argument("--leveltext", type=pathlib.Path, default=ROOT / "build/leveltext", help="reads and writes them")
    parser.add_argument("--groups", type=int, metavar="N", help="prints what N groups of each tournament come to")
    arguments = parser.parse_args()
    if arguments.groups:
        return print_groups(arguments.groups)
    if arguments.fault and arguments.fault.split()[0] not in FAULTS:
        parser.error(f"there is no fault {arguments.fault}; --help lists them all")
    with tempfile.TemporaryDirectory() as temporary:
        server = Server(arguments, arguments.data or pathlib.Path(temporary))
        if arguments.socket is not None:
            threading.Thread(target=end_with_input, daemon=True).start()
        print(server.url, flush=True)
        server.tell_faults()
        try:
            server.serve_forever()
        except KeyboardInterrupt:
            pass


if __name__ == "__main__":
    main()
