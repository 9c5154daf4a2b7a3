// The changes that the game server has yet to learn, and how much this device knows of the player's others.
//
// All of it stands in the document of the progress. So neither is ever saved without the other: no change is lost, and
// none counts twice. It works once that document is read.
#pragma once

#include "core/ports/IUserDataReloader.h"
#include "data/sync/GEUserDataFileStorage.h"
#include "data/sync/ModificationInfo.h"

namespace game {

class Gift;

class FileModificationsStorage {
public:
    explicit FileModificationsStorage(std::shared_ptr<GEUserDataFileStorage> progress);

    // Without a game server nothing is kept. The first time that there is one, it has to be told all.
    bool isKept() const { return unsynced().isObject(); }
    void keep() { progress_->data()[unsyncedKey] = JSONClass(); }

    void storeModification(const UDModification& modification) { store(modification, modification.change); }
    // One that has changed a number. Of an amount the difference that was made is sent, of everything else the new value:
    // so all devices come to the same, whatever was clamped here.
    void storeModification(const UDModification& modification, const GEUDFieldNumeric& field, int64_t before);
    void storeAll(const GEUserData& userData);

    // A gift is the same change on all devices: its name stands in place of the device's, and its number is 1. False: it
    // is part of the progress already.
    bool takeGift(const Gift& gift);

    // What only this device knows and drops when the expected progress replaces the one here.
    std::vector<ModificationInfo> givenUp() const;

    // So much of a resource has grown here with time, of which the server doesn't know, but for what was spent here before.
    int64_t unsentGrowth(const std::string& resource) const;

    bool isEmpty() const { return unsynced().count() == 0; }
    // The oldest ones, none when there are no more. From now on they may be known to the server.
    JSONArray takeForSending();
    // They have arrived. True: and with them all that a server was told anew.
    bool deleteModificationsFromStorage(const JSONArray& modifications);
    void deleteAllModificationsFromStorage(); // and what was postponed

    // Changes from other devices that can't be applied yet: of levels that come later, or with a newer game.
    void postpone(const JSONNode& modification) {
        progress_->data()[postponedKey].asArray().add(modification);
    }
    std::vector<JSONNode> takePostponed() {
        return JSONNode(progress_->data().remove(postponedKey)).childs();
    }

    // By device: the number of its last change that is part of the progress. Of this device: the last one that the server
    // has told to have.
    using LatestIDs = std::map<std::string, int>;
    LatestIDs getLatestAppliedIDs() const;
    static bool isGift(std::string_view device) { return device.starts_with(giftPrefix); }
    uint32_t sumOfGifts() const; // that the server has
    void hideDevices() const;    // from logs and reports: a device's id is all that it needs to log in
    // Of what the server gave, the changes that aren't part of the progress yet; from now on they count as such. They may
    // be this device's own, when an older copy of the progress was put back. Changes that were made since then, under the
    // same numbers or lower ones, get new ones.
    std::vector<JSONNode> takeNew(const std::vector<JSONNode>& received) {
        return takeNew(received, getLatestAppliedIDs());
    }

