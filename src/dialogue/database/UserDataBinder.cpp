/*
 * Rebuilds the variables of the story's scripts from persistent prefs and writes back what has
 * changed. The baseline is known_, the variables as last read or saved: a save stores the
 * difference between it and the tables. Events mostly just raise flags, which the end of a frame
 * works off unless a conversation holds the lock. Nothing is saved or merged until
 * processCurrentUserData has once found the prefs ready. News from other devices is merged before
 * a save, so that the save works from the newest baseline.
 */
#include "dialogue/database/UserDataBinder.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "data/Events.h"
#include "data/entities/Player.h"
#include "data/gem/CommonGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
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

// Only this moment makes them, on this device: they aren't stored.
static constexpr const char* ofThisMoment[] = {
    "IsDay", "hoursSinceLastSession", "lastInGameResult", "turnsRemain", "Actor", "Conversant"};

void UserDataBinder::make() {
    ComponentProvider::registerComponent<UserDataBinder>(this);
    listen(DialogueLua::onVariableValueChanged, {this, &UserDataBinder::onVariableChanged});
    listen(QuestModelUserData::stateChangedEvent, {this, &UserDataBinder::onQuestStateChanged});
    // Another progress may take the place of the old one, whose story would be saved there.
    subscribe<ProgressReceived>({this, [this](const ProgressReceived& news) {
                                     if (news.isAnother) processCurrentUserData();
                                 }});
    // The prefs may become ready only after onDataLoaded has tried in vain; then this call does
    // the first processing.
    if (auto prefs = D::i<PersistentPrefsManager>())
        prefs->ready().add({this, &UserDataBinder::processCurrentUserData});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->tmpSceneLoaded.add({this, &UserDataBinder::processCurrentUserData});
}

void UserDataBinder::onDataLoaded() {
    auto delayed = D::i<DelayedChanges>();
    listen(Player::data()->changesReceived, {this, &UserDataBinder::onChangesReceived});
    // What is unsaved must be stored before the conversation changes anything: cancelling reads
    // the prefs back and would lose it otherwise.
    listen(delayed->beginning, {this, [this] {
                                    followOtherDevices();
                                    saveGameData();
                                }});
    listen(delayed->ending, {this, &UserDataBinder::onConversationOver});
    listen(delayed->cancelled, {this, &UserDataBinder::onConversationCancelled});
    processCurrentUserData();
}

void UserDataBinder::onLateFrame() {
    auto delayed = D::i<DelayedChanges>();
    // While locked, both flags stay up, so nothing is lost; the work is done once the lock is
    // gone.
    if (!delayed || delayed->isLocked()) return;
    followOtherDevices();
    if (isChanged_) saveGameData();
}

void UserDataBinder::onChangesReceived(const UDModifications& changes) {
    // Several batches may arrive before the end of the frame, so a later one without variables
    // must not clear the flag.
    isOutdated_ |= std::ranges::any_of(changes, [](auto& change) {
        return change->modelType == &Type::of<PersistentPrefModel>() &&
               change->model_name_id.starts_with(variablePrefix);
    });
}

// What has changed here since the last save counts more.
void UserDataBinder::followOtherDevices() {
    // The flag is taken down only once there has been a first processing, which reads all prefs
    // anyway.
    if (!isProcessed_ || !std::exchange(isOutdated_, false)) return;
    // Collected first, since readVariables overwrites the tables and moves known_, after which
    // these differences could no longer be found.
    std::string own;
    for (auto& [name, assignment] : changedVariables()) own += assignment;
    readVariables(own);
}

void UserDataBinder::requestLuaVariableChange(const std::string& name, const Value& value) {
    auto delayed = D::i<DelayedChanges>();
    if (!delayed || !delayed->isLocked()) return DialogueLua::setVariable(name, value);
    // A repeated request replaces the earlier one and moves to the end: a=1, b=2, a=3 leaves b=2,
    // a=3.
    std::erase_if(later_, [&](auto& variable) { return variable.first == name; });
    later_.emplace_back(name, value);
}

void UserDataBinder::onConversationOver() {
    // The waiting requests go in before the save, so that one save stores them along with what the
    // conversation changed. The list is emptied first, so a request made meanwhile doesn't disturb
    // the loop.
    for (auto& [name, value] : std::exchange(later_, {})) DialogueLua::setVariable(name, value);
    saveGameData();
}

void UserDataBinder::onConversationCancelled() {
    later_.clear();
    processCurrentUserData();
}

// Another progress may have taken the place of the old one.
void UserDataBinder::onSceneLoaded() {
    // Saving comes first, because the processing below discards whatever isn't stored.
    onLateFrame();
    processCurrentUserData();
}

// Leaves out the variables of this moment, so that neither a save nor a comparison with known_
// ever sees them.
auto UserDataBinder::storedVariables() -> Variables {
    Variables all = PersistentDataManager::assignments();
    for (auto name : ofThisMoment) all.erase(name);
    return all;
}

