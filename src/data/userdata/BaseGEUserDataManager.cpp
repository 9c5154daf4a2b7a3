/*
 * Carries the player's changes between the entities, the stored document, the disk and the game
 * server. A list of changes goes through applyUDModifications(), which applies it, writes what has
 * changed to the document and, if wanted, asks for a save; the end of a save leads to sending.
 * What the server answers goes the same way, either on top of the progress here or in place of it.
 * Jobs that come before the data is loaded, or while a list is being applied, wait in waitingJobs_
 * and run in the order they came. save() only notes the wish until startAutoSync() has been
 * called.
 */
#include "data/userdata/BaseGEUserDataManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/Events.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"
#include "data/sync/ModificationInfo.h"
#include "data/sync/ProgressJoiner.h"

namespace game {

// Models of a type that userDataTypes_ doesn't have are passed over. load() gives false for
// isStored, since the storage has yet to be loaded and onStorageLoaded() reads the values; models
// that are added later read theirs here.
void BaseGEUserDataManager::giveUserData(const GEModelMap& models, bool isStored) {
    for (auto& [type, list] : models)
        if (auto userDataType = userDataTypes_.find(type); userDataType != userDataTypes_.end())
            for (auto& model : list) {
                auto userData = GEUserData::create(*userDataType->second, *model);
                if (isStored) storage_->read(*userData);
            }
}

template<class Job> void BaseGEUserDataManager::forEachUserData(Job job) const {
    for (auto& [type, userDataType] : userDataTypes_)
        for (auto& model : models_->getModels(*type))
            if (auto& userData = model->userData()) job(userData);
}

std::vector<std::shared_ptr<GEUserData>> BaseGEUserDataManager::allUserDatas() const {
    std::vector<std::shared_ptr<GEUserData>> all;
    forEachUserData([&](auto& userData) { all.push_back(userData); });
    return all;
}

// To be sent. Another device may have to go by a first part of that: which gold was bought is known by prefs, and whose stars count
// by levels. So amounts stand between the two.
void BaseGEUserDataManager::storeAll() const {
    auto all = allUserDatas();
    // The second partition decides what comes first, and both keep the order within their groups.
    // Level A, gold, pref P, level B becomes gold, A, P, B here, and then P, gold, A, B.
    std::ranges::stable_partition(
        all, [](auto& one) { return bool(std::dynamic_pointer_cast<ResourceUserData>(one)); });
    std::ranges::stable_partition(
        all, [](auto& one) { return bool(std::dynamic_pointer_cast<PersistentPrefUserData>(one)); });
    for (auto& userData : all) syncController_->storage().storeAll(*userData);
}

void BaseGEUserDataManager::load() {
    if (state_ == State::Loading) throw Error("loading");
    state_ = State::Loading;
    giveUserData(models_->models(), false);
    // The callback keeps the number of its load, by which onStorageLoaded() tells whether it is
    // still the latest.
    storage_->load({this, [this, load = ++loads_] { onStorageLoaded(load); }});
}

void BaseGEUserDataManager::onStorageLoaded(int load) {
    // resetGEUserDataModels() counts loads_ up too, so the answer to a load from before it ends
    // here and doesn't turn Empty into Loaded.
    if (load != loads_) return;
    syncController_->storage().hideDevices();
    forEachUserData([&](auto& userData) { storage_->read(*userData); });
    if (syncController_->hasServer() && !syncController_->storage().isKept()) {
        syncController_->storage().keep();
        storeAll();
    }
    // Must come before applyFromServer() below, whose list would otherwise go into the waiting
    // jobs.
    state_ = State::Loaded;
    // 2 * 2 seconds: isAnswerExpected() is true for the next 4, unless an answer comes earlier.
    if (syncController_->hasServer()) // a log-in follows, while the island opens
        answerExpectedUntil_ = Time::real() + 2 * patience;
    delayedChanges_.count();
    applyFromServer(syncController_->storage().takePostponed());
    loadingEventHandler.raise({{LoadingState::complete, {}}, {}});
}

void BaseGEUserDataManager::addOrUpdateModels(const GEModelMap& models, Action<bool> done) {
    // The job captures copies of the parameters, since what the references point to may be gone
    // when it runs.
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { addOrUpdateModels(models, done); });
    giveUserData(models, true);
    loadingEventHandler.raise({{LoadingState::complete, {}}, models});
    done(true); // which makes them known
    // Changes for these models may have been postponed because their entities were missing. While
    // applyingLater_ runs they are left to it, as changes may not be applied yet.
    if (!applyingLater_.isRunning()) applyFromServer(syncController_->storage().takePostponed());
}

