#include "data/userdata/BaseGEUserDataManager.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"
#include "data/sync/ModificationInfo.h"

namespace game {

const Type* BaseGEUserDataManager::userDataTypeOf(const Type& modelType) const {
    auto found = userDataTypes_.find(&modelType);
    return found == userDataTypes_.end() ? nullptr : found->second;
}

std::shared_ptr<GEModel> BaseGEUserDataManager::findModel(const UDModification& modification) const {
    if (!modification.modelType) return nullptr;
    if (modification.model_id) return models_->getModelById(*modification.modelType, *modification.model_id);
    return models_->getModelByName(*modification.modelType, modification.model_name_id);
}

std::shared_ptr<GEModel> BaseGEUserDataManager::createModel(const UDModification& modification) {
    const Type* type = modification.modelType;
    const Type* userDataType = type ? userDataTypeOf(*type) : nullptr;
    if (!userDataType) {
        DebugConsole::log("Failed to get userdata type for model type " + modification.model_name(),
                          LogType::Error);
        return nullptr;
    }
    std::optional<std::string> description;
    if (modification.isModelCreatingModification()) description = modification.string_value;
    auto model = models_->createModel(*type, modification.model_id.value_or(-1), modification.model_name_id,
                                      description);
    if (model) GEUserData::create(*userDataType, *model);
    return model;
}

void BaseGEUserDataManager::giveUserData(const GEModelMap& models, bool isStored) {
    for (auto& [type, list] : models)
        if (const Type* userDataType = userDataTypeOf(*type))
            for (auto& model : list) {
                auto userData = GEUserData::create(*userDataType, *model);
                if (isStored) storage_->read(*userData);
            }
}

template<class Job> void BaseGEUserDataManager::forEachUserData(Job job) const {
    for (auto& [type, userDataType] : userDataTypes_)
        for (auto& model : models_->getModels(*type))
            if (auto& userData = model->userData()) job(userData);
}

void BaseGEUserDataManager::load() {
    if (state_ == State::Loading) throw Error("loading");
    state_ = State::Loading;
    giveUserData(models_->models(), false);
    storage_->load({this, [this, load = ++loads_] { onStorageLoaded(load); }});
}

void BaseGEUserDataManager::onStorageLoaded(int load) {
    if (load != loads_) return;
    forEachUserData([&](auto& userData) { storage_->read(*userData); });
    if (syncController_->hasServer() && !syncController_->storage().isKept()) {
        syncController_->storage().keep();
        forEachUserData([&](auto& userData) { syncController_->storage().storeAll(*userData); });
    }
    state_ = State::Loaded;
    applyFromServer(syncController_->storage().takePostponed());
    loadingEventHandler.raise({{LoadingState::complete, {}}, {}});
}

void BaseGEUserDataManager::addOrUpdateModels(const GEModelMap& models, Action<bool> done) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { addOrUpdateModels(models, done); });
    giveUserData(models, true);
    loadingEventHandler.raise({{LoadingState::complete, {}}, models});
    done(true); // which makes them known
    applyFromServer(syncController_->storage().takePostponed());
}

void BaseGEUserDataManager::resetGEUserDataModels() {
    ++loads_;
    state_ = State::Empty;
    unsaved_.clear();
}

void BaseGEUserDataManager::doWaitingJobs() {
    while (state_ == State::Loaded && !isApplying_ && !waitingJobs_.empty()) {
        auto job = std::move(waitingJobs_.front());
        waitingJobs_.pop_front();
        guarded(job);
    }
}

void BaseGEUserDataManager::applyUDModifications(const UDModifications& modifications,
                                                 UDApplyOptions options) {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { applyUDModifications(modifications, options); });
    isApplying_ = true;
    guarded([&] { apply(modifications, options); });
    isApplying_ = false;
    if (options.sync) save();
    doWaitingJobs();
}

