#pragma once

#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"

namespace game {

// Puts a sign of each event that counts in a level beside the window with its goals. Their blueprints take the event.
class PopupDecorator : public Scriptlet {
public:
    Ref<SceneNode> parent;

    void onStart() override;
    static void describe(Describe<PopupDecorator>&);

private:
    Steplet show(Ref<RuxaBaseSinglePlayerEvent> event);
};

}
