#!/usr/bin/env python3
"""A whole game server, for play and for tests. docs/server.md says what it answers, and judges what the game sends.

    scripts/server.py --port 8080 --data FOLDER

FOLDER keeps a readable file of each player. What the game sent wrongly is refused, printed, and noted in
FOLDER/complaints.txt. FOLDER/fault.txt may hold a --fault, which counts from the next request on.
"""
import argparse
import copy
import http.server
import json
import pathlib
import re
import secrets
import socket
import sys
import tempfile
import threading
import time
import urllib.parse

LEVEL_WON = 3


class Wrong(Exception):
    """The request isn't what docs/server.md allows."""


class Description:
    """The tables of docs/server.md: which fields there are, and of which types."""

    TYPES = {
        "text": lambda value: isinstance(value, str),
        "whole number": lambda value: isinstance(value, int) and not isinstance(value, bool),
        "number": lambda value: isinstance(value, (int, float)) and not isinstance(value, bool),
        "yes or no": lambda value: isinstance(value, bool),
        "list": lambda value: isinstance(value, list),
    }

    def __init__(self, text):
        self.tables = {}  # by the heading above and the first words of the table
        heading = table = None
        for line in text.splitlines():
            if line.startswith("#"):
                heading = line.strip("# ").replace("`", "")
            elif not line.startswith("|"):
                table = None
            elif table is None:
                table = self.tables[heading, line.split("|")[1].strip()] = {}
            elif field := re.match(r"\| `(\w+)` \| ([^|]+?)(, may be missing)? \|", line):
                table[field[1]] = (field[2], bool(field[3]))

    def check(self, where, what, document):
        """Raises Wrong unless the document fits the table, if there is one."""
        fields = self.tables.get((where, what))
        if fields is None:
            return
        if not isinstance(document, dict):
            raise Wrong(f"{where}: no object but {json.dumps(document)[:80]}")
        for name, (kind, may_be_missing) in fields.items():
            if name not in document:
                if not may_be_missing:
                    raise Wrong(f"{where}: {name} is missing")
            elif kind == "list of changes":
                self.check_list("Changes", "each change", document[name])
            elif not self.TYPES[kind](document[name]):
                raise Wrong(f"{where}: {name} must be a {kind}, not {json.dumps(document[name])[:80]}")

    def check_list(self, where, what, documents):
        if not isinstance(documents, list):
            raise Wrong(f"{where}: no list but {json.dumps(documents)[:80]}")
        for document in documents:
            self.check(where, what, document)


class Player:
    """One player with all devices: a file that people can read and change."""

    def __init__(self, path):
        self.path = path
        self.data = {"devices": [], "social": "", "prefs": {}, "info": {}, "changes": []}
        if path.exists():
            self.data |= json.loads(path.read_text(encoding="utf-8"))

    def __getitem__(self, key):
        return self.data[key]

    def __setitem__(self, key, value):
        self.data[key] = value

    def save(self):
        lines = ",\n".join(f"  {json.dumps(change, ensure_ascii=False)}" for change in self["changes"])
        rest = json.dumps(self.data | {"changes": []}, ensure_ascii=False, indent=1)
        new = self.path.with_suffix(".new")
        new.write_text(rest.replace('"changes": []', f'"changes": [\n{lines}\n ]'), encoding="utf-8")
        new.replace(self.path)

    def rank(self):
        """How far the player is: the levels won."""
        return len({change["model_name"] for change in self["changes"]
                    if (change["model_type"], change["field_name"]) == ("Levels", "state")
                    and change["field_value"].isdigit() and int(change["field_value"]) >= LEVEL_WON})


