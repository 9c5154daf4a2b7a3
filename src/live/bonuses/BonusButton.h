// The icon of a bonus: it is seen as long as the player can take it.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class BonusButton : public BaseLobbyIcon {
public:
    std::vector<Ref<SceneNode>> notificationObjects; // mark it as ready
    std::string bonusName;
    // The parameters' wish, for kinds that stay otherwise; those here never do.
    bool hideWhenNotAvailable = true;

    bool updateButtonState(); // whether it is seen
    void onButtonClick() override;
    static void describe(Describe<BonusButton>&);
};

}
