// Of a scene in which videos are shown; there only while one plays.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SkipVideoButton : public Scriptlet {
public:
    Event<> onClicked;

    void show() { node()->setActive(true); }
    void hide() { node()->setActive(false); }
    void onClick() { onClicked.raise(); }

    void onCreate() override;
    static void describe(Describe<SkipVideoButton>&);
};

}
