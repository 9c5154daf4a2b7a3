#include "models/config/BundledLevelsPack.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/gem/CommonGEManager.h"
#include "data/gem/DatabaseVersions.h"
#include "data/providers/AbstractModelProvider.h"
#include "engine/base/Workers.h"
#include "engine/device/Prefs.h"
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/config/GEModulesFactory.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

DESCRIBE(BundledLevelsPack) {
    using P = BundledLevelsPack;
    d.base<Assetlet>();
    d.field("version", &P::version);
    d.field("levelsName", &P::levelsName);
    d.field("seasons", &P::seasons);
    d.field("episodes", &P::episodes);
    d.field("lvls", &P::lvls);
    d.field("selectors", &P::selectors);
    d.field("inGameModels", &P::inGameModels);
}

namespace {

template<class T> std::vector<std::shared_ptr<T>> read(const std::vector<std::string>& texts) {
    GEModel_Server_ModelProviderStrategy strategy;
    std::vector<std::shared_ptr<T>> models;
    for (auto& text : texts)
        models.push_back(
            std::static_pointer_cast<T>(strategy.parseJson(JSONNode::parse(text), Type::of<T>())));
    return models;
}

ModelMap readBoards(const std::vector<std::string>& texts) {
    std::vector<std::shared_ptr<InGameModel>> boards;
    for (auto& text : texts) {
        boards.push_back(InGameModelJsonStrategy::read(JSONNode::parse(text)));
        if (!boards.back()) throw Error("a board of the pack can't be read");
    }
    ModelMap models;
    models.add(boards);
    return models;
}

template<class T> bool hasAll(const CommonGEManager& manager, const GEModelMap& models) {
    return std::ranges::all_of(models.getModels<T>(), [&](auto& model) {
        return manager.getModelManager()->template getModel<T>(model->name()) != nullptr;
    });
}

}

void BundledLevelsPack::unpackAsync() { Workers::post({this, &BundledLevelsPack::unpack}); }

void BundledLevelsPack::unpack() {
    GEModelMap models;
    try {
        models.add(read<SeasonModel>(seasons));
        models.add(read<EpisodeModel>(episodes));
        models.add(read<LvlModel>(lvls));
        models.add(read<InGameSelectorModel>(selectors));
    } catch (const Error& e) {
        DebugConsole::log(e);
        return finish(false);
    }
    names_.clear();
    for (auto& level : models.getModels<LvlModel>()) names_.push_back(level->name());
    auto manager = D::i<CommonGEManager>();
    bool isInstalled = Prefs::getInt(levelsName, -1) == version && hasAll<LvlModel>(*manager, models) &&
                       hasAll<InGameSelectorModel>(*manager, models);
    isCatalogueUpdated_ = !isInstalled;
    if (isInstalled) return finish(true);
    ModelMap boards; // they take time, so only now
    try {
        boards = readBoards(inGameModels);
    } catch (const Error& e) {
        DebugConsole::log(e);
        return finish(false);
    }
    GEModulesFactory::createSelectorModelProvider(DatabaseVersions::instance()->adaptivityLvlsVersion)
        ->beginSaveModels(boards, {this, [this, models](bool areSaved) {
                                       if (areSaved) return addToCatalogue(models);
                                       DebugConsole::log("Failed to insert inGameModels into db.",
                                                         LogType::Error);
                                       finish(false);
                                   }});
}

void BundledLevelsPack::addToCatalogue(const GEModelMap& models) {
    auto manager = D::i<CommonGEManager>();
    manager->addOrUpdateModels(
        models, {this, [this, manager](bool areAdded) {
                     if (!areAdded) return finish(false);
                     manager->getModelManager()->saveModels({this, &BundledLevelsPack::finish});
                 }});
}

void BundledLevelsPack::finish(bool isSuccess) {
    isUnpacked_ = isSuccess;
    if (isSuccess) {
        Prefs::setInt(levelsName, version);
        Prefs::save();
    } else {
        DebugConsole::log("Failed to update models from levelspack.", LogType::Error);
    }
    onUnpackComplete.raise(isSuccess);
}

std::shared_ptr<InGameModel> BundledLevelsPack::readBoard(int number) const {
    if (number < 1 || number > int(inGameModels.size())) return nullptr;
    auto board = InGameModelJsonStrategy::read(JSONNode::parse(inGameModels[size_t(number) - 1]));
    if (board) InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), *board);
    return board;
}

int BundledLevelsPack::getAmountLevelsInEpisode() const {
    return episodes.empty() ? 0 : int(lvls.size() / episodes.size());
}

std::vector<std::shared_ptr<LvlModel>> BundledLevelsPack::levels() const {
    std::vector<std::shared_ptr<LvlModel>> levels;
    if (isUnpacked_)
        for (auto& name : names_)
            levels.push_back(D::i<CommonGEManager>()->getModelManager()->getModel<LvlModel>(name));
    return levels;
}

std::shared_ptr<LvlModel> BundledLevelsPack::getLevelForEpisode(int episodeIndex, int levelIndex) const {
    auto levels = this->levels();
    size_t place = size_t(episodeIndex) * getAmountLevelsInEpisode() + levelIndex;
    return episodeIndex < episodesAmount() && place < levels.size() ? levels[place] : nullptr;
}

}