void BaseGEUserDataManager::resetGEUserDataModels() {
    // Makes the answer to a load that is still running void.
    ++loads_;
    state_ = State::Empty;
    unsaved_.clear();
}

void BaseGEUserDataManager::doWaitingJobs() {
    // Checked anew before each job, since the one before may have reset the data.
    while (state_ == State::Loaded && !isApplying_ && !waitingJobs_.empty()) {
        auto job = std::move(waitingJobs_.front());
        // Taken out before it runs: the job may apply a list, which calls this method again and
        // would find the same job at the front.
        waitingJobs_.pop_front();
        guarded(job);
    }
}

void BaseGEUserDataManager::applyUDModifications(const UDModifications& modifications,
                                                 UDApplyOptions options) {
    // A list that is taken here is in the hands of delayedChanges_, and nothing more happens to it
    // now.
    if (delayedChanges_.take(modifications, options)) return;
    options.mayWait = false; // for a conversation that begins meanwhile
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { applyUDModifications(modifications, options); });
    isApplying_ = true;
    guarded([&] {
        UserDatas changed = applier_.apply(modifications, options);
        // The document gets the new values at once; unsaved_ gathers their owners until the next
        // save, each once however often it changes.
        for (auto& userData : changed) storage_->write(*userData);
        unsaved_.merge(changed);
    });
    // Lowered before the events, so that a list applied by one of their listeners doesn't have to
    // wait.
    isApplying_ = false;
    if (options.serverSync) delayedChanges_.joinWith(modifications);
    delayedChanges_.count();
    // Lists from the server come with sync off, because takeIn() and applyPostponed() save by
    // themselves when all their lists are applied.
    if (options.sync) save();
    applied.raise(modifications);
    if (options.serverSync && !modifications.empty()) changesReceived.raise(modifications);
    doWaitingJobs();
}

// Price and goods become one list, so they are applied together and reach the same save. If the
// check of the price fails, nothing changes.
bool BaseGEUserDataManager::pay(UDModifications price, const UDModifications& goods, UDApplyOptions options) {
    if (!checkUDModificationsApplying(price)) return false;
    std::ranges::copy(goods, std::back_inserter(price));
    applyUDModifications(price, options);
    return true;
}

void BaseGEUserDataManager::startAutoSync() {
    // A second call must not add the handlers again.
    if (std::exchange(isReadyToSink_, true)) return;
    syncController_->start({this, &BaseGEUserDataManager::send});
    if (auto session = serverApi<IAuthorizationServerApi>())
        session->loginSuccessCompletedEvent().add({this, &BaseGEUserDataManager::onLogIn});
    // Makes up for a save that was asked for too early. Its end calls send(), so sending needs no
    // call of its own in that case.
    if (isSaveWanted_)
        save();
    else
        send();
}

void BaseGEUserDataManager::saveAllUserDatas() {
    forEachUserData([&](auto& userData) {
        storage_->write(*userData);
        unsaved_.insert(userData);
    });
    save();
}

void BaseGEUserDataManager::save() {
    isSaveWanted_ = true;
    // When one of these doesn't hold, the wish stays. onSaved() looks at it after a running save.
    if (isReadyToSink_ && !isSaving_ && state_ == State::Loaded) saveNow();
}

void BaseGEUserDataManager::saveNow() {
    // The wish is cleared in either case. It counts even if unsaved_ is empty: setPlayer() changes
    // the storage without touching user data, and that has to reach the disk too.
    if (!std::exchange(isSaveWanted_, false) && unsaved_.empty()) return;
    isSaving_ = true;
    // Shared, so that whenOnDisk() can still add to the group while the save runs.
    auto waiting = std::make_shared<Waiting>(std::exchange(waitingForNextSave_, {}));
    waitingForLatestSave_ = waiting;
    // unsaved_ is emptied as the save begins. What changes during it gathers there anew and
    // belongs to the next one.
    storage_->save({this, [this, waiting, saved = std::exchange(unsaved_, {})](bool isSaved) {
                        onSaved(saved, isSaved);
                        // A callback may call whenOnDisk() without disturbing this loop: if
                        // onSaved() has begun another save, that one has a group of its own, and
                        // if not, the callback goes to waitingForNextSave_.
                        for (auto& done : *waiting) guarded([&] { done(isSaved); });
                    }});
}

