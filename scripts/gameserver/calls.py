"""The calls of docs/server.md, each beside the function that answers it."""
import collections

# `asks` names who can call: a "player" with the token of the log-in, an "account" of Bottle Post with the network's, or
# None: everybody. What `ends` a session is also done when it comes again.
Call = collections.namedtuple("Call", "function asks ends")
CALLS = {}  # by their headings in docs/server.md


class Refused(Exception):
    """The call is understood, and the answer is no: a type and a description."""


class Failed(Exception):
    """Another status than 200, and a text that says why."""


def call(heading, asks="player", ends=False):
    def add(function):
        CALLS[heading] = Call(function, asks, ends)
        return function
    return add
