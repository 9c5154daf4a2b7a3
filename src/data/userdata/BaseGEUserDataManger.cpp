/*
 * Attaches user data to the models, applies modifications to it and passes the results to the file
 * storage and the sync storage. Local changes enter through applayUDModifications(), are written
 * to the storage by apply() and gather in unsaved_ until a save, after which they go to the
 * server. Changes from the server come through onReceived() and applyFromServer() and take the
 * same path with serverSync set. Modifications, new models and resets that arrive before the data
 * is loaded, or while a list is being applied, wait in waitingJobs_.
 */
#include "data/userdata/BaseGEUserDataManger.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"
#include "data/sync/ModificationInfo.h"

namespace game {

const Type* BaseGEUserDataManger::userDataTypeOf(const Type& modelType) const {
    auto found = userDataTypes_.find(&modelType);
    return found == userDataTypes_.end() ? nullptr : found->second;
}

std::shared_ptr<GEModel> BaseGEUserDataManger::findModel(const UDModification& modification) const {
    if (!modification.modelType) return nullptr;
    if (modification.model_id) return models_->getModelById(*modification.modelType, *modification.model_id);
    return models_->getModelByName(*modification.modelType, modification.model_name_id);
}

// The data type is looked up first, so that no model is made which could not get user data.
// Without an id the model is created with -1.
std::shared_ptr<GEModel> BaseGEUserDataManger::createModel(const UDModification& modification) {
    const Type* type = modification.modelType;
    const Type* userDataType = type ? userDataTypeOf(*type) : nullptr;
    if (!userDataType) {
        DebugConsole::Log("Failed to get userdata type for model type " + modification.model_name(),
                          LogType::Error);
        return nullptr;
    }
    std::optional<std::string> description;
    if (modification.isModelCreatingModification()) description = modification.string_value;
    auto model = models_->CreateModel(*type, modification.model_id.value_or(-1), modification.model_name_id,
                                      description);
    if (model) GEUserData::Create(*userDataType, *model);
    return model;
}

// load() passes false because the storage has not answered yet and onStorageLoaded() reads the
// values later. AddOrUpdateModels() passes true, as the storage is loaded by then.
void BaseGEUserDataManger::giveUserData(const GEModelMap& models, bool isStored) {
    for (auto& [type, list] : models)
        if (const Type* userDataType = userDataTypeOf(*type))
            for (auto& model : list) {
                auto userData = GEUserData::Create(*userDataType, *model);
                if (isStored) storage_->Read(*userData);
            }
}

template<class Job> void BaseGEUserDataManger::forEachUserData(Job job) const {
    for (auto& [type, userDataType] : userDataTypes_)
        for (auto& model : models_->getModels(*type))
            if (auto& userData = model->UserData()) job(userData);
}

void BaseGEUserDataManger::load() {
    if (state_ == State::Loading) throw Error("loading");
    state_ = State::Loading;
    giveUserData(models_->models(), false);
    // The number is taken before Load() runs, so a storage that answers at once finds it in loads_
    // already. If this load is 1 and a reset makes loads_ 2, the late answer with 1 is dropped.
    storage_->Load({this, [this, load = ++loads_] { onStorageLoaded(load); }});
}

void BaseGEUserDataManger::onStorageLoaded(int load) {
    if (load != loads_) return;
    forEachUserData([&](auto& userData) { storage_->Read(*userData); });
    if (syncController_->HasServer() && !syncController_->Storage().IsKept()) {
        syncController_->Storage().Keep();
        forEachUserData([&](auto& userData) { syncController_->Storage().StoreAll(*userData); });
    }
    // Must be set before applyFromServer(), which would otherwise only queue its list. That call
    // also runs the jobs that waited for the loading, even when nothing was postponed, and so
    // before the event.
    state_ = State::Loaded;
    applyFromServer(syncController_->Storage().TakePostponed());
    loadingEventHandler.raise({{LoadingState::complete, {}}, {}});
}

void BaseGEUserDataManger::AddOrUpdateModels(const GEModelMap& models, Action<bool> done) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { AddOrUpdateModels(models, done); });
    giveUserData(models, true);
    loadingEventHandler.raise({{LoadingState::complete, {}}, models});
    done(true); // which makes them known
    // Server changes for models that were unknown until now can be applied at last; those whose
    // model is still missing are postponed again.
    applyFromServer(syncController_->Storage().TakePostponed());
}

