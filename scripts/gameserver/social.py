"""The player's friends, as far as the game server knows them: how far they are, and the letters."""
from gameserver.calls import Refused, call


def account_of(game, player):
    if not player["social"]:
        raise Refused("NoAccount", "the player isn't logged in to a network")
    return game.network.account(player["social"])


@call("GET /mobile/progress")
def give_progress(game, player, _sent, id=()):
    if not player["social"]:
        return []
    account = account_of(game, player)
    friends = game.network.friends(account)
    found = [friends.progress(friend) for friend in friends.playing(id)]
    account.save()
    return found


@call("GET /mobile/progress/top")
def give_best(game, player, _sent, level, limit="10", id=()):
    if not player["social"] or not level.isdigit():  # one of an event
        return []
    friends = game.network.friends(account_of(game, player))
    return friends.top(int(level), game.content.moves_of(level), id)[:int(limit)]


@call("GET /mobile/request")
def give_letters(game, player, _sent):
    if not player["social"]:
        return {"requests": [], "incomingRequests": [], "outgoingRequests": []}
    letters = game.network.letters(account_of(game, player))
    listed = letters.listed(player.is_stuck(game.clock()))
    letters.account.save()
    return listed


@call("POST /mobile/user-requests")
def take_letters(game, player, sent):
    letters = game.network.letters(account_of(game, player))
    written = letters.write(sent)
    letters.account.save()
    return written


@call("DELETE /mobile/user-requests")
def open_letters(game, player, _sent, id=()):
    letters = game.network.letters(account_of(game, player))
    taken = letters.take(id)
    letters.account.save()
    return taken
