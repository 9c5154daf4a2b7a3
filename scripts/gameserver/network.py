"""Bottle Post, the game's own social network: accounts of players, and people who are played."""
import hashlib
import pathlib
import random
import re
import secrets

from gameserver.calls import Refused, call
from gameserver.document import Document
from gameserver.friends import Friends
from gameserver.letters import Letters

TAG = "fb"
FRIENDS = pathlib.Path(__file__).with_name("friends.json")
KINDS = pathlib.Path(__file__).with_name("letters.json")
WRONG_WORDS, PAUSE = 5, 60  # then nobody gets in for so many seconds
MOST_TOKENS = 20
MOST_POSTS = 50
FACE = 128  # pixels
FIRST_AVATAR = "turtle"  # of who hasn't chosen one
NAMES = {  # by the code of the language
    "en": ("Brave Calm Early Green Happy Lucky Merry Quick Quiet Salty Silver Sunny Swift Tiny".split(),
           "Coral Crab Dune Gull Limpet Otter Pearl Puffin Reed Sail Seal Shell Star Tern".split()),
    "ru": ("Бодрый Быстрый Вольный Добрый Ловкий Милый Мирный Ранний Рыжий Славный Смелый Тихий Умный Хитрый".split(),
           "Боцман Бриз Кит Краб Матрос Маяк Морж Окунь Омар Парус Пингвин Скат Тюлень Юнга".split()),
}
WORDS = {
    "en": ("amber anchor beacon breeze cabin candle canvas compass coral cove dolphin driftwood ferry harbour hammock island "
           "kelp lagoon lantern lighthouse lobster mango marina monsoon paddle palm papaya pebble pelican pier plankton raft "
           "reef sandbar schooner seaweed sextant spray sunset tide trident turtle urchin voyage wave windmill").split(),
    "ru": ("бриз бухта весло волна гавань галька гамак дельфин закат залив каюта компас коралл краб лагуна манго маяк "
           "мельница муссон омар остров пальма папайя парус паром пеликан пирс планктон плот пристань прилив ракушка риф "
           "свеча секстант трезубец фонарь чайка черепаха штиль шхуна якорь янтарь").split(),
}


def hashed(token):
    return hashlib.sha256(token.encode()).hexdigest()


def salted(word, salt):
    return hashlib.scrypt(word.encode(), salt=bytes.fromhex(salt), n=2 ** 14, r=8, p=1).hex()


class Account(Document):
    """Who somebody is in a social network, with friends and letters. Only those of Bottle Post have a name and a word."""

    def __init__(self, path):
        self.network, self.id = path.stem.split(".", 1)
        self.session = ""  # the hash of the token with which it asks now
        super().__init__(path, name="", salt="", word="", wrong=0, closedUntil=0, tokens=[], posts={}, since=0,
                         invited={}, welcomed={}, lastGuest=0, levels={}, moves={}, helped={})

    def set_word(self, word):
        if not 4 <= len(word) <= 64:
            raise Refused("BadWord", "a word has 4 to 64 letters")
        self["salt"], self["tokens"] = secrets.token_hex(16), []
        self["word"] = salted(word, self["salt"])

    def new_token(self):
        token = secrets.token_hex(20)
        self["tokens"] = [*self["tokens"], hashed(token)][-MOST_TOKENS:]
        self.save()
        return token


