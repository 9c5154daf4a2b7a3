// Tells before a level is lost what an event would lose with it. The player may want to hear no more of it.
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class EventMovesEndPopup : public SinglePlayerEventStartPopup {
public:
    Ref<Toggle> dontShowAgain;
    // Optional: a text for each amount that would be lost, "lamps_at_stake_2".
    Ref<Label> stakeLabel;
    std::string stakeKey;

    void objectiveInit(const PopupArguments& arguments) override;

    static void describe(Describe<EventMovesEndPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;
};

}
