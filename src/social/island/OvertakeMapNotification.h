// What the player reads beside the face of a friend whose level is passed now: one of several sentences.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class OvertakeMapNotification : public Scriptlet {
public:
    static constexpr double shownFor = 4.5; // seconds

    Ref<Label> label;

    const std::string& text() const { return text_; }
    Steplet show(int level);
    void hide() { isOver_ = true; } // a tap

    static void describe(Describe<OvertakeMapNotification>&);

private:
    std::string text_;
    bool isOver_ = false;
};

}