class Network:
    """Each account is a file in network/, named after the network and its id there."""

    def __init__(self, folder, content, url, clock):
        self.folder, self.content, self.url, self.clock = folder, content, url, clock
        self.accounts = {}  # by "fb 123"
        for path in (folder / "network").glob("*.json"):
            self.add(path)
        self.accounts = {social: one for social, one in self.accounts.items() if one.refresh()}

    def add(self, path):
        account = Account(path)
        return self.accounts.setdefault(f"{account.network} {account.id}", account)

    def account_of(self, token):
        """Whom a token belongs to, also after a restart."""
        account = next((account for account in self.accounts.values() if hashed(token) in account["tokens"]), None)
        if account:
            account.session = hashed(token)
        return account

    def proven(self, network, user, token):
        """ "fb 123", if the network knows this token as that user's; else nothing."""
        account = self.account_of(token) if network == TAG else None
        tokens = self.content.changed({}, "networks.json", example={"a network": {}}).get(network, {})
        is_known = account and account.id == user or token and tokens.get(token) == user
        return f"{network} {user}" if is_known and re.fullmatch(r"\w+ [\w-]+", f"{network} {user}") else ""

    def account(self, social):
        """That of somebody who is proven. One of another network begins here with the first call."""
        if social not in self.accounts:
            network, user = social.split()
            account = self.add(self.folder / "network" / f"{network}.{user}.json")
            account["since"] = int(self.clock())
        return self.accounts[social]

    def about(self, social):
        """What is kept of an account, but for what only proves who it is."""
        account = self.accounts.get(social)
        return account and {name: value for name, value in account.data.items() if name not in ("salt", "word", "tokens")}

    def forget(self, social):
        account = self.accounts.pop(social, None)
        if account:
            account.path.unlink(missing_ok=True)

    def named(self, name):
        return next((account for account in self.accounts.values()
                     if account["name"] and account["name"].casefold() == name.casefold()), None)

    def offer(self, language="en"):
        first_words, second_words = NAMES[language]
        names = [f"{first} {second}" for first in first_words for second in second_words]
        random.shuffle(names)
        numbered = (f"{name} {number}" for number in range(2, 1000) for name in names)
        free = next(name for name in (*names, *numbered) if len(name) <= 16 and not self.named(name))
        return {"name": free, "word": f"{secrets.choice(WORDS[language])}-{10 + secrets.randbelow(90)}"}

    def log_in(self, name, word):
        account, now = self.named(name), self.clock()
        if not account:
            return self.open(name, word)
        if now < account["closedUntil"]:
            raise Refused("Wait", "too many wrong words; a minute has to pass")
        is_right = secrets.compare_digest(salted(word, account["salt"]), account["word"])
        account["wrong"] = 0 if is_right else account["wrong"] + 1
        if account["wrong"] == WRONG_WORDS:
            account["wrong"], account["closedUntil"] = 0, now + PAUSE
        account.save()
        if not is_right:
            raise Refused("WrongWord", "that name is taken, and has another word")
        return account

    def open(self, name, word):
        if not re.fullmatch("[^<>]{1,16}", name) or not name.isprintable() or name != name.strip():
            raise Refused("BadName", "a name has 1 to 16 letters in one line")
        account = Account(self.folder / "network" / f"{TAG}.{10 ** 14 + secrets.randbelow(9 * 10 ** 14)}.json")
        account.set_word(word)
        account["name"], account["since"] = name, int(self.clock())
        self.accounts[f"{TAG} {account.id}"] = account
        return account

    def settings(self, file):
        return self.content.own(file)

    def friends(self, account):
        return Friends(account, self.settings(FRIENDS), self.content.last_level(), self.clock())

    def letters(self, account):
        return Letters(account, self.friends(account), self.settings(KINDS), self.clock())

    def faults(self):
        """A line for each name that means nothing."""
        kinds, resources = self.settings(KINDS), {row["name"] for row in self.content.rows("gems", "resources")}
        return ([f"{KINDS.name}: {kind} brings {one}, which is no resource" for kind, row in kinds.items()
                 for one in row.get("brings", {}) if resources and one not in resources] +
                [f"{FRIENDS.name}: {friend} sends {row['firstLetter']}, which is no letter"
                 for friend, row in self.settings(FRIENDS).items() if row.get("firstLetter", "ask_life") not in kinds])

    def picture(self, friend):
        url = friend.row.get("picture", f"{self.url}/network/pictures/{friend.id}.png")
        return {"data": {"url": url, "width": FACE, "height": FACE}}

    def drawn(self, avatar):
        """The face that a player has chosen in the game."""
        name = avatar if re.fullmatch(r"\w+", avatar) and avatar != "nil" else FIRST_AVATAR
        url = f"{self.url}/network/pictures/avatar_{name}.png"
        return {"data": {"url": url, "width": FACE, "height": FACE, "isAvatar": True}}

    def faces(self, social):
        """The addresses of the friends' pictures, by their names."""
        friends = self.friends(self.account(social)).playing() if social else []
        return {friend.name: self.picture(friend)["data"]["url"] for friend in friends}

    def graph(self, account, avatar, path):
        """The thing at a path, or None."""
        friends = self.friends(account)

        def person(friend):
            return {"id": friend.id, "name": friend.name, "installed": friends.plays(friend),
                    "gender": friend.row.get("gender", ""), "picture": self.picture(friend)}

        own = {"id": account.id, "name": account["name"], "installed": True, "picture": self.drawn(avatar)}
        things = {
            "me": own, "me/picture": own["picture"], account.id: own,
            "me/friends": {"data": [person(friend) for friend in friends.playing()]},
            "me/invitable_friends": {"data": [person(friend) for friend in friends.invitable()]},
            "bottle": {"id": "bottle", "name": "Nearly", "namespace": "bottle", "category": "Games", "link": self.url},
        }
        name, _, part = path.partition("/")
        if name in friends.all and part in ("", "picture"):
            return self.picture(friends.all[name]) if part else person(friends.all[name])
        return things.get(path)


