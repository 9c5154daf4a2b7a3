// The parrot on its perch: it blinks, sleeps by night, and now and then says a line that it has heard from the Captain. It comes
// flying when it has just been won.
#pragma once

#include "dialogue/lines/Subtitle.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

class IslandParrot : public Scriptlet {
public:
    Ref<SpriteRenderer> picture;
    Ref<Sprite> sits, blinks, speaks, sleeps;
    std::vector<Ref<Sprite>> flies;
    std::string textKey; // of its lines, with a number from 1 behind it
    int lines = 0;
    float shortestPause = 50, longestPause = 110; // seconds from line to line

    void onEnable() override;
    void onDisable() override { hush(); }
    static void describe(Describe<IslandParrot>&);

private:
    Steplet live();
    Steplet arrive();
    Steplet speak();
    void hush();
    static bool isQuiet();

    Random chance_{1}; // its own, so that it changes no game
    std::shared_ptr<Subtitle> said_;
    int lastLine_ = 0;
};

}
