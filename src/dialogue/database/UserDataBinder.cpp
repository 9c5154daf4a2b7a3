#include "dialogue/database/UserDataBinder.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "data/Events.h"
#include "data/gem/CommonGEManager.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/PersistentDataManager.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/ModelsCollection.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"

namespace game {

DESCRIBE(UserDataBinder) { d.base<Scriptlet>().implements<IStartService>(); }

void UserDataBinder::make() {
    ComponentProvider::registerComponent<UserDataBinder>(this);
    listen(DialogueLua::onVariableValueChanged, {this, &UserDataBinder::onVariableChanged});
    listen(QuestModelUserData::stateChangedEvent, {this, &UserDataBinder::onQuestStateChanged});
    // Another progress may take the place of the old one, whose story would be saved there.
    subscribe<ProgressReceived>({this, [this](const ProgressReceived& news) {
                                     if (news.isAnother) processCurrentUserData();
                                 }});
    if (auto prefs = D::i<PersistentPrefsManager>())
        prefs->ready().add({this, &UserDataBinder::processCurrentUserData});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->tmpSceneLoaded.add({this, &UserDataBinder::processCurrentUserData});
}

void UserDataBinder::onDataLoaded() {
    auto delayed = D::i<DelayedChanges>();
    listen(delayed->beginning, {this, &UserDataBinder::saveGameData});
    listen(delayed->ending, {this, &UserDataBinder::onConversationOver});
    listen(delayed->cancelled, {this, &UserDataBinder::onConversationCancelled});
    processCurrentUserData();
}

void UserDataBinder::onLateFrame() {
    auto delayed = D::i<DelayedChanges>();
    if (isChanged_ && delayed && !delayed->isLocked()) saveGameData();
}

void UserDataBinder::requestLuaVariableChange(const std::string& name, const Value& value) {
    auto delayed = D::i<DelayedChanges>();
    if (!delayed || !delayed->isLocked()) return DialogueLua::setVariable(name, value);
    std::erase_if(later_, [&](auto& variable) { return variable.first == name; });
    later_.emplace_back(name, value);
}

void UserDataBinder::onConversationOver() {
    for (auto& [name, value] : std::exchange(later_, {})) DialogueLua::setVariable(name, value);
    saveGameData();
}

void UserDataBinder::onConversationCancelled() {
    later_.clear();
    processCurrentUserData();
}

// Another progress may have taken the place of the old one.
void UserDataBinder::onSceneLoaded() {
    onLateFrame();
    processCurrentUserData();
}

void UserDataBinder::saveGameData() {
    isChanged_ = false;
    if (auto prefs = D::i<PersistentPrefsManager>(); prefs && isProcessed_)
        prefs->set(savedGamePrefsKey, PersistentDataManager::getSaveData());
}

void UserDataBinder::processCurrentUserData() {
    auto prefs = D::i<PersistentPrefsManager>();
    if (!prefs || !prefs->isReady()) return;
    isChanged_ = false;
    auto story = DialogueDatabaseController::instance();
    if (!std::exchange(isProcessed_, true)) story->dayMerged.add({this, &UserDataBinder::onDayMerged});
    story->resetLua();
    PersistentDataManager::applySaveData(prefs->get(savedGamePrefsKey));
    setQuestStates();
}

void UserDataBinder::setQuestStates() {
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        if (auto userData = quest->questUserData()) onQuestStateChanged(*userData);
}

// One that comes after the start brings its quests along.
void UserDataBinder::onDayMerged() {
    auto manager = D::i<AbstractGEManager>().as<CommonGEManager>();
    if (manager)
        manager->addOrUpdateModels(ModelsCollection::instance().lackedBy(*manager->getModelManager()));
}

void UserDataBinder::onQuestStateChanged(const QuestModelUserData& quest) {
    if (auto model = quest.model(); model && DialogueDatabaseController::instance())
        DialogueLua::setQuestField(model->name(), QuestLog::stateField,
                                   QuestLog::stateToString(quest.questState()));
}

}
