/*
 * Fills one row of the list and plays its stamp. show() compares the row's stage with
 * levelsProgress(): a smaller one is done, an equal one is current, a greater one comes later.
 */
#include "live/events/cascade/CascadeRowView.h"

#include "core/i18n/Localization.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CascadeRowView) {
    d.base<Scriptlet>();
    d.field("thing", &CascadeRowView::thing);
    d.field("words", &CascadeRowView::words);
    d.field("reward", &CascadeRowView::reward);
    d.field("stamp", &CascadeRowView::stamp);
    d.field("nowObject", &CascadeRowView::nowObject);
    d.field("content", &CascadeRowView::content);
}

void CascadeRowView::show(const CascadeSinglePlayerEvent& event, int stage,
                          const Ref<ResourceViewFactoryMap>& gifts) {
    // The type is the index, so the order must be that of CascadeTargetTypes.
    constexpr const char* texts[] = {"list_bursts", "list_levels", "list_streak"};
    // stage has to be a valid index, as targets() gives null past the end.
    auto& target = *event.targets(stage);
    int now = event.levelsProgress();
    // stageProgress() belongs to the current thing only. With two things done, rows 0 and 1 show
    // their full totals, row 2 the stored count and row 3 zero.
    thing->show(target, stage < now ? target.totalCount : stage == now ? event.stageProgress() : 0);
    thing->progressText->node()->setActive(stage == now && !event.isFinished());
    words->text =
        Text::format(Localization::get(texts[int(target.type)], target.totalCount), target.totalCount);
    nowObject->setActive(stage == now && !event.isFinished());
    content->alpha = stage > now ? 0.5f : 1;
    stamp->setActive(stage < now);
    gifts->buildProductRewardView(event.subRewards[size_t(stage)].product(), reward);
}

void CascadeRowView::stampIt() {
    stamp->setActive(true);
    Tween::scale(stamp, stamp->localScale(), 0.18)
        .from(stamp->localScale() * 2.2f)
        .ease(Ease::InQuad)
        .realTime();
    AudioManager::instance()->soundController().play("stamp");
}

}
