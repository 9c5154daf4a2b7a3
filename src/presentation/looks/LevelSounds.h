// What is heard of a level. It goes on the session's node once the board is loaded.
//
// Each match of a cascade is heard one note higher. Whatever happens to many blocks at once is heard once.
#pragma once

#include "level/session/FMInGameCycleController.h"

namespace game {

class LevelSounds : public Scriptlet {
public:
    static constexpr int notes = 5;

    static void play(const std::string& name); // unless it was just heard

    void onCreate() override;
    static void describe(Describe<LevelSounds>&);

private:
    int note_ = 0; // of the last match; the player's next swap starts again
    double lastMatch_ = -1;
    std::unordered_map<std::string, double> lastPlayed_;
};

}