// Starts with all variables and drops those that equal the baseline; one that only the baseline
// has becomes a deletion. With known_ a=1, b=2 and tables a=1, c=3, the result deletes b and sets
// c.
auto UserDataBinder::changedVariables() const -> Variables {
    Variables changed = storedVariables();
    for (auto& [name, assignment] : known_)
        if (!changed.contains(name))
            changed[name] = PersistentDataManager::deletionOf(name);
        else if (changed[name] == assignment)
            changed.erase(name);
    return changed;
}

void UserDataBinder::saveGameData() {
    isChanged_ = false;
    auto prefs = D::i<PersistentPrefsManager>();
    if (!prefs || !isProcessed_) return;
    PersistentPrefsManager::Values values;
    // Must run before known_ is renewed, or there would be no difference left to store.
    for (auto& [name, assignment] : changedVariables()) values[variablePrefix + name] = assignment;
    known_ = storedVariables();
    // The text for older games holds all variables, not just the changed ones.
    for (auto& [name, assignment] : known_) values[savedGamePrefsKey] += assignment;
    prefs->set(values);
}

void UserDataBinder::readVariables(const std::string& more) {
    auto prefs = D::i<PersistentPrefsManager>();
    std::string story;
    for (auto& [pref, assignment] : prefs->withPrefix(variablePrefix)) story += assignment;
    PersistentDataManager::applySaveData(story);
    // Taken between the two steps: whatever `more` sets to another value than the prefs gave still
    // counts as a change and goes into the next save.
    known_ = storedVariables();
    PersistentDataManager::applySaveData(more);
}

// Older games have all variables in one text. Each that has no pref of its own gets one now, at half the text's time, which is
// long ago: so whatever a device has stored in such a pref counts more, and of two texts the later one.
void UserDataBinder::takeOverOlderStory() {
    auto model =
        D::i<AbstractGEManager>()->getModelManager()->getModel<PersistentPrefModel>(savedGamePrefsKey);
    auto older = std::dynamic_pointer_cast<PersistentPrefUserData>(model ? model->userData() : nullptr);
    if (!older) return;
    // Expects tables that were just reset: what they hold now is the story's own beginning, and a
    // variable that the older text leaves at that value needs no pref.
    Variables beginning = storedVariables();
    PersistentDataManager::applySaveData(older->data.value());
    UDModifications changes;
    for (auto& [name, assignment] : storedVariables()) {
        std::string pref = variablePrefix + name;
        if (beginning[name] == assignment || !D::i<PersistentPrefsManager>()->get(pref).empty()) continue;
        changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
            pref, PersistentPrefUserData::dataFieldName, assignment));
        // A text last changed at 1000 gives 500 and one from 1200 gives 600, so the later still
        // wins.
        changes.back()->applyTime = older->data.lastModificationTime() / 2;
    }
    if (changes.empty()) return;
    // processCurrentUserData reads these prefs right afterwards, so they can't be left for later.
    Player::data()->applyUDModifications(changes, {.timestampFromModification = true, .mayWait = false});
}

void UserDataBinder::processCurrentUserData() {
    auto prefs = D::i<PersistentPrefsManager>();
    // Until the prefs are ready isProcessed_ stays false, which also keeps saveGameData from
    // storing tables that were never filled.
    if (!prefs || !prefs->isReady()) return;
    isChanged_ = isOutdated_ = false;
    auto story = DialogueDatabaseController::instance();
    // This method runs many times, but the listener may be added only once.
    if (!std::exchange(isProcessed_, true)) story->dayMerged.add({this, &UserDataBinder::onDayMerged});
    // The variables of this moment are in no pref, so they are picked out before the reset and
    // handed to readVariables to be put back. The older story has to be taken over between the
    // reset and the reading: it compares with the fresh tables, and its prefs are then read with
    // the others.
    std::string moment, before = PersistentDataManager::getSaveData();
    for (auto name : ofThisMoment) moment += PersistentDataManager::findAssignment(before, name);
    story->resetLua();
    takeOverOlderStory();
    readVariables(moment);
    setQuestStates();
}

void UserDataBinder::setQuestStates() {
    // A quest without user data keeps the state that the story gives it.
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        if (auto userData = quest->questUserData()) onQuestStateChanged(*userData);
}

// One that comes after the start brings its quests along.
void UserDataBinder::onDayMerged() {
    // The merge adds only names that known_ lacks. With gold=5 known and gold=7 in the tables, a
    // new day's boat=false joins the baseline while gold stays a change to be saved.
    known_.merge(storedVariables()); // what it begins with is no change
    auto manager = D::i<AbstractGEManager>().as<CommonGEManager>();
    if (manager)
        manager->addOrUpdateModels(ModelsCollection::instance().lackedBy(*manager->getModelManager()));
}

void UserDataBinder::onQuestStateChanged(const QuestModelUserData& quest) {
    // A state that arrives before the story is there is skipped; setQuestStates sets it with the
    // next processing.
    if (auto model = quest.model(); model && DialogueDatabaseController::instance())
        DialogueLua::setQuestField(model->name(), QuestLog::stateField,
                                   QuestLog::stateToString(quest.questState()));
}

}
