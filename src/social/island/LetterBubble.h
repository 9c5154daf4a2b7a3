// A bubble with a heart that hops above the letter box while something waits there that can be taken. Before the box stands, and
// while it is out of sight, it hops above another place. A tap opens the letters.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class LetterBubble : public Scriptlet {
public:
    std::string boxName = "letter_box", ruinName = "missing"; // the thing, and its state before it stands
    float height = 1.1f;                                      // units above its foot
    Ref<SceneNode> bubble, otherPlace;

    void open();

    void onStart() override { startSteplet(watch()); }
    void onLateFrame() override;
    static void describe(Describe<LetterBubble>&);

private:
    Steplet watch();
    static bool isCalling();
    std::optional<Vec3> place() const; // in the world; none: nowhere
    bool isFree(Vec2 place) const;
};

}
