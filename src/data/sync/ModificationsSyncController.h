// Sends the player's changes to the game server and fetches those of the player's other devices. Without a server, or
// without a log-in, the changes wait in the progress and a fetch fails at once.
#pragma once

#include "data/sync/FileModificationsStorage.h"
#include "engine/base/Lock.h"
#include "engine/base/Steplet.h"

namespace game {

class ModificationsSyncServerApi;

class ModificationsSyncController : public std::enable_shared_from_this<ModificationsSyncController> {
public:
    static constexpr double timedSyncInterval = 30; // seconds

    explicit ModificationsSyncController(std::shared_ptr<GEUserDataFileStorage> progress)
        : progress_(std::move(progress)), storage_(progress_) {}
    ~ModificationsSyncController() { timer_.stop(); }

    static bool hasServer() { return server() != nullptr; }
    static bool mayApply();    // no level is played, and no window shows what other devices could change
    void start(Action<> send); // from now on this is called regularly
    // It has left a call without a good answer. Until it gives one, nothing is sent but by the regular call.
    bool isServerFailing() const { return isServerFailing_; }
    FileModificationsStorage& storage() { return storage_; }

    // Sends all there is, also what comes meanwhile. Nothing before start().
    void sendToServer();
    bool isSending() const { return isSending_; }
    Lockable hold; // while it is locked, nothing is sent
    Event<> modificationsSyncStarted;
    Event<bool> modificationsSyncCompleted; // whether the server has all of them

    // Changes in the server's order; some may be part of the progress already.
    using Received = std::vector<JSONNode>;
    // Calls back once, with nothing when it failed. A full reload brings all that the server has of the player, and fails
    // unless that is whole; it waits until it may be applied.
    void getFromServer(bool fullReload, Action<std::optional<Received>> done) {
        ask(fullReload, !knowsGiftSum || fullReload, std::move(done));
    }
    bool knowsGiftSum = false; // the server, so that it need not be told each gift

    void expectServerProgress(ServerProgress progress, bool mayBeEmpty); // the next full reload will bring it

    // A notice to the player, until it is stopped.
    void showSyncWarning(const std::string& overrideMessage);
    void stopSyncWarning();

private:
    static std::shared_ptr<ModificationsSyncServerApi> server();
    Steplet callRegularly(Action<> send);
    void saveAndSend();
    void ask(bool fullReload, bool namesGifts, Action<std::optional<Received>> done);
    void onSent(const JSONArray& sent, const JSONNode& answer);
    void onRefused();
    void finishSending(bool isAllSent);
    std::optional<Received> read(const JSONNode& answer, bool fullReload);
    static Steplet deliver(std::optional<Received> received, Action<std::optional<Received>> done);

    const std::shared_ptr<GEUserDataFileStorage> progress_;
    FileModificationsStorage storage_;
    Steplet timer_;
    bool isSending_ = false, isServerFailing_ = false;
    bool wasRefused_ = false; // the last list of changes
    std::optional<int> warningToast_;
};

}
