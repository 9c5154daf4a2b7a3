// Lets a panel become higher until the text in it fits in its own letters. What stands above the text moves up with the
// panel's edge, what stands below it moves down.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class RoomForText : public Scriptlet {
public:
    void onCreate() override;
    void onLateFrame() override;
    static void describe(Describe<RoomForText>&);

private:
    void grow(float by);

    Ref<Label> label_;
    float height_ = 0; // of the text's place as it was drawn
    float more_ = 0;   // that it has now
    DrawnText whole_;  // not made smaller
};

}
