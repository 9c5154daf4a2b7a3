"""The level editor's server: it changes the texts of a folder of levels, content/levels for one, and no other file.

`leveltext` reads and writes them, so that whatever the next build wouldn't take is refused here. It answers from the texts as
they are now.
"""
import contextlib
import hashlib
import hmac
import json
import pathlib
import re
import subprocess

from gameserver import files
from gameserver.calls import Call, Failed

CALLS = {}  # by their headings in docs/server.md
MOST_BYTES = 1_000_000  # of a text
PRESET = "zq_debug"  # what the game calls this server
CONDITION = re.compile(r"passed|payed_recently|focusGroup_\d{1,4}|attempted_\d{1,4}_times")
FILE = re.compile(r"(?:[\w-]{1,60}/)?[1-9]\d{0,3}\.level|[\w-]{1,60}\.season", re.ASCII)
NEW_LEVEL = """name: {title}
moves: 20
goals: redBlock 20
colours: red green blue yellow purple
board:
""" + ("    " + " ".join("o" * 9) + "\n") * 9


def call(heading):
    def add(function):
        CALLS[heading] = Call(function, None, False)
        return function
    return add


def version_of(text):
    return hashlib.sha256(text.encode("utf-8")).hexdigest()[:16]


def by_id(models, number):
    return next((one for one in models if int(one["id"]) == int(number)), None)


def plain(name, what):
    """A name that can stand in a text, and be that of a file."""
    if not isinstance(name, str) or not re.fullmatch(r"[^\W_][\w '’-]{0,59}", name) or name != name.strip():
        raise Failed(400, f"{what} has a plain name")
    return name


