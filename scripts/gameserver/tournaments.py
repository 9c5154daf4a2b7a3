"""Three times a week twenty people compete for points. tournaments.json says when, for what, and what they get."""
import contextlib
import datetime
import json
import re

from gameserver import files, rivals
from gameserver.people import BY_NAME
from gameserver.tournament_plan import DAYS, SETTINGS, TournamentPlan

GROUP = 20  # people
JOINS_TOGETHER = 2 * 3600  # seconds: players who come within that time meet
CLOSED_BEFORE_END = 8 * 3600
COUNTING = 15 * 60
KEPT_FOR = 60 * 86400
RISE, FALL, SAFE_LEAGUES = 5, 16, 3  # up to this place, from this one, and none of the lowest leagues falls
WEEK = 7 * 86400
FIRST_MONDAY = 4 * 86400  # seconds since 1970


class Gone(Exception):
    """That tournament isn't kept any more, or never was."""


class TooLate(Exception):
    """It takes nobody any more."""


def moment_in_week(text):
    day, time = text.split()
    hours, minutes = time.split(":")
    return DAYS.index(day) * 86400 + int(hours) * 3600 + int(minutes) * 60


def date(seconds):
    return f"{datetime.datetime.fromtimestamp(seconds, datetime.timezone.utc):%Y-%m-%dT%H:%M:%S}.000Z"


