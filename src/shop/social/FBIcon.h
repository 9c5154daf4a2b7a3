#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

// The icon of a social offer.
class FBIcon : public BaseLobbyIcon {
public:
    static void describe(Describe<FBIcon>&);
};

}
