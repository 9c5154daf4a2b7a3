// The manager of the player's data: gives all entities their user data, keeps it in the stored progress, and saves it.
//
// Every applied list of modifications reaches the stored document at once, and the disk with the next save. Saves
// begin with startAutoSync(); one that is asked for while another runs follows it. After one that failed the next comes
// with the next change, when the program pauses or ends, and by itself after 5 seconds, then ever later up to a minute.
#pragma once

#include "data/sync/ModificationsSyncController.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/scene/Time.h"

namespace game {

class BaseGEUserDataManager : public AbstractGEUserDataManager,
                              public std::enable_shared_from_this<BaseGEUserDataManager> {
public:
    using UserDataTypes = GEUserDataFileStorage::UserDataTypes;

    BaseGEUserDataManager(std::shared_ptr<AbstractGEModelManager> models, UserDataTypes userDataTypes,
                          std::shared_ptr<GEUserDataFileStorage> storage)
        : models_(std::move(models)), userDataTypes_(std::move(userDataTypes)), storage_(std::move(storage)),
          syncController_(std::make_shared<ModificationsSyncController>(storage_)),
          applier_(models_, userDataTypes_, syncController_->storage()) {}

    // An error in one modification is logged, and the others are applied. A list that comes out of another one's
    // events is applied after that one.
    void applyUDModifications(const UDModifications& modifications, UDApplyOptions options = {}) override;
    bool checkUDModificationsApplying(const UDModifications& modifications) const override {
        return applier_.check(modifications);
    }
    bool pay(UDModifications price, const UDModifications& goods, UDApplyOptions options = {}) override;

    const std::string* findDelayedText(const Type& modelType, const std::string& modelName,
                                       const std::string& fieldName) const override {
        return delayedChanges_.findText(modelType, modelName, fieldName);
    }

    void load() override; // throws while one runs
    void addOrUpdateModels(const GEModelMap& models, Action<bool> done) override;
    bool isLoaded() const override { return state_ == State::Loaded; }
    void resetGEUserDataModels() override;

    void saveAllUserDatas() override;
    void saveNow() override;
    void whenSaved(Action<> done) override;
    // For who takes or keeps money by it: true once all that has changed so far is on the disk, false when it couldn't be
    // written. Before startAutoSync() it waits for that.
    void whenOnDisk(Action<bool> done);

    void startAutoSync() override;
    void doModificationsSyncFromServer(bool fullReload) override;
    bool isServerSyncInProgress() const override { return isServerSyncInProgress_; }
    bool isAnswerExpected() const override { return Time::real() < answerExpectedUntil_; }
    void chooseProgress(ServerProgress progress, bool mayBeEmpty, Action<bool> done) override;
    bool isServerProgressExpected() const override {
        return syncController_->storage().isServerProgressExpected();
    }
    void setPlayer(const std::string& userId) override;
    std::string player() const { return syncController_->storage().owner(); } // "" until a server knows him
    JSONClass ofOthers() const { return syncController_->storage().ofOthers(); } // see there
    Event<>& modificationsSyncStarted() override { return syncController_->modificationsSyncStarted; }
    Event<bool>& modificationsSyncCompleted() override { return syncController_->modificationsSyncCompleted; }
    bool isSending() const override { return syncController_->isSending(); }
    bool isAllSent() const override { return syncController_->storage().isEmpty(); }
    Lock holdSending() override { return syncController_->hold.lock(); }
    void showSyncWarning(const std::string& overrideMessage) override {
        syncController_->showSyncWarning(overrideMessage);
    }
    void stopSyncWarning() override { syncController_->stopSyncWarning(); }

    void resetLocalProgress() override;

    DelayedChanges& delayedChanges() { return delayedChanges_; }

    Event<UDModifications> applied; // what has changed together, for who keeps books

private:
    static constexpr double firstRetryPause = 5, longestRetryPause = 60, patience = 2; // seconds

    enum class State { Empty, Loading, Loaded };
    using UserDatas = UDModificationsApplier::UserDatas;

    void giveUserData(const GEModelMap& models, bool isStored);
    template<class Job> void forEachUserData(Job job) const;
    std::vector<std::shared_ptr<GEUserData>> allUserDatas() const;
    void storeAll() const;

    void onStorageLoaded(int load);
    void doWaitingJobs();
    void clear();
    void takeIn(const ModificationsSyncController::Received& received, bool isWholeProgress);
    void takeInNew(const ModificationsSyncController::Received& received);
    static Steplet applyOnceAllowed(std::weak_ptr<BaseGEUserDataManager> manager);
    void applyPostponed();
    bool growsWithTime(const JSONNode& modification) const;
    UDModifications takeBackGrowth(const std::vector<JSONNode>& received) const;
    void takeInWhole(const ModificationsSyncController::Received& received);
    void bringIntoBounds();
    std::vector<std::function<UDModifications()>> whatMustStay() const;
    bool applyFromServer(const std::vector<JSONNode>& modifications); // whether the player is further
    void finishServerSync(bool isSynced);
    void onLogIn(const JSONNode& answer);
    void send();
    void save();
    void onSaved(const UserDatas& saved, bool isSaved);
    void tryAgainLater();
    static Steplet waitForSave(std::weak_ptr<BaseGEUserDataManager> manager, Action<> done);

    const std::shared_ptr<AbstractGEModelManager> models_;
    const UserDataTypes userDataTypes_;
    const std::shared_ptr<GEUserDataFileStorage> storage_;
    const std::shared_ptr<ModificationsSyncController> syncController_;
    const UDModificationsApplier applier_;
    DelayedChanges delayedChanges_{*this, applier_};

    State state_ = State::Empty;
    int loads_ = 0; // the number of the latest load
    bool isApplying_ = false;
    // Until the data is loaded and no other list is being applied.
    std::deque<std::function<void()>> waitingJobs_;

    UserDatas unsaved_;
    bool isReadyToSink_ = false, isSaving_ = false, isSaveWanted_ = false;
    using Waiting = std::vector<Action<bool>>;
    Waiting waitingForNextSave_;
    std::shared_ptr<Waiting> waitingForLatestSave_ = std::make_shared<Waiting>();
    double retryPause_ = firstRetryPause; // seconds
    bool isServerSyncInProgress_ = false, hasAskedServer_ = false;
    double answerExpectedUntil_ = 0; // by Time::real()
    Steplet applyingLater_;          // until what other devices did may be applied
};

}
