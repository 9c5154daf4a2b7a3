// Writes to an editor's server what somebody has changed in the catalogue: first it deletes, then it creates, then it updates,
// by one request after the other. What belongs to a new model comes after it and bears the number that the server gave to it.
//
//   auto saver = std::make_shared<GEModelsServerSaver>(manager, strategies, api);
//   saver->savingCompleteEvent.add({this, &Editor::onSaved});
//   saver->save();
//
// A save that fails has done a part: the next one goes on from there. A server knows a new model by its name, so nothing is
// created twice when an answer gets lost.
#pragma once

#include "data/json/BaseJsonModelProviderStrategy.h"
#include "data/sqlite/ISqliteDatabase.h"
#include "tools/editor/server/IServerAPI.h"
#include "tools/spare/EditorBVGEModelManager.h"

namespace game::editor {

class GEModelsServerSaver : public std::enable_shared_from_this<GEModelsServerSaver> {
public:
    using GEMStatus = GEModel::GEMStatus;
    using ModelStrategies = OrderedMap<const Type*, std::shared_ptr<const BaseJsonModelProviderStrategy>>;

    static constexpr const char* inGameModelTableName = "inGameModels";

    GEModelsServerSaver(std::shared_ptr<EditorBVGEModelManager> modelManager, ModelStrategies modelStrategies,
                        std::shared_ptr<IServerAPI> serverApi)
        : modelManager_(std::move(modelManager)), modelStrategies_(std::move(modelStrategies)),
          serverApi_(std::move(serverApi)) {}

    // Once for each save: why it has failed, or an empty text.
    Event<GEModelsServerSaver*, std::string> savingCompleteEvent;

    void save();
    // From that step on.
    void removeModels() { begin(GEMStatus::Removed); }
    void createModels() { begin(GEMStatus::Created); }
    void updateModels() { begin(GEMStatus::Modified); }
    bool isSaving() const { return step_.has_value(); }

    // Owners first. Without what can't be reached from a season, but for what is to be deleted.
    GEModels getModelQueue(GEMStatus status) const;

    // Takes the level's board out of the local database.
    static ISqliteDatabase::Statement getLevelMigrationCommandOnLevelRemove(const LvlModel& level);

private:
    void removeHiddenModels();
    void begin(GEMStatus step);
    void next();
    void send(const std::shared_ptr<GEModel>& model);
    std::string write(const std::shared_ptr<GEModel>& model) const;
    void onAnswer(const std::string& answer, const std::shared_ptr<IServerError>& error);
    void onCreated(const std::string& answer);
    void settle(const std::shared_ptr<GEModel>& model, int id);
    void finish(const std::string& message);

    const std::shared_ptr<EditorBVGEModelManager> modelManager_;
    const ModelStrategies modelStrategies_;
    const std::shared_ptr<IServerAPI> serverApi_;

    std::optional<GEMStatus> step_; // which models it deals with; none: nothing runs
    std::deque<std::shared_ptr<GEModel>> queue_;
    std::string sent_;                 // of the first one
    std::vector<std::string> hanging_; // models that no season leads to
};

}
