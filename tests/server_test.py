#!/usr/bin/env python3
"""scripts/server.py answers as docs/server.md shows, and the game asks as it says.

    tests/server_test.py build/game
"""
import calendar
import collections
import contextlib
import gzip
import hashlib
import http.client
import json
import os
import pathlib
import re
import subprocess
import sys
import tempfile
import time
import unittest
import urllib.error
import urllib.parse
import urllib.request

ROOT = pathlib.Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "scripts"))

from gameserver.description import Description, fits
from gameserver.network import NAMES

GAME = pathlib.Path(sys.argv.pop()).resolve()


@contextlib.contextmanager
def running_server(folder, now=""):
    """Its address. What it printed stands in the folder's file "printed" afterwards."""
    command = [ROOT / "scripts/server.py", "--port", "0", "--data", folder, "--content", GAME.parent / "content",
               "--now", now]
    with open(folder / "printed", "w", encoding="utf-8") as printed, subprocess.Popen(command, stdout=printed) as program:
        try:
            while not (lines := (folder / "printed").read_text().splitlines()):
                time.sleep(0.01)
            yield lines[0]
        finally:
            program.kill()


Asked = collections.namedtuple("Asked", "method path sent")


def ask(url, example, token):
    headers = {"Authorization": f"Bearer {token}"} if token else {}
    form = {"_method": example.method.lower()}
    if example.path.endswith("/item/"):
        form = {"payload": json.dumps(example.sent)}
    elif example.path.endswith("/switch-focus-group"):
        form |= example.sent
    elif example.sent is not None:
        form["data"] = json.dumps(example.sent)
    body = None if example.method == "GET" else urllib.parse.urlencode(form).encode()
    with urllib.request.urlopen(urllib.request.Request(url + example.path, body, headers)) as answer:
        return answer.read().decode() if example.path == "/events" else json.load(answer)


def everything_in(folder):
    """But what the server prints."""
    files = (file for file in folder.rglob("*") if file.is_file() and file.name != "printed")
    return "\n".join(file.read_text(encoding="utf-8") for file in files)


class Device:
    """One device of a player. `answer` is that to its last log-in, but for `userId`: there stands the player's number, and the
    whole is `user`."""

    def __init__(self, url, name):
        self.url, self.name, self.network, self.account = url, name, "fb", {"userId": "", "token": ""}
        self.token, self.kinds = None, {}
        self.log_in()

    def reported(self):
        return hashlib.sha256(self.name.encode()).hexdigest()[:16]

    def log_in(self, **more):
        sent = {"deviceId": self.name, "socialUserId": self.account["userId"], "network": self.network,
                "accessToken": self.account["token"], "version": "1.0.0", "UTCOffset": "1", "ads_id": "", "apple_id": "",
                "clientMergeAware": True} | more
        self.answer = ask(self.url, Asked("POST", "/mobile/auth", sent), None)
        self.user = self.answer.get("userId", "")
        self.answer |= {"userId": self.user.split(".")[0]} if self.user else {}
        self.token = self.answer.get("token")
        return self.answer

    def connect(self, name):
        self.account = ask(self.url, Asked("POST", "/network/login", {"name": name, "word": "coral-42"}), None)
        self.log_in()
        return self

    def call(self, method, path, sent=None):
        return ask(self.url, Asked(method, path, sent), self.token)

    def ask_network(self, method, path, sent=None):
        return ask(self.url, Asked(method, f"/network/{path}", sent), self.account["token"])

    def letters(self):
        answer = self.call("GET", "/mobile/request")
        self.kinds = {kind["type"]: kind["id"] for kind in answer["requests"]}
        return answer["incomingRequests"]

    def write(self, kind, friends):
        self.letters()
        return self.call("POST", "/mobile/user-requests", [
            {"request_id": str(self.kinds[kind]), "to": friend, "social_request_id": ""} for friend in friends])

    def take(self, ids):
        return self.call("DELETE", "/mobile/user-requests?" + "&".join(f"id={number}" for number in ids))


