"""The players, and what the calls of docs/server.md do."""
import glob
import json
import pathlib
import secrets
import time

from gameserver import karma
from gameserver.description import Wrong
from gameserver.events import Events
from gameserver.tournaments import TooLate, Tournaments

LEVEL_WON = 3
UNASKED_FILMS_FROM = 43  # won levels
FIRST_FOCUS_GROUP = 28
LINKS = pathlib.Path(__file__).with_name("links.json")


class Refused(Exception):
    """The call is understood, and the answer is no: a type and a description."""


class Player:
    """One player with all devices: a file that people can read and change, also while the server runs."""

    def __init__(self, path):
        self.path, self.read_at = path, None
        self.data = {"devices": [], "social": "", "focusGroup": FIRST_FOCUS_GROUP, "prefs": {}, "info": {},
                     "notifications": {}, "changes": []}
        self.refresh()

    def __getitem__(self, key):
        return self.data[key]

    def __setitem__(self, key, value):
        self.data[key] = value

    def refresh(self):
        changed_at = self.path.stat().st_mtime_ns if self.path.exists() else None
        if changed_at != self.read_at:
            self.data |= json.loads(self.path.read_text(encoding="utf-8"))
            self.read_at = changed_at

    def save(self):
        lines = ",\n".join(f"  {json.dumps(change, ensure_ascii=False)}" for change in self["changes"])
        rest = json.dumps(self.data | {"changes": []}, ensure_ascii=False, indent=1)
        new = self.path.with_suffix(".new")
        new.write_text(rest.replace('"changes": []', f'"changes": [\n{lines}\n ]'), encoding="utf-8")
        new.replace(self.path)
        self.read_at = self.path.stat().st_mtime_ns

    def rank(self):
        """How far the player is: the levels won."""
        return len({change["model_name"] for change in self["changes"]
                    if (change["model_type"], change["field_name"]) == ("Levels", "state")
                    and change["field_value"].isdigit() and int(change["field_value"]) >= LEVEL_WON})


def purchases_in(changes):
    """What the player has bought, the oldest first: the game keeps a line of each purchase among its prefs."""
    lines = {}
    for change in sorted(changes, key=lambda change: change["apply_time"]):
        if change["model_type"] == "PersistentPrefs" and change["model_name"].startswith("purchase."):
            lines[change["model_name"]] = change["field_value"]
    bought = []
    for text in lines.values():
        try:
            line = json.loads(text or "{}")
            if "product" in line and "together" not in line:  # else it isn't paid
                bought.append({"product": line["product"], "price": float(line["dollars"]), "time": int(line["time"])})
        except (ValueError, KeyError, TypeError):
            pass
    return sorted(bought, key=lambda line: line["time"])


