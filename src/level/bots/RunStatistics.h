// How many games of a level went that were played on the simulated board alone. Means have two decimals.
#pragma once

#include "core/game.h"

namespace game {

struct PassStatistics {
    bool isWin = false;
    bool isError = false;
    std::vector<std::string> errors = {};
    int score = 0;
    int moves = 0;
    std::vector<float> winConditionProgresses = {}; // of each goal
};

class RunStatistics {
public:
    int totalPasses = 0;
    // Of each goal: its code on the simulated board, and how much is wanted.
    std::vector<uint8_t> winConditionTargets;
    std::vector<int> winConditionDenominators;
    std::vector<PassStatistics> passStatistics;

    int winPasses() const;
    int losePasses() const;
    int errorPasses() const;
    std::vector<std::string> errors() const;

    double averageMovesOnWinPasses() const;
    double averageScoresOnWinPasses() const;
    double averageScores() const; // without those that broke
    // The view of an element that counts for it; empty: none is known.
    std::string getWinConditionName(int i) const;
    double getAverageWinConditionProgressOnLosePasses(int i) const; // the amount that was reached
};

}
