// Switches parts of the HUD when the level is as good as won, before the show of its bonuses.
#pragma once

#include "level/session/BaseInGameStateObserverElement.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class OnOffInGameStateObserverElements : public BaseInGameStateObserverElement {
public:
    OnOffObjects prewin;

    static void describe(Describe<OnOffInGameStateObserverElements>&);

protected:
    void onPreWin() override { prewin.on(); }
};

}