void BaseGEUserDataManager::whenOnDisk(Action<bool> done) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { whenOnDisk(done); });
    // The running save is enough only if nothing has changed since it began. Otherwise the
    // callback goes with the next save, which save() begins now or onSaved() after the running
    // one.
    if (isSaving_ && !isSaveWanted_ && unsaved_.empty()) // all is on its way
        return waitingForLatestSave_->push_back(std::move(done));
    waitingForNextSave_.push_back(std::move(done));
    save();
}

void BaseGEUserDataManager::onSaved(const UserDatas& saved, bool isSaved) {
    isSaving_ = false;
    if (isSaved) {
        for (auto& userData : saved) userData->markAsSaved();
        retryPause_ = firstRetryPause;
        // The next save will call send() at its end.
        if (isSaveWanted_) return save();
    } else {
        // Back among the unsaved, together with what has changed meanwhile, so the next save
        // covers both.
        unsaved_.insert(saved.begin(), saved.end());
        tryAgainLater();
        runtimeErrorEventHandler.raise();
    }
    send();
}

// After each log-in the server is asked first: it may know changes of this device that an older copy of the progress,
// which was put back, doesn't. And what has grown here meanwhile may have grown on another device before.
void BaseGEUserDataManager::send() {
    // No call is lost by a running sync, since finishServerSync() calls this again after a
    // successful one.
    if (isServerSyncInProgress_ || syncController_->isServerFailing()) return;
    // Without an answer since the last log-in, a sync comes first, and only if there is something
    // to send. Once it has succeeded, finishServerSync() comes back here and the changes go out.
    if (hasAskedServer_)
        syncController_->sendToServer();
    else if (!syncController_->storage().isEmpty())
        doModificationsSyncFromServer(false);
}

void BaseGEUserDataManager::tryAgainLater() {
    // Also keeps waitForSave() waiting, as the data isn't on the disk yet.
    isSaveWanted_ = true;
    Action<> retry{this, &BaseGEUserDataManager::save};
    auto runner = StepletRunner::immortalInstance();
    // Replaces a retry that is still pending, so that failures in a row don't pile up calls.
    runner->cancelDelayedCall(retry);
    runner->delayedCall(retry, retryPause_, true);
    // The pauses are 5, 10, 20, 40 and then 60 seconds, until a save succeeds and sets 5 again.
    retryPause_ = std::min(2 * retryPause_, longestRetryPause);
}

void BaseGEUserDataManager::whenSaved(Action<> done) {
    StepletRunner::immortalInstance()->runSteplet(waitForSave(weak_from_this(), std::move(done)));
}

// Holds the manager weakly, so that waiting doesn't keep it alive; if it goes, the wait ends.
// Before startAutoSync() there is no wait either, because save() doesn't write yet.
Steplet BaseGEUserDataManager::waitForSave(std::weak_ptr<BaseGEUserDataManager> manager, Action<> done) {
    auto isWaiting = [&] {
        auto self = manager.lock();
        return self && self->isReadyToSink_ && (self->isSaving_ || self->isSaveWanted_);
    };
    // At most half a second. done is called after that even if the save still runs, and isn't told
    // which it was.
    for (double end = Time::real() + 0.5; isWaiting() && Time::real() < end;) co_yield nullptr;
    done();
}

void BaseGEUserDataManager::onLogIn(const JSONNode& answer) {
    if (!answer.count()) return; // the session was open before
    // From here send() asks the server before it sends anything.
    hasAskedServer_ = false;
    syncController_->knowsGiftSum = answer["knowsGiftSum"].asBool();
    auto& changes = syncController_->storage();
    // An answer without a rank doesn't make the server new, and then only changes are fetched. A
    // new one leads to a full reload.
    bool isNew = !JSON::isNull(answer, "rank") && changes.isServerNew(answer["rank"].asInt());
    if (isNew) changes.askWhetherServerIsEmpty();
    doModificationsSyncFromServer(isNew);
}

