/*
 * Fills one window in two ways. While the controller is in Qualifying, the bar, the play button
 * and the time left to join are shown; in other states it is the leaderboard button and the time
 * to the end of the tournament. show() is called by the base once the controller is set.
 */
#include "live/tournaments/windows/TournamentMainPopup.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(TournamentMainPopup) {
    d.base<TournamentPopup>();
    d.field("about", &TournamentMainPopup::about);
    d.field("qualifyText", &TournamentMainPopup::qualifyText);
    d.field("progressBar", &TournamentMainPopup::progressBar);
    d.field("leaderboardButton", &TournamentMainPopup::leaderboardButton);
    d.field("playButton", &TournamentMainPopup::playButton);
    d.call("OpenLeaderboard", &TournamentMainPopup::openLeaderboard);
}

void TournamentMainPopup::show() {
    // Has to come before the state is read below, since nextState() may change the answer.
    if (controller()->is(States::Introduction)) controller()->nextState();
    bool isQualifying = controller()->is(States::Qualifying);
    int target = controller()->settings().getTargetScores(Tournament::firstStep);
    std::string key = isQualifying ? qualifyText : "about_" + controller()->nameOfTournament;
    about->text = NumberText::within(Text::format(Localization::get(key), target));
    progressBar->node()->setActive(isQualifying);
    if (isQualifying) {
        progressBar->setMaxValue(target);
        // Points beyond the target are cut to it: with a target of 100 and 130 points, the bar
        // runs from 0 to 100.
        progressBar->animateInAbsoluteValues(0, std::min(target, controller()->playersScores()));
    }
    leaderboardButton->setActive(!isQualifying);
    playButton->setActive(isQualifying);
    if (timerView && isQualifying) timerView->localizedFormatKey = "time_to_join"; // less than to the end
    countTo(isQualifying ? controller()->endOfQualifying() : controller()->endOfTournament());
}

void TournamentMainPopup::openLeaderboard() {
    // A Ref of its own, taken before the window closes, so the controller can still be used
    // afterwards.
    auto tournament = controller();
    closePopup(false, true);
    if (tournament) tournament->openLeaderboardPopup();
}

}
