// Gives entities fresh player's data and applies modifications to it, without a store or a server.
#pragma once

#include "core/steplets/TimeUtils.h"
#include "data/gem/AbstractGEModelManager.h"
#include "data/userdata/AbstractGEUserDataManager.h"
#include "data/userdata/GEUserData.h"

namespace game {

// Data is made for each model whose type has a counterpart in the given table, either at load() or
// when models are added later. Modifications are then written straight into that data, with
// nothing queued or sent. The methods for saving and synchronising do nothing, and each check of a
// modification says yes.
class TestUserDataManager : public AbstractGEUserDataManager {
public:
    using UdTypes = OrderedMap<const Type*, const Type*>;

    TestUserDataManager(std::shared_ptr<AbstractGEModelManager> models, UdTypes udTypes)
        : models_(std::move(models)), udTypes_(std::move(udTypes)) {}

    void applayUDModifications(const UDModifications& modifications, UDApplyOptions) override {
        for (auto& original : modifications) {
            auto& type = *original->modelType;
            // An id decides if the modification has one, otherwise the name does. The model must
            // exist and have its data already, so load() or AddOrUpdateModels() has to come first.
            auto model = original->model_id ? models_->getModelById(type, *original->model_id)
                                            : models_->getModelByName(type, original->model_name_id);
            auto userData = model->UserData();
            // Field and value are taken from the preprocessed modification, not from the original.
            auto one = userData->PreprocessModification(original, false);
            // A text is stored with the present time beside it, a number is passed on as the
            // change without one.
            if (one->isString)
                userData->SetStringValue(one->field_name, one->string_value, TimeUtils::GetUnixTimeStamp());
            else
                userData->SetIntValue(one->field_name, one->change);
        }
    }
    bool checkUDModificationsApplaying(const UDModifications&) const override { return true; }
    // The data and the flag are in place before the event is raised, so a listener can use both at
    // once. The event itself lists no models.
    void load() override {
        giveData(models_->models());
        isLoaded_ = true;
        loadingEventHandler.raise({{LoadingState::complete, {}}, {}});
    }
    // Here the event names the models that came, and `done` is called after its listeners.
    // IsLoaded() stays as it was, since load() alone sets it.
    void AddOrUpdateModels(const GEModelMap& models, Action<bool> done) override {
        giveData(models);
        loadingEventHandler.raise({{LoadingState::complete, {}}, models});
        done(true);
    }
    bool IsLoaded() const override { return isLoaded_; }
    void resetGEUserDataModels() override {}
    void SaveAllUserDatas() override {}
    void SaveNow() override {}
    void StartAutoSync() override {}
    void ReadyToSink(bool) override {}
    void DoModificationsSyncFromServer(bool) override {}
    bool IsServerSyncInProgress() const override { return false; }
    void ShowSyncWarning(const std::string&) override {}
    void StopSyncWarning() override {}
    void ResetLocalProgress() override {}

private:
    // Types without an entry in the table are passed over silently, so a test lists just those
    // whose data it needs.
    void giveData(const GEModelMap& models) {
        for (auto& [type, list] : models)
            if (auto udType = udTypes_.find(type); udType != udTypes_.end())
                for (auto& model : list) GEUserData::Create(*udType->second, *model);
    }
    const std::shared_ptr<AbstractGEModelManager> models_;
    const UdTypes udTypes_;
    bool isLoaded_ = false;
};

}