void BaseGEUserDataManager::apply(const UDModifications& modifications, const UDApplyOptions& options) {
    UDModifications all;
    std::vector<std::shared_ptr<ResourceUserData>> resources;
    for (auto& modification : modifications) {
        if (!modification) continue;
        all.push_back(modification);
        auto model = findModel(*modification);
        if (auto resource =
                std::dynamic_pointer_cast<ResourceUserData>(model ? model->userData() : nullptr)) {
            resource->setAutoClamp(!options.serverSync);
            resources.push_back(std::move(resource));
        }
    }
    if (!options.serverSync)
        for (size_t i = 0, count = all.size(); i < count; i++) {
            auto model = all[i]->isModelCreatingModification() ? nullptr : findModel(*all[i]);
            auto modification = all[i]; // the list may move
            if (model && model->userData()) model->userData()->addCollateralModifications(*modification, all);
        }

    UserDatas changed;
    for (auto& modification : all) guarded([&] { apply(modification, options, changed); });
    for (auto& resource : resources) {
        resource->setAutoClamp(false);
        if (options.serverSync) bringIntoBounds(*resource);
    }
    for (auto& userData : changed) storage_->write(*userData);
    unsaved_.merge(changed);
}

void BaseGEUserDataManager::apply(std::shared_ptr<UDModification> modification, const UDApplyOptions& options,
                                  UserDatas& changed) {
    if (!options.serverSync && !options.timestampFromModification)
        modification->applyTime = TimeUtils::getUnixTimeStamp();

    bool isCreating = modification->isModelCreatingModification();
    auto model = isCreating && !options.serverSync ? nullptr : findModel(*modification);
    if (!model && (isCreating || modification->modelType == &Type::of<PersistentPrefModel>()))
        model = createModel(*modification);
    if (!model || !model->userData()) {
        DebugConsole::log(Text::format("don't find geModel! modification.Id:{0}", modification->id),
                          LogType::Warning);
        return;
    }
    auto userData = model->userData();
    modification->model_name_id = model->name();
    if (!isCreating) {
        modification = userData->preprocessModification(modification, options.serverSync);
        if (model->isNonSynced()) modification->doNotSync = true;
        // A clock that was set back must not make the player's changes too old to count.
        GEUDField* field = userData->field(modification->field_name);
        if (field && !options.serverSync && !options.timestampFromModification)
            modification->applyTime = std::max(modification->applyTime, field->lastModificationTime());
        if (!modification->isString) {
            setNumber(*userData, *modification, options.serverSync);
            changed.insert(std::move(userData));
            return;
        }
        userData->setStringValue(modification->field_name, modification->string_value,
                                 options.overwrite ? TimeUtils::getUnixTimeStamp() : modification->applyTime);
    }
    if (!modification->doNotSync) syncController_->storage().storeModification(*modification);
    changed.insert(std::move(userData));
}

void BaseGEUserDataManager::setNumber(GEUserData& userData, const UDModification& modification,
                                      bool serverSync) {
    auto* field = dynamic_cast<GEUDFieldNumeric*>(userData.field(modification.field_name));
    int before = field ? field->value() : 0;
    userData.setIntValue(modification.field_name, modification.change, modification.applyTime, serverSync);
    if (field && !modification.doNotSync)
        syncController_->storage().storeModification(modification, *field, before);
}

// What two devices did may add up to less than nothing or to more than there is room for. Going back is a change like
// others.
void BaseGEUserDataManager::bringIntoBounds(ResourceUserData& resource) {
    int change = std::clamp(resource.value(), resource.minValue(), resource.maxValue()) - resource.value();
    if (!change) return;
    auto modification = UDModification::createUDModification<ResourceModel>(
        resource.resource()->name(), ResourceUserData::valueFieldName, {.delta = change});
    modification->applyTime = TimeUtils::getUnixTimeStamp();
    resource.setIntValue(modification->field_name, {.value = resource.value() + change},
                         modification->applyTime);
    if (!resource.resource()->isNonSynced()) syncController_->storage().storeModification(*modification);
}