def statistics_of(changes):
    bought = purchases_in(changes)
    if not bought:
        return {}
    prices = [line["price"] for line in bought]

    def date(line):
        return time.strftime("%Y-%m-%d %H:%M:%S", time.gmtime(line["time"]))

    return {
        "purchaseCnt": len(bought),
        "purchaseSum": round(sum(prices), 2),
        "maxPriceUsd": max(prices),
        "avgPurchaseWeight": round(sum(prices) / len(prices), 2),
        "lastPurchase": max(0, int(time.time() - bought[-1]["time"]) // 86400),
        "lastPurchaseDateTime": date(bought[-1]),
        "purchases": [{"Date": date(line), "Product": line["product"], "Price": str(line["price"])} for line in bought],
    }


def adverts_for(player):
    """Films that bring something are for everybody, those that nobody asked for not for who has ever paid."""
    is_shown_more = player.rank() >= UNASKED_FILMS_FROM and not purchases_in(player["changes"])
    return {"showAds": True, "showBannerAds": False, "showInterstitialAds": is_shown_more}


CALLS = {}  # by their headings in docs/server.md: the function, and whether it can be called without a log-in


def call(heading, is_open=False):
    def add(function):
        CALLS[heading] = function, is_open
        return function
    return add


class Game:
    """Each call gets the player, or None if it is open to all, the document that was sent, and by their names what
    stands in braces in its path or behind its question mark. One that gives None doesn't exist."""

    def __init__(self, folder, content, url, clock):
        self.folder, self.content, self.url = folder, content, url
        self.tournaments = Tournaments(folder, content, clock)
        self.events = Events(folder)
        (folder / "players").mkdir(parents=True, exist_ok=True)
        self.players = {}  # by name
        self.sessions = {}  # the names of players, by token
        self.refresh()

    def refresh(self):
        for path in sorted((self.folder / "players").glob("*.json")):
            self.players.setdefault(path.stem, Player(path)).refresh()

    def player_of(self, token):
        player = self.players.get(self.sessions.get(token))
        if player:
            player.refresh()
        return player

    def write(self, path, document):
        path = self.folder / path
        path.parent.mkdir(exist_ok=True)
        path.write_text(json.dumps(document, ensure_ascii=False, indent=1), encoding="utf-8")

    def new_player(self):
        name = str(max((int(name) for name in self.players if name.isdigit()), default=0) + 1)
        self.players[name] = Player(self.folder / "players" / f"{name}.json")
        return name

    def find(self, matches):
        return next((name for name, player in self.players.items() if matches(player)), None)

    def move(self, device, name):
        for player in self.players.values():
            if device in player["devices"]:
                player["devices"].remove(device)
                player.save()
        self.players[name]["devices"].append(device)

    @call("POST /mobile/auth", is_open=True)
    def log_in(self, _player, sent):
        self.refresh()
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
        return {"token": token, "userId": name, "rank": player.rank()} | self.groups_of(player) | self.info_of(player)

    def groups_of(self, player):
        groups = {"current": player["focusGroup"], "next": player.data.get("nextFocusGroup")}
        return {word + name: value for word, group in groups.items() if group is not None
                for name, value in ({"FocusGroup": group} | self.content.settings(group)).items()}

    @staticmethod
    def info_of(player):
        return statistics_of(player["changes"]) | adverts_for(player) | player["info"]

    @call("PUT /ping")
    def ping(self, _player, _sent):
        return {}

    @call("PUT /mobile/modifications")
    def take_changes(self, player, sent):
        known = {(change["device_id"], change["id"]): change for change in player["changes"]}
        for change in sent:
            key = change["device_id"], change["id"]
            if known.setdefault(key, change) != change:
                raise Wrong(f"one number for two changes: {known[key]} and {change}")
        player["changes"] = list(known.values())
        player.save()
        return {"received": len(sent)}

    @call("POST /mobile/modifications")
    def give_changes(self, player, sent, full=""):
        latest = {} if full else {one["device_id"]: int(one["last_modification"]) for one in sent}
        return {"modifications": [change for change in player["changes"]
                                  if change["id"] > latest.get(change["device_id"], 0)]}

    @call("GET /mobile/user-persistent-prefs")
    def give_prefs(self, player, _sent):
        return player["prefs"]

    @call("PUT /mobile/user-persistent-prefs")
    def take_prefs(self, player, sent):
        player["prefs"] = sent
        player.save()
        return sent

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
        self.write(f"copies/{player.path.name}", player.data)
        return {}

    @call("POST /mobile/gdpr/delete")
    def delete_player(self, player, _sent):
        player.path.unlink()
        name = player.path.stem
        self.tournaments.forget(name)
        for device in player["devices"]:
            self.events.forget(device)
        del self.players[name]
        self.sessions = {token: owner for token, owner in self.sessions.items() if owner != name}
        return {}

    @call("DELETE /mobile/me")
    def delete_progress(self, player, _sent):
        player["changes"] = []
        player.save()
        return {}

    @call("GET /focus-group/{group}")
    def give_products(self, _player, _sent, group):
        return {"products": self.content.products(int(group))}

    @call("GET /focus-group/{group}/info")
    def give_settings(self, _player, _sent, group):
        return self.content.settings(int(group))

    @call("GET /focus-group/{group}/levels", is_open=True)
    def give_levels(self, _player, _sent, group):
        return self.content.levels(int(group))

    @call("GET /focus-group/{group}/levels/{level}", is_open=True)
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
        player["focusGroup"], player["changes"] = int(sent["nextFocusGroup"]), []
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
        return self.content.changed(json.loads(LINKS.read_text(encoding="utf-8")), "links.json")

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

    @call("GET /parameters.json", is_open=True)
    def give_parameters(self, _player, _sent):
        return self.content.shipped("parameters.json")

    @call("GET /android_version.json", is_open=True)
    def give_newest_version(self, _player, _sent):
        return self.content.newest_version()

    @call("GET /{name}.meta", is_open=True)
    def give_metafile(self, _player, _sent, name):
        file = next((self.folder / "files").glob(f"{glob.escape(name)}.*"), None)
        return file and {"fileVersion": int(file.stat().st_mtime), "fileUrl": f"{self.url}/files/{file.name}"}

    @call("GET /files/{file}", is_open=True)
    def give_file(self, _player, _sent, file):
        return self.content.file("files", file)

    @call("GET /bundles/{file}", is_open=True)
    def give_bundle(self, _player, _sent, file):
        return self.content.file("bundles", file) or self.content.file("online", file)

    @call("POST /api/1/item/", is_open=True)
    def take_report(self, _player, sent):
        self.write(f"reports/{time.time_ns()}.json", sent)
        return {}

    @call("POST /events", is_open=True)
    def take_events(self, _player, sent):
        self.events.take(sent)
        return b"ok"