class Editor:
    def __init__(self, folder, program, content, secrets):
        self.folder, self.program, self.content = folder.resolve(strict=True), program, content
        self.login, self.password, self.key = (secrets[name] for name in ("login", "password", "key"))
        self.bundle = self.folder.parent.name if self.folder.parent.parent.name == "bundles" else None
        self.made = set()  # files of levels whose creation may come again
        self.known = (None, None)  # how the files were, and what they said

    def knows(self, sent, headers, query, is_login):
        """Whether the request comes from the game that has started this server."""
        if is_login:
            given = [(sent.get(name) if isinstance(sent, dict) else None, getattr(self, name))
                     for name in ("login", "password")]
        else:
            given = [(query.get(name), getattr(self, name)) for name in ("login", "password")]
            if "r" in query:
                given.append((headers["M3EditorAPIKey"], self.key))
        return all(isinstance(one, str) and hmac.compare_digest(one.encode("utf-8", "replace"), own.encode("utf-8"))
                   for one, own in given)

    def without_secrets(self, text):
        for secret in (self.password, self.key):
            text = text.replace(secret, "…")
        return text

    # Texts

    def path_of(self, name):
        """Where a file of the folder is; nothing that leads out of it."""
        path = self.folder / name
        if not FILE.fullmatch(name) or path.is_symlink() or path.parent.resolve() != path.parent:
            raise Failed(400, f"{name} is no file of a level or a season")
        return path

    def read(self, name):
        path = self.path_of(name)
        return path.read_bytes().decode("utf-8") if path.is_file() else ""  # with all line ends as they are

    def run(self, *words, sent=""):
        done = subprocess.run([self.program, *words], input=sent.encode("utf-8"), capture_output=True, timeout=60)
        if done.returncode:
            raise Failed(400, done.stderr.decode("utf-8", "replace").strip()[:2000] or "leveltext has failed")
        return done.stdout.decode("utf-8")

    def catalogue(self, changes=None, what="catalogue"):
        if changes or what != "catalogue":
            return json.loads(self.run(what, self.folder, sent=json.dumps(changes or {})))
        present = [(str(path), path.lstat().st_mtime_ns, path.lstat().st_size) for path in sorted(self.folder.rglob("*"))]
        if self.known[0] != present:
            self.known = present, self.run(what, self.folder)
        return json.loads(self.known[1])

    def write(self, changes):
        """All of it or nothing. Gives the catalogue as it is then. An empty text takes a file away."""
        paths = {name: self.path_of(name) for name in changes}
        for name, text in changes.items():
            if len(text.encode("utf-8", "replace")) > MOST_BYTES or "\0" in text:
                raise Failed(400, f"{name} is longer than 1 MB, or no text")
        catalogue = self.catalogue(changes)
        if wrong := catalogue["errors"]:
            known = self.catalogue()["errors"]  # mistakes of others don't matter here
            wrong = [one for one in wrong if one["file"] in changes or one not in known]
        if wrong:
            raise Failed(400, "\n".join(f"{one['file']}:{one['line']}: {one['text']}" for one in wrong[:20]))
        for name, text in changes.items():
            if text:
                files.write(paths[name], text)
            else:
                paths[name].unlink(missing_ok=True)
                with contextlib.suppress(OSError):  # others lie there, too
                    if paths[name].parent != self.folder:
                        paths[name].parent.rmdir()
        return catalogue

    # What the texts say

    def season(self, catalogue, number):
        season = by_id(catalogue["texts"], number)
        if not season:
            raise Failed(404, f"there is no season {number}")
        return season

    def episode(self, catalogue, season_id, number):
        season = self.season(catalogue, season_id)
        episode = by_id(season["episodes"], number)
        if not episode:
            raise Failed(404, f"{season['name']} has no episode {number}")
        return season, episode

    def file_of(self, catalogue, model):
        """Of a level or of one of its boards."""
        level = next((one for one in catalogue["levels"] if one["name"] == model["name"]), {})
        return level.get("file") or (model["name"].partition("/")[2] if self.bundle else model["name"]) + ".level"

    def changed_season(self, season, episode, last):
        """The season's text with another end of an episode."""
        lines = self.read(season["file"]).split("\n")
        first = episode["first"] if episode["last"] >= episode["first"] else last_level(season) + 1
        levels = "" if last < first else f" {first}" if last == first else f" {first}-{last}"
        start, _, rest = lines[episode["line"] - 1].partition(":")
        comment = re.search(r"\s+#.*$", rest)
        lines[episode["line"] - 1] = f"{start}:{levels}{comment[0] if comment else ''}"
        return "\n".join(lines)

    def text_of(self, sent, file, title, usual=""):
        """What was sent, or the old text with the board or the title that was sent."""
        text = sent.get("text")
        if isinstance(text, str) and text:
            return text
        old, board = self.read(file) or usual, sent.get("ingame_data")
        if isinstance(board, str) and board:
            board = json.loads(board)
        if not isinstance(board, dict) or not board:
            old = old or NEW_LEVEL.format(title=title or "New Level")
            return re.sub(r"^name:[^#\n]*?(?=\s*(?:#|$))", lambda _: f"name: {title}", old, 1, re.MULTILINE) if title else old
        name = re.search(r"^name:([^#\n]*)", old, re.MULTILINE)
        board["name"] = title or (name[1].strip() if name else "New Level")  # a model has its level's number there
        return self.run("text", *([self.path_of(file)] if old else []), sent=json.dumps(board))

    def save(self, catalogue, model, sent, title):
        file = self.file_of(catalogue, model)
        old, new = self.read(file), self.text_of(sent, file, title)
        if new != old:
            if "version" in sent and sent["version"] != version_of(old):
                raise Failed(409, f"{file} has changed since you opened it")
            self.write({file: new})
        return {"id": int(model["id"]), "version": version_of(new)}

    def make(self, file, text, more):
        """A new file. When the answer to its creation got lost, the same comes again."""
        old = self.read(file)
        if old and old != text and file not in self.made:
            raise Failed(409, f"{file} is there already")
        catalogue = self.write({file: text} | more)
        self.made.add(file)
        return catalogue

    def view(self, catalogue, model):
        file = self.file_of(catalogue, model)
        text = self.read(file)
        answer = {"id": int(model["id"]), "file": file, "text": text, "version": version_of(text)}
        with contextlib.suppress(Failed):  # somebody is writing it
            answer["ingame_data"] = json.loads(self.run("board", sent=text))
        return answer

    def models(self, what):
        catalogue = self.catalogue(what=what)
        rows = {"modifications": "modifications", "products": "products", "productPrices": "product_prices",
                "productModifications": "product_modifications", "ingamePriceModifications": "product_ingame_prices",
                "startLevelModifications": "start_level_modifications",
                "winLevelModifications": "win_level_modifications", "resources": "resources"}
        models = {name: self.content.rows("gems", table) for name, table in rows.items()}
        known = {int(one["id"]) for one in catalogue["episodes"]}
        for season in catalogue["texts"]:  # episodes without levels are none for the game
            before = -1
            for one in season["episodes"]:
                if one["id"] not in known:
                    catalogue["episodes"].append({"id": one["id"], "name": one["name"], "season_id": season["id"],
                                                  "prev_episode_id": before, "product_id": 1, "stars": 0})
                before = one["id"]
        return models | {name: catalogue[name] for name in ("seasons", "episodes", "levels", "levelAdaptations")} | {
            "focusGroups": [{"id": 28, "name": "default"}]}


def last_level(season):
    return max((one["last"] for one in season["episodes"]), default=0)


def object_of(sent):
    if not isinstance(sent, dict):
        raise Failed(400, "an object is wanted")
    return sent


@call("PUT /index.php?r=level_editor/auth/index")
def log_in(editor, _asking, _sent):
    return [PRESET]


