// What tournaments tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct TournamentEvent {
    std::string id, name, league;
    static void describe(Describe<TournamentEvent>&);
};

struct TournamentQualifyStarted : TournamentEvent {
    static constexpr const char* eventName = "TournamentQualifyStart";
    int level = 0;
    static void describe(Describe<TournamentQualifyStarted>&);
};

struct TournamentMainStarted : TournamentEvent {
    static constexpr const char* eventName = "TournamentMainStart";
    int level = 0;
    std::string teamId, groupId;
    static void describe(Describe<TournamentMainStarted>&);
};

struct TournamentCompleted : TournamentEvent {
    static constexpr const char* eventName = "TournamentCompleted";
    int level = 0;
    std::string teamId, groupId;
    int teamTargets = 0, place = 0, scoresInMain1 = 0, scoresInMain2 = 0, scoresInMain3 = 0;
    static void describe(Describe<TournamentCompleted>&);
};

struct TournamentLevelCompleted : TournamentEvent {
    static constexpr const char* eventName = "TournamentLevelCompleted";
    int score = 0, levelId = 0, boostsSpent = 0, goldSpent = 0, preLosePurchases = 0;
    static void describe(Describe<TournamentLevelCompleted>&);
};

}
