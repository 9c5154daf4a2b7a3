"""What the game ships with, as the packer left it, and what the files of a folder change of it."""
import contextlib
import datetime
import json
import sqlite3
import zlib

from gameserver.files import line_of, misfit, no_such

QUESTS_GROUP = 28  # the game has no other quests
GOOD = {"model_name": "resource", "model_id": "gold", "field_name": "count", "field_value": 1, "field_delta": 1}
PRODUCT = {"id": 1, "modifications": [GOOD], "ingamePriceModifications": [GOOD], "productPrices": [{}]}
LINKS = {"modifications": "product_modification", "ingamePriceModifications": "ingame_price_modification"}


def merged(document, changes):
    """An object's members are changed one by one, and null removes one. Everything else takes the old one's place."""
    if not isinstance(changes, dict):
        return changes
    result = dict(document) if isinstance(document, dict) else {}
    for name, value in changes.items():
        result[name] = merged(result.get(name), value)
    return {name: value for name, value in result.items() if value is not None}


def fault_of(good, resources):
    """Why a product can't bring or cost this; empty: it can. For one that lacks something the game takes no product at all, and
    who pays for a misspelt one gets nothing."""
    if not GOOD.keys() - good.keys() < {"field_value", "field_delta"}:
        return "each needs model_name, model_id, field_name, and field_value or field_delta"
    known = {"model_name": {"resource"}, "field_name": {"count", "infinite_until"}, "model_id": resources or {good["model_id"]}}
    return next((no_such(good[name], names) for name, names in known.items() if good[name] not in names), "")


def number_of(name):
    return zlib.crc32(name.encode()) >> 1


def numbered(name, product, shipped):
    """With the numbers by which the game knows it, its prices and goods. What is new or changed gets its own, whatever stands
    there: it may be copied from another product."""
    product = product | {"name": name, "id": shipped.get("id", number_of(name))}
    for price in product["productPrices"]:
        if price not in shipped.get("productPrices", []):
            price.update(id=number_of(f"{name} {price.get('currency')}"), product_id=product["id"])
    for goods, link in LINKS.items():
        if product[goods] != shipped.get(goods):
            for place, good in enumerate(product[goods]):
                row = {"id": number_of(f"{name} {goods} {place}"), "name": f"{name} {goods} {place}"}
                good.update(row | {link: row | {"product_id": product["id"], "modification_id": row["id"]}})
    return product


