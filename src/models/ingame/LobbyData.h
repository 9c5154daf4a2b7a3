// What the lobby shows of a level without loading it: goals, budget, expected attempts.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class LobbyData {
public:
    struct Target {
        std::string targetView;
        int targetAmount = 0;
        friend bool operator==(const Target&, const Target&) = default;
    };
    struct Resource {
        std::string type; // "moves" or "times"
        int amount = 0;
        friend bool operator==(const Resource&, const Resource&) = default;
    };

    std::vector<std::vector<Target>> fullTargets; // for each goal all that counts
    std::vector<Target> targets;                  // for each goal its main one
    std::vector<Resource> resources;
    std::vector<int> stars; // scores to reach
    int attempts = 0;
    bool isEmpty = true; // neither computed nor read yet

    void update(const InGameModel& inGame);
    JSONClass toJson() const;
    // What is missing keeps its value, with a warning.
    void parseJson(const std::string& text);
};

}
