// The player's data of all game entities: it changes here, is saved on this device, and is kept in step with the
// game server. Main thread only.
#pragma once

#include "core/ports/IUserDataReloader.h"
#include "data/entities/LoadingEventArgs.h"
#include "data/entities/ModelsByType.h"
#include "data/entities/UDModification.h"
#include "engine/base/Lock.h"

namespace game {

struct GEUserDataManagerLoadingEventArgs : LoadingEventArgs {
    GEModelMap models; // those that addOrUpdateModels() brought; empty after load()
};

struct UDApplyOptions {
    bool sync = true;        // save and send once all are applied
    bool overwrite = false;  // texts take the present time instead of the modification's own
    bool serverSync = false; // they come from the server: not clamped, and nothing else comes with them
    bool timestampFromModification = false; // keep their times
    // For the end of a conversation. False for what was paid with money, and what grows by itself.
    bool mayWait = true;
};

class AbstractGEUserDataManager {
public:
    virtual ~AbstractGEUserDataManager() = default;

    // In order. Those without a known model are dropped, with a warning. While data is loading, they wait, and mostly also
    // while a conversation runs: see DelayedChanges.
    virtual void applyUDModifications(const UDModifications& modifications, UDApplyOptions options = {}) = 0;

    // Whether all of them keep within the bounds of their fields, as a purchase must. What waits counts.
    virtual bool checkUDModificationsApplying(const UDModifications& modifications) const = 0;
    // The price and all that comes with it are one change. False: the player has too little, and nothing has changed.
    virtual bool pay(UDModifications price, const UDModifications& goods, UDApplyOptions options = {}) = 0;

    // The text that waits for this field, or null.
    virtual const std::string* findDelayedText(const Type& modelType, const std::string& modelName,
                                               const std::string& fieldName) const = 0;

    virtual void load() = 0; // answered once through the event
    // Gives new models the player's data of them. The callback belongs to this call; the event tells everybody else.
    virtual void addOrUpdateModels(const GEModelMap& models, Action<bool> done) = 0;
    Event<GEUserDataManagerLoadingEventArgs> loadingEventHandler;
    virtual bool isLoaded() const = 0;
    virtual void resetGEUserDataModels() = 0; // drops what is loading or saving

    virtual void saveAllUserDatas() = 0;
    virtual void saveNow() = 0;       // without waiting for a save that runs: the game may end at any moment
    Event<> runtimeErrorEventHandler; // saving failed; it is tried again
    // For showing what the player has won or bought: calls back once it can't be lost any more. A slow or full disk
    // holds that up for half a second at most. What belongs to a conversation isn't waited for.
    virtual void whenSaved(Action<> done) = 0;

    virtual void startAutoSync() = 0; // from now on saves and sends by itself
    // Brings in what the player's other devices did. A full reload replaces all progress by that of the server; a copy of
    // the old one stays. When it fails, nothing has changed. Nothing while one is in progress.
    virtual void doModificationsSyncFromServer(bool fullReload) = 0;
    virtual bool isServerSyncInProgress() const = 0;
    // The player has another progress on the server. A full reload has to follow, also after a restart. Calls back once that
    // is saved.
    virtual void chooseProgress(ServerProgress progress, bool mayBeEmpty, Action<bool> done) = 0;
    virtual bool isServerProgressExpected() const = 0;
    // Who has logged in on the server. A progress that is somebody else's has to make room for that player's.
    virtual void setPlayer(const std::string& userId) = 0;
    Event<bool> modificationsFromServerSynced; // how it ended
    // Changes of the player's other devices, as soon as they are applied, whatever way they came. Who keeps a part of the player's
    // data in memory reads it again before anything can write the old one.
    Event<UDModifications> changesReceived;
    // The server's answer may come any moment, and has been waited for no longer than 2 seconds.
    virtual bool isAnswerExpected() const = 0;
    // The player's changes are being sent, and how that ended: whether the server has all of them.
    virtual Event<>& modificationsSyncStarted() = 0;
    virtual Event<bool>& modificationsSyncCompleted() = 0;
    virtual bool isSending() const = 0;
    virtual bool isAllSent() const = 0;           // nothing waits, and all has arrived
    [[nodiscard]] virtual Lock holdSending() = 0; // no more begins; the changes wait in the progress
    virtual void showSyncWarning(const std::string& overrideMessage = {}) = 0;
    virtual void stopSyncWarning() = 0;

    // The player starts anew: all data back to its defaults, here and in the file; unsent changes are dropped.
    virtual void resetLocalProgress() = 0;
};

}
