/*
 * Opens the quest log as a step of the lobby's start if at least one quest of day 1 is in the
 * state CanBeDone and canQuestBeDone() agrees.
 */
#include "quests/questlog/OpenQuestLogOnLoad.h"

#include "core/registry/ComponentProvider.h"
#include "quests/model/QuestController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(OpenQuestLogOnLoad) { d.base<CommonQuestLogScenarioItem>(); }

bool OpenQuestLogOnLoad::checkCondition() {
    constexpr int firstDay = 1;
    auto quests = D::i<QuestController>();
    return std::ranges::any_of(quests->getAllQuests(int(QuestState::CanBeDone)), [&](auto& name) {
        auto quest = quests->getQuest(name);
        return quest && quest->location == firstDay && canQuestBeDone(quest);
    });
}

void OpenQuestLogOnLoad::execute() {
    Action<> done{this, [this] { finishExecute(); }};
    // Closing and aborting both finish the item; otherwise an aborted popup would leave it
    // unfinished.
    D::i<IPopupManager>()->openPopup(popup, {.closed = [done] { done(); }, .aborted = [done] { done(); }});
}

}
