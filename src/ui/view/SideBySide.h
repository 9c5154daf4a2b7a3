// Puts words, numbers and pictures in a row about the middle of their parent, however long the words are. What isn't shown
// takes no room.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class SideBySide : public Scriptlet {
public:
    std::vector<Ref<UiRect>> row; // from left to right; texts stand in the middle of their places
    float gap = 8;

    void onLateFrame() override;
    static void describe(Describe<SideBySide>&);

private:
    static float widthOf(const UiRect& part);
};

}
