// Lets parts of a level's scene be decorated when the level is there, and when it is as good as won.
#pragma once

#include "level/session/BaseInGameStateObserverElement.h"
#include "live/events/framework/PopupDecorator.h"

namespace game {

class SinglePlayerEventInGameDecorator : public BaseInGameStateObserverElement {
public:
    Ref<PopupDecorator> onLoadedDecorator, preWinDecorator; // each may be missing

    static void describe(Describe<SinglePlayerEventInGameDecorator>&);

protected:
    void loaded() override { decorate(onLoadedDecorator); }
    void onPreWin() override { decorate(preWinDecorator); }

private:
    void decorate(const Ref<PopupDecorator>& decorator) const {
        if (decorator) decorator->decorate(inGameCycleController->currentLvl());
    }
};

}