class Game:
    """What the calls do. Each gets the player, unless it is the log-in, and the document that was sent."""

    def __init__(self, folder):
        self.folder = folder / "players"
        self.folder.mkdir(parents=True, exist_ok=True)
        self.players = {path.stem: Player(path) for path in sorted(self.folder.glob("*.json"))}
        self.sessions = {}  # the names of players, by token

    def new_player(self):
        name = str(max((int(name) for name in self.players if name.isdigit()), default=0) + 1)
        self.players[name] = Player(self.folder / f"{name}.json")
        return name

    def find(self, matches):
        return next((name for name, player in self.players.items() if matches(player)), None)

    def move(self, device, name):
        for player in self.players.values():
            if device in player["devices"]:
                player["devices"].remove(device)
                player.save()
        self.players[name]["devices"].append(device)

    def log_in(self, sent, _query):
        device = sent["deviceId"]
        social = f"{sent['network']} {sent['socialUserId']}" if sent["socialUserId"] else ""
        own = self.find(lambda player: device in player["devices"])
        known = social and self.find(lambda player: player["social"] == social)
        name = known or own or self.new_player()
        if known and own and own != known and self.players[own]["changes"]:
            mine, other = self.players[own], self.players[known]
            direction = sent.get("mergeDirection")
            if direction is None:
                return {"mergeRequired": True, "deviceUserRank": mine.rank(), "serverUserRank": other.rank()}
            if direction == "use_device":  # the player's other devices are asked the same at their next log-in
                name, other["social"] = own, ""
                other.save()
        player = self.players[name]
        if device not in player["devices"]:
            self.move(device, name)
        player["social"] = social or player["social"]
        player.save()
        token = secrets.token_hex(16)
        self.sessions[token] = name
        return {"token": token, "userId": name} | player["info"]

    def ping(self, _player, _sent, _query):
        return {}

    def take_changes(self, player, sent, _query):
        known = {(change["device_id"], change["id"]): change for change in player["changes"]}
        for change in sent:
            key = change["device_id"], change["id"]
            if known.setdefault(key, change) != change:
                raise Wrong(f"one number for two changes: {known[key]} and {change}")
        player["changes"] = list(known.values())
        player.save()
        return {"received": len(sent)}

    def give_changes(self, player, sent, query):
        latest = {} if query else {one["device_id"]: int(one["last_modification"]) for one in sent}
        return {"modifications": [change for change in player["changes"]
                                  if change["id"] > latest.get(change["device_id"], 0)]}

    def give_prefs(self, player, _sent, _query):
        return player["prefs"]

    def take_prefs(self, player, sent, _query):
        player["prefs"] = sent
        player.save()
        return sent

    def give_info(self, player, _sent, _query):
        return player["info"]

    # Beside the function: what a list that is sent consists of.
    CALLS = {
        "PUT /ping": (ping, None),
        "PUT /mobile/modifications": (take_changes, ("Changes", "each change")),
        "POST /mobile/modifications": (give_changes, ("POST /mobile/modifications", "each sent")),
        "GET /mobile/user-persistent-prefs": (give_prefs, None),
        "PUT /mobile/user-persistent-prefs": (take_prefs, None),
        "GET /mobile/user-info": (give_info, None),
    }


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
    "empty": "sends empty lists and objects",
    "types": "sends every value with a wrong type",
    "stranger": "sends the changes of another player",
    "error": "answers everything with status 503",
    "unauthorised": "answers everything with status 401",
    "drip": "sends a byte every half second",
    "endless": "sends an answer without end",
    "brackets": "answers with 3 million brackets",
}


class Server(http.server.ThreadingHTTPServer):
    daemon_threads = True

    def __init__(self, port, folder, fault, is_quiet):
        super().__init__(("127.0.0.1", port), Handler)
        root = pathlib.Path(__file__).resolve().parent.parent
        self.description = Description((root / "docs/server.md").read_text(encoding="utf-8"))
        self.folder, self.fault, self.is_quiet = folder, fault, is_quiet
        self.game = Game(folder)
        self.lock = threading.Lock()

    def handle_error(self, request, client_address):
        if not isinstance(sys.exc_info()[1], OSError):  # the game may hang up at any time
            super().handle_error(request, client_address)

    def complain(self, text):
        print("WRONG", text, flush=True)
        with open(self.folder / "complaints.txt", "a", encoding="utf-8") as file:
            print(text, file=file)

    def fault_of(self, path):
        """The present fault, if it concerns this path: "cut", or "cut /mobile/auth" for one call alone."""
        file = self.folder / "fault.txt"
        name, _, only = (file.read_text(encoding="utf-8") if file.exists() else self.fault).strip().partition(" ")
        return name if (path.startswith(only) if only else path != "/mobile/auth") else ""


