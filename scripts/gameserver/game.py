"""The players, and what the calls of docs/server.md do."""
import glob
import json
import pathlib
import re
import secrets
import zlib

from gameserver import events, files, karma, mistakes
from gameserver.calls import Refused, call
from gameserver.changes import without_overtaken
from gameserver.copies import Copies
from gameserver.deleted import Deleted, reported_as
from gameserver.network import Network
from gameserver.player import Player, adverts_for, statistics_of
from gameserver.reports import Reports
from gameserver.tournaments import TooLate, Tournaments

LINKS = pathlib.Path(__file__).with_name("links.json")


def renamed(part, names):
    """A document in which the texts that have a new name are called by that."""
    if isinstance(part, dict):
        return {names.get(key, key): renamed(value, names) for key, value in part.items()}
    if isinstance(part, list):
        return [renamed(one, names) for one in part]
    return names.get(part, part) if isinstance(part, str) else part


class Game:
    """Each call gets who asks, or None if it is open to all, the document that was sent, and by their names what stands in
    braces in its path or behind its question mark: `id` as a list. One that gives None doesn't exist.

    What keeps something of a player has a `forget`."""

    def __init__(self, folder, content, url, clock):
        self.folder, self.content, self.url, self.clock = folder, content, url, clock
        self.network = Network(folder, content, url, clock)
        self.tournaments = Tournaments(folder, content, clock, lambda player: self.network.faces(player["social"]))
        self.events, self.reports, self.copies = events.Events(folder), Reports(folder), Copies(folder, clock)
        self.deleted = Deleted(folder)
        (folder / "players").mkdir(parents=True, exist_ok=True)
        self.players = {}  # by name
        self.sessions = {}  # the names of players, their devices, and who they are for these, by token
        self.ended = set()  # tokens of the last calls of sessions
        self.day = self.today()
        self.refresh()

    def refresh(self):
        for path in sorted((self.folder / "players").glob("*.json")):
            if path.stem not in self.players:
                self.add(path.stem)
        for name, player in list(self.players.items()):
            if not player.refresh():
                self.drop(name)

    def faults(self):
        """A line for each thing that the folder's files name and nobody knows."""
        return self.tournaments.plan.faults() + self.network.faults() + mistakes.of_all(self.content)

    def today(self):
        return int(self.clock() // (24 * 3600))

    def end_old_sessions(self):
        """Those of another day."""
        if self.day != self.today():
            self.day, self.sessions = self.today(), {}

    def who_asks(self, kind, token):
        """The player or the account of that token, or None."""
        if kind == "account":
            return self.network.account_of(token)
        name, device, user = self.sessions.get(token, ("", "", ""))
        player = self.players.get(name)
        if player and not player.refresh():
            self.drop(name)
            return None
        if not player or player.user_id() != user:
            return None
        player.device = device
        return player

    def add(self, name):
        self.deleted.use_up(name)
        self.players[name] = Player(self.folder / "players" / f"{name}.json")
        return name

    def new_player(self):
        name = self.add(str(self.deleted["lastPlayer"] + 1))
        self.players[name].changes.keep([])  # who has no file of them has lost it
        return name

    def find(self, matches):
        return next((name for name, player in self.players.items() if matches(player)), None)

    def move(self, device, name):
        """A player without a device and without an account is nobody any more: this one goes on for both."""
        for other, player in list(self.players.items()):
            if device not in player["devices"] or other == name:
                continue
            player["devices"].remove(device)
            player.save()
            if not player["devices"] and not player["social"]:
                self.players[name].take_over(player, self.tournaments.take_over(other, name))
                self.copies.forget(other)
                self.drop(other)
        if device not in self.players[name]["devices"]:
            self.players[name]["devices"].append(device)

    def drop(self, name):
        self.players.pop(name).delete()
        self.sessions = {token: one for token, one in self.sessions.items() if one[0] != name}

    @call("POST /mobile/auth", asks=None)
    def log_in(self, _player, sent):
        self.refresh()
        device, direction = sent["deviceId"], sent.get("mergeDirection")
        own = self.find(lambda player: device in player["devices"])
        if self.deleted.knows(reported_as(device)):
            if own:  # the server was killed meanwhile
                self.forget(self.players[own])
            return {"deleted": "data"}
        if own and device in self.players[own]["behind"]:
            if direction != "use_server":
                return {"deleted": "progress"}
            self.players[own]["behind"].remove(device)
        social = self.network.proven(sent["network"], sent["socialUserId"], sent["accessToken"])
        account = {"accountCounts": bool(social)} if sent["socialUserId"] else {}
        known = social and self.find(lambda player: player["social"] == social)
        name = self.choose(own, social, known, direction)
        if not name:
            mine = self.players[own]
            return {"mergeRequired": True, "deviceHasAccount": bool(mine["social"]), "deviceUserRank": mine.rank(),
                    "serverUserRank": self.players[known].rank() if known else 0}
        player = self.players[name]
        self.move(device, name)
        player["social"] = social or player["social"]
        player.save()
        token = secrets.token_hex(16)
        self.sessions[token] = name, device, player.user_id()
        return ({"token": token, "userId": player.user_id(), "rank": player.rank(), "knowsGiftSum": True} | account |
                self.groups_of(player) | self.info_of(player))

    def choose(self, own, social, known, direction):
        """Whose progress a device goes on with, or None when it has to be asked. `own` is the device's, `known` that of the
        account with which it comes."""
        if not own or not social or own == known:
            return known or own or self.new_player()
        mine = self.players[own]
        if not known and not mine["social"]:
            return own
        if mine.changes.known and not direction:
            return None
        return known or self.new_player()

    def groups_of(self, player):
        groups = {"current": player["focusGroup"], "next": player.data.get("nextFocusGroup")}
        return {word + name: value for word, group in groups.items() if group is not None
                for name, value in ({"FocusGroup": group} | self.content.settings(group)).items()}

    @staticmethod
    def info_of(player):
        return statistics_of(player.changes) | adverts_for(player) | player["info"]

    @call("PUT /ping")
    def ping(self, _player, _sent):
        return {}

    @call("PUT /mobile/modifications")
    def take_changes(self, player, sent):
        player.changes.add(sent)
        return {"received": len(sent)}

    @call("POST /mobile/modifications")
    def give_changes(self, player, sent, full=""):
        latest = {} if full else {one["device_id"]: int(one["last_modification"]) for one in sent}
        if "gifts" in latest:
            gifts = sorted({change["device_id"] for change in player.changes if change["device_id"].startswith("gift:")})
            if latest["gifts"] != zlib.crc32("".join(f"{gift}\n" for gift in gifts).encode()):
                return {"modifications": [], "needsGifts": True}
            latest |= dict.fromkeys(gifts, 1)
        return {"modifications": without_overtaken([change for change in player.changes
                                                    if change["id"] > latest.get(change["device_id"], 0)])}

    @call("PUT /mobile/sync")
    def take_document(self, player, sent):
        player["document"] = sent
        player.save()
        return {}

    @call("GET /mobile/user-persistent-prefs")
    def give_prefs(self, player, _sent):
        return player["prefs"]

    @call("PUT /mobile/user-persistent-prefs")
    def take_prefs(self, player, sent):
        player.note(sent)
        return player["prefs"]

    @call("GET /mobile/user-info")
    def give_info(self, player, _sent):
        return self.info_of(player)

    @call("PUT /mobile/user-info")
    def take_info(self, player, sent):
        player["info"] |= sent
        player.save()
        return {}

    @call("GET /mobile/notifications")
    def give_notifications(self, player, _sent):
        return {"provider": "local"} | player["notifications"]

    @call("PUT /mobile/notifications")
    def take_notifications(self, player, sent):
        player["notifications"] |= sent
        player.save()
        return {}

    @call("POST /mobile/gdpr/download-request")
    def copy_player(self, player, _sent):
        """Whoever sees it must not be able to log in, for which the id of a device is enough."""
        name, devices = player.path.stem, [reported_as(device) for device in player["devices"]]
        known = [*player["devices"], *player["behind"], *player.data.get("usedLinks", {}).values(),
                 *(change["device_id"] for change in player.changes if not change["device_id"].startswith("gift:"))]
        return {"url": f"{self.url}/copies/" + self.copies.write(name, {
            "The player · Игрок": renamed(player.data | {"changes": list(player.changes)},
                                          {device: reported_as(device) for device in known}),
            "Bottle Post · Бутылочная почта": self.network.about(player["social"]),
            "Tournaments · Турниры": self.tournaments.about_player(name),
            "Events · События": [event for device in devices for event in events.read(self.events.file_of(device))],
            "Crashes · Сбои": [report for device in devices for file in self.reports.of(device)
                               if (report := files.read(file))],
        })}

    @call("GET /copies/{copy}", asks=None)
    def give_copy(self, _player, _sent, copy):
        return self.copies.read(copy)

    @call("POST /mobile/gdpr/delete", ends=True)
    def delete_player(self, player, _sent):
        self.forget(player)
        return {}

    def forget(self, player):
        """The player's own file goes last, so that the rest can be found after the server was killed on the way."""
        name, devices = player.path.stem, player["devices"]
        reported = [reported_as(device) for device in devices]
        self.deleted.add(devices)
        names = [player["info"].get("game_name"), (self.network.about(player["social"]) or {}).get("name")]
        ids = [*devices, *reported, *player["social"].split()[1:]]
        self.forget_complaints([*ids, *filter(None, names)])
        files.forget_remains(self.folder, ids)
        for device in reported:
            self.events.forget(device)
            self.reports.forget(device)
        self.copies.forget(name)
        self.tournaments.forget(name)
        self.network.forget(player["social"])
        self.drop(name)

    def forget_complaints(self, words):
        file = self.folder / "complaints.txt"
        if file.exists():
            lines = file.read_text(encoding="utf-8").splitlines(keepends=True)
            files.write(file, "".join(line for line in lines if not any(word in line for word in words)))

    @call("DELETE /mobile/me")
    def delete_progress(self, player, _sent):
        """The player's other devices are asked at their next log-in."""
        name = player.path.stem
        player.changes.keep([])
        player.data.pop("document", None)
        player["behind"] = [device for device in player["devices"] if device != player.device]
        player.save()
        self.sessions = {token: one for token, one in self.sessions.items() if one[0] != name or one[1] == player.device}
        return {}

    @call("GET /focus-group/{group}")
    def give_products(self, _player, _sent, group):
        return {"products": self.content.products(int(group))}

    @call("GET /focus-group/{group}/info")
    def give_settings(self, _player, _sent, group):
        return self.content.settings(int(group))

    @call("GET /focus-group/{group}/levels", asks=None)
    def give_levels(self, _player, _sent, group):
        return self.content.levels(int(group))

    @call("GET /focus-group/{group}/levels/{level}", asks=None)
    def give_level(self, _player, _sent, group, level):
        return self.content.level(int(group), level)

    @call("GET /karma/constants")
    def give_karma(self, _player, _sent):
        return karma.constants(self.content.shipped("karma.json"))

    @call("POST /mobile/user/update-focus-group")
    def take_focus_group(self, player, sent):
        player["focusGroup"] = int(sent["focusGroup"])
        if player.data.get("nextFocusGroup") == player["focusGroup"]:
            del player.data["nextFocusGroup"]
        player.save()
        return {}

    @call("POST /mobile/user/switch-focus-group")
    def switch_focus_group(self, player, sent):
        if int(sent["nextFocusGroup"]) == player["focusGroup"]:
            return {}  # the answer to an earlier call was lost, or another device was first
        if int(sent["prevFocusGroup"]) != player["focusGroup"]:
            raise Refused("wrong group", f"the player is in group {player['focusGroup']}")
        player.changes.keep([])  # first: who is in the new group keeps what there is
        player["focusGroup"] = int(sent["nextFocusGroup"])
        player.data.pop("nextFocusGroup", None)
        player.save()
        return {}

    @call("GET /tournament/")
    def give_tournaments(self, player, _sent):
        return self.tournaments.running(player)

    @call("GET /tournament/league")
    def give_league(self, player, _sent):
        return self.tournaments.league_of(player)

    @call("PUT /tournament/league")
    def take_league(self, player, sent):
        return self.tournaments.set_league(player, sent["league"])

    @call("GET /tournament/{tournament}")
    def give_tournament(self, player, _sent, tournament, withSettings=""):
        return self.tournaments.about(player, tournament, self.players, bool(withSettings))

    @call("POST /tournament/{tournament}")
    def join_tournament(self, player, _sent, tournament):
        try:
            self.tournaments.join(player, tournament)
        except TooLate:
            raise Refused("too late", "it takes nobody any more") from None
        return self.tournaments.about(player, tournament, self.players)

    @call("PUT /tournament/{tournament}")
    def take_score(self, player, sent, tournament):
        self.tournaments.score(player, tournament, sent.get("incScore", 0), sent.get("setScore"))
        return self.tournaments.about(player, tournament, self.players)

    def links(self):
        shipped = json.loads(LINKS.read_text(encoding="utf-8"))
        return self.content.changed(shipped, "links.json", example={"a link": {}})

    @call("GET /deeplink/:{device}/{link}")
    def explain_link(self, player, _sent, device, link):
        used = player.data.get("usedLinks", {}).get(link)
        return self.links().get(link, {}) | ({"used": used} if used else {})

    @call("POST /deeplink/{device}/{link}")
    def use_link(self, player, _sent, device, link):
        if link not in self.links():
            return {}
        player["usedLinks"] = {link: device} | player.data.get("usedLinks", {})
        player.save()
        return {"id": link}

    @call("GET /stripe/prices")
    def give_prices(self, player, _sent):
        return {product["name"]: {"price": price["price"], "currency": price["currency"],
                                  "price_id": f"price_{product['name']}"}
                for product in self.content.products(player["focusGroup"])
                for price in product["productPrices"] if price["currency"] == "USD"}

    @call("GET /stripe/verify-checkout")
    def verify_checkout(self, player, _sent, session_id=""):
        return next((checkout for checkout in player.data.get("checkouts", []) if checkout["id"] == session_id),
                    {"id": session_id, "line_items": [], "payment_status": "unpaid"})

    @call("GET /stripe/redeem-purchases")
    def redeem_purchases(self, player, _sent):
        return [checkout for checkout in player.data.get("checkouts", []) if checkout["payment_status"] == "paid"]

    @call("POST /parameters.json", asks=None)
    def give_parameters(self, _player, _sent):
        return self.content.shipped("parameters.json")

    @call("GET /terms_of_use_popup.json", asks=None)
    def give_words_of_consent(self, _player, _sent):
        return self.content.changed({}, "terms_of_use_popup.json")

    @call("GET /android_version.json", asks=None)
    def give_newest_version(self, _player, _sent):
        return self.content.newest_version()

    @call("GET /{name}.meta", asks=None)
    def give_metafile(self, _player, _sent, name):
        file = next((self.folder / "files").glob(f"{glob.escape(name)}.*"), None)
        return file and {"fileVersion": int(file.stat().st_mtime), "fileUrl": f"{self.url}/files/{file.name}"}

    @call("GET /files/{file}", asks=None)
    def give_file(self, _player, _sent, file):
        return self.content.file("files", file)

    @call("GET /bundles/{file}", asks=None)
    def give_bundle(self, _player, _sent, file):
        return self.content.file("bundles", file) or self.content.file("online", file)

    @call("POST /api/1/item/", asks=None)
    def take_report(self, _player, sent):
        reported = re.search(r'"device_id": "([0-9a-f]{16})"', json.dumps(sent))
        if not reported or not self.deleted.knows(reported[1]):
            self.reports.take(sent)
        return {}

    @call("POST /events", asks=None)
    def take_events(self, _player, sent):
        if not self.deleted.knows(sent["device_id"]):
            self.events.take(sent)
        return b"ok"
