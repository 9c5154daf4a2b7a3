// On a button: chooses a language of the game. It shows which one is in use.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LanguageButton : public Scriptlet {
public:
    std::string language;
    Ref<SceneNode> mark; // seen while it is in use

    void onStart() override;
    static void describe(Describe<LanguageButton>&);

private:
    void choose();
    void show();
};

}
