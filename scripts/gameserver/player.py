"""What the server knows of a player, and what follows from it."""
import json
import re
import time

from gameserver import files
from gameserver.changes import Changes, is_change
from gameserver.document import Document

LEVEL_TRIED, LEVEL_WON = 2, 3
UNASKED_FILMS_FROM = 43  # won levels
FIRST_FOCUS_GROUP = 28
TOURNAMENTS_KEPT = 30  # of those of which the game has noted something
DAY = 86400


class Player(Document):
    """One player with all devices. `behind` are those that haven't heard yet that the player has begun anew."""

    def __init__(self, path):
        self.changes = Changes(path.with_suffix(".txt"))
        super().__init__(path, devices=[], behind=[], social="", focusGroup=FIRST_FOCUS_GROUP, prefs={}, info={},
                         notifications={})

    def refresh(self):
        is_there = super().refresh()
        if not is_there:
            files.put_aside(self.changes.path)  # they are nobody's
        elif "changes" not in self.data and not self.changes.path.exists():
            self["losses"] = self.data.get("losses", 0) + 1
            self.save()
            self.changes.keep([])
        self.changes.refresh()
        if "changes" in self.data:  # where earlier servers kept them
            self.changes.keep([*self.changes, *filter(is_change, self.data.pop("changes"))])
            self.save()
        return is_there

    def user_id(self):
        """Another one after the changes were lost: so each device tells all that it has, and nothing counts twice."""
        losses = self.data.get("losses")
        return f"{self.path.stem}.{losses}" if losses else self.path.stem

    def note(self, prefs):
        """The game names each tournament of which it notes something by its day; the texts of past ones go."""
        prefs = self["prefs"] | prefs
        days = {name: found[0] for name in prefs if (found := re.search(r"\d{4}-\d\d-\d\d", name))}
        past = sorted(set(days.values()))[:-TOURNAMENTS_KEPT]
        self["prefs"] = {name: text for name, text in prefs.items() if days.get(name) not in past}
        self.save()

    def delete(self):
        """The player's own file goes last, so that the rest can be found after the server was killed on the way."""
        self.changes.path.unlink(missing_ok=True)
        self.path.unlink(missing_ok=True)

    def levels(self, state):
        """When each level of the main way came as far as that. Those of live events have names that are no numbers."""
        return {change["model_name"]: change["apply_time"] for change in self.changes
                if (change["model_type"], change["field_name"]) == ("Levels", "state") and change["model_name"].isdigit()
                and change["field_value"].isdigit() and int(change["field_value"]) >= state}

    def rank(self):
        """How far the player is: the levels won."""
        return len(self.levels(LEVEL_WON))

    def is_stuck(self, now):
        """Has tried the same level for two days, and still does."""
        won = self.levels(LEVEL_WON)
        open_since = [moment for name, moment in self.levels(LEVEL_TRIED).items() if name not in won]
        still_plays = any(change["model_name"] == "life" and change["field_delta"] == "-1"
                          and now - DAY < change["apply_time"] <= now for change in self.changes)
        return still_plays and any(moment < now - 2 * DAY for moment in open_since)

    def take_over(self, other, tournaments):
        """What the server alone knows of another player, who becomes one with this one. In those tournaments this one has the
        other's place, so that the game goes on with what the other has noted of them."""
        noted = {key: text for key, text in other["prefs"].items() if any(name in key for name in tournaments)}
        for name in ("usedLinks", "prefs", "info", "notifications"):
            self[name] = other.data.get(name, {}) | self.data.get(name, {})
        self["prefs"] |= noted
        own = self.data.get("checkouts", [])
        self["checkouts"] = own + [one for one in other.data.get("checkouts", []) if one not in own]
        for name in ("league", "counted"):
            if name in other.data:
                self.data.setdefault(name, other[name])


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
        "lastPurchase": max(0, int(time.time() - bought[-1]["time"]) // DAY),
        "lastPurchaseDateTime": date(bought[-1]),
        "purchases": [{"Date": date(line), "Product": line["product"], "Price": str(line["price"])} for line in bought],
    }


def adverts_for(player):
    """Films that bring something are for everybody, those that nobody asked for not for who has ever paid."""
    is_shown_more = player.rank() >= UNASKED_FILMS_FROM and not purchases_in(player.changes)
    return {"showAds": True, "showBannerAds": False, "showInterstitialAds": is_shown_more}