void BaseGEUserDataManager::chooseProgress(ServerProgress progress, bool mayBeEmpty, Action<bool> done) {
    syncController_->expectServerProgress(progress, mayBeEmpty);
    // Goes to the storage directly and not through save(), so the choice is written before
    // startAutoSync() too. Nothing is fetched here.
    storage_->save(std::move(done));
}

void BaseGEUserDataManager::setPlayer(const std::string& userId) {
    if (syncController_->storage().setPlayer(userId)) save();
}

void BaseGEUserDataManager::doModificationsSyncFromServer(bool fullReload) {
    // One sync at a time: a request during another is dropped, not queued, so who needs a fresh
    // one has to wait first.
    if (std::exchange(isServerSyncInProgress_, true)) return;
    // Doesn't shorten a longer wait. One second after loading, 3 of the 4 seconds remain, and they
    // stay instead of becoming 2.
    if (!isAnswerExpected()) answerExpectedUntil_ = Time::real() + patience;
    // A full reload for which nothing was chosen puts the server's progress in place of the one
    // here.
    if (fullReload && !isServerProgressExpected())
        syncController_->expectServerProgress(ServerProgress::Replaces, false);
    syncController_->getFromServer(fullReload, {this, [=, this](auto& received) {
                                                    answerExpectedUntil_ = 0;
                                                    if (!received) return finishServerSync(false);
                                                    auto& changes = syncController_->storage();
                                                    // What merely adds to the progress, or leaves it as
                                                    // it is, goes on without a copy. Before the progress
                                                    // is replaced the stored one is copied, and if that
                                                    // fails the sync ends as failed with nothing
                                                    // replaced.
                                                    if (!fullReload ||
                                                        (received->empty() && changes.staysIfServerIsEmpty()))
                                                        return takeIn(*received, fullReload);
                                                    storage_->copy({this, [=, this](bool isCopied) {
                                                                        if (isCopied)
                                                                            return takeIn(*received, true);
                                                                        finishServerSync(false);
                                                                    }});
                                                }});
}

void BaseGEUserDataManager::takeIn(const ModificationsSyncController::Received& received,
                                   bool isWholeProgress) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { takeIn(received, isWholeProgress); });
    isWholeProgress ? takeInWhole(received) : takeInNew(received);
    // The sync counts as running until this save has ended, which holds back send() and the
    // listeners of modificationsFromServerSynced.
    storage_->save({this, [this] { finishServerSync(true); }});
}

// In a level only what grows with time counts at once, so that it doesn't grow here again. The rest waits in the progress.
void BaseGEUserDataManager::takeInNew(const ModificationsSyncController::Received& received) {
    auto& changes = syncController_->storage();
    auto added = changes.takeNew(received);
    // Before the other device's changes, so that the same growth isn't counted twice.
    applyUDModifications(takeBackGrowth(added), {.sync = false, .serverSync = true});
    if (ModificationsSyncController::mayApply()) {
        auto all = changes.takePostponed();
        if (added.empty() && all.empty()) return bringIntoBounds(); // all has arrived
        // The new changes go behind the postponed ones, which arrived earlier.
        std::ranges::move(added, std::back_inserter(all));
        if (applyFromServer(all)) notify(ProgressReceived());
        return;
    }
    // Puts what grows with time in front and returns where the rest begins; both parts keep their
    // order.
    auto later = std::ranges::stable_partition(added, [this](auto& one) { return growsWithTime(one); });
    for (auto& one : later) changes.postpone(one);
    added.erase(later.begin(), later.end());
    applyFromServer(added);
    if (!applyingLater_.isRunning())
        applyingLater_ = StepletRunner::immortalInstance()->runSteplet(applyOnceAllowed(weak_from_this()));
}

Steplet BaseGEUserDataManager::applyOnceAllowed(std::weak_ptr<BaseGEUserDataManager> manager) {
    while (!ModificationsSyncController::mayApply()) co_yield nullptr;
    // The manager may have gone during the wait, as the steplet doesn't keep it alive.
    if (auto self = manager.lock()) self->applyPostponed();
}

