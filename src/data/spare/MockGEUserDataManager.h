// The player's data for tools that run without a game: every resource is there with its defaults, and nothing changes it.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/entities/AbstractGEUserDataManager.h"

namespace game {

// Answers like a manager that has no work pending: changes are accepted but dropped, and questions
// about a sync or an expected answer are denied. Only load() does anything, and isLoaded() is
// false until it was called. Callbacks run inside the call that takes them, so a caller must be
// ready for its result before that call returns.
class MockGEUserDataManager : public AbstractGEUserDataManager {
public:
    // The models must not be null, as load() goes straight through them.
    explicit MockGEUserDataManager(std::shared_ptr<AbstractGEModelManager> models)
        : modelManager_(std::move(models)) {}

    void load() override;
    bool isLoaded() const override { return isLoaded_; }

    void applyUDModifications(const UDModifications&, UDApplyOptions) override {}
    bool checkUDModificationsApplying(const UDModifications&) const override { return true; }
    // Reports success though no amount changes, so a balance read afterwards is the same as
    // before.
    bool pay(UDModifications, const UDModifications&, UDApplyOptions) override { return true; }
    const std::string* findDelayedText(const Type&, const std::string&, const std::string&) const override {
        return nullptr;
    }
    void addOrUpdateModels(const GEModelMap&, Action<bool> done) override { done(true); }
    void resetGEUserDataModels() override {}

    void saveAllUserDatas() override {}
    void saveNow() override {}
    // Nothing is written, so there is nothing to wait for.
    void whenSaved(Action<> done) override { done(); }
    void startAutoSync() override {}
    void doModificationsSyncFromServer(bool) override {}
    bool isServerSyncInProgress() const override { return false; }
    bool isAnswerExpected() const override { return false; }
    void chooseProgress(ServerProgress, bool, Action<bool> done) override { done(true); }
    bool isServerProgressExpected() const override { return false; }
    void setPlayer(const std::string&) override {}
    // The interface hands out references, so both events need a member behind them. Nothing in
    // this class raises them.
    Event<>& modificationsSyncStarted() override { return syncStarted_; }
    Event<bool>& modificationsSyncCompleted() override { return syncCompleted_; }
    bool isSending() const override { return false; }
    bool isAllSent() const override { return true; }
    // An empty lock, as there is no sending to hold back.
    Lock holdSending() override { return {}; }
    void showSyncWarning(const std::string&) override {}
    void stopSyncWarning() override {}
    void resetLocalProgress() override {}

private:
    const std::shared_ptr<AbstractGEModelManager> modelManager_;
    bool isLoaded_ = false;
    Event<> syncStarted_;
    Event<bool> syncCompleted_;
};

}
