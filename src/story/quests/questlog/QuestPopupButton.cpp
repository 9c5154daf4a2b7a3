/*
 * Lets a click through only when no conversation runs and no popup is open or opening, and keeps a
 * badge with the number of quests that call for the player.
 */
#include "story/quests/questlog/QuestPopupButton.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "story/quests/model/QuestController.h"
#include "story/quests/triggers/ConversationStarters.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(QuestPopupButton) {
    d.base<PopupButton>();
    d.field("badge", &QuestPopupButton::badge);
    d.field("count", &QuestPopupButton::count);
}

void QuestPopupButton::click() {
    auto talks = D::i<IDialogueController>();
    auto popups = D::i<IPopupManager>();
    if ((talks && talks->isConversationActive()) || (popups && popups->isPopupOpenedOrOpening())) return;
    PopupButton::click();
}

// A quest ready to be abandoned counts as it is; one that can be done must also pass
// canQuestBeDone. One of the first kind and three of the second, of which one passes, make 2.
int QuestPopupButton::countCallingQuests() {
    auto quests = D::i<QuestController>();
    if (!quests) return 0;
    auto names = quests->getAllQuests(int(QuestState::CanBeDone) | int(QuestState::ReadyToBeAbandoned));
    return int(std::ranges::count_if(names, [&](auto& name) {
        return quests->getQuestState(name) == QuestState::ReadyToBeAbandoned ||
               CommonQuestLogScenarioItem::canQuestBeDone(quests->getQuest(name));
    }));
}

void QuestPopupButton::onFrame() {
    constexpr double interval = 0.3; // seconds
    // Counting goes through the quests one by one, so it is done at most once in 0.3 seconds.
    // nextLook_ starts at 0, so the first frame already counts.
    if (Time::now() < nextLook_) return;
    nextLook_ = Time::now() + interval;
    calling_ = countCallingQuests();
    badge->setActive(isCalling());
    count->text = Text::toText(calling_);
}

}