@call("GET /network/offer", asks=None)
def give_offer(game, _nobody, _sent):
    return game.network.offer() | {"ru": game.network.offer("ru")}


@call("POST /network/login", asks=None)
def log_in(game, _nobody, sent):
    account = game.network.log_in(sent["name"], sent["word"])
    return {"userId": account.id, "token": account.new_token()}


@call("POST /network/logout", asks="account", ends=True)
def log_out(_game, account, _sent):
    account["tokens"].remove(account.session)
    account.save()
    return {}


@call("PUT /network/word", asks="account")
def take_word(_game, account, sent):
    account.set_word(sent["word"])
    account["tokens"] = [account.session]
    account.save()
    return {}


@call("GET /network/graph/{path}", asks="account")
def give_graph(game, account, _sent, path, fields="", **_size):
    player = game.players.get(game.find(lambda one: one["social"] == f"{account.network} {account.id}"))
    thing = game.network.graph(account, player["info"].get("photo", "") if player else "", path)
    if thing is None:
        raise Refused("Unknown", f"there is no {path[:100]}")
    wanted = {"id", *fields.split(",")}
    if not fields or "data" in thing:
        return thing
    return {name: value for name, value in thing.items() if name in wanted}


@call("POST /network/graph/{path}", asks="account")
def take_post(_game, account, sent, path):
    number = secrets.token_hex(8)
    posts = account["posts"] | {number: {"path": path, "parameters": sent or {}}}
    account["posts"] = dict(list(posts.items())[-MOST_POSTS:])
    account.save()
    return {"id": number}


@call("DELETE /network/graph/{path}", asks="account")
def delete_post(_game, account, _sent, path):
    is_there = account["posts"].pop(path, None) is not None
    account.save()
    return {"success": is_there}


@call("POST /network/requests", asks="account")
def carry(game, account, sent):
    friends = game.network.friends(account)
    to = [key for key in sent.get("to") or friends.all if key in friends.all and key not in sent.get("excluded", [])]
    to = to[:sent.get("mostRecipients")]
    if not to:
        raise Refused("Unknown", "nobody of these is known")
    for key in to:
        friends.invite(friends.all[key])
    account.save()
    return {"request": secrets.token_hex(8), "to": to}


@call("GET /network/pictures/{picture}", asks=None)
def give_picture(game, _nobody, _sent, picture):
    return game.content.file("friends", picture)
