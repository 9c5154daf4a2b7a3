// One racer. Names tell them apart.
#pragma once

#include "core/util/DateTime.h"

namespace game {

struct SkyRacePlayerData {
    static constexpr const char* userName = "user"; // the player's own

    std::string playerName; // of an animal: the key of its text
    int playerPlace = 0;    // 0 is ahead
    bool isCurUser = false;
    DateTime startTime;           // of an animal
    std::string playerAvatarName; // likewise
    int maxScore = 0;

    int playerScore() const { return score_; }
    void setPlayerScore(int score) { score_ = std::clamp(score, 0, maxScore); }
    void addScore(int points) { setPlayerScore(score_ + points); }
    bool isAtTarget() const { return score_ >= maxScore; }

private:
    int score_ = 0;
};

}
