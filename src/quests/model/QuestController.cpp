/*
 * Drives quests through their states in answer to three kinds of events: a state that changed, a
 * conversation that ended and a building that was completed. tryShiftQuestState handles the first
 * and stops where a conversation is linked to the state; onConversationEnded then takes over, and
 * both use goOn for the next step. The states live in QuestLog, so the steps read and write them
 * there. goOn has no step out of CanBeDone: makeQuest takes the price and sets Success.
 */
#include "quests/model/QuestController.h"

#include "app/bundles/download/DownloadingSceneController.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/NeededBundles.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/ParlivoController.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/Events.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/scenarios/Visit.h"

namespace game {

// The states from Success on, as a mask: a quest in one of them counts as made and can't be paid
// for again.
static constexpr int isMade = int(QuestState::Success) | int(QuestState::BuildingInProcess) |
                              int(QuestState::FinalState) | int(QuestState::ReadyToBeAbandoned) |
                              int(QuestState::Abandoned);

DESCRIBE(QuestController) { d.implements<IStartService>().creates<IStartService>(); }

void QuestController::make() {
    ComponentProvider::registerComponent<QuestController>(shared_from_this());
    ComponentProvider::registerComponent<BaseQuestController>(shared_from_this());
    ComponentProvider::registerComponent<IQuestLog>(shared_from_this());
    subscribe<QuestStateChanged>({this, &QuestController::onQuestStateChanged});
    subscribe<IsoActionEvent>({this, &QuestController::onIsoAction});
    ParlivoController::instance()->conversationEndedEvent.add({this, &QuestController::onConversationEnded});
    NeededBundles::forProgress.add({this, &QuestController::addNeededBundles});
}

void QuestController::addNeededBundles(std::vector<std::string>& names) const {
    for (auto& quest : getAllQuestModelsByState(isMade))
        if (!quest->requiredBundleName.empty()) names.push_back(quest->requiredBundleName);
}

BaseQuestController::Quest QuestController::getQuest(const std::string& name) const {
    return DialogueDatabaseController::instance()->masterDatabase()->getQuest(name);
}

// A quest with a resource is judged by the balance alone, and its bundle isn't looked at.
// Otherwise it must have no bundle, or runBundleDownloading must return false.
bool QuestController::isAbleToComplete(const Quest& quest) const {
    if (!quest) return false;
    if (!quest->requiredResource.empty()) {
        auto resource = PlayerWallet::of(quest->requiredResource);
        return resource && resource->balance() >= quest->requiredStars();
    }
    return quest->requiredBundleName.empty() || !DownloadingSceneController::instance()->runBundleDownloading(
                                                    quest->requiredBundleName, SceneType::Lobby);
}

// The price and the new state are one change of the player's data.
bool QuestController::makeQuest(const Quest& quest) {
    // The order matters: a quest already made is refused before isAbleToComplete can turn to the
    // download controller.
    if (!quest || QuestLog::isQuestInStateMask(quest->name, isMade) || !isAbleToComplete(quest)) return false;
    Lock together = D::i<DelayedChanges>()->lock();
    PlayerWallet::add(quest->requiredResource, -quest->requiredStars());
    QuestLog::setQuestState(quest->name, QuestState::Success);
    return true;
}

// Parts get their state straight through QuestLog rather than by a call of this method, so
// lastAbandonedQuest stays the main quest. An unknown name makes it null, but the state is still
// written.
void QuestController::abandonQuest(const std::string& questName) {
    lastAbandonedQuest = getQuest(questName);
    QuestLog::setQuestState(questName, QuestState::Abandoned);
    auto model = lastAbandonedQuest ? lastAbandonedQuest->questModel.lock() : nullptr;
    if (!model) return;
    for (auto& part : model->subQuests)
        if (auto quest = part.lock()) QuestLog::setQuestState(quest->name(), QuestState::Abandoned);
}

// The title leads to the conversation's record and that to the quest, which goes on only if this
// conversation is linked to its present state; one told in another state doesn't move it.
void QuestController::onConversationEnded() {
    std::string title = ParlivoController::instance()->lastConversationStarted();
    auto record = DialogueDatabaseController::instance()->masterDatabase()->getConversation(title);
    auto quest = record ? getQuest(record->questName) : nullptr;
    if (quest) Visit::instance()->keepQuiet(); // what was told may sink in
    QuestState state = quest ? QuestLog::getQuestState(quest->name) : QuestState::Unassigned;
    if (quest && isTalkedAbout(*quest, state, title)) goOn(*quest, state);
}

// A link's questState is a mask, so one link can cover several states. An empty title accepts any
// conversation, which is how tryShiftQuestState asks whether to wait.
bool QuestController::isTalkedAbout(const parlivo::Quest& quest, QuestState state, const std::string& title) {
    auto model = quest.questModel.lock();
    return model && std::ranges::any_of(model->conversationLinks, [&](auto& link) {
               return (int(link->questState) & int(state)) &&
                      (title.empty() || link->conversationId == title);
           });
}

// With a waitTarget the way is Success, BuildingInProcess, FinalState; without one, Success goes
// straight to FinalState. CanBeDone falls to the default and waits for makeQuest.
void QuestController::goOn(const parlivo::Quest& quest, QuestState state) {
    switch (state) {
    case QuestState::Active:
        return QuestLog::setQuestState(quest.name, QuestState::CanBeDone);
    case QuestState::Success:
        return QuestLog::setQuestState(quest.name, quest.waitTarget.empty() ? QuestState::FinalState
                                                                            : QuestState::BuildingInProcess);
    case QuestState::BuildingInProcess:
        return onBuildingInProcessConversationCompleted(quest);
    case QuestState::FinalState:
        return QuestLog::setQuestState(quest.name, QuestState::ReadyToBeAbandoned);
    default:
        break;
    }
}

// Also reached without a conversation, from tryShiftQuestState. If the target, the provider or the
// object is missing, nothing counts as being built, and the quest moves to FinalState instead of
// waiting for good. While the building goes on, the quest stays, and onBuildCompleted ends the
// wait.
void QuestController::onBuildingInProcessConversationCompleted(const parlivo::Quest& quest) {
    auto things = S::di<IBuildableObjectProvider>();
    auto* thing =
        things && !quest.waitTarget.empty() ? things->getBuildableObject(quest.waitTarget) : nullptr;
    if (quest.waitTarget.empty())
        DebugConsole::log("Quest doesnt have wait target: " + quest.name, LogType::Error);
    else if (things && !thing)
        DebugConsole::log("Buildable is null: " + quest.waitTarget, LogType::Error);
    // A site may still be there for a moment after its end.
    auto* object = dynamic_cast<AbstractIsoStaticObject*>(thing);
    bool isBeingBuilt = object ? object->buildingStateInd() >= 0 : thing && thing->buildingObject();
    if (!isBeingBuilt) QuestLog::setQuestState(quest.name, QuestState::FinalState);
}

void QuestController::onQuestStateChanged(const QuestStateChanged& event) {
    if (auto quest = getQuest(event.questName)) tryShiftQuestState(*quest, event.questState);
}

void QuestController::tryShiftQuestState(const parlivo::Quest& quest, QuestState state) {
    auto model = quest.questModel.lock();
    if (!model) return;
    // A main quest rests in this state until abandonQuest is called for it. A part is abandoned at
    // once, and before the check of its parent, which would otherwise find this very part
    // unfinished.
    if (state == QuestState::ReadyToBeAbandoned) {
        if (!model->parentQuest.lock()) return;
        abandonQuest(quest.name);
        trySetMainQuestSuccess(*model);
        return;
    }
    if (isTalkedAbout(quest, state)) return;
    // A quest that waits for a building needs a conversation for Success: without one it stays
    // there, and only the log tells.
    if (state == QuestState::Success && !quest.waitTarget.empty())
        DebugConsole::log("GD exception, quest with building doesnt have success conversation");
    else
        goOn(quest, state);
}

// The part must have a live parent, since main is used unchecked. With part A abandoned and B
// still Active, the loop stops at B; once B is abandoned too, the main quest becomes Success
// without makeQuest, and so without a payment.
bool QuestController::trySetMainQuestSuccess(const QuestModel& part) {
    auto main = part.parentQuest.lock();
    for (auto& other : main->subQuests)
        if (auto quest = other.lock();
            quest && !QuestLog::isQuestInStateMask(quest->name(), int(QuestState::Abandoned)))
            return false;
    QuestLog::setQuestState(main->name(), QuestState::Success);
    return true;
}

void QuestController::onIsoAction(const IsoActionEvent& event) {
    if (event.isoActionEventType == "BuildCompleted") onBuildCompleted(event.isoObjectName.value_or(""));
}

// Ends at the first quest that waits for this object, so one completed building moves one quest.
void QuestController::onBuildCompleted(const std::string& objectName) {
    if (objectName.empty()) return DebugConsole::log("Object name is empty or null", LogType::Error);
    for (auto& name : getAllQuests(int(QuestState::BuildingInProcess)))
        if (auto quest = getQuest(name); quest && quest->waitTarget == objectName)
            return QuestLog::setQuestState(name, QuestState::FinalState);
}

// Later states come first, so a quest moved from Success to BuildingInProcess isn't met again by a
// later pass, while a main quest that its last part sets to Success still is. getAllQuests returns
// copies of the names, so changing states doesn't disturb the loop.
void QuestController::tryFixBlockedQuests() {
    for (QuestState state : {QuestState::ReadyToBeAbandoned, QuestState::FinalState,
                             QuestState::BuildingInProcess, QuestState::Success, QuestState::Active})
        for (auto& name : getAllQuests(int(state)))
            if (auto quest = getQuest(name)) tryShiftQuestState(*quest, state);
}

// Empty as long as there is no model manager, so addNeededBundles then adds nothing.
std::vector<std::shared_ptr<QuestModel>> QuestController::getAllQuestModelsByState(int stateMask) const {
    auto manager = D::i<AbstractGEManager>();
    if (!manager || !manager->getModelManager()) return {};
    auto quests = manager->getModelManager()->getModels<QuestModel>();
    std::erase_if(quests,
                  [&](auto& quest) { return !QuestLog::isQuestInStateMask(quest->name(), stateMask); });
    std::ranges::reverse(quests);
    return quests;
}

std::vector<std::string> QuestController::getAllQuests(int stateMask, bool sortByName) const {
    std::vector<std::string> names;
    for (auto& quest : getAllQuestModelsByState(stateMask)) names.push_back(quest->name());
    if (sortByName) std::ranges::sort(names);
    return names;
}

QuestState QuestController::getQuestState(const std::string& title) const {
    return QuestLog::getQuestState(title);
}

std::optional<int> QuestController::sortingNum(const std::string& questName) const {
    auto quest = getQuest(questName);
    auto model = quest ? quest->questModel.lock() : nullptr;
    return model ? std::optional(model->sortingNum) : std::nullopt;
}

}
