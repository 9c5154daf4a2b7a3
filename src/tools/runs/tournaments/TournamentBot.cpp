#include "tools/runs/tournaments/TournamentBot.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "goods/claims/PlayerWallet.h"
#include "live/darkmode/DarkModeController.h"
#include "lobby/panels/LobbyIconContainerManager.h"

namespace game {

TournamentBot::TournamentBot(uint64_t seed, std::filesystem::path server)
    : StoryBot(seed), tournaments_(std::move(server)) {
    watch().tells = false;
}

void TournamentBot::look() {
    if (auto sky = D::i<DarkModeController>();
        sky && !std::exchange(knowsSky_, true)) // its lesson would hold up all else
        sky->setTutorialShowedValue(sky->lobbyTutorialRef.shortName, true);
    tournaments_.look();
    if (isOver()) return;
    if (!tournaments_.complaint().empty()) end(tournaments_.complaint());
    if (tournaments_.isOver()) end("");
}

// What comes by itself is answered; this is for the time between.
void TournamentBot::goOn(const StoryTasks&) {
    using States = BaseTournamentController::States;
    auto lobby = S::di<ILobbyCycleController>();
    auto tournament = tournaments_.current();
    if (!tournament || !lobby || lobby->idleTime() < quiet) return;
    constexpr auto newLife = std::chrono::minutes(30);
    if (!PlayerWallet::hasLife()) return waitUntil(DateTimeProvider::utcNow() + newLife);
    bool isAlone = tournament->is(States::Qualifying) && !tournament->checkReward();
    if (isAlone || (tournament->is(States::Main) && tournaments_.wins() < levelsInGroup)) {
        press(button("Play"));
    } else if (tournament->is(States::Main) && seenBoard_ == tournament->id()) {
        waitUntil(tournament->endOfTournament());
    } else if (tournament->is(States::Main) && openIcon(*tournament)) {
    } else if (tournament->is(States::Counting)) {
        waitUntil(tournament->endOfCounting());
    } else if (lobby->idleTime() > coming) {
        press(button("Play")); // some things wait for the next visit
    }
}

// False: there is none yet.
bool TournamentBot::openIcon(const BaseTournamentController& tournament) {
    auto icons = S::di<LobbyIconContainerManager>();
    auto icon = icons ? icons->getIcon("tournament" + tournament.eventId) : nullptr;
    auto touched = icon ? icon->node()->inChildren<Button>() : nullptr;
    if (!touched || !touched->isUsable()) return false;
    auto column = touched->node()->inParents<ScrollView>();
    if (column && std::exchange(shownIcon_, tournament.id()) != tournament.id()) {
        column->show(touched->node()); // it has to be there before it can be touched
    } else {
        seenBoard_ = tournament.id();
        press(touched->node());
    }
    return true;
}

// A little longer, so that the others are there, too.
void TournamentBot::waitUntil(DateTime time) {
    DateTimeProvider::setUtcNow(std::max(DateTimeProvider::utcNow(), time) + std::chrono::seconds(30));
}

}