void BaseGEUserDataManager::applyPostponed() {
    if (state_ != State::Loaded || isApplying_) return waitingJobs_.push_back([this] { applyPostponed(); });
    if (applyFromServer(syncController_->storage().takePostponed())) notify(ProgressReceived());
    // finishServerSync() leaves this event out after a successful sync while applyingLater_ runs.
    // It follows here, when the changes are in and the save has ended.
    storage_->save({this, [this] { modificationsFromServerSynced.raise(true); }});
}

bool BaseGEUserDataManager::growsWithTime(const JSONNode& modification) const {
    auto change = ModificationInfo(modification).toUDModification();
    // Null for a change that can't be read and for entities that aren't resources. Both count as
    // not growing, so they wait.
    auto resource = std::dynamic_pointer_cast<ResourceModel>(change ? applier_.findModel(*change) : nullptr);
    auto data = resource ? resource->resourceUserData() : nullptr;
    return data && data->restoreDeltaValue() > 0;
}

// What has grown on another device, and here before that was known, is the same. It grows anew from where the other one has
// got to.
UDModifications BaseGEUserDataManager::takeBackGrowth(const std::vector<JSONNode>& received) const {
    std::map<std::string, ModificationInfo> starts; // the latest of each resource
    for (auto& json : received) {
        ModificationInfo info(json);
        if (info.field_name != ResourceUserData::lastRestoreStartTimeFieldName ||
            info.device_id == DeviceIDHelper::get())
            continue;
        auto [known, isFirst] = starts.emplace(info.model_name, info);
        // emplace() keeps the entry that is there, so a later start has to replace it by hand. Of
        // two with the same time the one further back in the list wins.
        if (!isFirst && info.apply_time >= known->second.apply_time) known->second = info;
    }
    UDModifications changes;
    for (auto& [name, start] : starts) {
        auto resource = models_->getModel<ResourceModel>(name);
        auto data = resource ? resource->resourceUserData() : nullptr;
        int64_t grown = data ? syncController_->storage().unsentGrowth(name) : 0;
        auto began = Text::parse<int64_t>(start.field_value);
        if (grown <= 0 || !began) continue;
        // With 3 grown here and unsent, and a start of 1000 from the other device, this gets -3
        // and 1000: the 3 go, and growth counts from 1000.
        for (auto& change : data->createModificationOnRestore(-int(grown), *began)) {
            // Not older than the last change of the field, even if the clock was set back: with a
            // clock at 400 and a field changed at 500 it is 500.
            change->applyTime = std::max(TimeUtils::getUnixTimeStamp(),
                                         data->field(change->field_name)->lastModificationTime());
            changes.push_back(change);
        }
    }
    return changes;
}

void BaseGEUserDataManager::bringIntoBounds() {
    UDModifications changes;
    for (auto& resource : models_->getModels<ResourceModel>())
        if (auto data = resource->resourceUserData())
            std::ranges::move(data->createModificationsIntoBounds(), std::back_inserter(changes));
    // Sync is off because takeIn() saves right after.
    if (!changes.empty()) applyUDModifications(changes, {.sync = false, .mayWait = false});
}

// The player has logged in to another account than the one whose island is here.
static bool isAccountChanged() {
    auto network = D::i<ISocialNetworkService>();
    auto settings = D::i<GameSettings>();
    std::string known = settings ? settings->lastFbUserId() : "";
    // Without a known account there is nothing to compare with, so a first log-in isn't a change
    // of account.
    return network && network->isLogIn() && !known.empty() && network->user()->id() != known;
}