void BaseGEUserDataManger::resetGEUserDataModels() {
    ++loads_;
    state_ = State::Empty;
    unsaved_.clear();
}

void BaseGEUserDataManger::doWaitingJobs() {
    while (state_ == State::Loaded && !isApplying_ && !waitingJobs_.empty()) {
        // Taken out of the queue before it runs, because a job may call applayUDModifications(),
        // which comes back here and must go on with the next job.
        auto job = std::move(waitingJobs_.front());
        waitingJobs_.pop_front();
        guarded(job);
    }
}

void BaseGEUserDataManger::applayUDModifications(const UDModifications& modifications,
                                                 UDApplyOptions options) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { applayUDModifications(modifications, options); });
    // While this is set, calls that come from within apply() are queued and do not disturb the
    // list being worked on. It has to be off again before doWaitingJobs(), which does nothing
    // otherwise.
    isApplying_ = true;
    guarded([&] { apply(modifications, options); });
    isApplying_ = false;
    if (options.sync) save();
    doWaitingJobs();
}

void BaseGEUserDataManger::apply(const UDModifications& modifications, const UDApplyOptions& options) {
    UDModifications all;
    std::vector<std::shared_ptr<ResourceUserData>> resources;
    for (auto& modification : modifications) {
        if (!modification) continue;
        all.push_back(modification);
        auto model = findModel(*modification);
        if (auto resource =
                std::dynamic_pointer_cast<ResourceUserData>(model ? model->UserData() : nullptr)) {
            // Changes from the server are not clamped one by one, since their sum counts: with a
            // maximum of 100 and a value of 90, +30 and -40 give 80, while clamping after the
            // first would give 60. bringIntoBounds() corrects the sum afterwards.
            resource->SetAutoClamp(!options.serverSync);
            resources.push_back(std::move(resource));
        }
    }
    // count is fixed before the loop, so modifications added by AddCollaterialModifications() are
    // applied with the rest but bring no further ones themselves.
    if (!options.serverSync)
        for (size_t i = 0, count = all.size(); i < count; i++) {
            auto model = all[i]->isModelCreatingModification() ? nullptr : findModel(*all[i]);
            auto modification = all[i]; // the list may move
            if (model && model->UserData())
                model->UserData()->AddCollaterialModifications(*modification, all);
        }

    UserDatas changed;
    for (auto& modification : all) guarded([&] { apply(modification, options, changed); });
    for (auto& resource : resources) {
        resource->SetAutoClamp(false);
        if (options.serverSync) bringIntoBounds(*resource);
    }
    // Only now are the values final, with the corrections of bringIntoBounds() included. Data
    // touched by several modifications is in the set once and written once.
    for (auto& userData : changed) storage_->Write(*userData);
    unsaved_.merge(changed);
}

