// The icon of a social offer.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class FBIcon : public BaseLobbyIcon {
public:
    static void describe(Describe<FBIcon>&);
};

}
