// The picture of a goal: what it asks for, or the first four things side by side if several count.
#pragma once

#include "core/game.h"
#include "engine/ui/Image.h"

namespace game {

class ElementLooks;

class GoalIcon : public Image {
public:
    // Where the board may not have been yet: loaded with the window, they hold up no frame.
    Ref<ElementLooks> looks;

    void show(const std::vector<std::string>& views);
    static void describe(Describe<GoalIcon>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    std::vector<Ref<Sprite>> sprites_;
};

}
