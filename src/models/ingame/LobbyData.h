// What the lobby shows of a level without loading it: goals, budget, expected attempts.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class LobbyData {
public:
    struct Target {
        std::string TargetView;
        int TargetAmount = 0;
        friend bool operator==(const Target&, const Target&) = default;
    };
    struct Resource {
        std::string Type; // "moves" or "times"
        int Amount = 0;
        friend bool operator==(const Resource&, const Resource&) = default;
    };

    std::vector<std::vector<Target>> FullTargets; // for each goal all that counts
    std::vector<Target> Targets;                  // for each goal its main one
    std::vector<Resource> Resources;
    std::vector<int> Stars; // scores to reach
    int Attempts = 0;
    bool IsEmpty = true; // neither computed nor read yet

    void Update(const InGameModel& inGame);
    JSONClass ToJson() const;
    // What is missing keeps its value, with a warning.
    void ParseJson(const std::string& text);
};

}
