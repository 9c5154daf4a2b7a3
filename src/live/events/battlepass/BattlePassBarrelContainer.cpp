/*
 * Shows the miles to the next stop and keeps the sign clear of its neighbours. inject() fills it
 * in and decides whether it is seen at all; from then on onFrame() checks for overlaps and moves
 * or hides it.
 */
#include "live/events/battlepass/BattlePassBarrelContainer.h"

namespace game {

DESCRIBE(BattlePassBarrelContainer) {
    d.base<Scriptlet>();
    d.field("progressBar", &BattlePassBarrelContainer::progressBar);
    d.field("progressLabel", &BattlePassBarrelContainer::progressLabel);
    d.field("currentStage", &BattlePassBarrelContainer::currentStage);
    d.field("look", &BattlePassBarrelContainer::look);
    d.field("places", &BattlePassBarrelContainer::places);
}

void BattlePassBarrelContainer::inject(Ref<BaseSinglePlayerEvent> event) {
    auto voyage = event.as<BattlePassEvent>();
    look->setActive(voyage && !voyage->isNotReadyForIngame());
    // Past this line the voyage is surely there, since look is active only with one.
    if (!look->isActive()) return;
    // Miles beyond the target wait for the next stop: 6 of 4 is shown as 4/4.
    int miles = std::min(voyage->levelsProgress(), voyage->maxProgress());
    progressBar->setMaxValue(voyage->maxProgress());
    progressBar->setCurrentAbsoluteValue(miles);
    progressLabel->text = Text::toText(miles) + "/" + Text::toText(voyage->maxProgress());
    currentStage->text = Text::toText(voyage->currentStageIndex() + 1);
}

// The rectangle moved by the node's position, so that siblings can be compared in the space of
// their parent.
static Rect areaOf(const Ref<SceneNode>& node) {
    Rect area = node->get<UiRect>()->rect();
    Vec3 at = node->localPosition();
    return {area.x + at.x, area.y + at.y, area.width, area.height};
}

// Only active siblings that take an event count. The comparisons are strict, so signs that merely
// touch don't overlap.
bool BattlePassBarrelContainer::isFree() const {
    Rect own = areaOf(node());
    auto parent = node()->parent();
    for (int i = 0; i < parent->childCount(); ++i) {
        auto other = parent->child(i);
        if (other == node() || !other->isActive() || !other->get<IInjectableOf<Ref<BaseSinglePlayerEvent>>>())
            continue;
        Rect taken = areaOf(other);
        if (own.x < taken.x + taken.width && taken.x < own.x + own.width && own.y < taken.y + taken.height &&
            taken.y < own.y + own.height)
            return false;
    }
    return true;
}

// Others may come later than this one.
void BattlePassBarrelContainer::onFrame() {
    if (!look->isActive() || isFree()) return;
    auto rect = node()->get<UiRect>();
    for (Vec3 place : places) {
        rect->setAnchorMin({place.x, 0.5f});
        rect->setAnchorMax({place.x, 0.5f});
        rect->setAnchoredPosition({place.y, place.z});
        if (isFree()) return;
    }
    // No place was free. onFrame() does nothing while look is inactive, so the sign stays away
    // until inject() shows it again.
    look->setActive(false);
}

}
