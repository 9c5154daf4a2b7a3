"""What tournaments.json says, and a folder's file of the same name changes."""
import json
import pathlib
import re

from gameserver.files import line_of, no_such

SETTINGS = pathlib.Path(__file__).with_name("tournaments.json")
DAYS = "Monday Tuesday Wednesday Thursday Friday Saturday Sunday".split()
POINTS = "attempts", "slices", "wins"


class TournamentPlan:
    """What has a fault is as it ships; a tournament that ships not is left out then."""

    def __init__(self, content):
        self.content, self.read_of, self.known, self.told = content, None, None, []

    def settings(self):
        self.read()
        return self.known

    def faults(self):
        self.read()
        return self.told

    def read(self):
        """Anew when one of the files has changed."""
        files = [(file, file.stat().st_mtime_ns) for name in (SETTINGS.name, "products.json")
                 for file in self.content.files(name, None)]
        if files == self.read_of:
            return
        shipped = json.loads(SETTINGS.read_text(encoding="utf-8"))
        settings, products, self.told = shipped | {"kinds": {}} | self.content.own(SETTINGS), self.content.names("products"), []
        for name, at, fault in self.common_faults(settings, shipped, products):
            self.tell(f"{name} stay as they ship: {fault}", name, at)
            settings[name] = shipped[name]
        purses = {settings["purses"][league] for league in settings["leagues"]}
        for number, kind in list(settings["kinds"].items()):
            if fault := self.fault_of(kind, shipped, purses, products):
                what = "stays as it ships" if number in shipped["kinds"] else "is left out"
                self.tell(f'{number}, {kind.get("name")}, {what}: "{fault[0]}": {fault[1]}', "kinds", number, fault[0])
                settings["kinds"][number] = shipped["kinds"].get(number)
        settings["kinds"] = {number: kind for number, kind in settings["kinds"].items() if kind}
        self.read_of, self.known = files, settings

    def tell(self, fault, *where):
        text = "".join(file.read_text(encoding="utf-8") for file in self.content.files(SETTINGS.name, None))
        self.told.append(f"{SETTINGS.name}: {fault} ({line_of(text, *where)})")

    @staticmethod
    def common_faults(settings, shipped, products):
        """The faulty part, the word in it that is wrong, and why."""
        leagues, known = settings["leagues"], shipped["leagues"]
        if not leagues:
            yield "leagues", "", "there are none"
        for league in leagues:
            if league not in known:
                yield "leagues", league, no_such(league, known)
                break
        for league in known:
            purse = settings["purses"].get(league)
            if purse not in shipped["purses"].values() and f"tour_1_{purse}" not in products:
                yield "purses", league, f"{league}: {no_such(purse, shipped['purses'].values())}"
                break

    @staticmethod
    def fault_of(kind, shipped, purses, products):
        """The name of what is wrong, and why no such tournament can take place; None: it can."""
        names = {name for row in shipped["kinds"].values() for name in row}
        for name in sorted(names - {"chestsGrow"} - kind.keys()):
            return name, "it is missing"
        for name in sorted(kind.keys() - names):
            return name, no_such(name, names)
        for name in ("begins", "ends"):
            day, _, time = kind[name].partition(" ")
            if day not in DAYS:
                return name, no_such(day, DAYS)
            if not re.fullmatch(r"([01]?\d|2[0-3]):[0-5]\d", time):
                return name, f'"{time}" is no time like 10:00'
        if kind["points"] not in POINTS:
            return "points", no_such(kind["points"], POINTS)
        if kind["chests"] != sorted({max(1, scores) for scores in kind["chests"]}):
            return "chests", "each asks for more than the one before"
        prizes = [(place, f"{prize}_{purse}") for place, prize in kind["places"].items() if prize for purse in sorted(purses)]
        for name, product in prizes + [("chests", f"tour_chest_{step}") for step, _ in enumerate(kind["chests"], 1)]:
            if products and product not in products:
                return name, no_such(product, products)
        return None
