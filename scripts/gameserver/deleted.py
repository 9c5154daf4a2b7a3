"""Who has deleted all data: a hash of each device's id stays, so that the player's other devices learn of it."""
import hashlib

from gameserver.document import Document


def reported_as(device):
    """The name of a device in reports and events; nobody can log in with it."""
    return hashlib.sha256(device.encode()).hexdigest()[:16]


class Deleted(Document):
    def __init__(self, folder):
        super().__init__(folder / "deleted.json", devices=[], lastPlayer=0)

    @staticmethod
    def hash_of(reported):
        return hashlib.sha256(f"deleted {reported}".encode()).hexdigest()

    def add(self, devices):
        self["devices"] += [self.hash_of(reported_as(device)) for device in devices]
        self.save()

    def use_up(self, player):
        """No later player gets the same number."""
        self["lastPlayer"] = max(self["lastPlayer"], int(player) if player.isdigit() else 0)
        self.save()

    def knows(self, reported):
        return self.hash_of(reported) in self["devices"]
