"""What people win while nobody looks. All of it is fixed when their group is made: it is a function of the person, the
group and the time, so nothing has to run meanwhile, and nobody hurries because somebody is ahead."""
import functools
import random

from gameserver.people import BY_NAME, PEOPLE

HOUR, DAY = 3600, 86400
BY_TRY = 100, 70, 50, 30
MOST_AT_A_TIME = 6
RUBY = 4  # times as many levels as in Wood
KEPT = 0.93  # of what people mean to play


def effort(league):
    """How much more is played in a league, from 0 to 7."""
    return RUBY ** (league / 7)


def draw(group, amount):
    """Who plays in a group: some of each strength, so that none is a walk and none is hopeless."""
    chance = random.Random(group)
    ordered = sorted(PEOPLE, key=lambda person: person.levels * chance.uniform(0.8, 1.25))
    drawn = [chance.choice(ordered[len(ordered) * i // amount:len(ordered) * (i + 1) // amount]) for i in range(amount)]
    chance.shuffle(drawn)
    return [person.name for person in drawn]


def points_of_level(points, person, league, chance):
    if points == "wins":
        return 1
    if points == "slices":
        return chance.randint(28, 52) + 2 * league
    tries = 0
    while tries + 1 < len(BY_TRY) and chance.random() > person.first / 10:
        tries += 1
    return BY_TRY[tries]


@functools.lru_cache(maxsize=1000)
def wins(name, group, points, league, begin, end):
    """Moments and points, in their order. Times are seconds since 1970."""
    person, chance = BY_NAME[name], random.Random(f"{name} {group}")
    home = person.zone * HOUR
    won = []
    for day in range(int((begin + home) // DAY) - 1, int((end + home) // DAY) + 1):
        if chance.random() < person.days_off / 7:
            continue
        working = 7 / (7 - person.days_off)
        levels = KEPT * person.levels * effort(league) * working * chance.uniform(0.5, 1.5)
        levels = int(levels) + (chance.random() < levels % 1)
        while levels > 0:
            session = min(levels, chance.randint(1, MOST_AT_A_TIME))
            levels -= session
            now = day * DAY - home + chance.uniform(person.up, person.bed - 0.5) * HOUR
            for _ in range(session):
                now += chance.uniform(120, 420)
                won.append((now, points_of_level(points, person, league, chance)))
    return sorted((moment, score) for moment, score in won if begin < moment <= end)


def score(name, group, points, league, begin, end, now):
    return sum(score for moment, score in wins(name, group, points, league, begin, end) if moment <= now)