void BaseGEUserDataManger::apply(std::shared_ptr<UDModification> modification, const UDApplyOptions& options,
                                 UserDatas& changed) {
    if (!options.serverSync && !options.timestampFromModification)
        modification->applyTime = TimeUtils::GetUnixTimeStamp();

    bool isCreating = modification->isModelCreatingModification();
    auto model = isCreating && !options.serverSync ? nullptr : findModel(*modification);
    if (!model && (isCreating || modification->modelType == &Type::of<PersistentPrefModel>()))
        model = createModel(*modification);
    if (!model || !model->UserData()) {
        DebugConsole::Log(Text::format("don't find geModel! modification.Id:{0}", modification->Id),
                          LogType::Warning);
        return;
    }
    auto userData = model->UserData();
    modification->model_name_id = model->Name();
    if (!isCreating) {
        modification = userData->PreprocessModification(modification, options.serverSync);
        if (model->IsNonSynced()) modification->doNotSync = true;
        // A clock that was set back must not make the player's changes too old to count.
        GEUDField* field = userData->Field(modification->field_name);
        // Example: the field was last changed at 1000 and the clock now says 900. The change gets
        // 1000, which SetStringValue() accepts, as it refuses only older times.
        if (field && !options.serverSync && !options.timestampFromModification)
            modification->applyTime = std::max(modification->applyTime, field->LastModificationTime());
        if (!modification->isString) {
            setNumber(*userData, *modification, options.serverSync);
            changed.insert(std::move(userData));
            return;
        }
        // With overwrite the present time is used, so that an older text still replaces a newer
        // one: field at 800, modification at 500, clock at 1000.
        userData->SetStringValue(modification->field_name, modification->string_value,
                                 options.overwrite ? TimeUtils::GetUnixTimeStamp() : modification->applyTime);
    }
    if (!modification->doNotSync) syncController_->Storage().StoreModification(*modification);
    changed.insert(std::move(userData));
}

void BaseGEUserDataManger::setNumber(GEUserData& userData, const UDModification& modification,
                                     bool serverSync) {
    auto* field = dynamic_cast<GEUDFieldNumeric*>(userData.Field(modification.field_name));
    // Read before SetIntValue() changes the field, since StoreModification() gets the old value
    // along with the changed field. When SetIntValue() throws or finds no field, nothing is
    // stored.
    int before = field ? field->Value() : 0;
    userData.SetIntValue(modification.field_name, modification.change, modification.applyTime, serverSync);
    if (field && !modification.doNotSync)
        syncController_->Storage().StoreModification(modification, *field, before);
}

// What two devices did may add up to less than nothing or to more than there is room for. Going back is a change like
// others.
void BaseGEUserDataManger::bringIntoBounds(ResourceUserData& resource) {
    // With bounds of 0 and 100, a value of -30 gives +30 and one of 120 gives -20. A second call
    // for the same resource finds 0 and ends.
    int change = std::clamp(resource.Value(), resource.MinValue(), resource.MaxValue()) - resource.Value();
    if (!change) return;
    auto modification = UDModification::createUDModification<ResourceModel>(
        resource.Resource()->Name(), ResourceUserData::VALUE_FIELD_NAME, {.delta = change});
    modification->applyTime = TimeUtils::GetUnixTimeStamp();
    resource.SetIntValue(modification->field_name, {.value = resource.Value() + change},
                         modification->applyTime);
    if (!resource.Resource()->IsNonSynced()) syncController_->Storage().StoreModification(*modification);
}

// Stops at the first modification that does not fit. One without a model or user data counts as
// not fitting, and an empty list passes.
bool BaseGEUserDataManger::checkUDModificationsApplaying(const UDModifications& modifications) const {
    return std::ranges::all_of(modifications, [&](auto& modification) {
        auto model = findModel(*modification);
        if (model && model->UserData())
            return model->UserData()->CheckValueOnOutOfRange(modification->field_name, modification->change);
        DebugConsole::Log(Text::format("don't find geModel! modification.Id:{0}", modification->Id),
                          LogType::Warning);
        return false;
    });
}

void BaseGEUserDataManger::StartAutoSync() {
    if (std::exchange(isReadyToSink_, true)) return;
    syncController_->Start();
    auto servers = D::I<IServerApiManager>();
    if (auto session = servers ? servers->GetServerApi<IAuthorizationServerApi>() : nullptr)
        session->LoginSuccessCompletedEvent().add({this, &BaseGEUserDataManger::onLogIn});
    // A save asked for before the start was held back and is made up for now; onSaved() then does
    // the sending.
    if (isSaveWanted_)
        save();
    else
        syncController_->SendToServer();
}