    // The server's progress was chosen. That of the same player has what arrived from here.
    void expectServerProgress(ServerProgress progress, bool mayBeEmpty, bool isSamePlayer);
    void keepProgress() { progress_->data().remove(expectedKey); }
    bool isServerProgressExpected() const { return progress_->data()[expectedKey].isObject(); }
    bool isExpected(ServerProgress progress) const {
        return isServerProgressExpected() && progress_->data()[expectedKey]["as"].asInt() == int(progress);
    }
    // Who has logged in. The progress notes whose it is. When it is somebody else's, that player's is expected, unless the
    // server has none, as a new one; one that no server knows yet becomes one with it. False: nothing has changed.
    bool setPlayer(const std::string& userId);
    // Whose progress it is. Empty until a server knows this one.
    std::string owner() const { return progress_->data()[ownerKey].value(); }
    // A server that knows of no won level may be a new one, to which another player of that name has never spoken. The next full
    // reload asks whether it has anything: if so, all stays as it is.
    bool isServerNew(int wonLevelsThere) const;
    void askWhetherServerIsEmpty();
    bool isOnlyAsking() const { return progress_->data()[expectedKey]["isOnlyAsking"].asBool(); }
    bool staysIfServerIsEmpty() const { return progress_->data()[expectedKey]["staysIfEmpty"].asBool(); }
    bool stay(); // the server has none. True: it has to be told all
    // Of one that the player hasn't asked for. It takes the place of the one here only if that is of another account, or an older
    // copy that was put back. Else both become one: a server may have lost what it knew, or found it again.
    void recognise(const std::vector<JSONNode>& received, bool isOfOtherAccount);
    bool knowsAll(const std::vector<JSONNode>& received) const; // the progress here has come from that one
    bool isExpectedProgress(const std::vector<JSONNode>& received) const;
    // Whether it has fewer levels won than the one here, though the server said that it is further.
    bool isRefused(const std::vector<JSONNode>& received) const;
    void refuseProgress(); // that of the same player is no longer expected
    // It is here. Gives all changes that make up the new progress. What another account's server hasn't learnt yet waits until
    // that player is back.
    std::vector<JSONNode> startAnewFrom(const std::vector<JSONNode>& received);
    // What waits so, as the progress of somebody who has done nothing yet; nothing when nothing waits.
    JSONClass ofOthers() const;

private:
    // After so many changes those of the same field become one: a device may be offline for years.
    static constexpr int mergeInterval = 250;
    static constexpr int mostAtOnce = 500; // so that sending holds no frame up

    JSONNode unsynced() const { return progress_->data()[unsyncedKey]; }
    JSONNode latestApplied() const { return progress_->data()[latestAppliedKey].asObject(); }
    int number(const char* key) const { return progress_->data()[key].asInt(); }
    int nextID() const { return std::max(1, number(nextIdKey)); } // 0 stands for no change at all
    void store(const UDModification& modification, UDChange change);
    void add(const ModificationInfo& info);
    void storeGift(const std::string& name, const UDModification& modification, UDChange change);
    JSONClass untoldGifts() const;                                // their amounts, by name
    int64_t storeUntoldGifts(const UDModification& modification); // of the same field; gives their sum
    JSONClass toJson(const ModificationInfo& info) const;
    void takeOver(const std::vector<JSONNode>& received);
    void noteArrival(int id);    // the server has this change
    bool hasEverArrived() const; // the server has heard of this progress
    std::set<std::string> wonLevels() const;
    bool isShorter(const std::vector<JSONNode>& progress) const; // fewer levels are won in it than here
    std::vector<JSONNode> takeNew(const std::vector<JSONNode>& received, LatestIDs latest);
    void merge() const;

    static bool isGift(const ModificationInfo& info) { return isGift(info.device_id); }

    static constexpr std::string_view giftPrefix = "gift:";
    // Until all that was here has arrived at a server that had nothing.
    static constexpr const char* tellsAllKey = "tellsAll";
    static constexpr const char *unsyncedKey = "unsynced", *postponedKey = "postponed",
                                *latestAppliedKey = "latestAppliedMods", *nextIdKey = "nextModificationKey",
                                *grownKey = "grown", // of a change; never sent
                                    *firstUnsentIdKey = "firstUnsentKey", *lastArrivedKey = "lastArrivedKey",
                                *expectedKey = "expectsServerProgress",
                                *untoldGiftsKey = "untoldGifts", // while there is no game server
                                    *ownerKey = "userId",        // as the server calls the player
                                        // Unsent changes of others, by their owner.
                                        *leftBehindKey = "leftBehind";
    const std::shared_ptr<GEUserDataFileStorage> progress_;
    const std::string deviceID_;
    std::string player_;     // who is logged in
    bool isTelling_ = false; // in this run
};

}
