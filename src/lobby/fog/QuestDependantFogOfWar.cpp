/*
 * Judges a fog by its quests and lets its pictures grow, drift and turn transparent when it goes.
 * show() sets their look for a given share of the way, 0 being the untouched fog. enableFog() uses
 * it to start afresh, and the steplet disappear() calls it frame by frame. hasDrifted_ makes a
 * fade final.
 */
#include "lobby/fog/QuestDependantFogOfWar.h"

#include "core/registry/ComponentProvider.h"
#include "dialogue/IQuestLog.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(QuestDependantFogOfWar::QuestAndStatePair) {
    d.field("questName", &QuestDependantFogOfWar::QuestAndStatePair::questName);
    d.field("questStates", &QuestDependantFogOfWar::QuestAndStatePair::questStates);
}
DESCRIBE(QuestDependantFogOfWar) {
    d.base<AbstractFogOfWar>();
    d.field("dependencies", &QuestDependantFogOfWar::dependencies);
    d.field("scaleTo", &QuestDependantFogOfWar::scaleTo);
    d.field("drifts", &QuestDependantFogOfWar::drifts);
}

bool QuestDependantFogOfWar::shouldBeActive() const {
    auto quests = D::i<IQuestLog>();
    // Each pair has to hold, so a single finished or unknown quest lifts the fog. Without a quest
    // log a fog with dependencies is lifted too, while an empty list gives true.
    return std::ranges::all_of(dependencies, [&](const QuestAndStatePair& pair) {
        return quests && quests->sortingNum(pair.questName) &&
               std::ranges::count(pair.questStates, quests->getQuestState(pair.questName)) == 0;
    });
}

void QuestDependantFogOfWar::enableFog() {
    if (hasDrifted_) return;
    show(0);
    node()->setActive(true);
}

void QuestDependantFogOfWar::disableFog(float duration) {
    if (isFading()) return;
    // A fog that goes this way, at once or while out of the tree, leaves hasDrifted_ unset and can
    // be enabled again.
    if (duration <= 0 || !node()->isActiveInTree()) return node()->setActive(false);
    hasDrifted_ = true;
    fade_ = startSteplet(disappear(duration));
}

void QuestDependantFogOfWar::show(float share) {
    // The pictures and their places are gathered once, before anything has moved. Each call counts
    // from these places, so the offsets don't add up from frame to frame.
    if (layers_.empty())
        for (auto& renderer : node()->allInChildren<SpriteRenderer>(Inactive::Include))
            layers_.push_back({renderer, renderer->node()->localPosition()});
    // With scaleTo 1.7, a share of 0.5 gives a size of 1.35 and half the opacity, and a drift of
    // (2, 0) has moved its picture by 1. Pictures beyond the end of drifts stay in place.
    float size = lerp(1, scaleTo, share);
    for (size_t i = 0; i < layers_.size(); i++) {
        auto& [renderer, place] = layers_[i];
        renderer->colour.a = 1 - share;
        renderer->node()->setLocalScale({size, size, 1});
        renderer->node()->setLocalPosition(place + Vec3((i < drifts.size() ? drifts[i] : Vec2()) * share));
    }
}

// A skipped talk leaves the island as it would be at its end.
static bool isTalkSkipped() {
    auto talk = DialogueManager::conversationView();
    return talk && talk->isSkipping();
}

Steplet QuestDependantFogOfWar::disappear(float duration) {
    // disableFog() starts this only with a duration above 0, so the division below is defined. A
    // skipped talk ends the loop early, and the node is switched off at once.
    for (float gone = 0; gone < duration && !isTalkSkipped(); gone += float(Time::delta())) {
        show(Easing(Ease::InOutSine)(gone / duration));
        co_yield nullptr;
    }
    node()->setActive(false);
}

}
