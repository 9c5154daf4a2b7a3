"""The friends of an account, from among the people of people.py. What they do is a function of the account and the time, so
nothing has to run meanwhile."""
import hashlib

from gameserver.people import BY_NAME, Person

HOUR, DAY = 3600, 86400
MOST_LEVELS = 5  # a day
STICKS = 1 / 30  # a day
STUCK_FOR, SEEN_AFTER = 5, 2  # days
COME, COME_WITHIN = 0.5, 13 * HOUR  # of the invited; they may sleep first


def draw(*things):
    """A number from 0 to 1, always the same one for the same things."""
    return int.from_bytes(hashlib.blake2b(repr(things).encode(), digest_size=6).digest(), "big") / 2 ** 48


class Friend:
    """One person as a friend of one account, whose name makes the days different from those of another."""

    def __init__(self, key, row, account):
        self.id, self.row, self.account = key, row, account
        self.name = row.get("name", key)
        self.person = BY_NAME.get(self.name, Person(self.name, "", 0, 7, 23, 2, 6))

    def draw(self, *things):
        return draw(self.account, self.id, *things)

    def day(self, moment):
        return int((moment / HOUR + self.person.zone) // 24)

    def moment(self, day, hour):
        return (day * 24 + hour - self.person.zone) * HOUR

    def is_awake(self, moment):
        hour = (moment / HOUR + self.person.zone) % 24
        return self.row.get("isSleepless", False) or self.person.up <= hour < self.person.bed or hour + 24 < self.person.bed

    def awake_after(self, moment):
        if self.is_awake(moment):
            return moment
        up = self.moment(self.day(moment), self.person.up)
        return up if up >= moment else up + DAY

    def some_hour(self, day, *things):
        """A moment of that day at which this person is up."""
        return self.moment(day, self.person.up + (self.person.bed - self.person.up) * self.draw(day, *things))

    def wins(self, day):
        """The moments at which levels are won, if they don't resist."""
        if self.draw(day, "off") < self.person.days_off / 7:
            return []
        pace = 0.2 + self.person.levels / 3
        amount = min(MOST_LEVELS, int(2 * pace * self.draw(day, "levels") + self.draw(day, "one more")))
        return [self.some_hour(day, number) for number in range(amount)]

    def progress(self, begin, level, now, helped):
        """The levels won, and whether the next one has resisted for days. `helped` are the moments at which moves came."""
        first, today = self.day(begin), self.day(now)
        hard_days = [day for day in range(first + 1, today + 1) if self.draw(day, "sticks") < STICKS]

        def sticks_since(moment):
            return min((day for day in hard_days if day <= self.day(moment) < day + STUCK_FOR and
                        not any(self.moment(day, 0) <= help < moment for help in helped)), default=None)

        level += sum(begin < moment <= now and sticks_since(moment) is None
                     for day in range(first, today + 1) for moment in self.wins(day))
        level += sum(help + HOUR / 2 <= now and sticks_since(help) is not None for help in helped)
        since = sticks_since(now)
        return level, since is not None and today >= since + SEEN_AFTER


class Friends:
    """Those of one account at one moment. `rows` are those of friends.json."""

    def __init__(self, account, rows, last_level, now):
        self.account, self.last_level, self.now = account, last_level, now
        self.all = {key: Friend(key, row, account.id) for key, row in rows.items()}

    def came_at(self, friend):
        """When the person began to play, if ever."""
        if "level" in friend.row:
            return self.account["since"]
        if friend.id in self.account["welcomed"]:
            return self.account["welcomed"][friend.id]
        invited = self.account["invited"].get(friend.id)
        if invited is None or friend.draw(invited, "comes") > COME:
            return None
        return friend.awake_after(invited + COME_WITHIN * friend.draw(invited, "when"))

    def plays(self, friend):
        came = self.came_at(friend)
        return came is not None and came <= self.now

    def playing(self, ids=None):
        return [friend for friend in self.all.values() if (not ids or friend.id in ids) and self.plays(friend)]

    def invitable(self):
        return [friend for friend in self.all.values() if not self.plays(friend)]

    def invite(self, friend):
        """Once a day somebody thinks about it."""
        if self.came_at(friend) is None and self.now >= self.account["invited"].get(friend.id, -DAY) + DAY:
            self.account["invited"][friend.id] = int(self.now)

    def welcome(self, friend):
        """Who has asked for an invitation and gets it comes within a few hours."""
        self.account["welcomed"][friend.id] = int(friend.awake_after(self.now + HOUR * (0.2 + 3 * friend.draw("packs"))))

    def progress(self, friend):
        """Whatever changes, the clock or who friends.json says they are: nobody falls."""
        level, is_stuck = friend.progress(self.came_at(friend), friend.row.get("level", 1), self.now,
                                          self.account["moves"].get(friend.id, []))
        level = max(min(level, self.last_level), self.account["levels"].get(friend.id, 0))
        self.account["levels"][friend.id] = level
        return {"uid": friend.id, "rank": level, "isStuck": is_stuck and level < self.last_level}

    def top(self, level, moves, ids):
        """The results in a level with so many moves, the best first: of each friend always the same."""
        results = []
        for friend in self.playing(ids):
            if self.progress(friend)["rank"] >= level:
                share = friend.draw(level, "moves left")
                results.append({"score": 1 + int(share * max(1, moves // 3)), "stars": 1 + int(share * 3),
                                "user": {"uid": friend.id}})
        return sorted(results, key=lambda one: -one["score"])