bool BaseGEUserDataManager::checkUDModificationsApplying(const UDModifications& modifications) const {
    return std::ranges::all_of(modifications, [&](auto& modification) {
        auto model = findModel(*modification);
        if (model && model->userData())
            return model->userData()->checkValueOnOutOfRange(modification->field_name, modification->change);
        DebugConsole::log(Text::format("don't find geModel! modification.Id:{0}", modification->id),
                          LogType::Warning);
        return false;
    });
}

void BaseGEUserDataManager::startAutoSync() {
    if (std::exchange(isReadyToSink_, true)) return;
    syncController_->start();
    auto servers = D::i<IServerApiManager>();
    if (auto session = servers ? servers->getServerApi<IAuthorizationServerApi>() : nullptr)
        session->loginSuccessCompletedEvent().add({this, &BaseGEUserDataManager::onLogIn});
    if (isSaveWanted_)
        save();
    else
        syncController_->sendToServer();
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
    if (isReadyToSink_ && !isSaving_ && state_ == State::Loaded) saveNow();
}

void BaseGEUserDataManager::saveNow() {
    if (!std::exchange(isSaveWanted_, false)) return;
    isSaving_ = true;
    storage_->save(
        {this, [this, saved = std::exchange(unsaved_, {})](bool isSaved) { onSaved(saved, isSaved); }});
}

void BaseGEUserDataManager::onSaved(const UserDatas& saved, bool isSaved) {
    isSaving_ = false;
    if (isSaved)
        for (auto& userData : saved) userData->markAsSaved();
    else
        runtimeErrorEventHandler.raise();
    if (isSaveWanted_)
        save();
    else
        syncController_->sendToServer();
}

void BaseGEUserDataManager::onLogIn(const JSONNode& answer) {
    if (!answer.count()) return; // the session was open before
    syncController_->sendToServer();
    doModificationsSyncFromServer(false);
}

void BaseGEUserDataManager::doModificationsSyncFromServer(bool fullReload) {
    if (std::exchange(isServerSyncInProgress_, true)) return;
    syncController_->getFromServer(fullReload,
                                   {this, [=, this](auto& received) { onReceived(fullReload, received); }});
}

void BaseGEUserDataManager::onReceived(bool fullReload,
                                       const std::optional<ModificationsSyncController::Received>& received) {
    if (!received) return finishServerSync(false);
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([=, this] { onReceived(fullReload, received); });
    if (fullReload) clear();
    syncController_->storage().setLatestAppliedIDs(received->ids);
    applyFromServer(received->modifications);
    storage_->save({this, [this] { finishServerSync(true); }});
}

void BaseGEUserDataManager::applyFromServer(const std::vector<JSONNode>& modifications) {
    UDModifications known;
    for (auto& json : modifications) {
        auto modification = ModificationInfo::toUDModification(json);
        if (!modification)
            DebugConsole::log("Bad modification: " + json.toString(), LogType::Error);
        else if (findModel(*modification) || modification->isModelCreatingModification() ||
                 modification->modelType == &Type::of<PersistentPrefModel>())
            known.push_back(std::move(modification));
        else
            syncController_->storage().postpone(json);
    }
    applyUDModifications(known, {.sync = false, .serverSync = true});
}

void BaseGEUserDataManager::finishServerSync(bool isSynced) {
    isServerSyncInProgress_ = false;
    modificationsFromServerSynced.raise(isSynced);
}

void BaseGEUserDataManager::clear() {
    storage_->clear();
    syncController_->storage().deleteAllModificationsFromStorage();
    forEachUserData([](auto& userData) { userData->reset(); });
}

void BaseGEUserDataManager::resetLocalProgress() {
    if (state_ != State::Loaded || isApplying_)
        return waitingJobs_.push_back([this] { resetLocalProgress(); });
    clear();
    saveAllUserDatas();
}

}
