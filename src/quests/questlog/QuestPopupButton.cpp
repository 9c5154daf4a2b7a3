/*
 * Opens the popup of tasks when nothing else holds the player's attention, and keeps a badge with
 * the number of quests that call for them. The count is refreshed a few times a second, and
 * isCalling() answers from the last result.
 */
#include "quests/questlog/QuestPopupButton.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "lobby/objects/IBuildingObject.h"
#include "quests/model/QuestController.h"
#include "quests/triggers/ConversationStarters.h"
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
    // The press is dropped, not kept for later.
    if ((talks && talks->isConversationActive()) || (popups && popups->isPopupOpenedOrOpening())) return;
    PopupButton::click();
}

// Its time is over, but nobody has opened it.
static bool isSiteReady(const parlivo::Quest& quest) {
    auto things = S::di<IBuildableObjectProvider>();
    auto* thing =
        things && !quest.waitTarget.empty() ? things->getBuildableObject(quest.waitTarget) : nullptr;
    auto* site = thing ? thing->buildingObject() : nullptr;
    // A site still counts as being built after its time has run out, so it is the lack of anything
    // to rush that marks it as ready. A quest without a wait target never gets this far with a
    // site.
    return site && site->isBuilding() && !site->canBeRushed();
}

int QuestPopupButton::countCallingQuests() {
    auto quests = D::i<QuestController>();
    if (!quests) return 0;
    auto names = quests->getAllQuests(int(QuestState::CanBeDone) | int(QuestState::BuildingInProcess) |
                                      int(QuestState::ReadyToBeAbandoned));
    return int(std::ranges::count_if(names, [&](auto& name) {
        auto quest = quests->getQuest(name);
        // The mask above lets three states through, so the default case is CanBeDone, where the
        // quest counts only if it can be done now.
        switch (quests->getQuestState(name)) {
        case QuestState::ReadyToBeAbandoned:
            return true;
        case QuestState::BuildingInProcess:
            return quest && isSiteReady(*quest);
        default:
            return CommonQuestLogScenarioItem::canQuestBeDone(quest);
        }
    }));
}

void QuestPopupButton::onFrame() {
    constexpr double interval = 0.3; // seconds
    // nextLook_ begins at 0, so the first frame already counts. After a look at 5.0 the next comes
    // at 5.3 or later, and calling_ may be that much out of date.
    if (Time::now() < nextLook_) return;
    nextLook_ = Time::now() + interval;
    calling_ = countCallingQuests();
    badge->setActive(isCalling());
    count->text = Text::toText(calling_);
}

}