class Tournament:
    """One of them: its id is that of its kind and the day on which it begins, "2.2026-12-23"."""

    def __init__(self, kind, settings, begin):
        self.kind, self.settings, self.begin = kind, settings, begin
        length = moment_in_week(settings["ends"]) - moment_in_week(settings["begins"])
        self.end = begin + length % WEEK
        self.id = f"{kind}.{date(begin)[:10]}"

    @staticmethod
    def all(kinds, since, until):
        """Those that begin in that time, the oldest first."""
        found = []
        for kind, settings in kinds.items():
            first = FIRST_MONDAY + moment_in_week(settings["begins"])
            week = -((first - since) // WEEK)
            while first + week * WEEK <= until:
                if first + week * WEEK >= since:
                    found.append(Tournament(kind, settings, first + week * WEEK))
                week += 1
        return sorted(found, key=lambda one: one.begin)


class Tournaments:
    """The groups of each tournament are a readable file. `time` gives the seconds since 1970, `faces` those of a player's
    friends by their names: they look the same here."""

    def __init__(self, folder, content, time, faces):
        self.folder, self.plan, self.time, self.faces = folder / "tournaments", TournamentPlan(content), time, faces

    def settings(self):
        return self.plan.settings()

    def file_of(self, name):
        return self.folder / f"{name}.json"

    def find(self, name):
        """The tournament and its groups. What the plan said when these began holds for them to the end."""
        if re.fullmatch(r"\w+\.\d{4}-\d\d-\d\d", name):
            groups = files.read(self.file_of(name), []) or []
            kinds = groups and groups[0].get("plan") or self.settings()["kinds"]
            for one in Tournament.all(kinds, self.time() - KEPT_FOR, self.time()):
                if one.id == name:
                    return one, groups
        raise Gone

    def played(self, player, since):
        """The tournaments in which the player was since then, each with the group, by their end."""
        found = []
        for file in self.folder.glob("*.json"):
            if file.stem.partition(".")[2] >= date(since)[:10]:
                with contextlib.suppress(Gone):
                    tournament, groups = self.find(file.stem)
                    found += [(tournament, group) for group in groups if player.path.stem in group["players"]]
        return sorted(found, key=lambda one: one[0].end)

    @staticmethod
    def keep(file, groups):
        files.write(file, json.dumps(groups, ensure_ascii=False, indent=1))

    @staticmethod
    def group_of(groups, player):
        return next((group for group in groups if player in group["players"]), None)

    def running(self, player):
        """What the player can join or is in."""
        now = self.time()
        found = {one.kind: one for one in Tournament.all(self.settings()["kinds"], now - WEEK, now)
                 if now < one.end - CLOSED_BEFORE_END}
        found |= {one.kind: one for one, _ in self.played(player, now - WEEK) if now < one.end + COUNTING}
        return [{"id": one.id, "event_id": one.kind} for one in sorted(found.values(), key=lambda one: one.begin)]

    def about(self, player, name, players, with_settings=False):
        settings = self.settings()
        tournament, groups = self.find(name)
        group = self.group_of(groups, player.path.stem)
        league = group["league"] if group else self.league_of(player)["league"]
        following = [*Tournament.all(settings["kinds"], tournament.begin + 1, tournament.begin + WEEK), tournament]
        answer = {"id": tournament.id, "event_id": tournament.kind, "end_date": date(tournament.end),
                  "stage": 1 if group else 0, "counted": self.time() >= tournament.end + COUNTING,
                  "next_date": date(following[0].begin),
                  "team_stat": self.board(tournament, group, player, players) if group else {}}
        if with_settings:
            prizes = self.prizes(settings, tournament.settings, league)
            answer["settings"] = dict.fromkeys([*settings["leagues"], league], prizes) | {"conditions": settings["conditions"]}
        return answer

    @staticmethod
    def rank(leagues, league):
        """One that was taken out counts as the highest that is left."""
        return leagues.index(league) if league in leagues else len(leagues) - 1

    def prizes(self, settings, kind, league):
        """Of the league in which the group plays, under every league's name: the player may have left it meanwhile."""
        growth = rivals.effort(self.rank(settings["leagues"], league)) if kind.get("chestsGrow") else 1
        places = {place: product and f"{product}_{settings['purses'][league]}"
                  for place, product in kind["places"].items()}
        return {
            "total-award": places | {"battle_pass_award": settings["miles"]},
            "qualify-award": {"stage": 0, "scores": kind["join"], "award": "tour_join", "step": 1},
            "team-award": [{"stage": 1, "scores": round(scores * growth / 100) * 100 if growth > 1 else scores,
                            "award": f"tour_chest_{step}", "step": step}
                           for step, scores in enumerate(kind["chests"], 1)],
        }

    def rival_score(self, tournament, group, name):
        league = self.rank(self.settings()["leagues"], group["league"])
        return rivals.score(name, group["id"], tournament.settings["points"], league, group["begin"], tournament.end,
                            self.time())

    def board(self, tournament, group, player, players):
        def row(name, avatar, score, ticket):
            return {"game_name": name, "photo": avatar, "league": group["league"], "score": score, "goldenTicket": ticket}

        own, faces = player.path.stem, self.faces(player)
        def person(name, score):
            player = players.get(name) or {"info": {}, "prefs": {}}
            info = player["info"]
            return row(info.get("game_name", ""), info.get("photo", ""), score, player["prefs"].get("goldenTicket") == "True")

        members = {"0" if name == own else f"player{name}": person(name, score) for name, score in group["players"].items()}
        members |= {str(number): row(name, faces.get(name, BY_NAME[name].avatar), self.rival_score(tournament, group, name),
                                     BY_NAME[name].ticket)
                    for number, name in enumerate(group["rivals"], 1)}
        return {"teamId": group["id"], "groupId": group["id"]} | members

    def join(self, player, name):
        now, own = self.time(), player.path.stem
        tournament, groups = self.find(name)
        if self.group_of(groups, own):
            return
        if now >= tournament.end - CLOSED_BEFORE_END:
            raise TooLate
        league = self.league_of(player)["league"]
        group = next((one for one in groups if one["league"] == league and now < one["begin"] + JOINS_TOGETHER
                      and one["rivals"]), None)
        if group:  # in place of whoever has done least
            group["rivals"].remove(min(group["rivals"], key=lambda one: self.rival_score(tournament, group, one)))
        else:
            number = f"{tournament.id}.{len(groups) + 1}"
            group = {"id": number, "league": league, "begin": now, "players": {},
                     "rivals": rivals.draw(number, GROUP - 1), "plan": {tournament.kind: tournament.settings}}
            groups.append(group)
        group["players"][own] = 0
        self.keep(self.file_of(name), groups)

    def of(self, player):
        """The files, groups and own group of all tournaments in which the player was."""
        for file in sorted(self.folder.glob("*.json")):
            groups = files.read(file, []) or []
            if group := self.group_of(groups, player):
                yield file, groups, group

    def about_player(self, player):
        return {file.stem: group["players"][player] for file, _, group in self.of(player)}

    def forget(self, player):
        for file, groups, group in self.of(player):
            del group["players"][player]
            self.keep(file, groups)

    def take_over(self, player, successor):
        """Two players are one now. Where both were in a tournament, the successor's points stay. Gives the other ones."""
        taken = []
        for file, groups, group in self.of(player):
            score = group["players"].pop(player)
            if not self.group_of(groups, successor):
                group["players"][successor] = score
                taken.append(file.stem)
            self.keep(file, groups)
        return taken

    def score(self, player, name, more=0, exactly=None):
        """Points are taken until the results stand."""
        tournament, groups = self.find(name)
        group, own = self.group_of(groups, player.path.stem), player.path.stem
        if group and self.time() < tournament.end + COUNTING:
            group["players"][own] = max(0, group["players"][own] + more if exactly is None else exactly)
            self.keep(self.file_of(name), groups)

    def league_of(self, player):
        """Counts first what has ended. The answer names the tournament that was counted last, also when the league stays."""
        now, own, settings = self.time(), player.path.stem, self.settings()
        state = player.data.get("league") or {"league": settings["leagues"][0], "prev_league": ""}
        if player.data.get("counted", 0) > now:  # the clock was ahead
            player["counted"] = now
            player.save()
        counted = player.data.get("counted", 0)
        for tournament, group in self.played(player, max(now - KEPT_FOR, counted - WEEK)):
            if counted < tournament.end <= now - COUNTING:
                league = self.next_league(settings["leagues"], tournament, group, own, state["league"])
                state = {"league": league, "prev_league": state["league"], "tournament_id": tournament.id}
                player["league"], player["counted"] = state, tournament.end
                player.save()
        return state

    def next_league(self, leagues, tournament, group, own, league):
        score = group["players"][own]
        others = [self.rival_score(tournament, group, name) for name in group["rivals"]]
        others += [points for name, points in group["players"].items() if name != own]
        place = 1 + sum(points > score for points in others)
        rank = self.rank(leagues, league)
        if place <= RISE and score:
            rank += 1
        elif place >= FALL and score and rank >= SAFE_LEAGUES:
            rank -= 1
        return leagues[min(rank, len(leagues) - 1)]

    def set_league(self, player, league):
        state = self.league_of(player)
        player["league"] = state | {"league": league, "prev_league": state["league"]}
        player.save()
        return player["league"]


def print_groups(amount):
    """What the groups of each kind and league come to: scripts/server.py --groups 200"""
    settings = json.loads(SETTINGS.read_text(encoding="utf-8"))
    print(f"{'':22}place 1   place 3  place 10  all together")
    for kind in settings["kinds"].values():
        begin = moment_in_week(kind["begins"]) + FIRST_MONDAY
        end = begin + (moment_in_week(kind["ends"]) - moment_in_week(kind["begins"])) % WEEK
        for number, league in enumerate(settings["leagues"]):
            groups = [sorted((rivals.score(name, f"{group}", kind["points"], number, begin, end, end)
                              for name in rivals.draw(f"{group}", GROUP - 1)), reverse=True) for group in range(amount)]
            places = [sum(group[place] for group in groups) // amount for place in (0, 2, 9)]
            print(f"{kind['name']:12}{league:10}" + "".join(f"{points:7,}   " for points in places) +
                  f"{sum(map(sum, groups)) // amount:10,}")
