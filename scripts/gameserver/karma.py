"""The rules by which levels adapt: the game's karma.json in the form in which a server sends them."""

# Where the settings stand in the file.
SETTINGS = {
    "KARMA_OVERRIDE_AMULET": "overrideValueAmulet", "KARMA_OVERRIDE_AMULET_ATTEMPTS": "overrideAttemptsAmulet",
    "KARMA_OVERRIDE_BOOSTER": "overrideValueBooster", "KARMA_OVERRIDE_BOOSTER_ATTEMPTS": "overrideAttemptsBooster",
    "START_IMPEDING_FROM_LEVEL": "startFromLevel",
}
STARS = "FIRST_ATTEMPT_1_STAR", "FIRST_ATTEMPT_2_STARS", "FIRST_ATTEMPT_3_STARS"
WINS = [f"WINNING_STREAK_{number}" for number in (1, 2, 3, 4, 5, "NEXT")]


def settings_of(rules):
    values = dict(zip(STARS, rules["decreaseOnStars"][1:])) | dict(zip(WINS, rules["decreaseOnSuccessiveWins"][1:]))
    values |= {key: rules[name] for key, name in SETTINGS.items()}
    return [{"key": key, "value": float(value)} for key, value in values.items()]


def deltas_of(number, tier):
    """A row begins with its lower bound. The game takes the row before the one whose bound was passed, so the first bound
    only has to be there, and so does the last row."""
    borders = [float(border) for border in tier["karmaBorders"]]
    rows = [list(zip(values, kinds)) for values, kinds in zip(tier["recountTable"], tier["isAbsolute"])]
    return [{"level_progress_tier_id": number, "current_karma_lower_bound": bound, "attempt_lower_bound": attempt,
             "is_absolute": kind == "True", "delta": float(value)}
            for bound, row in zip([borders[0] - 1] + borders, rows + rows[-1:])
            for attempt, (value, kind) in enumerate(row, 1)]


def constants(rules):
    """The last tier has only the progress at which the one before ends."""
    return {"levelProgressTiers": [{"id": number, "progress_lower_bound": round(100 * float(border), 3)}
                                   for number, border in enumerate(rules["tierBorders"], 1)],
            "deltas": [delta for number, tier in enumerate(rules["tiers"], 1) for delta in deltas_of(number, tier)],
            "settings": settings_of(rules)}
