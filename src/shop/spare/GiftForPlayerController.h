// A gift for a few days. When they are, the content server says in "promo.txt": two dates with a blank between them. In the next
// quiet moment of the lobby the gift's popup opens; its product is given once.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GiftForPlayerController : public Scriptlet {
public:
    static constexpr const char* giftClaim = "Gift2204Given";

    std::string popupName;

    void checkGift();

    static void describe(Describe<GiftForPlayerController>&);

private:
    Steplet offer();
};

}
