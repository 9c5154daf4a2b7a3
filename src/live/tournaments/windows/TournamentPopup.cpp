/*
 * Takes the controller from the first argument, fills what the windows of tournaments share, and
 * then calls show(), so that a derived window can rely on controller() there. countTo() starts the
 * clock, whose end leads to onTimeOut().
 */
#include "live/tournaments/windows/TournamentPopup.h"

#include "core/i18n/Localization.h"
#include "core/steplets/DateTimeProvider.h"

namespace game {

DESCRIBE(TournamentPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &TournamentPopup::title);
    d.field("ofKinds", &TournamentPopup::ofKinds);
    d.field("league", &TournamentPopup::league);
    d.field("timerView", &TournamentPopup::timerView);
    d.call("OpenInfo", &TournamentPopup::openInfo);
}

void TournamentPopup::objectiveInit(const PopupArguments& arguments) {
    VexelUIPopup::objectiveInit(arguments);
    // Without arguments no controller is set and show() isn't called, so openInfo() has to check
    // for one.
    if (arguments.empty()) return;
    controller_ = arguments[0].as<Ref<BaseTournamentController>>();
    if (title) title->text = Localization::get(controller_->nameOfTournament);
    for (auto& parent : ofKinds)
        for (auto& child : parent->children()) child->setActive(child->name == controller_->nameOfTournament);
    if (league) league->show(controller_->myLeague());
    show();
}

void TournamentPopup::openInfo() {
    if (controller_) controller_->windows()->openLeagueInfoPopup();
}

void TournamentPopup::countTo(DateTime end) {
    // Made and listened to once. A later call just begins a new count, so onTimeOut() isn't
    // registered twice.
    if (!timer_) {
        timer_ = NotScriptletTimer::create();
        listen(timer_->timeOutEvent(), {this, &TournamentPopup::onTimeOut});
    }
    // Rounded up, so that the window doesn't close early: 2.1 seconds count as 3. An end already
    // past counts as 1, which still leads to onTimeOut().
    auto left = std::chrono::ceil<std::chrono::seconds>(end - DateTimeProvider::utcNow()).count();
    timer_->beginCount(std::max<int64_t>(1, left));
    if (timerView) timerView->init(timer_);
}

}