class Handler(http.server.BaseHTTPRequestHandler):
    protocol_version = "HTTP/1.1"

    def do_GET(self):
        self.serve("GET", None)

    def do_POST(self):
        text = self.rfile.read(int(self.headers["Content-Length"] or 0)).decode("utf-8")
        try:
            form = dict(urllib.parse.parse_qsl(text, strict_parsing=True, keep_blank_values=True))
            sent = json.loads(form["data"], parse_constant=self.refuse) if "data" in form else None
            self.serve(form["_method"].upper(), sent)
        except (KeyError, ValueError) as error:
            self.server.complain(f"{self.path}: {error!r} in {text[:200]}")
            self.answer(400, "")

    @staticmethod
    def refuse(word):
        raise ValueError(f"{word} is no number")

    def serve(self, method, sent):
        fault = self.server.fault_of(self.path)
        if fault == "silence":
            time.sleep(3600)
        if fault in ("error", "unauthorised"):
            return self.answer(503 if fault == "error" else 401, "")
        with self.server.lock:
            status, document = self.call(method, copy.deepcopy(sent))
            if fault == "twice":
                status, document = self.call(method, sent)
        if fault == "late":
            time.sleep(1)
        if status != 200 or fault == "lost":
            return self.answer(status, "") if fault != "lost" else self.hang_up()
        if fault == "empty":
            document = {name: type(value)() for name, value in document.items()}
        if fault == "types":
            document = wrong_types(document)
        if fault == "stranger":
            document = stranger(document)
        text = json.dumps(document, ensure_ascii=False)
        if fault == "cut":
            text = text[:len(text) // 2]
        if fault == "brackets":
            text = "[" * 3_000_000
        if fault in ("drip", "endless"):
            return self.pour(b" " if fault == "drip" else b"[1, 2, 3], " * 10_000, 0.5 if fault == "drip" else 0)
        self.answer(200, text)

    def call(self, method, sent):
        """Gives the status and the document to answer with."""
        path, _, query = self.path.partition("?")
        name = f"{method} {path}"
        game, description = self.server.game, self.server.description
        try:
            if name == "POST /mobile/auth":
                description.check(name, "sent", sent)
                document = game.log_in(sent, query)
            else:
                player = game.players.get(game.sessions.get((self.headers["Authorization"] or "")[len("Bearer "):]))
                if name not in Game.CALLS:
                    return 404, None
                if not player:
                    return 401, None
                run, elements = Game.CALLS[name]
                if elements:
                    description.check_list(*elements, sent)
                document = run(game, player, sent, query)
        except Wrong as wrong:
            self.server.complain(str(wrong))
            return 400, None
        description.check(name, "answered", document)
        return 200, document

    def answer(self, status, text):
        body = text.encode("utf-8")
        self.send_response(status)
        self.send_header("Content-Type", "application/json")
        self.send_header("Content-Length", str(len(body)))
        self.end_headers()
        self.wfile.write(body)

    def hang_up(self):
        self.close_connection = True
        self.connection.shutdown(socket.SHUT_RDWR)

    def pour(self, piece, pause):
        self.send_response(200)
        self.send_header("Content-Length", str(10 ** 12))
        self.end_headers()
        while True:
            self.wfile.write(piece)
            time.sleep(pause)

    def log_request(self, code="-", size="-"):
        if not self.server.is_quiet:
            print(self.command, self.path, getattr(code, "value", code), flush=True)


def main():
    faults = "\n".join(f"  {name:<13} {what}" for name, what in FAULTS.items())
    parser = argparse.ArgumentParser(
        description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter,
        epilog=f"faults, of all calls but the log-in:\n{faults}\n"
               'With a path after it a fault concerns that call alone: "cut /mobile/auth".')
    parser.add_argument("--port", type=int, default=8080, help="0 takes a free one")
    parser.add_argument("--data", type=pathlib.Path, help="without it the players are gone at the end")
    parser.add_argument("--fault", default="", help="see below")
    parser.add_argument("--quiet", action="store_true", help="prints no requests")
    arguments = parser.parse_args()
    if arguments.fault and arguments.fault.split()[0] not in FAULTS:
        parser.error(f"there is no fault {arguments.fault}; --help lists them all")
    with tempfile.TemporaryDirectory() as temporary:
        server = Server(arguments.port, arguments.data or pathlib.Path(temporary), arguments.fault, arguments.quiet)
        print(f"http://127.0.0.1:{server.server_port}", flush=True)
        try:
            server.serve_forever()
        except KeyboardInterrupt:
            pass


if __name__ == "__main__":
    main()
