// The game's name on a wooden sign, whose last letter hangs by one nail.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace game {

class TitleSign : public Scriptlet {
public:
    Ref<UiRect> board;      // becomes as wide as the name
    Ref<Label> word, last;  // all letters but one, and that one
    Ref<SceneNode> hanging; // at the nail, with the last letter
    float margin = 76;      // of the board beside the name

    void onFrame() override;
    static void describe(Describe<TitleSign>&);

private:
    void write(const std::string& name);

    std::string name_;
};

}
