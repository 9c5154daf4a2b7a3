#pragma once

#include "engine/ui/Toggle.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

// Tells before a level is lost what an event would lose with it. The player may want to hear no more of it.
class EventMovesEndPopup : public SinglePlayerEventStartPopup {
public:
    Ref<Toggle> dontShowAgain;

    static void describe(Describe<EventMovesEndPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;
};

}