@call("GET /index.php?r=level_editor/models")
def load_models(editor, _asking, _sent):
    return editor.models("catalogue")


@call("GET /editor-api/models")
def load_full_models(editor, _asking, _sent, full="1"):
    return editor.models("boards" if full == "1" else "catalogue")


@call("POST /editor-api/season")
def create_season(editor, _asking, sent):
    catalogue = editor.catalogue()
    name = plain(object_of(sent).get("name"), "a season")
    known = next((one for one in catalogue["texts"] if one["name"] == name), None)
    if known:
        return {"id": known["id"]}
    if editor.bundle or not FILE.fullmatch(f"{name}.season"):
        raise Failed(400, "no season can be made here, or not with this name")
    number = max((one["id"] for one in catalogue["texts"]), default=0) + 1
    is_main = not catalogue["texts"] and sent.get("main") in (1, True, "1", "true")
    editor.write({f"{name}.season": f"id: {number}\n" + ("main: yes\n" if is_main else "")})
    return {"id": number}


@call("PUT /editor-api/season/{season}")
def save_season(editor, _asking, sent, season):
    season = editor.season(editor.catalogue(), season)
    if object_of(sent).get("name", season["name"]) != season["name"]:
        raise Failed(400, "a season keeps its name: the game finds it by that")
    text = editor.read(season["file"])
    is_active = sent.get("active", season["active"]) in (1, True, "1", "true")
    if is_active != season["active"]:
        text = re.sub(r"^active:.*\n", "", text, flags=re.MULTILINE)
        text = text if is_active else re.sub(r"^(id:.*\n)", r"\1active: no\n", text, flags=re.MULTILINE)
        editor.write({season["file"]: text})
    return {"id": season["id"]}


@call("DELETE /editor-api/season/{season}")
def delete_season(editor, _asking, _sent, season):
    found = by_id(editor.catalogue()["texts"], season)
    if found and found["main"]:
        raise Failed(400, "the game needs its main season")
    if found:
        levels = {f"{found['name']}/{number}.level": "" for number in range(1, last_level(found) + 1)}
        editor.write({found["file"]: ""} | levels)
    return {"id": int(season)}


@call("POST /editor-api/season/{season}/episode")
def create_episode(editor, _asking, sent, season):
    catalogue = editor.catalogue()
    season = editor.season(catalogue, season)
    name = plain(object_of(sent).get("name"), "an episode")
    known = next((one for one in season["episodes"] if one["name"] == name), None)
    if known:
        return {"id": known["id"]}
    number = max((one["id"] for other in catalogue["texts"] for one in other["episodes"]), default=0) + 1
    editor.write({season["file"]: editor.read(season["file"]).rstrip("\n") + f"\n{number} {name}:\n"})
    return {"id": number}


@call("PUT /editor-api/season/{season}/episode/{episode}")
def save_episode(editor, _asking, sent, season, episode):
    season, episode = editor.episode(editor.catalogue(), season, episode)
    name = plain(object_of(sent).get("name", episode["name"]), "an episode")
    if name != episode["name"]:
        lines = editor.read(season["file"]).split("\n")
        rest = lines[episode["line"] - 1].partition(":")[2]
        lines[episode["line"] - 1] = f"{episode['id']} {name}:{rest}"
        editor.write({season["file"]: "\n".join(lines)})
    return {"id": episode["id"]}


@call("DELETE /editor-api/season/{season}/episode/{episode}")
def delete_episode(editor, _asking, _sent, season, episode):
    catalogue = editor.catalogue()
    found = by_id(catalogue["texts"], season)
    gone = by_id(found["episodes"], episode) if found else None
    if gone:
        lines = editor.read(found["file"]).split("\n")
        del lines[gone["line"] - 1]
        levels = [one for one in catalogue["levels"] if int(one["episode_id"]) == gone["id"]]
        editor.write({found["file"]: "\n".join(lines)} | files_of(editor, catalogue, levels))
    return {"id": int(episode)}


def files_of(editor, catalogue, levels):
    """All files of levels that go, with their other boards."""
    ids = {int(level["id"]) for level in levels}
    boards = [one for one in catalogue["levelAdaptations"] if int(one["level_id"]) in ids]
    return {editor.file_of(catalogue, one): "" for one in boards}


