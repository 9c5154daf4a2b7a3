#include "tools/spare/GEModelsServerSaver.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "models/ingame/InGameModel.h"

namespace game::editor {

namespace {

const Type* const supportedModelsTypes[]{&Type::of<SeasonModel>(), &Type::of<EpisodeModel>(),
                                         &Type::of<LvlModel>(), &Type::of<InGameSelectorModel>()};

}

ISqliteDatabase::Statement GEModelsServerSaver::getLevelMigrationCommandOnLevelRemove(const LvlModel& level) {
    return {Text::format("delete from {0} where name = ?", inGameModelTableName), {level.name()}};
}

GEModels GEModelsServerSaver::getModelQueue(GEMStatus status) const {
    GEModels queue;
    auto add = [&](const std::shared_ptr<GEModel>& model) {
        if (model->status() == status) queue.push_back(model);
    };
    // Nothing links to what is gone. The last levels go first, so that the numbers of the others never have a gap.
    if (status == GEMStatus::Removed) {
        for (const Type* type : supportedModelsTypes) {
            auto models = modelManager_->getModels(*type);
            std::for_each(models.rbegin(), models.rend(), add);
        }
        return queue;
    }
    auto selectors = modelManager_->getModels<InGameSelectorModel>();
    for (auto& season : modelManager_->getModels<SeasonModel>()) {
        add(season);
        for (auto& episode : modelManager_->getSortedSeasonEpisodes(season)) {
            add(episode);
            for (auto& level : modelManager_->calcEpisodeLvlForest(episode)) {
                add(level);
                for (auto& selector : selectors)
                    if (selector->level.lock() == level) add(selector);
            }
        }
    }
    return queue;
}

void GEModelsServerSaver::save() {
    if (isSaving()) return DebugConsole::log("queues != null", LogType::Error);
    modelManager_->logModelsStatus();
    removeHiddenModels();
    removeModels();
}

// The server has never heard of them.
void GEModelsServerSaver::removeHiddenModels() {
    for (const Type* type : supportedModelsTypes)
        for (auto& model : modelManager_->getModels(*type))
            if (model->status() == GEMStatus::Hidden) modelManager_->forgetModel(model);
}

void GEModelsServerSaver::begin(GEMStatus step) {
    step_ = step;
    auto queue = getModelQueue(step);
    queue_.assign(queue.begin(), queue.end());
    for (const Type* type : supportedModelsTypes)
        for (auto& model : modelManager_->getModels(*type))
            if (model->status() == step && std::ranges::find(queue, model) == queue.end())
                hanging_.push_back(type->name() + " " + model->name());
    next();
}

void GEModelsServerSaver::next() {
    // What somebody has removed meanwhile waits for the next save.
    while (!queue_.empty() && queue_.front()->status() != *step_) queue_.pop_front();
    if (!queue_.empty()) return send(queue_.front());
    if (step_ == GEMStatus::Removed) return createModels();
    if (step_ == GEMStatus::Created) return updateModels();
    finish(hanging_.empty() ? "" : "not saved, since no season leads there: " + Text::join(hanging_, ", "));
}

std::string GEModelsServerSaver::write(const std::shared_ptr<GEModel>& model) const {
    JSONArray json;
    auto strategy = modelStrategies_.find(&Type::of(*model));
    if (strategy == modelStrategies_.end()) throw Error("the server doesn't know such models");
    strategy->second->prepareModels({model}, json);
    return json[0].toString();
}

void GEModelsServerSaver::send(const std::shared_ptr<GEModel>& model) {
    const Type& type = Type::of(*model);
    bool isGone = step_ == GEMStatus::Removed, isNew = step_ == GEMStatus::Created;
    try {
        sent_ = isGone ? "" : write(model);
    } catch (const std::exception& e) {
        DebugConsole::log(e);
        return finish(
            Text::format("model strategy errror! modelType:{0} modelId:{1}", type.name(), model->id));
    }

    std::vector<int> owners; // the nearest first
    for (auto owner = modelManager_->ownerOf(model); owner; owner = modelManager_->ownerOf(owner))
        owners.push_back(owner->id);
    owners.resize(3, -1);
    auto [first, second, third] = std::tuple(owners[0], owners[1], owners[2]);
    IServerAPI& api = *serverApi_;
    IServerAPI::Answer done{this, &GEModelsServerSaver::onAnswer};
    int id = model->id;
    if (&type == &Type::of<SeasonModel>())
        isGone  ? api.deleteSeason(id, done)
        : isNew ? api.createSeason(sent_, done)
                : api.saveSeason(sent_, id, done);
    else if (&type == &Type::of<EpisodeModel>())
        isGone  ? api.deleteEpisode(first, id, done)
        : isNew ? api.createEpisode(sent_, first, done)
                : api.saveEpisode(sent_, first, id, done);
    else if (&type == &Type::of<LvlModel>())
        isGone  ? api.deleteLvl(second, first, id, done)
        : isNew ? api.createLvl(sent_, second, first, done)
                : api.saveLvl(sent_, second, first, id, done);
    else if (&type == &Type::of<InGameSelectorModel>())
        isGone  ? api.deleteInGameSelector(third, second, first, id, done)
        : isNew ? api.createInGameSelector(sent_, third, second, first, done)
                : api.saveSelector(sent_, third, second, first, id, done);
    else
        finish(Text::format("unknown model type: {0}!", type.name()));
}

void GEModelsServerSaver::onAnswer(const std::string& answer, const std::shared_ptr<IServerError>& error) {
    if (error || answer.empty()) return finish(error ? error->msg() : "empty answer");
    if (step_ == GEMStatus::Created) return onCreated(answer);
    auto model = queue_.front();
    queue_.pop_front();
    if (step_ == GEMStatus::Removed)
        modelManager_->forgetModel(model);
    else
        settle(model, model->id);
    next();
}

void GEModelsServerSaver::onCreated(const std::string& answer) {
    JSONNode json = JSON::isWhole(answer) ? JSONNode::parse(answer) : JSONNode();
    if (json == nullptr) return finish("server answer is not json!");
    if (JSON::isNull(json, "id")) return finish("server answer has not id field!");
    auto model = queue_.front();
    queue_.pop_front();
    settle(model, json["id"].asInt());
    next();
}

// The server has what was sent to it. What somebody has done since is still to be saved.
void GEModelsServerSaver::settle(const std::shared_ptr<GEModel>& model, int id) {
    bool isRemoved = *model->isRemoved(), isChanged = write(model) != sent_;
    modelManager_->setStoredId(model, id);
    model->setStatus(GEMStatus::Actual);
    if (isRemoved || isChanged) model->setStatus(isRemoved ? GEMStatus::Removed : GEMStatus::Modified);
}

void GEModelsServerSaver::finish(const std::string& message) {
    auto self = shared_from_this(); // who hears of it may let go of this
    step_.reset();
    queue_.clear();
    hanging_.clear();
    if (!message.empty()) DebugConsole::log(message, LogType::Error);
    modelManager_->logModelsStatus();
    savingCompleteEvent.raise(this, message);
}

}