class ServerTest(unittest.TestCase):
    maxDiff = None

    def setUp(self):
        temporary = tempfile.TemporaryDirectory()
        self.addCleanup(temporary.cleanup)
        self.folder = pathlib.Path(temporary.name)

    def complaints(self):
        file = self.folder / "complaints.txt"
        return file.read_text(encoding="utf-8") if file.exists() else ""

    def test_the_server_answers_as_described(self):
        examples = Description((ROOT / "docs/server.md").read_text(encoding="utf-8")).examples
        token, account, letter = None, {"token": None}, ""
        with running_server(self.folder, "2027-02-02 12:00") as url:
            for example in examples:
                if example.path.startswith(("/editor-api/", "/index.php")):
                    continue  # see editor_server_test.py
                with self.subTest(f"{example.method} {example.path}"):
                    if example.path == "/mobile/auth" and example.sent["accessToken"]:
                        example.sent |= {"socialUserId": account["userId"], "accessToken": account["token"]}
                    example.path = example.path.replace("…", letter)
                    answered = ask(url, example, account["token"] if example.path.startswith("/network/") else token)
                    self.assertTrue(fits(example.answered, answered), json.dumps(answered, ensure_ascii=False)[:2000])
                    if example.path == "/mobile/auth":
                        token = answered["token"]
                    if example.path == "/network/login":
                        account = answered
                    if example.path == "/mobile/request":
                        letter = str(answered["incomingRequests"][0]["id"])
        self.assertEqual(self.complaints(), "")

    def test_it_refuses_what_no_game_asks(self):
        def status(url, path="/mobile/auth", body=None, headers={}):
            connection = http.client.HTTPConnection(urllib.parse.urlsplit(url).netloc, timeout=60)
            with contextlib.closing(connection):
                connection.request("POST" if body is not None else "GET", path, body, headers)
                return connection.getresponse().status

        with running_server(self.folder) as url:
            (self.folder / "files").mkdir()
            (self.folder / "files/a.txt").write_text("for all")
            (self.folder / "players/1.json").write_text("{}")
            port = url.rpartition(":")[2]
            brackets = "data=" + "[" * 200_000
            for name, expected, asked in (
                    ("a file", 200, {"path": "/files/a.txt"}),
                    ("a player's file", 404, {"path": "/files/../players/1.json"}),
                    ("the same in other letters", 404, {"path": "/files/%2e%2e/players/1.json"}),
                    ("the game's own page", 200, {"path": "/files/a.txt", "headers": {"Origin": url}}),
                    ("another page", 400, {"path": "/files/a.txt", "headers": {"Origin": "http://a.example"}}),
                    ("another name", 400, {"path": "/files/a.txt", "headers": {"Host": f"a.example:{port}"}}),
                    ("too long", 400, {"headers": {"Content-Length": "400000000"}, "body": ""}),
                    ("no length", 400, {"headers": {"Content-Length": "much"}, "body": ""}),
                    ("less than nothing", 400, {"headers": {"Content-Length": "-1"}, "body": ""}),
                    ("no text", 400, {"body": b"data=\xff\xfe"}),
                    ("half a letter", 400, {"body": 'data={"deviceId": "\\ud800"}'}),
                    ("brackets", 400, {"body": brackets})):
                with self.subTest(name):
                    self.assertEqual(status(url, **asked), expected)

    def test_a_changed_level_can_be_taken_back(self):
        def level(url):
            with urllib.request.urlopen(f"{url}/focus-group/28/levels") as answer:
                date = next(one["updated_at"] for one in json.load(answer) if one["name"] == "7")
            with urllib.request.urlopen(f"{url}/focus-group/28/levels/7") as answer:
                return date, json.load(answer)

        with running_server(self.folder) as url:
            shipped = level(url)
            file = self.folder / "levels/7.json"
            file.parent.mkdir()
            dates = [shipped[0]]
            for day, changes in enumerate(('{"lobby_data": {"new": 1}}', "{}"), 1):
                file.write_text(changes)
                os.utime(file, (time.time() + day * 86400,) * 2)
                date, now = level(url)
                dates.append(date)
                self.assertEqual(now == shipped[1], changes == "{}")
        self.assertEqual(dates, sorted(set(dates)))

    def test_a_tournament_from_its_beginning_to_the_next_league(self):
        """Each point counts once, others play meanwhile, and the league is that of the place."""
        description = Description((ROOT / "docs/server.md").read_text(encoding="utf-8"))
        log_in = next(example for example in description.examples if example.path == "/mobile/auth")

        def call(url, token, method, path="", sent=None):
            return ask(url, Asked(method, f"/tournament/{path}", sent), token)

        def at(url, token, date):
            (self.folder / "now.txt").write_text(date)
            return call(url, token, "GET", name)

        def scores(tournament):
            return {key: one["score"] for key, one in tournament["team_stat"].items() if isinstance(one, dict)}

        with running_server(self.folder, "2027-02-03 10:01") as url:
            first, second = (ask(url, Asked("POST", "/mobile/auth", log_in.sent | {"deviceId": device}), None)["token"]
                             for device in ("a", "b"))
            name = next(one["id"] for one in call(url, first, "GET") if one["event_id"] == "2")
            joined = call(url, first, "POST", name)
            self.assertEqual(len(scores(joined)), 20)
            self.assertEqual(sum(scores(joined).values()), 0)
            self.assertEqual(call(url, second, "POST", name)["team_stat"]["groupId"], joined["team_stat"]["groupId"])
            call(url, first, "PUT", name, {"incScore": 2000})
            evening = scores(at(url, first, "2027-02-04 22:00"))
            self.assertEqual(evening["0"], 2000)
            self.assertGreater(sum(evening.values()), 2500)
            self.assertEqual(at(url, second, "2027-02-05 18:14")["team_stat"]["0"]["score"], 0)
            self.assertEqual(call(url, first, "GET", "league")["league"], "Wood")
            final = at(url, first, "2027-02-05 18:16")
            self.assertEqual(scores(final), scores(at(url, first, "2027-02-09 18:16")))
            self.assertEqual(call(url, first, "GET", "league"),
                             {"league": "Iron", "prev_league": "Wood", "tournament_id": name})
            self.assertEqual(call(url, second, "GET", "league")["league"], "Wood")
            (self.folder / "now.txt").write_text("2027-04-30 12:00")
            with self.assertRaises(urllib.error.HTTPError) as gone:
                call(url, first, "GET", name)
            self.assertEqual(gone.exception.code, 418)

    def test_who_is_in_a_tournament_plays_it_to_its_end_whatever_becomes_of_the_plan(self):
        for number, change in enumerate(({"begins": "Thursday 9:00", "ends": "Saturday 9:00"}, None), 1):
            with running_server(self.folder, "2027-02-03 12:00") as url:  # a Wednesday
                phone, other = Device(url, f"phone {number}"), Device(url, f"other {number}")
                name = phone.call("GET", "/tournament/")[0]["id"]
                phone.call("POST", f"/tournament/{name}")
                phone.call("PUT", f"/tournament/{name}", {"incScore": 90000})
                before = phone.call("GET", f"/tournament/{name}?withSettings=true")
                (self.folder / "tournaments.json").write_text(json.dumps({"kinds": {"2": change}}))
                self.set_time("2027-02-04 12:00")
                after = phone.call("GET", f"/tournament/{name}?withSettings=true")
                self.assertEqual([after[part] for part in ("end_date", "settings")],
                                 [before[part] for part in ("end_date", "settings")])
                self.assertEqual(phone.call("GET", "/tournament/"), [{"id": name, "event_id": "2"}])
                self.assertEqual(other.call("GET", "/tournament/"),
                                 [{"id": "2.2027-02-04", "event_id": "2"}] if change else [])
                self.set_time("2027-02-05 18:16")
                self.assertEqual(phone.call("GET", "/tournament/league")["league"], "Iron")
            for file in ("tournaments.json", "now.txt", f"tournaments/{name}.json"):
                (self.folder / file).unlink()

    def test_a_misspelt_tournament_costs_no_other_one(self):
        for change in ({"begins": "Tuseday 10:00"}, {"ends": "Friday 25:00"}, {"points": None}):
            (self.folder / "tournaments.json").write_text(json.dumps({"kinds": {"1": change}}))
            with running_server(self.folder, "2027-02-03 12:00") as url:  # a Wednesday
                running = Device(url, "phone").call("GET", "/tournament/")
                self.assertEqual([one["event_id"] for one in running], ["2"], change)
                self.assertIn("tournaments.json: 1, ", self.complaints())

    def test_what_nobody_knows_is_told_and_the_rest_goes_on(self):
        """Each mistake is written while the server runs."""
        def pack(**good):
            return json.dumps({"kit_pack_2": {"modifications": [
                {"model_name": "resource", "model_id": "gold", "field_name": "count", "field_delta": 900} | good]}})

        def calendar(row):
            return '{"singlePlayerEventsCalendar": {"events": [\n{%s}]}}' % row

        mistakes = {
            "tournaments.json": {'{"leagues": []}': "leagues stay as they ship: there are none (line 1)",
                                 '{"leagues":\n ["Wood", "Iorn"]}': "there is no Iorn, did you mean Iron? (line 2)",
                                 '{"purses": {"Wood": "lwo"}}': "Wood: there is no lwo, did you mean low?",
                                 '{"kinds": {"2": {"places": {"place1": "tuor_1"}}}}': '2, Orange Hunt, stays as it ships: "place1"',
                                 '{"kinds": {"2": {"beginns": "Monday 10:00"}}}': "did you mean begins?",
                                 '{"kinds": {"2": {"chests": [1500, 150, 6000]}}}': '"chests": each asks for more'},
            "settings.json": {'{"LastLevel": "9o"}': "LastLevel is no number (line 1)", '{"LastLevel": 0}': "0 is no level",
                              '{"LastLvl": 90}': "did you mean LastLevel?"},
            "products.json": {'{"kit_pak_2": null}': "did you mean kit_pack_2?",
                              '{"gold_pak_2": {"productPrices": []}}': "did you mean gold_pack_2?",
                              '{"kit_pack_2": {"modifications": [{"model_id": "gold"}]}}': "each needs model_name, ",
                              pack(model_id="hron"): "did you mean horn?", pack(model_name="resuorce"): "did you mean resource?",
                              pack(field_name="cuont"): "did you mean count?"},
            "links.json": {'{"thanks": {"modifications": [{"resource": "glod", "count": "5"}]}}': "did you mean gold?"},
            "parameters.json": {'{"battlePass": {"levelShowFrom": "7o"}}': "battlePass.levelShowFrom",
                                '{"battlePass": {"levelShowFrm": 70}}': "did you mean levelShowFrom?",
                                calendar('"name": "coktail"'): "did you mean cocktail? (line 2)",
                                calendar('"name": "streak", "start": "3 25:00:00"'): "no time like 3 10:00:00 (line 2)",
                                calendar('"fixed": "christmas", "end": "31.2"'): "no date like 20.12",
                                calendar('"name": "streak", "start": "1 8:00:00", "end": "1 8:00:00"'): "ends as it begins"},
        }
        (self.folder / "parameters.json").write_text('{"battlePass": null}')  # that is none
        with running_server(self.folder, "2027-02-03 12:00") as url:  # a Wednesday
            phone = Device(url, "phone")
            name = phone.call("GET", "/tournament/")[0]["id"]
            phone.call("POST", f"/tournament/{name}")
            right, products = phone.call("GET", f"/tournament/{name}?withSettings=true"), phone.call("GET", "/focus-group/28")
            self.assertEqual(self.complaints(), "")
            for file, texts in mistakes.items():
                for text, told in texts.items():
                    with self.subTest(text):
                        (self.folder / file).write_text(text)
                        phone.log_in()
                        self.assertIn(told, self.complaints())
                        self.assertEqual(phone.call("GET", f"/tournament/{name}?withSettings=true"), right)
                        self.assertEqual(phone.call("GET", "/focus-group/28"), products)
                        self.assertEqual(self.complaints().count(told), 1)
                (self.folder / file).unlink()

    def test_a_copied_product_leaves_the_other_one_as_it_is(self):
        """With all numbers that the server had answered."""
        def numbers(product):
            rows = [*product["productPrices"], *product["modifications"], *product["ingamePriceModifications"]]
            return {product["id"], *(row["id"] for row in rows)}

        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            before = {product["name"]: product for product in phone.call("GET", "/focus-group/28")["products"]}
            copied = before["gold_pack_2"]
            (self.folder / "products.json").write_text(json.dumps({"gold_pack_x": copied, "kit_pack_2": copied}))
            after = {product["name"]: product for product in phone.call("GET", "/focus-group/28")["products"]}
        copies = [after.pop("gold_pack_x"), after.pop("kit_pack_2")]
        self.assertEqual(after, {name: product for name, product in before.items() if name != "kit_pack_2"})
        for copy in copies:
            self.assertEqual(copy["modifications"][0]["field_delta"], copied["modifications"][0]["field_delta"])
            self.assertTrue(numbers(copy).isdisjoint(numbers(copied)))
            self.assertEqual({price["product_id"] for price in copy["productPrices"]}, {copy["id"]})

    def test_real_players_look_as_they_are_in_every_league(self):
        with running_server(self.folder, "2027-02-03 12:00") as url:
            phone, tablet = Device(url, "phone"), Device(url, "tablet")
            for device in (phone, tablet):
                device.call("PUT", "/tournament/league", {"league": "Silver"})
            tablet.call("PUT", "/mobile/user-info", {"photo": "otter"})
            tablet.call("PUT", "/mobile/user-persistent-prefs", {"goldenTicket": "True"})
            name = next(one["id"] for one in phone.call("GET", "/tournament/") if one["event_id"] == "2")
            tablet.call("POST", f"/tournament/{name}")
            phone.call("POST", f"/tournament/{name}")
            answer = phone.call("GET", f"/tournament/{name}?withSettings=true")
            other = next(one for key, one in answer["team_stat"].items() if key.startswith("player"))
            self.assertEqual((other["game_name"], other["photo"], other["goldenTicket"]), ("", "otter", True))
            self.assertFalse(answer["team_stat"]["0"]["goldenTicket"])
            for chest in answer["settings"]["Silver"]["team-award"]:
                self.assertIsInstance(chest["scores"], int)
                self.assertGreater(chest["scores"], 1500)

    def test_a_misspelt_letter_is_told_at_the_start(self):
        (self.folder / "letters.json").write_text(json.dumps({"send_life": {"brings": {"lief": 1}}}))
        (self.folder / "friends.json").write_text(json.dumps({"greta": {"firstLetter": "send_lief"}}))
        with running_server(self.folder, "2027-02-03 12:00") as url:
            Device(url, "phone").call("GET", "/tournament/")  # by then it has told
            self.assertIn("friends.json: greta sends send_lief", self.complaints())
            self.assertIn("letters.json: send_life brings lief", self.complaints())

    def test_a_mistake_in_a_file_costs_only_its_changes(self):
        mistakes = {"tournaments.json": '{"kinds": {"2": {"begins": 5}}}', "friends.json": '{"greta": {"level": 12}',
                    "letters.json": '{"send_kite": {"id": 11, "hours": "24"}}', "settings.json": '["LevelsFocusGroup"]',
                    "networks.json": '{"vk": ["a token"]}', "links.json": '{"thanks": "gold"}'}
        for name, text in mistakes.items():
            (self.folder / name).write_text(text)
        with running_server(self.folder, "2027-02-03 12:00") as url:
            phone = Device(url, "phone").connect("Ann")
            self.assertEqual(phone.answer["currentLevelsFocusGroup"], 28)
            self.assertEqual([one["event_id"] for one in phone.call("GET", "/tournament/")], ["2"])
            self.assertEqual(len(phone.letters()), 2)
            self.assertEqual(phone.call("GET", f"/deeplink/:{phone.name}/thanks"), {})
            Device(url, "tablet").log_in(network="vk", socialUserId="ann", accessToken="a token")
        for name in mistakes:
            self.assertEqual(self.complaints().count(f"/{name} doesn't count: "), 1, self.complaints())

    def test_a_league_rises_though_the_clock_was_a_year_ahead(self):
        with running_server(self.folder, "2028-02-02 10:01") as url:
            player = Device(url, "a")
            for begins, ends, league in (("2028-02-02 10:01", "2028-02-05 12:00", "Iron"),
                                         ("2027-02-03 10:01", "2027-02-06 12:00", "Bronze")):
                self.set_time(begins)
                player.call("GET", "/tournament/league")
                name = next(one["id"] for one in player.call("GET", "/tournament/") if one["event_id"] == "2")
                player.call("POST", f"/tournament/{name}")
                player.call("PUT", f"/tournament/{name}", {"incScore": 9000})
                self.set_time(ends)
                self.assertEqual(player.call("GET", "/tournament/league")["league"], league)

    def set_time(self, date):
        (self.folder / "now.txt").write_text(date)

    def ann(self, url):
        """Her friends do the same each time: it depends on her id."""
        (self.folder / "networks.json").write_text('{"friends": {"secret": "ann"}}')
        player = Device(url, "phone")
        player.network, player.account = "friends", {"userId": "ann", "token": "secret"}
        player.log_in()
        return player

    def test_a_name_needs_its_word(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            def log_in(name, word):
                answer = ask(url, Asked("POST", "/network/login", {"name": name, "word": word}), None)
                return answer.get("userId") or answer["error"]["type"]

            ilka = log_in("Ilka", "coral-42")
            self.assertEqual(log_in("ILKA", "coral-42"), ilka)
            for name, word, problem in (("Ilka", "coral-43", "WrongWord"), ("a" * 17, "coral-42", "BadName"),
                                        ("<b>", "coral-42", "BadName"), ("a\nb", "coral-42", "BadName"),
                                        ("", "coral-42", "BadName"), ("Ben", "abc", "BadWord")):
                self.assertEqual(log_in(name, word), problem, name)
            self.assertEqual([log_in("Ilka", "coral-43") for _ in range(5)], ["WrongWord"] * 4 + ["Wait"])
            self.assertEqual(log_in("Ilka", "coral-42"), "Wait")
            self.set_time("2027-02-02 12:02")
            self.assertEqual(log_in("Ilka", "coral-42"), ilka)
        self.assertNotIn("coral-42", everything_in(self.folder))

    def test_a_name_that_is_offered_is_free_and_whole(self):
        names = {f"{first} {second}" for firsts, seconds in NAMES.values() for first in firsts for second in seconds}
        (self.folder / "network").mkdir()
        for number, name in enumerate([*names, *(f"{name} 2" for name in names)]):
            (self.folder / f"network/fb.{number}.json").write_text(json.dumps({"name": name}))
        with running_server(self.folder) as url:
            offer = ask(url, Asked("GET", "/network/offer", None), None)
            for account in (offer, offer["ru"]):
                sent = {"name": account["name"], "word": account["word"]}
                self.assertIn("token", ask(url, Asked("POST", "/network/login", sent), None))
                self.assertIn(account["name"].rpartition(" ")[0], names)

    def test_the_network_shows_the_face_that_the_player_chose(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            player = Device(url, "phone").connect("Ilka")
            for photo, face in (("", "turtle"), ("otter", "otter"), ("http://x/y.png", "turtle")):
                player.call("PUT", "/mobile/user-info", {"photo": photo})
                shown = player.ask_network("GET", "graph/me")["picture"]["data"]["url"]
                self.assertEqual(shown, f"{url}/network/pictures/avatar_{face}.png")
                with urllib.request.urlopen(shown) as picture:
                    self.assertEqual(picture.headers["Content-Type"], "image/png")

    def test_a_month_with_eight_friends(self):
        """Nobody's level falls, each goes on, and at four in the morning only Greta answers."""
        with running_server(self.folder, "2027-02-02 12:00") as url:
            player = self.ann(url)
            first = player.call("GET", "/mobile/progress")
            self.assertEqual({one["uid"]: one["rank"] for one in first},
                             {"mila": 4, "jonas": 9, "vera": 16, "tomas": 23, "aylin": 34, "pavel": 47, "rosa": 63,
                              "greta": 90})
            tournament = player.call("GET", "/tournament/")[0]["id"]
            board = player.call("POST", f"/tournament/{tournament}")["team_stat"]
            faces = {one["game_name"].lower(): one["photo"] for one in board.values() if isinstance(one, dict)}
            met = {one["uid"] for one in first} & faces.keys()
            self.assertTrue(met)
            self.assertEqual({faces[name] for name in met}, {f"{url}/network/pictures/{name}.png" for name in met})
            before, gains, stuck, gifts, questions = first, set(), set(), 0, 0
            for day in range(3, 29):
                self.set_time(f"2027-02-{day:02} 04:00")
                asked = player.write("ask_life", [one["uid"] for one in first])
                self.assertEqual(len(asked), 8, f"day {day}")
                known = {letter["id"] for letter in player.letters()}
                self.set_time(f"2027-02-{day:02} 04:01")
                answers = [letter["user"]["uid"] for letter in player.letters() if letter["id"] not in known]
                self.assertEqual(answers, ["greta"])
                self.set_time(f"2027-02-{day:02} 23:00")
                incoming = player.letters()
                gifts += sum(letter["request_id"] == player.kinds["send_life"] for letter in incoming)
                questions += sum(letter["request_id"] == player.kinds["ask_life"] for letter in incoming)
                player.take([letter["id"] for letter in incoming])
                now = player.call("GET", "/mobile/progress")
                for old, new in zip(before, now):
                    self.assertGreaterEqual(new["rank"], old["rank"], new["uid"])
                    gains.add(new["rank"] - old["rank"])
                    stuck |= {new["uid"]} if new["isStuck"] else set()
                before = now
            self.assertTrue({0, 1, 2, 3, 4, 5} <= gains <= set(range(8)), gains)
            self.assertTrue(0 < len(stuck) < 8, stuck)
            self.assertTrue(26 * 8 * 0.8 < gifts < 26 * 8, gifts)
            self.assertTrue(26 <= questions <= 26 * 2, questions)
            self.assertTrue(all(old["rank"] < new["rank"] for old, new in zip(first, now) if old["rank"] < 60))
            moves = int(re.search(r"moves: (\d+)", (ROOT / "content/levels/7.level").read_text(encoding="utf-8"))[1])
            results = [player.call("GET", "/mobile/progress/top?level=7&limit=3") for _ in range(2)]
            self.assertEqual(results[0], results[1])
            self.assertEqual(len(results[0]), 3)
            for one in results[0]:
                self.assertTrue(1 <= one["score"] <= moves // 3, one)
        self.assertEqual(self.complaints(), "")

    def test_a_letter_brings_the_same_however_often_it_is_taken(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            player = Device(url, "phone").connect("Ilka")
            life = next(letter for letter in player.letters() if letter["user"]["uid"] == "greta")
            question = next(letter for letter in player.letters() if letter["user"]["uid"] == "mila")
            goods = [{"id": 1, "model_name": "resource", "model_id": "life", "field_name": "count", "field_delta": 1}]
            fault = self.folder / "fault.txt"
            for name in ("lost", "twice", "cut", "late", ""):
                fault.write_text(name)
                with contextlib.suppress(http.client.HTTPException, ValueError, OSError):
                    taken = player.take([life["id"], question["id"], 5])
                    self.assertEqual([one.get("modifications") for one in taken], [goods, None], name)
                    self.assertNotIn(name, ("lost", "cut"))
                fault.write_text("")
                self.assertEqual(player.letters(), [])
            for name in ("lost", "twice", "cut", "late", ""):
                fault.write_text(name)
                with contextlib.suppress(http.client.HTTPException, ValueError, OSError):
                    player.write("send_life", ["mila", "ben", "nobody"])
                fault.write_text("")
            sent = player.call("GET", "/mobile/request")["outgoingRequests"]
            self.assertEqual([letter["to"] for letter in sent], ["mila"])
            for day in (3, 4):  # three helps are worth a thank-you
                self.set_time(f"2027-02-{day:02} {10 + day}:00")
                player.write("send_life", ["mila"])
            self.set_time("2027-02-05 16:00")
            self.assertEqual([letter["user"]["uid"] for letter in player.letters()
                              if letter["request_id"] == player.kinds["send_coins"]], ["mila"])

    def test_who_is_stuck_gets_moves(self):
        def stuck():
            return next((one for one in player.call("GET", "/mobile/progress") if one["isStuck"]), None)

        with running_server(self.folder, "2027-02-02 12:00") as url:
            player = self.ann(url)
            days = iter(range(3, 29))
            while not (friend := stuck()):
                self.set_time(f"2027-02-{next(days):02} 12:00")
            day = next(days) - 1
            player.write("send_moves", [friend["uid"]])
            self.set_time(f"2027-02-{day:02} 13:00")
            now = player.call("GET", f"/mobile/progress?id={friend['uid']}")[0]
            self.assertEqual((now["rank"] > friend["rank"], now["isStuck"]), (True, False))
            self.set_time(f"2027-02-{day + 1:02} 12:00")
            thanks = [letter["request_id"] for letter in player.letters() if letter["user"]["uid"] == friend["uid"]]
            self.assertEqual(len({player.kinds["thank_moves"], player.kinds["get_moves"]} & set(thanks)), 1)

            moment = calendar.timegm((2027, 2, day, 12, 0, 0))
            change = {"device_id": "phone", "id": 1, "model_name": "5", "model_type": "Levels", "field_name": "state",
                      "field_value": "2", "field_delta": "", "apply_time": moment - 3 * 86400, "is_string": False}
            lost = change | {"id": 2, "model_name": "life", "model_type": "Resources", "field_name": "count",
                             "field_value": "", "field_delta": "-1", "apply_time": moment}
            for changes, moves in (([change], 0), ([lost], 3)):
                player.call("PUT", "/mobile/modifications", changes)
                player.letters()
                self.set_time(f"2027-02-{day + 1:02} 11:00")
                gifts = [letter["id"] for letter in player.letters() if letter["request_id"] == player.kinds["send_moves"]]
                goods = [good for letter in player.take(gifts) for good in letter["modifications"]]
                self.assertEqual([(good["model_id"], good["field_delta"]) for good in goods],
                                 [("additionalMoves", moves)] if moves else [])

    def test_half_of_the_invited_come(self):
        came = 0
        with running_server(self.folder, "2027-02-02 12:00") as url:
            players = [Device(url, f"phone {number}").connect(f"Player {number}") for number in range(8)]
            for player in players:
                (self.folder / "fault.txt").write_text("refused")
                message = {"message": "Come!", "to": ["ben", "yuki"]}
                self.assertEqual(player.ask_network("POST", "requests", message)["error"]["type"], "Refused")
                (self.folder / "fault.txt").write_text("")
                self.assertEqual(len(player.write("ask_invite", ["ben", "ines", "karl", "lia", "otto", "yuki", "mila"])), 6)
            self.set_time("2027-02-03 12:30")
            for player in players:
                ranks = {one["uid"]: one["rank"] for one in player.call("GET", "/mobile/progress")}
                friends = [one["id"] for one in player.ask_network("GET", "graph/me/friends")["data"]]
                others = player.ask_network("GET", "graph/me/invitable_friends")["data"]
                self.assertEqual(friends, list(ranks))
                self.assertEqual(len(friends) + len(others), 14)
                came += len(friends) - 8
                self.assertTrue(all(ranks[name] <= 1 + 2 * 5 for name in friends[8:]), ranks)  # two days
            for friend in (*player.ask_network("GET", "graph/me/friends")["data"], *others):
                with urllib.request.urlopen(friend["picture"]["data"]["url"]) as picture:
                    self.assertEqual(picture.headers["Content-Type"], "image/png")
        self.assertTrue(12 <= came <= 36, came)

    def test_who_wants_to_come_asks_now_and_then(self):
        """And comes when welcome. The game answers by itself."""
        with running_server(self.folder, "2027-02-02 12:00") as url:
            player, days = self.ann(url), []
            for day in range(3, 29):
                self.set_time(f"2027-02-{day:02} 20:00")
                asking = [letter for letter in player.letters() if letter["request_id"] == player.kinds["ask_invite"]]
                guests = [letter["user"]["uid"] for letter in asking]
                self.assertEqual(player.write("send_invite", ["otto", "yuki"]) if not guests + days else [], [], "uninvited")
                for _ in range(2):  # the answer may get lost
                    self.assertEqual([letter["to"] for letter in player.write("send_invite", guests)], guests)
                player.take([letter["id"] for letter in asking])
                days += [(day, guest) for guest in guests]
            self.assertEqual([day for day, _ in days], [11, 25], "after a week, and a fortnight later")
            ranks = {one["uid"]: one["rank"] for one in player.call("GET", "/mobile/progress")}
            self.assertEqual(set(list(ranks)[8:]), {guest for _, guest in days})
            news = [letter["user"]["uid"] for letter in player.letters() if letter["request_id"] == player.kinds["send_invite"]]
            self.assertEqual(news, [guest for _, guest in days])
        self.assertEqual(self.complaints(), "")

    def test_who_goes_on_with_which_progress(self):
        """By the account with which a device comes, and what the device has already."""
        won = {"id": 1, "model_name": "1", "model_type": "Levels", "field_name": "state", "field_value": "3",
               "field_delta": "", "apply_time": 1700000000, "is_string": False}
        question = {"mergeRequired": True, "deviceHasAccount": False, "deviceUserRank": 1, "serverUserRank": 1}
        with running_server(self.folder, "2027-02-02 12:00") as url:
            def play(device):
                device.call("PUT", "/mobile/modifications", [won | {"device_id": device.name}])

            def players():
                return sorted(file.stem for file in (self.folder / "players").glob("*.json"))

            phone, tablet = Device(url, "phone"), Device(url, "tablet")
            play(phone)
            self.assertEqual(phone.connect("Ilka").answer["userId"], "1")
            self.assertEqual(tablet.connect("Ilka").answer["userId"], "1")  # it had nothing
            laptop = Device(url, "laptop")
            play(laptop)
            self.assertEqual(players(), ["1", "3"])  # no number comes again
            self.assertEqual(laptop.connect("Ilka").answer, question)
            self.assertEqual(laptop.log_in(mergeDirection="use_server")["userId"], "1")
            self.assertEqual(players(), ["1"])  # nobody is left behind
            self.assertEqual(laptop.log_in()["userId"], "1")

            self.assertEqual(laptop.connect("Ben").answer,  # somebody else
                             question | {"deviceHasAccount": True, "serverUserRank": 0})
            self.assertEqual(laptop.log_in(socialUserId="", accessToken="")["userId"], "1")  # to send what is left
            self.assertEqual(laptop.log_in(mergeDirection="use_server")["userId"], "4")
            self.assertEqual(laptop.call("POST", "/mobile/modifications?full=1", [])["modifications"], [])
            self.assertEqual(laptop.connect("Ilka").answer["userId"], "1")
            self.assertEqual(len(laptop.call("POST", "/mobile/modifications?full=1", [])["modifications"]), 1)
            self.assertEqual(players(), ["1", "4"])

            stranger = Device(url, "stranger")
            self.assertNotIn("accountCounts", stranger.answer)
            for proof in ("", "guessed"):
                stranger.log_in(socialUserId=phone.account["userId"], accessToken=proof)
                self.assertEqual((stranger.answer["userId"], stranger.answer["accountCounts"]), ("5", False))
            (self.folder / "networks.json").write_text('{"fb": {"of the real network": "77"}}')
            for name in ("a phone", "the next one"):
                answer = Device(url, name).log_in(socialUserId="77", accessToken="of the real network")
                self.assertEqual((answer["userId"], answer["accountCounts"]), ("6", True))

    def test_a_device_that_knows_all_gifts_need_not_name_them(self):
        """Their sum stands for them; where the server has others it asks for the names."""
        def gift(name):
            return {"device_id": f"gift:{name}:gold", "id": 1, "model_name": "gold", "model_type": "Resources",
                    "field_name": "count", "field_value": "", "field_delta": "5", "apply_time": 0, "is_string": False}

        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            self.assertTrue(phone.answer["knowsGiftSum"])

            def ask(**known):
                return phone.call("POST", "/mobile/modifications", [
                    {"device_id": name.replace("_", ":"), "last_modification": last} for name, last in known.items()])

            phone.call("PUT", "/mobile/modifications", [gift("start")])
            self.assertEqual(ask(gifts="2215943131"), {"modifications": []})
            phone.call("PUT", "/mobile/modifications", [gift("second")])
            self.assertEqual(ask(gifts="2215943131"), {"modifications": [], "needsGifts": True})
            self.assertEqual(ask(gifts="484192334"), {"modifications": []})
            self.assertEqual(ask(gift_start_gold="1"), {"modifications": [gift("second")]})  # as earlier games do
        self.assertEqual(self.complaints(), "")

    def test_who_becomes_one_with_another_keeps_the_place_in_a_tournament(self):
        """With what the game has noted of it: the account has only seen that there is one."""
        both, one = "1.2027-02-01", "2.2027-02-03"
        with running_server(self.folder, "2027-02-02 12:00") as url:
            phone, tablet = Device(url, "phone").connect("Ilka"), Device(url, "tablet")
            for device, name, state, score in ((phone, both, "2", 70), (tablet, both, "3", 50), (phone, one, "0", 0),
                                               (tablet, one, "2", 900)):
                if name == one:
                    self.set_time("2027-02-03 12:00")
                device.call("PUT", "/mobile/user-persistent-prefs", {f"tournament_prefix_{name}_state": state})
                if score:
                    device.call("POST", f"/tournament/{name}")
                    device.call("PUT", f"/tournament/{name}", {"incScore": score})
            change = {"device_id": "tablet", "id": 1, "model_name": "1", "model_type": "Levels", "field_name": "state",
                      "field_value": "3", "field_delta": "", "apply_time": 1700000000, "is_string": False}
            tablet.call("PUT", "/mobile/modifications", [change])
            self.assertTrue(tablet.connect("Ilka").answer["mergeRequired"])
            tablet.log_in(mergeDirection="use_server")
            self.assertEqual([phone.call("GET", f"/tournament/{name}")["team_stat"]["0"]["score"] for name in (both, one)],
                             [70, 900])
            self.assertEqual(phone.call("GET", "/mobile/user-persistent-prefs"),
                             {f"tournament_prefix_{both}_state": "2", f"tournament_prefix_{one}_state": "2"})

    def test_who_has_lost_the_changes_of_a_player_is_told_all_anew_and_keeps_the_rest(self):
        """For the devices it is another player: else each would add what another one tells to its own."""
        change = {"device_id": "phone", "id": 1, "model_name": "gold", "model_type": "Resources", "field_name": "count",
                  "field_value": "", "field_delta": "5", "apply_time": 1700000000, "is_string": False}
        tournament = "1.2027-02-01"
        users = set()
        for now in ("2027-02-02 12:00", "2027-02-02 13:00"):
            with running_server(self.folder, now) as url:
                phone, tablet = (Device(url, name).connect("Ilka") for name in ("phone", "tablet"))
                phone.call("PUT", "/mobile/modifications", [change])
                phone.call("PUT", "/mobile/user-persistent-prefs", {"seen": "1"})
                phone.call("POST", f"/tournament/{tournament}")
                phone.call("PUT", f"/tournament/{tournament}", {"setScore": 70})
                users.add(phone.user)
                (self.folder / "players/1.txt").unlink()
                for device in (phone, tablet):
                    with self.assertRaises(urllib.error.HTTPError) as over:
                        device.call("PUT", "/mobile/modifications", [change | {"id": 2}])
                    self.assertEqual(over.exception.code, 401)
                    device.log_in()
                    self.assertEqual(device.call("POST", "/mobile/modifications?full=1", [])["modifications"], [])
                self.assertEqual(phone.user, tablet.user)
                self.assertNotIn(phone.user, users)
                self.assertEqual(phone.call("GET", "/mobile/user-persistent-prefs"), {"seen": "1"})
                self.assertEqual(phone.call("GET", f"/tournament/{tournament}")["team_stat"]["0"]["score"], 70)
        with running_server(self.folder) as url:
            self.assertEqual(Device(url, "phone").user, phone.user)
            self.assertEqual(Device(url, "new").log_in()["userId"], "3")

    def test_an_answer_leaves_out_what_was_overtaken_and_nothing_else(self):
        def change(number, value="", **more):
            return {"device_id": "phone", "id": number, "model_name": "story", "model_type": "PersistentPrefs",
                    "field_name": "data", "field_value": value, "field_delta": "", "apply_time": number,
                    "is_string": True} | more

        def number(place, value, **more):
            return change(place, value, model_type="Levels", field_name="state", is_string=False, **more)

        def amount(place, value):
            return change(place, model_type="Resources", field_name="count", field_delta=value, is_string=False)

        def thing(number, state, place):
            return change(number, f'\'{{"stName":"{state}","pX":{place},"pY":"{place}"}}\'', model_type="IsoObjects")

        end = change(9, model_name="end")
        cases = {
            "an older text": ([change(1, "a"), change(2, "b"), change(3, "a")], [3]),
            "by time, whatever its number": ([change(1, "a", apply_time=5), change(2, "b")], [1]),
            "texts of one second": ([change(1, "a"), change(2, "b", apply_time=1)], [1, 2]),
            "another field": ([change(1, "a"), change(2, "b", model_name="other")], [1, 2]),
            "another device": ([change(1, "a"), change(2, "b", device_id="tablet")], [1, 2]),
            "numbers that rise": ([number(1, "1"), number(2, "3"), number(3, "3")], [3]),
            "a number that falls": ([number(1, "8"), number(2, "5"), number(3, "6")], [1, 3]),
            "amounts": ([amount(1, "5"), amount(2, "-5"), amount(3, "5")], [1, 2, 3]),
            "states of a thing of the island": ([thing(1, "bench", 5), thing(2, "swing", 5), thing(3, "bench", 5)], [2, 3]),
            "places of a thing of the island": ([thing(1, "bench", 5), thing(2, "bench", 6), thing(3, "bench", -70)], [3]),
            "the last of a device": ([change(1, "a"), change(10, "b", apply_time=0)], [1, 10]),
        }
        with running_server(self.folder) as url:
            for name, (changes, expected) in cases.items():
                with self.subTest(name):
                    phone = Device(url, name)
                    phone.call("PUT", "/mobile/modifications", [*changes, end])
                    for path in ("?full=1", ""):
                        answer = phone.call("POST", f"/mobile/modifications{path}", [])["modifications"]
                        self.assertEqual([one["id"] for one in answer if one != end], expected)

    def test_a_change_is_appended_and_stays_whatever_ends_the_server(self):
        """What was overtaken goes at the next start."""
        def change(number, value):
            return {"device_id": "phone", "id": number, "model_name": "story", "model_type": "PersistentPrefs",
                    "field_name": "data", "field_value": value, "field_delta": "", "apply_time": number, "is_string": True}

        def known(phone):
            return [one["id"] for one in phone.call("POST", "/mobile/modifications?full=1", [])["modifications"]]

        file = self.folder / "players/1.txt"
        old = {"devices": ["phone"], "changes": [change(1, "a"), change(2, "b"), {"device_id": "no change"}]}
        file.parent.mkdir()
        file.with_suffix(".json").write_text(json.dumps(old))  # as earlier servers kept it
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            self.assertEqual(known(phone), [2])
            self.assertNotIn("changes", file.with_suffix(".json").read_text())
            place = file.stat().st_ino
            for number in (3, 4):
                phone.call("PUT", "/mobile/modifications", [change(3, "c"), change(number, "c")])
            self.assertEqual(file.stat().st_ino, place)
            self.assertEqual(len(file.read_text().splitlines()), 3)
        with running_server(self.folder) as url:
            self.assertEqual(known(Device(url, "phone")), [4])
            self.assertEqual(len(file.read_text().splitlines()), 1)
            with open(file, "a") as lines:  # as a power cut leaves it
                lines.write(json.dumps(change(5, "d"))[:-9])
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            self.assertEqual(known(phone), [4])
            phone.call("PUT", "/mobile/modifications", [change(5, "d")])
            self.assertEqual(known(phone), [5])
            file.write_text(file.read_text().replace('"d"', '"by hand"') + "no change\n")
            phone.log_in()
            self.assertEqual(phone.call("POST", "/mobile/modifications", [])["modifications"], [change(5, "by hand")])
        self.assertIn("no change", file.with_name("1.txt.unreadable").read_text())

    def test_long_answers_are_packed_for_who_can_unpack_them(self):
        with running_server(self.folder) as url:
            request = urllib.request.Request(f"{url}/parameters.json", b"")
            with urllib.request.urlopen(request) as answer:
                plain = answer.read()
            request.add_header("Accept-Encoding", "deflate, gzip")
            with urllib.request.urlopen(request) as answer:
                packed = answer.read()
        self.assertEqual(gzip.decompress(packed), plain)
        self.assertLess(len(packed) * 4, len(plain))

    def test_levels_of_live_events_are_no_rank(self):
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            phone.call("PUT", "/mobile/modifications", [
                {"device_id": "phone", "id": number, "model_name": name, "model_type": "Levels", "field_name": "state",
                 "field_value": "3", "field_delta": "", "apply_time": 1, "is_string": False}
                for number, name in enumerate(("1", "2", "buoys_1", "treasureMap_2"), 1)])
            self.assertEqual(phone.log_in()["rank"], 2)

    def test_devices_add_to_what_the_server_keeps_for_the_player(self):
        with running_server(self.folder) as url:
            phone, tablet = (Device(url, name).connect("Ilka") for name in ("phone", "tablet"))
            phone.call("PUT", "/mobile/user-persistent-prefs", {"prize": "1", "seen": "1"})
            tablet.call("PUT", "/mobile/user-persistent-prefs", {"seen": "2"})
            self.assertEqual(phone.call("GET", "/mobile/user-persistent-prefs"), {"prize": "1", "seen": "2"})

    def test_what_was_noted_of_past_tournaments_goes(self):
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            names = [f"tournament_prefix_{1 + day % 3}.2027-{month:02}-{day:02}_state" for month in (1, 2, 3)
                     for day in range(1, 29, 2)]
            for name in names:
                phone.call("PUT", "/mobile/user-persistent-prefs", {name: "6", "goldenTicket": "True"})
            kept = phone.call("GET", "/mobile/user-persistent-prefs")
            self.assertEqual(kept, dict.fromkeys(names[-30:], "6") | {"goldenTicket": "True"})

    def test_deleted_is_deleted(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            phone = Device(url, "marked-phone").connect("Marked name")
            tablet = Device(url, "marked-tablet").connect("Marked name")
            other = Device(url, "other")
            words = ["marked", phone.account["userId"], phone.account["token"], phone.reported(), tablet.reported()]
            phone.call("PUT", "/mobile/user-info", {"game_name": "marked"})
            phone.write("ask_life", ["greta"])
            phone.ask_network("POST", "graph/me/feed", {"message": "marked"})
            tournament = phone.call("GET", "/tournament/")[0]["id"]
            phone.call("POST", f"/tournament/{tournament}")
            other.call("POST", f"/tournament/{tournament}")
            event = {"name": "App Started", "timestamp": "1700000000", "args": {"sessionNumber": "marked", "number": "1"}}
            report = {"environment": "dev", "level": "critical", "timestamp": 1, "code_version": "1", "platform": "x",
                      "body": {}, "custom": {"device_id": phone.reported(), "logs": ["marked"]}}

            def report_again():
                phone.call("POST", "/events", {"device_id": phone.reported(), "version": "1", "events": [event]})
                phone.call("POST", "/api/1/item/", {"access_token": "", "data": report})

            report_again()
            with contextlib.suppress(urllib.error.HTTPError):
                phone.call("PUT", "/mobile/user-info", {"nonsense": phone.name})
            copy = phone.call("POST", "/mobile/gdpr/download-request")["url"]
            with urllib.request.urlopen(copy) as page:
                self.assertIn("text/html", page.headers["Content-Type"])
                text = page.read().decode()
            for word in ("marked", "Marked name", tournament, "App Started", "critical"):
                self.assertIn(word, text)
            self.assertNotIn(phone.account["token"], text)
            for device in (phone, tablet):
                self.assertNotIn(device.name, text)  # with which anybody could log in
            self.set_time("2027-02-03 12:01")
            self.assertRaises(urllib.error.HTTPError, urllib.request.urlopen, copy)
            phone.call("POST", "/mobile/gdpr/download-request")

            (self.folder / "fault.txt").write_text("twice")
            self.assertEqual(phone.call("POST", "/mobile/gdpr/delete"), {})
            (self.folder / "fault.txt").unlink()
            report_again()
            kept = everything_in(self.folder).lower()
            for word in words:
                self.assertNotIn(word, kept)
            for device in (phone, tablet):
                self.assertEqual(device.log_in(), {"deleted": "data"})
            self.assertEqual(other.log_in()["userId"], "3")
            self.assertEqual(Device(url, "new").answer["userId"], "4")
        (self.folder / "players/4.json").unlink()
        with running_server(self.folder) as url:
            self.assertEqual(Device(url, "newer").answer["userId"], "5", "a number never comes again")

    def test_who_begins_anew_does_so_everywhere(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            phone, tablet = (Device(url, name).connect("Ilka") for name in ("phone", "tablet"))
            phone.call("DELETE", "/mobile/me")
            with self.assertRaises(urllib.error.HTTPError) as over:
                tablet.call("PUT", "/ping")
            self.assertEqual(over.exception.code, 401)
            self.assertEqual([tablet.log_in(), tablet.log_in()], [{"deleted": "progress"}] * 2)
            self.assertEqual(phone.log_in()["userId"], "1")
            for direction in ({"mergeDirection": "use_server"}, {}):
                self.assertEqual(tablet.log_in(**direction)["userId"], "1")
            self.assertTrue(phone.letters())

    def test_what_was_reported_months_ago_goes_and_nothing_comes_twice(self):
        def batch(first, count, day):
            return {"device_id": phone.reported(), "version": "1", "events": [
                {"name": "e", "timestamp": str(1800000000 + day * 86400), "args": {"sessionNumber": "1", "number": str(number)}}
                for number in range(first, first + count)]}

        def known():
            lines = (self.folder / f"events/{phone.reported()}.txt").read_text().splitlines()
            return [int(event["args"]["number"]) for line in lines for event in json.loads(line)["events"]]

        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            for first, count, day in ((0, 9, 0), (10, 9, 50), (20, 300, 99), (320, 200, 100)):
                phone.call("POST", "/events", batch(first, count, day))
            self.assertEqual(known()[0], 0)
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            phone.call("POST", "/events", batch(20, 500, 100))  # their answers got lost
            phone.call("POST", "/events", batch(520, 1, 100))
            self.assertEqual(known(), [*range(10, 19), *range(20, 521)])

    def test_the_figures_add_up_each_currency_and_the_films_that_were_seen(self):
        def event(number, name, **args):
            return {"name": name, "timestamp": "1800000000", "args": {"number": str(number), "sessionNumber": "1"} | args}

        def sale(price, currency):
            return {"productName": "kit_pack_1", "productId": "", "realPriceValue": price, "realPriceCurrency": currency}

        events = [event(1, "purchase", **sale("2.99", "USD")), event(2, "purchase", **sale("299.50", "RUB")),
                  event(3, "purchase", **sale("2.99", "USD"))]
        for number, result in enumerate(("Finished", "Skipped"), 2):
            events += [event(2 * number, "Ads.Rewarded.Opened", location="PreLose"),
                       event(2 * number + 1, "Ads.Rewarded.Shown", location="PreLose", result=result)]
        with running_server(self.folder) as url:
            phone = Device(url, "phone")
            (self.folder / "events").mkdir()
            (self.folder / f"events/{phone.reported()}.txt").write_text('{"device_id": "')  # as a power cut leaves it
            phone.call("POST", "/events", {"device_id": phone.reported(), "version": "1", "events": events})
            with urllib.request.urlopen(f"{url}/reported") as page:
                told = page.read().decode()
        for line in (r"sold +times +gold +RUB +USD", r"kit_pack_1 +0 +299\.50 +5\.98", r"PreLose +2 +1"):
            self.assertRegex(told, line)

    def test_a_file_that_cannot_be_read_or_is_gone_costs_only_itself(self):
        with running_server(self.folder, "2027-02-02 12:00") as url:
            ann, bob, eve = (Device(url, name).connect(name) for name in ("Ann", "Bob", "Eve"))
            tournament = ann.call("GET", "/tournament/")[0]["id"]
            ann.call("POST", f"/tournament/{tournament}")
            (self.folder / "players/1.json").write_text("")
            (self.folder / "players/2.json").unlink()
            self.assertEqual([one.log_in()["userId"] for one in (eve, ann, bob)], ["3", "4", "5"])
            self.assertEqual(ann.log_in()["userId"], "4")
        broken = [self.folder / "deleted.json", self.folder / f"tournaments/{tournament}.json",
                  *self.folder.glob("players/[45].json"), *self.folder.glob("network/*.json")]
        self.assertEqual(len(broken), 7)
        for number, file in enumerate(broken):
            file.write_bytes((b"", b"{", b'{"devices": null}', b"[]", b"\0" * 100, b"\xff", b"5")[number])
        with running_server(self.folder, "2027-02-02 12:00") as url:
            self.assertEqual(Device(url, "Eve").answer["userId"], "3")
            ann = Device(url, "Ann").connect("Ann")
            self.assertNotIn(ann.answer["userId"], ("1", "3"))
            self.assertEqual(ann.call("GET", f"/tournament/{tournament}")["stage"], 0)
        for file in broken:
            self.assertTrue(file.with_name(f"{file.name}.unreadable").exists(), file)

    def test_a_game_brings_its_own_server_which_ends_with_it(self):
        def until(happens):
            for _ in range(2400):  # a second is enough when nothing else runs
                if happens():
                    return True
                time.sleep(0.05)
            return False

        def servers():
            return [file.parent.name for file in pathlib.Path("/proc").glob("[0-9]*/cmdline")
                    if str(players / "server").encode() in read(file)]

        def read(file):
            with contextlib.suppress(OSError):  # it has just ended
                return file.read_bytes()
            return b""

        players = self.folder / "own"
        command = [GAME, "--headless", "--own-server", ROOT / "scripts/server.py", "--server", "own", "--data", players]
        for _ in range(2):  # a new start at once goes on with the same files
            with subprocess.Popen(command) as game:
                has_met = until(lambda: len(servers()) == 1 and list(players.glob("server/players/1.json")))
                game.kill()
            self.assertTrue(has_met)
            self.assertTrue(until(lambda: not servers()))
        self.assertEqual(len(list(players.glob("server/players/*.json"))), 1)
        command[3] = ROOT / "none"
        without = subprocess.run([*command, "--frames", "100"], capture_output=True, text=True)
        self.assertEqual(without.returncode, 0, without.stderr)

    def test_the_game_asks_as_described(self):
        with running_server(self.folder) as url:
            game = subprocess.run([GAME, "--headless", "--server", url, "--data", self.folder / "device", "--level", "1",
                                   "--bot", "--frames", "1500", "--step", "0.05"], capture_output=True, text=True)
        self.assertEqual(game.returncode, 0, game.stderr)
        self.assertEqual(self.complaints(), "")
        calls = set(re.findall(r"^([A-Z]+ /\S*) 200$", (self.folder / "printed").read_text(), re.MULTILINE))
        for call in ("POST /mobile/auth", "POST /mobile/modifications", "PUT /mobile/modifications",
                     "GET /mobile/user-persistent-prefs", "POST /parameters.json", "GET /karma/constants"):
            self.assertIn(call, calls)
        changes = list(map(json.loads, (self.folder / "players/1.txt").read_text().splitlines()))
        self.assertIn("score", {change["field_name"] for change in changes if change["model_type"] == "Levels"})
        shipped, stored = (json.loads((folder / "karma.json").read_text())
                           for folder in (GAME.parent / "content/shipped", self.folder / "device"))
        for name in "decreaseOnStars", "decreaseOnSuccessiveWins", "tierBorders", "startFromLevel":
            self.assertEqual(stored[name], shipped[name])


if __name__ == "__main__":
    unittest.main()
