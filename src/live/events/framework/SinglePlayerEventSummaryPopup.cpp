#include "live/events/framework/SinglePlayerEventSummaryPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Text.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SummedGoods.h"

namespace game {

DESCRIBE(SinglePlayerEventSummaryPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("doneLabel", &SinglePlayerEventSummaryPopup::doneLabel);
    d.field("doneKey", &SinglePlayerEventSummaryPopup::doneKey);
    d.field("gifts", &SinglePlayerEventSummaryPopup::gifts);
    d.field("goods", &SinglePlayerEventSummaryPopup::goods);
    d.field("backLabel", &SinglePlayerEventSummaryPopup::backLabel);
}

void SinglePlayerEventSummaryPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    doneLabel->text =
        Text::format(Localization::get(doneKey), singleEvent()->doneInRun(), singleEvent()->allInRun());
    backLabel->text = backText();
    backLabel->node()->setActive(!backLabel->text.empty());
    auto event = singleEvent().as<SinglePlayerEventWithSubTargets>();
    gifts->node()->setActive(event && !event->subRewards.empty());
    if (!event) return;
    if (!event->subRewards.empty()) gifts->show(event);
    goods->buildModificationView(summedGoods(event->whatItGave()), goods->node());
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
    if (!next || *next - now > std::chrono::days(7)) return "";
    std::chrono::weekday day(std::chrono::floor<std::chrono::days>(*next));
    return Localization::get("back_on_" + Text::toText(int(day.iso_encoding())));
}

}
