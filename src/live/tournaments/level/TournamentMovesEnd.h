// Tells before a level is lost what a win would still bring. The player may want to hear no more of it.
#pragma once

#include "engine/ui/Toggle.h"
#include "live/tournaments/kinds/CupsView.h"
#include "live/tournaments/windows/TournamentPopup.h"

namespace game {

class TournamentMovesEnd : public TournamentPopup {
public:
    Ref<Toggle> checkBox;
    Ref<Label> about;
    Ref<CupsView> cups; // which one a win would bring

    static void describe(Describe<TournamentMovesEnd>&);

protected:
    void show() override;
    void onHide(PopupState previous, bool isSilent) override;
};

}
