// What a player does in a level, each as soon as the board is at rest, whatever the times of the game are:
//
//   swap 4,4 5,4; fire 3,2       # columns and rows count from 1 at the lower left; "fire" taps a bonus twice
//   tap 3,2                      # once
//   pull 1,3 2,3                 # a third of a second long, and only then lets go
//   bring Hammer 4,4             # pulls the button of that name there, and lets go
//   give horn                    # the boost of that resource, as if it had been taken along
//   wait 1.5                     # seconds, wherever the game is
//   press Next                   # the button of that name, once it can be pressed
//   open QuestionPopup leave_game stay; close        # popups, with their arguments
#pragma once

#include "core/game.h"
#include "main/TouchScript.h"

namespace game {

class PlayScript {
public:
    PlayScript() = default;
    // Throws an Error with the words that can't be read.
    explicit PlayScript(const std::string& text);

    // Once a frame, before it.
    void play();
    // The last act has just reached the game. True from then on, never for an empty script.
    bool isPlayed() const { return isLast() && frame_ >= reached_; }

private:
    struct Act {
        std::string what, name;
        std::vector<Vec2> places; // from 0
        std::vector<std::string> arguments;
        double seconds = 0;
    };
    bool isLast() const { return !acts_.empty() && next_ == acts_.size(); }
    bool begin(const Act& act); // false: not yet
    void touch(const Act& act);
    static void give(const std::string& resource);

    std::vector<Act> acts_;
    size_t next_ = 0;
    TouchScript touches_; // of the act that goes on
    int frame_ = 0, reached_ = 0, end_ = 0;
    double readySince_ = -1;
};

}
