#include "live/tournaments/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(TournamentEvent) {
    d.field("id", &TournamentEvent::id);
    d.field("name", &TournamentEvent::name);
    d.field("league", &TournamentEvent::league);
}
DESCRIBE(TournamentQualifyStarted) {
    d.base<TournamentEvent>();
    d.field("level", &TournamentQualifyStarted::level);
}
DESCRIBE(TournamentMainStarted) {
    d.base<TournamentEvent>();
    d.field("level", &TournamentMainStarted::level);
    d.field("teamId", &TournamentMainStarted::teamId);
    d.field("groupId", &TournamentMainStarted::groupId);
}
DESCRIBE(TournamentCompleted) {
    d.base<TournamentEvent>();
    d.field("level", &TournamentCompleted::level);
    d.field("teamId", &TournamentCompleted::teamId);
    d.field("groupId", &TournamentCompleted::groupId);
    d.field("teamTargets", &TournamentCompleted::teamTargets);
    d.field("place", &TournamentCompleted::place);
    d.field("scoresInMain1", &TournamentCompleted::scoresInMain1);
    d.field("scoresInMain2", &TournamentCompleted::scoresInMain2);
    d.field("scoresInMain3", &TournamentCompleted::scoresInMain3);
}
DESCRIBE(TournamentLevelCompleted) {
    d.base<TournamentEvent>();
    d.field("score", &TournamentLevelCompleted::score);
    d.field("levelId", &TournamentLevelCompleted::levelId);
    d.field("boostsSpent", &TournamentLevelCompleted::boostsSpent);
    d.field("goldSpent", &TournamentLevelCompleted::goldSpent);
    d.field("preLosePurchases", &TournamentLevelCompleted::preLosePurchases);
}

}
