/*
 * Adapts three effects to the common form of a row's animation: each starts something on the row
 * and calls finishAnimation when that is over, which is what the one who plays it waits for.
 */
#include "quests/questlog/RowAnimations.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "quests/model/BaseQuestController.h"

namespace game {

DESCRIBE(HideTemplateQuestLogAnimation) { d.base<QuestLogAnimation>(); }
DESCRIBE(ProgressViewQuestLogAnimation) {
    d.base<QuestLogAnimation>();
    d.field("progressBar", &ProgressViewQuestLogAnimation::progressBar);
}
DESCRIBE(HintQuestLogAnimation) {
    d.base<QuestLogAnimation>();
    d.field("hint", &HintQuestLogAnimation::hint);
}

void HideTemplateQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    row->get<QuestTemplate>()->applyDisappearAnimation({this, [this] { finishAnimation(); }});
}

void ProgressViewQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    std::string name = row->get<QuestTemplateExtended>()->info().name;
    auto quest = D::i<BaseQuestController>()->getQuest(name);
    // A missing quest is only logged. The steplet below starts all the same, so the animation
    // still comes to its end and the window isn't left waiting.
    if (auto model = quest ? quest->questModel.lock() : nullptr)
        progressBar->notifiOnQuestAbandoned(*model);
    else
        DebugConsole::log("Failed to get quest " + name, LogType::Error);
    startSteplet(fill());
}

Steplet ProgressViewQuestLogAnimation::fill() {
    while (progressBar->isFilling()) co_yield nullptr;
    finishAnimation();
}

void HintQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    // The hint gets the end as a callback, so no steplet has to watch it.
    hint->init(row->get<QuestTemplateExtended>(), "first_quest_log_hint",
               {this, [this] { finishAnimation(); }});
}

}