void BaseGEUserDataManager::takeInWhole(const ModificationsSyncController::Received& received) {
    auto& changes = syncController_->storage();
    // The server has nothing and the progress here may stay: it isn't cleared, and if stay() says
    // so, all of it is stored to be sent.
    if (received.empty() && changes.staysIfServerIsEmpty()) {
        if (changes.stay()) storeAll();
        return;
    }
    changes.recognise(received, isAccountChanged());
    ProgressReceived news{.isJoined = changes.isExpected(ServerProgress::Joins),
                          .isOtherPlayer = changes.isExpected(ServerProgress::TakesTurn),
                          .isAnother = true};
    std::optional<ProgressJoiner> device;
    bool isKnown = changes.knowsAll(received);
    // Has to be made before clear(), while the entities still hold the device's values.
    if (news.isJoined) device.emplace(allUserDatas(), isKnown);
    // Narrower than what was chosen: the news speaks of joining only if the device had won levels
    // and the server's answer held something not known here.
    news.isJoined = device && device->hasWonLevels() && !isKnown;
    // The experts look at the old progress now; the functions they return run further down, when
    // the new one is in.
    auto staying = whatMustStay();
    clear();
    applyFromServer(changes.startAnewFrom(received));
    // The entities hold the account's progress by now, so this is the difference that the device's
    // adds to it. Changes keep their own times.
    if (device)
        applyUDModifications(device->changes(allUserDatas()),
                             {.sync = false, .timestampFromModification = true, .mayWait = false});
    for (auto& rescued : staying) applyUDModifications(rescued(), {.sync = false, .mayWait = false});
    loadingEventHandler.raise({{LoadingState::complete, {}}, {}});
    notify(news);
}

std::vector<std::function<UDModifications()>> BaseGEUserDataManager::whatMustStay() const {
    std::set<std::string> prefs;
    for (auto& info : syncController_->storage().givenUp())
        if (auto change = info.toUDModification();
            change && change->modelType == &Type::of<PersistentPrefModel>())
            prefs.insert(info.model_name);
    std::vector<std::function<UDModifications()>> staying;
    // Given-up changes to anything but persistent prefs don't need the experts.
    if (prefs.empty()) return staying;
    for (auto& expert : Subclasses<ProgressKnowledge>::make())
        if (auto rescued = expert->rescue(prefs)) staying.push_back(std::move(rescued));
    return staying;
}

static bool isStep(const UDModification& change) {
    // Made once, at the first call, and kept for all later ones.
    static const auto experts = Subclasses<ProgressKnowledge>::make();
    // Amounts and prefs don't count as a step by themselves. For other changes a single expert
    // that says no is enough.
    return change.modelType != &Type::of<ResourceModel>() &&
           change.modelType != &Type::of<PersistentPrefModel>() &&
           std::ranges::all_of(experts, [&](auto& expert) { return expert->isStep(change); });
}

// Sorts the changes three ways: unreadable ones are logged and dropped, applicable ones are
// applied as one list, and the others are postponed until their entities are there.
bool BaseGEUserDataManager::applyFromServer(const std::vector<JSONNode>& modifications) {
    UDModifications known;
    for (auto& json : modifications) {
        auto modification = ModificationInfo(json).toUDModification();
        if (!modification)
            DebugConsole::log("Bad modification of " + json["model_name"].value(), LogType::Warning);
        else if (applier_.isApplicable(*modification))
            known.push_back(std::move(modification));
        else
            syncController_->storage().postpone(json);
    }
    // Asked before the list is applied, because the experts compare a change with a progress that
    // doesn't have it yet.
    bool isFurther = std::ranges::any_of(known, [](auto& one) { return isStep(*one); });
    applyUDModifications(known, {.sync = false, .serverSync = true});
    return isFurther;
}

void BaseGEUserDataManager::finishServerSync(bool isSynced) {
    // Comes first, or send() below would return at once.
    isServerSyncInProgress_ = false;
    // A failed sync doesn't undo an earlier success.
    hasAskedServer_ |= isSynced;
    if (!isSynced || !applyingLater_.isRunning()) modificationsFromServerSynced.raise(isSynced);
    // After a failure with no success since the log-in nothing is sent: send() would begin the
    // next sync right away, and so on without a pause.
    if (isSynced || hasAskedServer_) send();
}

// What waits was done in the old progress.
void BaseGEUserDataManager::clear() {
    if (delayedChanges_.isLocked()) delayedChanges_.cancel();
    storage_->clear();
    // The objects are reset in place, so the entities keep the user data they have.
    forEachUserData([](auto& userData) { userData->reset(); });
}

void BaseGEUserDataManager::resetLocalProgress() {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([this] { resetLocalProgress(); });
    clear();
    syncController_->storage().deleteAllModificationsFromStorage();
    // The document was emptied, so the reset values of all entities are written to it anew, not
    // just changed ones.
    saveAllUserDatas();
}

}
