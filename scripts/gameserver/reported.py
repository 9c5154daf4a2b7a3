"""What the reports of all players say together."""
import collections
import datetime
import itertools
import json
import statistics

from gameserver import events

NEARLY = 0.9  # of a level's goals
DAY_GIFT = "reward_day"  # at the end of each day of the story
GOES_ON = ("additionalMoves", "additionalSeconds", "additionalBombs")  # in a lost level


def players(folder):
    """The events of each device, by who came first."""
    files = sorted((folder / "events").glob("*.txt"))
    found = [player for player in map(events.read, files) if player]
    return sorted(found, key=lambda player: int(player[0]["timestamp"]))


def is_seen_film(name, args):
    return name == "Ads.Rewarded.Shown" and args["result"] == "Finished"


def date_of(event):
    return datetime.datetime.fromtimestamp(int(event["timestamp"]), datetime.timezone.utc)


class Level:
    def __init__(self):
        self.reached, self.won, self.stay = 0, 0, 0
        self.counts = collections.Counter()


class Story:
    """What one player did in the levels of the main season."""

    def __init__(self, player):
        self.counts = collections.defaultdict(collections.Counter)  # by level
        self.days = 0
        self.level = None
        for event in player:
            self.take(event["name"], event["args"])

    def take(self, name, args):
        if name == "StartScenario.startLvl":
            is_main = args.get("isMainSeason") == "True" and args.get("level", "").isdigit()
            self.level = int(args["level"]) if is_main else None
        if name == "ProductController.successPurchasing":
            self.days += args["productName"].startswith(DAY_GIFT)
        if self.level is None:
            return
        counts = self.counts[self.level]
        if name in ("StartScenario.startLvl", "WinScenario.win", "LoseScenario.prematureExit"):
            counts[name] += 1
        if name == "LoseScenario.lose":
            counts["moves" if "Step" in args.get("reason", "") else "otherwise"] += 1
            counts["nearly"] += float(args.get("progress", 0)) >= NEARLY
        if name == "ProductController.successPurchasing" and "price" in args:
            counts["gold"] += any(word in args.get("modifications", "") for word in GOES_ON)
        if is_seen_film(name, args):
            counts["film"] += args["location"] == "PreLose"


def table(rows):
    widths = [max(map(len, column)) for column in zip(*rows)]
    return [("  ".join([row[0].ljust(widths[0]), *(cell.rjust(width) for cell, width in zip(row[1:], widths[1:]))]))
            .rstrip() for row in rows]


def heading(all_players):
    every = [date_of(event) for player in all_players for event in player]
    first, last = min(every), max(every)
    span = f"{last:%-d %B}" if first.date() == last.date() else f"{first:%-d %B} to {last:%-d %B}"
    days = [{date_of(event).date() for event in player} for player in all_players]
    back = sum(min(one) + datetime.timedelta(1) in one for one in days)
    minutes = sum(event["name"] == "sessionTracking" for player in all_players for event in player)
    return (f"{len(all_players)} player{'s' * (len(all_players) > 1)}, {span}, {len(every):,} events. "
            f"{back} came back the next day; {minutes / sum(map(len, days)):.0f} minutes a day")


def level_lines(stories):
    rows = [["level", "reached", "won by", "attempts", "left early", "lost: moves", "otherwise", "near the end",
             "went on: gold", "film", ""]]
    for level in sorted(set(itertools.chain(*(story.counts for story in stories)))):
        here = [story.counts[level] for story in stories if level in story.counts]
        total = sum(here, collections.Counter())
        won = sum(counts["WinScenario.win"] > 0 for counts in here)
        stay = sum(max(story.counts) == level and not story.counts[level]["WinScenario.win"]
                   for story in stories if level in story.counts)
        rows.append([f"{level:>5}", str(len(here)), str(won), f"{total['StartScenario.startLvl'] / len(here):.1f}",
                     *(str(total[name]) for name in ("LoseScenario.prematureExit", "moves", "otherwise", "nearly", "gold",
                                                     "film")),
                     f"{stay} stay here" if stay else ""])
    return table(rows) if len(rows) > 1 else []


def sold_lines(every):
    times, gold, money = collections.Counter(), collections.Counter(), collections.defaultdict(collections.Counter)
    for event in every:
        args = event["args"]
        if event["name"] == "ProductController.successPurchasing" and "price" in args:
            times[args["productName"]] += 1
            if args.get("isRealCurency") != "True":
                gold[args["productName"]] += int(float(args["price"]))
        if event["name"] == "purchase":
            cents = round(float(args["realPriceValue"] or 0) * 100)
            money[args["realPriceCurrency"]][args["productName"] or args["productId"]] += cents
    currencies = sorted(money)
    rows = [["sold", "times", "gold", *currencies]]
    rows += [[name, str(times[name]), f"{gold[name]:,}" if gold[name] else "",
              *(f"{money[one][name] / 100:.2f}" if money[one][name] else "" for one in currencies)]
             for name in sorted(set(times).union(*money.values()))]
    return table(rows) if len(rows) > 1 else []


def film_lines(every):
    begun = collections.Counter(event["args"]["location"] for event in every if event["name"] == "Ads.Rewarded.Opened")
    seen = collections.Counter(event["args"]["location"] for event in every if is_seen_film(event["name"], event["args"]))
    rows = [["films", "begun", "seen"]] + [[place, str(begun[place]), str(seen[place])] for place in sorted(begun | seen)]
    return table(rows) if len(rows) > 1 else []


def speed_line(every):
    rates, starts = collections.defaultdict(list), []
    for event in every:
        args = event["args"]
        if "averageSceneFps" in args:
            rates[args["prevSceneName"].lower()].append(float(args["averageSceneFps"]))
        if event["name"] == "SceneLoaderManager.SceneLoaded" and args["prevSceneName"] == "Preloader" and "time" in args:
            starts.append(float(args["time"]))
    parts = [", ".join(f"{scene} {statistics.mean(rates[scene]):.0f}" for scene in ("lobby", "level") if rates[scene])]
    text = f"frames a second: {parts[0]}. " if parts[0] else ""
    return text + (f"From the start to the lobby: {statistics.median(starts):.1f} s. " if starts else "")


def summary(folder):
    all_players = players(folder)
    if not all_players:
        return f"No reports in {folder / 'events'}\n"
    stories = [Story(player) for player in all_players]
    every = [event for player in all_players for event in player]
    days = [f"day {day}{' ended' * (day == 1)} by {sum(story.days >= day for story in stories)}"
            for day in range(1, max(story.days for story in stories) + 1)]
    last = speed_line(every) + (f"Story: {', '.join(days)}" if days else "")
    parts = [[heading(all_players)], level_lines(stories), sold_lines(every), film_lines(every), [last]]
    return "\n\n".join("\n".join(part) for part in parts if part and part[0]) + "\n"


def line_of(event):
    return f"{date_of(event):%d %b %H:%M:%S}  {event['name']}  {json.dumps(event['args'], ensure_ascii=False)}"
