/*
 * Keeps a row of items in step with the active quests and drives the panel's state through time. A
 * change of a quest refills the items at once, then a steplet waits for the conversation that may
 * follow, and timed calls lead from Appearing through Disappearing to Hidden. Others can follow
 * this through gridState, as OpenQuestLogAfterConversation does. A click on an item tries to make
 * its quest, and opens a popup if that is refused.
 */
#include "quests/spare/NewQuestGrid.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"
#include "quests/model/QuestController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(NewQuestItem) {
    d.base<Scriptlet>();
    d.field("questName", &NewQuestItem::questName);
    d.field("toLessRumPopupName", &NewQuestItem::toLessRumPopupName).tag("names", "popups");
    d.call("OnClick", &NewQuestItem::onClick);
}
DESCRIBE(NewQuestGrid) {
    d.base<Scriptlet>();
    d.field("questItems", &NewQuestGrid::questItems);
    d.field("showingTime", &NewQuestGrid::showingTime);
    d.field("movingDuration", &NewQuestGrid::movingDuration);
}

void NewQuestItem::onClick() {
    if (!D::i<BaseQuestController>()->makeQuest(questName))
        D::i<IPopupManager>()->openPopup(toLessRumPopupName);
}

void NewQuestGrid::onCreate() {
    SceneComponentProvider::registerComponent<NewQuestGrid>(this);
    subscribe<QuestStateChanged>({this, &NewQuestGrid::onQuestStateChanged});
}

void NewQuestGrid::onQuestStateChanged(const QuestStateChanged& event) {
    if (event.questName == "defQuest") return;
    fill();
    // The items are already fresh by now, so a burst of changes refills them several times but
    // shares one wait.
    if (waiting_.isRunning()) return;
    waiting_ = startSteplet(waitForConversation());
}

// One that consists of parts shows the one that has begun.
void NewQuestGrid::fill() {
    size_t used = 0;
    for (auto& quest : D::i<QuestController>()->getAllQuestModelsByState(int(QuestState::Active))) {
        // A part is reached through its parent below; taken here as well, it would use up a second
        // item.
        if (quest->parentQuest.lock()) continue;
        // Quests beyond the number of items are left out.
        if (used == questItems.size()) break;
        auto& item = questItems[used++];
        if (quest->subQuests.empty()) item->questName = quest->name();
        for (auto& one : quest->subQuests) {
            auto part = one.lock();
            if (!part || QuestLog::getQuestState(part->name()) != QuestState::Active) continue;
            item->questName = part->name();
            break;
        }
    }
    for (size_t i = 0; i < questItems.size(); ++i) questItems[i]->node()->setActive(i < used);
}

Steplet NewQuestGrid::waitForConversation() {
    gridState_ = QuestGridState::Waiting;
    // The limit holds for the beginning of a conversation. If none begins within 5 seconds the
    // panel comes anyway, but one that has begun is waited for to its end, however long it takes.
    double until = Time::real() + longestWait;
    while (!DialogueManager::isConversationActive() && Time::real() < until) co_yield nullptr;
    while (DialogueManager::isConversationActive()) co_yield nullptr;
    showPanel();
}

void NewQuestGrid::showPanel() {
    gridState_ = QuestGridState::Appearing;
    Tween::call(node(), double(showingTime), {this, &NewQuestGrid::hidePanel});
}

void NewQuestGrid::hidePanel() {
    gridState_ = QuestGridState::Disappearing;
    // A quest may change while this delay runs and put the state back to Waiting. The check keeps
    // the late call from overwriting that with Hidden.
    Tween::call(node(), double(movingDuration), {this, [this] {
                                                     if (gridState_ == QuestGridState::Disappearing)
                                                         gridState_ = QuestGridState::Hidden;
                                                 }});
}

}
