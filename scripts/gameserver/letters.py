"""The letters between a player and friends. Each stands in the account with the moment at which it arrives."""
import secrets

from gameserver.friends import DAY, HOUR, draw

KEPT_FOR = 60 * DAY
WAITS_FOR = 2 * DAY  # a friend who asks for a life
ANSWERS = 0.9
MINUTE = 60
HELPS_FOR_COINS = 3
FIRST_GUEST_AFTER, GUESTS_APART = 7 * DAY, 14 * DAY


class Letters:
    """Those of one account at one moment. `kinds` are those of letters.json."""

    def __init__(self, account, friends, kinds, now):
        self.account, self.friends, self.kinds, self.now = account, friends, kinds, now
        if "letters" not in account.data:
            account["letters"], account["lastAsks"] = [], int(account["since"] // DAY)
            for friend in reversed(friends.playing()):
                if "firstLetter" in friend.row:
                    self.receive(friend.row["firstLetter"], friend, account["since"])
        account["letters"] = [letter for letter in account["letters"]
                              if letter["at"] > now - KEPT_FOR or self.is_waiting(letter)]

    def add(self, kind, friend, at, is_out):
        number = 1 + secrets.randbelow(2 ** 31 - 1)
        letter = {"id": number, "kind": kind, "friend": friend.id, "at": int(at), "isOut": is_out}
        self.account["letters"].append(letter)
        return letter

    def receive(self, kind, friend, at):
        if kind in self.kinds:
            self.add(kind, friend, at, is_out=False)

    def latest(self, kind, friend, is_out):
        """Of the last `hours` of this kind; it may still be on its way."""
        since = self.now - self.kinds[kind]["hours"] * HOUR
        return next((letter for letter in reversed(self.account["letters"]) if letter["at"] > since and
                     (letter["kind"], letter["friend"], letter["isOut"]) == (kind, friend.id, is_out)), None)

    def is_waiting(self, letter):
        return not (letter["isOut"] or letter.get("isTaken") or
                    letter["kind"] == "ask_life" and letter["at"] < self.now - WAITS_FOR)

    def record(self, letter, *, with_goods=False):
        sender, receiver = letter["friend"], self.account.id
        if letter["isOut"]:
            sender, receiver = receiver, sender
        kind = self.kinds[letter["kind"]]
        goods = [{"id": number, "model_name": "resource", "model_id": resource, "field_name": "count",
                  "field_delta": count}
                 for number, (resource, count) in enumerate(kind.get("brings", {}).items(), 1)]
        return ({"request_id": kind["id"], "id": letter["id"], "to": receiver, "user": {"uid": sender}} |
                ({"modifications": goods} if with_goods and goods else {}))

    def listed(self, is_player_stuck):
        self.let_friends_ask()
        self.let_one_ask_to_come()
        if is_player_stuck:
            self.let_one_send_moves()
        known = [letter for letter in sorted(self.account["letters"], key=lambda letter: letter["at"])
                 if letter["at"] <= self.now and letter["kind"] in self.kinds and letter["friend"] in self.friends.all]
        outgoing = [letter for letter in known if letter["isOut"] and
                    letter["at"] > self.now - self.kinds[letter["kind"]]["hours"] * HOUR]
        return {
            "requests": [{"id": kind["id"], "type": name, "cooldown": kind["hours"] * HOUR}
                         for name, kind in self.kinds.items()],
            "incomingRequests": [self.record(letter) for letter in known if self.is_waiting(letter)],
            "outgoingRequests": [self.record(letter) for letter in outgoing],
        }

    def let_friends_ask(self):
        """One or two a day, each while awake; whoever was helped within a day doesn't."""
        today = int(self.now // DAY)
        for day in range(max(self.account["lastAsks"], today - 2) + 1, today + 1):
            free = [friend for friend in self.friends.playing()
                    if not self.latest("ask_life", friend, False) and not self.latest("send_life", friend, True)]
            for number in range(min(len(free), 1 + round(draw(self.account.id, day, "two ask")))):
                friend = free.pop(int(draw(self.account.id, day, number) * len(free)))
                self.receive("ask_life", friend, friend.some_hour(day, "asks"))
            self.account["lastAsks"] = day

    def let_one_ask_to_come(self):
        """Of those who don't play yet, whoever the player didn't think of: one after a week, and then one a fortnight."""
        last = self.account["lastGuest"] or self.account["since"] + FIRST_GUEST_AFTER - GUESTS_APART
        guests = [friend for friend in self.friends.invitable() if self.friends.came_at(friend) is None]
        if guests and self.now >= last + GUESTS_APART:
            friend = guests[int(draw(self.account.id, last, "guest") * len(guests))]
            self.receive("ask_invite", friend, friend.awake_after(self.now))
            self.account["lastGuest"] = int(self.now)

    def let_one_send_moves(self):
        """To the player, once a day."""
        playing = self.friends.playing()
        if playing and not any(self.latest("send_moves", friend, False) for friend in playing):
            friend = playing[int(draw(self.account.id, int(self.now // DAY), "moves") * len(playing))]
            self.receive("send_moves", friend, friend.awake_after(self.now))

    def write(self, notes):
        """What is on its way already isn't sent again. Who isn't known gets nothing."""
        names = {str(kind["id"]): name for name, kind in self.kinds.items()}
        sent, asked = [], []
        for note in notes:
            kind, friend = names.get(note["request_id"]), self.friends.all.get(note["to"])
            if not kind or not friend or not self.can_get(kind, friend):
                continue
            letter = self.latest(kind, friend, True)
            if not letter:
                letter = self.add(kind, friend, self.now, is_out=True)
                if kind == "ask_life":
                    asked.append(friend)
                self.react(kind, friend)
            sent.append(self.record(letter))
        self.answer(asked)
        return sent

    def can_get(self, kind, friend):
        """Who doesn't play yet is invited, and nothing else."""
        if self.friends.plays(friend):
            return kind != "ask_invite"
        return kind == "ask_invite" or kind == "send_invite" and self.has_asked(friend)

    def has_asked(self, friend):
        return any((letter["kind"], letter["friend"], letter["isOut"]) == ("ask_invite", friend.id, False)
                   for letter in self.account["letters"])

    def answer(self, asked):
        """The first one who is awake at once, the others when they see it."""
        willing = [friend for friend in asked
                   if friend.row.get("isSleepless") or friend.draw(int(self.now), "answers") < ANSWERS]
        willing.sort(key=lambda friend: (not friend.is_awake(self.now), not friend.row.get("isSleepless", False)))
        for number, friend in enumerate(willing):
            is_first = number == 0 and friend.is_awake(self.now)
            self.receive("send_life", friend, self.now + self.seconds(10, 35) if is_first else self.reads_at(friend))

    def reads_at(self, friend):
        return friend.awake_after(friend.awake_after(self.now) + self.seconds(3 * MINUTE, 2 * HOUR))

    @staticmethod
    def seconds(least, most):
        return least + secrets.randbelow(most - least)

    def react(self, kind, friend):
        account = self.account
        if kind == "ask_invite":
            self.friends.invite(friend)
            if came := self.friends.came_at(friend):
                self.receive("send_invite", friend, came)
        if kind == "send_invite" and not self.friends.plays(friend):
            self.friends.welcome(friend)
            self.receive("send_invite", friend, self.friends.came_at(friend))
        if kind == "send_moves":  # some say thanks for the moves, the others when these have helped
            account["moves"].setdefault(friend.id, []).append(int(self.now))
            if friend.draw(int(self.now), "thanks") < 0.5:
                self.receive("thank_moves", friend, self.reads_at(friend))
            else:
                self.receive("get_moves", friend, friend.awake_after(self.now + HOUR))
        if kind == "send_coins":
            self.receive("thank_coins" if friend.draw(int(self.now), "thanks") < 0.5 else "get_coins", friend,
                         self.reads_at(friend))
        if kind == "send_life":  # and won't ask today
            account["letters"] = [letter for letter in account["letters"] if letter["at"] <= self.now or
                                  (letter["kind"], letter["friend"]) != ("ask_life", friend.id)]
        if kind in ("send_life", "send_moves"):
            account["helped"][friend.id] = account["helped"].get(friend.id, 0) + 1
            if account["helped"][friend.id] >= HELPS_FOR_COINS and not self.latest("send_coins", friend, False):
                account["helped"][friend.id] = 0
                self.receive("send_coins", friend, self.reads_at(friend))

    def take(self, ids):
        """The same answer each time, since it may get lost."""
        taken = [letter for letter in self.account["letters"] if str(letter["id"]) in ids and
                 letter["kind"] in self.kinds and not letter["isOut"] and letter["at"] <= self.now]
        for letter in taken:
            letter["isTaken"] = True
        return [self.record(letter, with_goods=True) for letter in taken]
