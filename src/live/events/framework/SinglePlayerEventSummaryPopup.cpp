#include "live/events/framework/SinglePlayerEventSummaryPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Text.h"
#include "engine/ui/UiRect.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SummedGoods.h"

namespace game {

DESCRIBE(SinglePlayerEventSummaryPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("doneLabel", &SinglePlayerEventSummaryPopup::doneLabel);
    d.field("doneKey", &SinglePlayerEventSummaryPopup::doneKey).tag("names", "texts");
    d.field("gifts", &SinglePlayerEventSummaryPopup::gifts);
    d.field("goods", &SinglePlayerEventSummaryPopup::goods);
    d.field("backLabel", &SinglePlayerEventSummaryPopup::backLabel);
    d.field("goodsRoom", &SinglePlayerEventSummaryPopup::goodsRoom);
    d.field("backRoom", &SinglePlayerEventSummaryPopup::backRoom);
}

void SinglePlayerEventSummaryPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    int done = singleEvent()->doneInRun();
    doneLabel->text = Text::format(Localization::get(doneKey, done), done, singleEvent()->allInRun());
    backLabel->text = backText();
    backLabel->node()->setActive(!backLabel->text.empty());
    auto event = singleEvent().as<SinglePlayerEventWithSubTargets>();
    gifts->node()->setActive(event && !event->subRewards.empty());
    if (gifts->node()->isActive()) gifts->show(event);
    auto given = event ? summedGoods(event->whatItGave()) : UDModifications();
    if (event) goods->buildModificationView(given, goods->node());
    constexpr float alone = 1.5f;
    if (given.size() == 1) goods->node()->setLocalScale({alone, alone, 1});
    closeGaps(!given.empty());
}

void SinglePlayerEventSummaryPopup::closeGaps(bool hasGoods) {
    auto back = backLabel->node()->get<UiRect>(), panel = backLabel->node()->parent()->get<UiRect>();
    float gap = hasGoods ? 0 : goodsRoom;
    back->setAnchoredPosition(back->anchoredPosition() + Vec2(0, gap));
    if (!backLabel->node()->isActive()) gap += backRoom;
    panel->setSizeDelta(panel->sizeDelta() - Vec2(0, gap));
}

std::string SinglePlayerEventSummaryPopup::backText() const {
    auto manager = D::i<SinglePlayerEventManager>();
    auto now = DateTimeProvider::now();
    for (auto& [name, window] :
         manager ? manager->calendar().getActiveEvents(now) : SinglePlayerEventsCalendar::Windows())
        if (name == singleEvent()->name() && window.end > singleEvent()->endDateTime())
            return ""; // the next run begins at once
    auto next = manager ? manager->calendar().getNearestStartDateTimeForEvent(singleEvent()->name(), now)
                        : std::nullopt;
    if (!next || *next - now > std::chrono::days(7) ||
        !singleEvent()->eventGroup->checkPriorityInGroup(singleEvent(),
                                                         manager->calendar().getActiveEvents(*next)))
        return ""; // or another one comes in its place
    std::chrono::weekday day(std::chrono::floor<std::chrono::days>(*next));
    return Localization::get("back_on_" + Text::toText(int(day.iso_encoding())));
}

}
