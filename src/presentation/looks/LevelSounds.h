// What is heard of a level. It goes on the session's node once the board is loaded.
//
// Each match is heard one note higher, until the board was quiet for a while; large ones are heard as chords. What lands
// on its goal climbs the same scale. Whatever else happens to many blocks at once is heard once.
#pragma once

#include "level/session/FMInGameCycleController.h"

namespace game {

class LevelSounds : public Scriptlet {
public:
    static constexpr int notes = 8; // from C5 to E6

    static void play(const std::string& name); // unless it was just heard

    // Each one note higher than the last, until there was a pause.
    static void playLanding(); // on a goal
    static void playGift();
    static void playCoin();
    int note() const { return note_; } // of the last match, from 1; 0: the board was quiet

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<LevelSounds>&);

private:
    void onMatch(const CellPositions& positions);
    void playAt(const CellPositions& positions, const std::string& name);

    Ref<FMInGameCycleController> session_;
    std::vector<std::string>
        unread_; // are read one a frame, so that the first hit doesn't wait for its sound
    // Notes that climb by themselves.
    struct Climb {
        int note = 0, last;
        double lastTime = -1; // game time
        void play(const std::string& kind);
    };

    int note_ = 0;
    Climb landings_{.last = notes}, gifts_{.last = 5}, coins_{.last = 5};
    double lastMatch_ = -1, lastBusy_ = -1; // game time
    std::unordered_map<std::string, double> lastPlayed_;
};

}