@call("POST /editor-api/season/{season}/episode/{episode}/level")
def create_level(editor, _asking, sent, season, episode):
    catalogue = editor.catalogue()
    season, episode = editor.episode(catalogue, season, episode)
    name, title = str(object_of(sent).get("name", "")), str(sent.get("title") or "")
    known = next((one for one in catalogue["levels"] if one["name"] == name), None)
    if known:
        file = known["file"]
        editor.make(file, editor.text_of(sent, file, title), {})
        return {"id": int(known["id"])}
    number = last_level(season) + 1
    if any(one["line"] > episode["line"] and one["last"] >= one["first"] for one in season["episodes"]):
        raise Failed(400, "levels are added at the end: later ones would get other numbers")
    if (asked := re.search(r"\d+$", name)) and int(asked[0]) != number:
        raise Failed(400, f"the next level is {number}")
    file = f"{number}.level" if season["main"] else f"{season['name']}/{number}.level"
    text = editor.text_of(sent, file, title)
    catalogue = editor.make(file, text, {season["file"]: editor.changed_season(season, episode, number)})
    return {"id": int(next(one["id"] for one in catalogue["levels"] if one["file"] == file))}


@call("DELETE /editor-api/season/{season}/episode/{episode}/level/{level}")
def delete_level(editor, _asking, _sent, season, episode, level):
    catalogue = editor.catalogue()
    gone = by_id(catalogue["levels"], level)
    if gone:
        season, episode = editor.episode(catalogue, season, episode)
        last = last_level(season)
        if int(gone["episode_id"]) != episode["id"] or not re.search(rf"(^|\D){last}$", gone["name"]):
            raise Failed(400, "only the last level can go: later ones would get other numbers")
        editor.write({season["file"]: editor.changed_season(season, episode, last - 1)} |
                     files_of(editor, catalogue, [gone]))
    return {"id": int(level)}


@call("GET /index.php?r=level_editor/level/view")
def load_level(editor, _asking, _sent, id):  # as the query calls it
    catalogue = editor.catalogue()
    level = by_id(catalogue["levels"], id[-1])
    return editor.view(catalogue, level) if level else None


@call("GET /index.php?r=level_editor/level/view-adaptation")
def load_board(editor, _asking, _sent, id):
    catalogue = editor.catalogue()
    board = by_id(catalogue["levelAdaptations"], id[-1])
    return editor.view(catalogue, board) if board else None


@call("GET /editor-api/season/{season}/episode/{episode}/level/{level}/level-adaptation/{board}")
def load_one_board(editor, _asking, _sent, season, episode, level, board, withIngameData="1"):
    return load_board(editor, None, None, [board])


@call("PUT /index.php?r=level_editor/level/save")
def save_level(editor, _asking, sent, id):
    catalogue = editor.catalogue()
    level = by_id(catalogue["levels"], id[-1])
    return editor.save(catalogue, level, object_of(sent), str(sent.get("title") or "")) if level else None


@call("PUT /index.php?r=level_editor/level/save-adaptation")
def save_board(editor, _asking, sent, id):
    catalogue = editor.catalogue()
    board = by_id(catalogue["levelAdaptations"], id[-1])
    return editor.save(catalogue, board, object_of(sent), "") if board else None


@call("PUT /index.php?r=level_editor/level/create-adaptation")
def create_board(editor, _asking, sent):
    catalogue = editor.catalogue()
    condition, level = str(object_of(sent).get("condition")), by_id(catalogue["levels"], sent.get("level_id", 0))
    if not CONDITION.fullmatch(condition) or not level or not level["name"].isdigit():
        raise Failed(400, "another board is for a level of the main season and a condition")
    file = f"{'night' if condition == 'passed' else condition}/{level['name']}.level"
    text = editor.text_of(sent, file, "", editor.read(level["file"]))
    if condition != "passed" and not re.search("^for:", text, re.MULTILINE):
        text = f"for: {condition}\n{text}"
    catalogue = editor.make(file, text, {})
    return {"id": next(int(one["id"]) for one in catalogue["levelAdaptations"] if f"{one['name']}.level" == file)}


@call("DELETE /editor-api/season/{season}/episode/{episode}/level/{level}/level-adaptation/{board}")
def delete_board(editor, _asking, _sent, season, episode, level, board):
    catalogue = editor.catalogue()
    gone = by_id(catalogue["levelAdaptations"], board)
    if gone:
        if any(one["name"] == gone["name"] for one in catalogue["levels"]):
            raise Failed(400, "a level has a board for everybody")
        editor.write({editor.file_of(catalogue, gone): ""})
    return {"id": int(board)}


@call("PUT /editor-api/level/load")
def clone_models(editor, _asking, sent):
    """Copies levels to another server, of which this one knows none."""
    if object_of(sent).get("server") != PRESET:
        raise Failed(400, f"{PRESET} knows no other server")
    return {"copied": 0}


def read_secrets(stream):
    """The first line of the input. Command lines and files can be read by others."""
    secrets = json.loads(stream.readline(10_000))
    if not all(isinstance(secrets.get(name), str) and secrets[name] for name in ("login", "password", "key")):
        raise ValueError("the input begins with login, password and key")
    return secrets


def open_folder(arguments, content, stream):
    return Editor(pathlib.Path(arguments.editor), arguments.leveltext, content, read_secrets(stream))
