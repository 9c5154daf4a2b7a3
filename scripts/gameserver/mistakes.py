"""What the files of a server's folder name that doesn't exist, though each can be read: a line for each, for whoever wrote them.
The rest of such a file counts."""
import datetime
import difflib
import json
import re

from gameserver.content import LINKS, fault_of, merged
from gameserver.files import line_of, misfit, no_such

GROUP_SETTINGS = {"LevelsFocusGroup", "ProductsFocusGroup", "QuestsFocusGroup", "QuestStarsFocusGroup", "LastLevel",
                  "AdaptivityVersion", "Parameters"}
CALENDAR = "singlePlayerEventsCalendar"


# Each gives the names that lead to a mistake, and what it is.

def in_settings(changes, _content):
    changes = merged({}, changes)
    for name, value in changes.items():
        if name not in GROUP_SETTINGS:
            yield (name,), no_such(name, GROUP_SETTINGS)
        elif name == "LastLevel" and isinstance(value, int) and value < 1:
            yield (name,), f"{value} is no level"
    for name, level in changes.get("Parameters", {}).items():
        if not isinstance(level, int):
            yield ("Parameters", name), f"{level} is no level"


def in_products(changes, content):
    products, resources = content.names("products"), content.names("resources")
    for name, product in changes.items():
        product = product or {}
        if products and name not in products and "id" not in product:
            yield (name,), no_such(name, products)
        for goods in LINKS:
            for good in product.get(goods) or []:
                if fault := fault_of(good, resources):
                    yield (name, goods), fault


def in_links(changes, content):
    resources = content.names("resources")
    for name, link in changes.items():
        for good in (link or {}).get("modifications") or []:
            if resources and good.get("resource") not in resources:
                yield (name, "modifications"), no_such(good.get("resource"), resources)


def is_moment(text, is_feast):
    """ "3 10:00:00", the fourth day of the calendar at ten; a feast has "20.12"."""
    if not is_feast:
        return re.fullmatch(r"\d+ ([01]?\d|2[0-3])(:[0-5]?\d){2}", text)
    day, _, month = text.partition(".")
    try:
        return datetime.date(2027, int(month), int(day))  # no leap year: it comes in each one
    except ValueError:
        return None


def in_calendar(calendar, events):
    """As the packer looks for them in what ships."""
    for name in ("events", "levelEvents"):
        for row in calendar.get(name) or []:
            event = str(row.get("fixed", row.get("name")))
            if event not in events:
                yield (name, event), no_such(event, events)
            moments = [row[part] for part in ("start", "end") if part in row]
            for moment in moments:
                if not is_moment(moment, "fixed" in row):
                    example = "date like 20.12" if "fixed" in row else "time like 3 10:00:00"
                    yield (name, event, moment), f"that is no {example}"
            if len(moments) > len(set(moments)):
                yield (name, event), "it ends as it begins"


def in_parameters(changes, content, shipped=None, *where):
    """The game knows more names than the shipped file has: only one that is nearly another's is a mistake."""
    if shipped is None:
        shipped = content.packed_document("parameters.json")
        for at, mistake in in_calendar(changes.get(CALENDAR) or {}, merged(shipped, changes)):
            yield (CALENDAR, *at), mistake
        if wrong := misfit(merged({}, changes), shipped):
            yield wrong.partition(" ")[0].split("."), wrong.partition(" ")[2]
    for name, value in changes.items():
        if isinstance(value, dict) and isinstance(shipped.get(name), dict):
            yield from in_parameters(value, content, shipped[name], *where, name)
        elif name not in shipped and name.rpartition("_")[0] not in shipped:  # "levels_android"
            if near := difflib.get_close_matches(name, shipped, 1, 0.85):
                yield (*where, name), no_such(name, near)


CHECKS = {"settings.json": in_settings, "products.json": in_products, "links.json": in_links, "parameters.json": in_parameters}


def of_all(content):
    lines = []
    for file in sorted([*content.folder.glob("*.json"), *content.folder.glob("group-*/*.json")]):
        if check := CHECKS.get(file.name):
            name = file.relative_to(content.folder)
            try:
                text = file.read_text(encoding="utf-8")
                lines += [f"{name}: {'.'.join(where)}: {mistake} ({line_of(text, *where)})"
                          for where, mistake in check(json.loads(text), content)]
            except (AttributeError, TypeError) as error:
                lines.append(f"{name}: a value is of another kind than it should be: {error}")
            except (ValueError, RecursionError):
                pass  # it doesn't count, and who reads it says so
    return lines
