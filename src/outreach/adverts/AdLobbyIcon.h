// Leads to a film that brings gold.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class AdLobbyIcon : public BaseLobbyIcon {
public:
    static constexpr const char* popupName = "ADWatchPopup";

    void onButtonClick() override;
    static void describe(Describe<AdLobbyIcon>&);
};

}
