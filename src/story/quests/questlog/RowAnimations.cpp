/*
 * Holds three animations of the quest log that start from a row: the row disappears, the progress
 * bar fills, or a hint is shown. Each reports its end through finishAnimation.
 */
#include "story/quests/questlog/RowAnimations.h"

#include "core/registry/ComponentProvider.h"
#include "story/quests/model/BaseQuestController.h"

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
    auto quest = D::i<BaseQuestController>()->getQuest(row->get<QuestTemplateExtended>()->info().name);
    // If the model is gone the bar is not told of the quest, but fill still runs, so the animation
    // still comes to its end.
    if (auto model = quest ? quest->questModel.lock() : nullptr) progressBar->notifiOnQuestAbandoned(*model);
    startSteplet(fill());
}

// Has to start after the bar was told of the quest; before that isFilling could be false, and the
// animation would end with the bar unmoved.
Steplet ProgressViewQuestLogAnimation::fill() {
    while (progressBar->isFilling()) co_yield nullptr;
    finishAnimation();
}

void HintQuestLogAnimation::startAnimation(Ref<SceneNode> row) {
    hint->init(row->get<QuestTemplateExtended>(), "first_quest_log_hint",
               {this, [this] { finishAnimation(); }});
}

}