void BaseGEUserDataManger::SaveAllUserDatas() {
    forEachUserData([&](auto& userData) {
        storage_->Write(*userData);
        unsaved_.insert(userData);
    });
    save();
}

// Only notes the wish when syncing has not started, a save is running or the data is not loaded. A
// wish made during a save is taken up by onSaved().
void BaseGEUserDataManger::save() {
    isSaveWanted_ = true;
    if (isReadyToSink_ && !isSaving_ && state_ == State::Loaded) SaveNow();
}

void BaseGEUserDataManger::SaveNow() {
    if (!std::exchange(isSaveWanted_, false)) return;
    isSaving_ = true;
    // The set moves into the callback, so that data changed while the storage saves gathers in an
    // empty unsaved_ for the next round.
    storage_->Save(
        {this, [this, saved = std::exchange(unsaved_, {})](bool isSaved) { onSaved(saved, isSaved); }});
}

void BaseGEUserDataManger::onSaved(const UserDatas& saved, bool isSaved) {
    isSaving_ = false;
    if (isSaved)
        for (auto& userData : saved) userData->MarkAsSaved();
    else
        runtimeErrorEventHandler.raise();
    if (isSaveWanted_)
        save();
    else
        syncController_->SendToServer();
}

void BaseGEUserDataManger::onLogIn(const JSONNode& answer) {
    if (!answer.Count()) return; // the session was open before
    syncController_->SendToServer();
    DoModificationsSyncFromServer(false);
}

void BaseGEUserDataManger::DoModificationsSyncFromServer(bool fullReload) {
    // One request at a time: the flag stays until finishServerSync(), and calls made meanwhile are
    // dropped, not queued.
    if (std::exchange(isServerSyncInProgress_, true)) return;
    syncController_->GetFromServer(fullReload,
                                   {this, [=, this](auto& received) { onReceived(fullReload, received); }});
}

void BaseGEUserDataManger::onReceived(bool fullReload,
                                      const std::optional<ModificationsSyncController::Received>& received) {
    if (!received) return finishServerSync(false);
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { onReceived(fullReload, received); });
    // Comes before the received changes are applied, so that they start from reset fields and
    // nothing they store is deleted with the old records.
    if (fullReload) clear();
    syncController_->Storage().SetLatestAppliedIDs(received->ids);
    applyFromServer(received->modifications);
    storage_->Save({this, [this] { finishServerSync(true); }});
}

// Modifications that cannot be read are logged and dropped. Those for a model not known yet are
// kept as JSON until new models or the next load take them out again. A persistent pref needs no
// model, as apply() makes it.
void BaseGEUserDataManger::applyFromServer(const std::vector<JSONNode>& modifications) {
    UDModifications known;
    for (auto& json : modifications) {
        auto modification = ModificationInfo::ToUDModification(json);
        if (!modification)
            DebugConsole::Log("Bad modification: " + json.ToString(), LogType::Error);
        else if (findModel(*modification) || modification->isModelCreatingModification() ||
                 modification->modelType == &Type::of<PersistentPrefModel>())
            known.push_back(std::move(modification));
        else
            syncController_->Storage().Postpone(json);
    }
    applayUDModifications(known, {.sync = false, .serverSync = true});
}

void BaseGEUserDataManger::finishServerSync(bool isSynced) {
    // Cleared before the event, so that a handler can start the next sync.
    isServerSyncInProgress_ = false;
    ModificationsFromServerSynced.raise(isSynced);
}

void BaseGEUserDataManger::clear() {
    storage_->Clear();
    syncController_->Storage().DeleteAllModificationsFromStorage();
    forEachUserData([](auto& userData) { userData->Reset(); });
}

void BaseGEUserDataManger::ResetLocalProgress() {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([this] { ResetLocalProgress(); });
    clear();
    SaveAllUserDatas();
}

}
