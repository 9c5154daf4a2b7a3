// How the showing of an advert ended.
#pragma once

#include "core/game.h"

namespace game {

enum class AdsResult { Finished, Failed, Skipped }; // only the first one was watched

struct AdShowResult {
    std::string location; // the place in the game that asked for it
    AdsResult result = AdsResult::Failed;
    int errorCode = -1;
    std::string errorDescription = "Unknown";

    bool isWatched() const { return result == AdsResult::Finished; }
};

}