class Content:
    """A file of the folder counts for everybody, one in its folder "group-31" for that focus group alone."""

    def __init__(self, packed, folder, complain):
        self.packed, self.folder, self.complain = packed, folder, complain
        self.told = {}  # when the files were written that don't count

    def files(self, name, group):
        places = [self.folder] + ([self.folder / f"group-{group}"] if group else [])
        return [place / name for place in places if (place / name).is_file()]

    def changed(self, document, name, group=None, example={}):
        """A file with a mistake changes nothing, and is complained about once."""
        for file in self.files(name, group):
            try:
                text = file.read_text(encoding="utf-8")
                changes = json.loads(text)
                if mistake := misfit(merged({}, changes), example):
                    mistake += f" ({line_of(text, *mistake.partition(' ')[0].split('.'))})"
            except (ValueError, RecursionError) as error:
                mistake = error
            if not mistake:
                document = merged(document, changes)
            elif self.told.get(file) != (written_at := file.stat().st_mtime_ns):
                self.told[file] = written_at
                self.complain(f"{file} doesn't count: {mistake}")
        return document

    def own(self, file):
        """One that ships with the server, with the folder's changes."""
        shipped = json.loads(file.read_text(encoding="utf-8"))
        return self.changed(shipped, file.name, example=shipped)

    def rows(self, database, table):
        file = self.packed / "shipped" / f"{database}.sqlite"
        if not file.exists():
            return []
        with contextlib.closing(sqlite3.connect(f"file:{file}?mode=ro", uri=True)) as connection:
            connection.row_factory = sqlite3.Row
            found = connection.execute(f"select * from {table}").fetchall()
        return [{name: row[name] for name in row.keys() if row[name] is not None} for row in found]

    def names(self, table):
        return {row["name"] for row in self.rows("gems", table)}

    def products(self, group):
        modifications = {row["id"]: row for row in self.rows("gems", "modifications")}

        def linked(table, name, product):
            return [modifications[link["modification_id"]] | {name: link}
                    for link in self.rows("gems", table) if link["product_id"] == product["id"]]

        shipped = {
            product["name"]: product | {
                "modifications": linked("product_modifications", "product_modification", product),
                "ingamePriceModifications": linked("product_ingame_prices", "ingame_price_modification", product),
                "productPrices": [price for price in self.rows("gems", "product_prices")
                                  if price["product_id"] == product["id"]],
            } for product in sorted(self.rows("gems", "products"), key=lambda row: row["id"])}
        products, resources = [], self.names("resources")
        for name, product in self.changed(shipped, "products.json", group, example={"a product": PRODUCT}).items():
            product = {"modifications": [], "ingamePriceModifications": [], "productPrices": []} | product
            if "id" not in product or any(fault_of(good, resources) for goods in LINKS for good in product[goods]):
                product = shipped.get(name)  # mistakes.py tells it
            if product:
                products.append(numbered(name, product, shipped.get(name, {})))
        return products

    def settings(self, group):
        """What belongs to a focus group: by itself the levels and products of its own number."""
        own = {"LevelsFocusGroup": group, "ProductsFocusGroup": group, "QuestsFocusGroup": QUESTS_GROUP,
               "QuestStarsFocusGroup": group, "AdaptivityVersion": 4}
        return self.changed(own, "settings.json", group, example=own | {"LastLevel": 1, "Parameters": {}})

    def levels(self, group):
        levels = []
        for row in self.rows("adaptivity_lvls", "level_adaptations"):
            if row["condition"] == "passed":  # night boards come with the game
                continue
            files = self.files(f"levels/{row['name']}.json", group)
            changed_at = max([file.stat().st_mtime for file in files], default=row.get("updated_at", 0))
            date = datetime.datetime.fromtimestamp(changed_at, datetime.timezone.utc)
            levels.append({"id": row["id"], "name": row["name"], "updated_at": f"{date:%Y-%m-%dT%H:%M:%SZ}"})
        return levels

    def level(self, group, name):
        """None when there is no such level."""
        boards = {row["name"]: row["data"] for row in self.rows("adaptivity_lvls", "inGameModels")}
        lobby = {row["name"]: row["lobby_data"] for row in self.rows("adaptivity_lvls", "level_adaptations")}
        if name not in boards:
            return None
        level = {"ingame_data": json.loads(boards[name]), "lobby_data": json.loads(lobby[name])}
        level = self.changed(level, f"levels/{name}.json", group)
        return {part: json.dumps(document, ensure_ascii=False) for part, document in level.items()}

    def last_level(self):
        return max((int(row["name"]) for row in self.rows("adaptivity_lvls", "level_adaptations") if row["name"].isdigit()),
                   default=0)

    def moves_of(self, name):
        """With how many a level begins; 0 when it is played against the clock, or doesn't exist."""
        level = self.level(None, name)
        resources = json.loads(level["ingame_data"])["inGameResources"] if level else []
        return next((one["stepCount"] for one in resources if one["type"] == "inGameResourceStepType"), 0)

    def packed_document(self, name):
        """A JSON document among the shipped files, as it is there."""
        file = self.packed / "shipped" / name
        return json.loads(file.read_text(encoding="utf-8")) if file.exists() else {}

    def shipped(self, name):
        return self.changed(self.packed_document(name), name)

    def newest_version(self):
        return self.changed({"version": "0.0", "message": {}}, "android_version.json")

    def file(self, kind, name):
        """The bytes of a bundle or another file, or None. The folder's comes before the packed one."""
        for root in ((self.folder / kind).resolve(), (self.packed / kind).resolve()):
            file = (root / name).resolve()
            if file.is_relative_to(root) and file.is_file():
                return file.read_bytes()
        return None
