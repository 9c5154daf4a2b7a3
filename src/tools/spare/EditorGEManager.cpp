#include "tools/spare/EditorGEManager.h"

#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/providers/BaseModelProvider.h"
#include "data/providers/CompositeModelProvider.h"
#include "data/spare/StringModelProviderStorageDriver.h"
#include "data/sqlite/DBFileNames.h"
#include "data/sqlite/SQLiteModelProviderStorageDriver.h"
#include "data/sqlite/SQLiteModelProviderStrategy.h"
#include "data/sqlite/SQLiteModelProviderStrategyWrapper.h"
#include "models/catalogue/FocusGroupModel.h"
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"
#include "models/catalogue/InGameModel_SQLite_ModelProviderStrategy.h"
#include "models/config/GEModulesFactory.h"
#include "models/ingame/InGameModel.h"
#include "tools/editor/catalogue/AllGEModels_Server_StorageDriver.h"
#include "tools/spare/InGameModel_Server_StorageDriver.h"
#include "tools/spare/Match3EditorGEUserDataManager.h"
#include "tools/spare/Match3EditorLevelManager.h"

namespace game::editor {

DESCRIBE(EditorGEManager) { d.base<BaseGEManager>(); }

namespace {

// A board is wanted by its owner or by the owner's name.
class BoardStrategy : public InGameModel_SQLite_ModelProviderStrategy {
public:
    ModelList loadModels(const Type& modelType, ISqliteDatabase& db, const std::string& tableName,
                         const Value& whose) const override {
        auto* owner = whose.peek<std::shared_ptr<GEModel>>();
        return InGameModel_SQLite_ModelProviderStrategy::loadModels(modelType, db, tableName,
                                                                    owner ? Value((*owner)->name()) : whose);
    }
};

// The databases know of none.
std::shared_ptr<AbstractModelProvider> createFocusGroupProvider() {
    OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place> places{
        {&Type::of<FocusGroupModel>(), {std::make_shared<GEModelJsonModelProviderStrategy>(), ""}}};
    return std::make_shared<BaseModelProvider>(
        std::make_shared<StringModelProviderStorageDriver>(R"([{"id": 1, "name": "default"}])"),
        std::make_shared<JsonModelProviderStrategyWrapper>(places));
}

constexpr int anyVersion = FileModelProviderStorageDriver::anyVersion;

}

std::shared_ptr<AbstractModelProvider> EditorGEManager::createLocalModelProvider() {
    SQLiteModelProviderStrategyWrapper::Tables tables{
        {&Type::of<InGameSelectorModel>(),
         {"level_adaptations", std::make_shared<SQLiteModelProviderStrategy>()}},
        {&Type::of<InGameModel>(),
         {GEModelsServerSaver::inGameModelTableName, std::make_shared<BoardStrategy>()}}};
    inGameModelProvider_ = std::make_shared<BaseModelProvider>(
        std::make_shared<SQLiteModelProviderStorageDriver>(DBFileNames::adaptivityLevels, anyVersion),
        std::make_shared<SQLiteModelProviderStrategyWrapper>(tables));
    auto provider = std::make_shared<CompositeModelProvider>(
        CompositeModelProvider::Providers{{&Type::of<InGameSelectorModel>(), inGameModelProvider_}});
    provider->addProvider(GEModulesFactory::createModelSQLiteProvider(anyVersion));
    provider->addProvider(createFocusGroupProvider());
    return provider;
}

std::shared_ptr<AbstractModelProvider> EditorGEManager::createServerModelProvider() {
    serverApi_ = std::make_shared<BaseServerApi>(apiSettings, authorization);
    auto provider = GEModulesFactory::createEditorJsonModelProvider(
        std::make_shared<AllGEModels_Server_StorageDriver>(serverApi_));
    for (const Type* type : {&Type::of<LvlModel>(), &Type::of<EpisodeModel>(), &Type::of<SeasonModel>(),
                             &Type::of<InGameSelectorModel>()})
        modelStrategies_[type] = std::dynamic_pointer_cast<const BaseJsonModelProviderStrategy>(
            provider->getStrategyForType(*type));
    return provider;
}

void EditorGEManager::init() {
    BaseGEManager::init();
    auto provider = apiSettings.isLocalStorage() ? createLocalModelProvider() : createServerModelProvider();
    models_ = std::make_shared<EditorBVGEModelManager>(provider->supportedTypes());
    models_->setModelProvider(provider);
    if (serverApi_)
        inGameModelProvider_ =
            InGameModel_Server_StorageDriver::createServerSelectorModelProvider(serverApi_, models_);
    models_->lvlInGameModelProvider = models_->selectorInGameModelProvider = inGameModelProvider_;
    setModelManager(models_);
    setUserDataManager(std::make_shared<Match3EditorGEUserDataManager>(models_));
    auto levels =
        std::make_shared<Match3EditorLevelManager>(models_, getUserDataManager(), inGameModelProvider_);
    levels->init();
    levelManager = levels;
}

void EditorGEManager::beginLoadGEUserDataManager() {
    getUserDataManager()->load(); // at once
    onSuccessLoading();
}

void EditorGEManager::saveChangedModels(OnModelsSaved onModelsSaved) {
    if (!serverApi_) return saveBoards(onModelsSaved);
    if (saver_ && saver_->isSaving()) return onModelsSaved("the last save isn't through yet");
    saver_ = std::make_shared<GEModelsServerSaver>(models_, modelStrategies_, serverApi_);
    saver_->savingCompleteEvent.add({this, [onModelsSaved](GEModelsServerSaver*, const std::string& message) {
                                         onModelsSaved(message);
                                     }});
    saver_->save();
}

void EditorGEManager::saveBoards(const OnModelsSaved& onModelsSaved) {
    std::vector<std::shared_ptr<InGameModel>> boards;
    auto add = [&](auto& owner) {
        auto board = owner->inGame();
        if (!board) return;
        board->id = owner->id;
        board->name = owner->name();
        boards.push_back(board);
    };
    std::ranges::for_each(models_->getModels<LvlModel>(), add);
    std::ranges::for_each(models_->getModels<InGameSelectorModel>(), add);
    ModelMap models;
    models.add(boards);
    inGameModelProvider_->beginSaveModels(
        models, {this, [onModelsSaved](bool isSaved) { onModelsSaved(isSaved ? "" : "fail"); }});
}

}
