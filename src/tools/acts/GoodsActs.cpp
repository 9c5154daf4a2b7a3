/*
 * Changes what the player has of one resource. The amount may be negative, so the same act also
 * takes away.
 */
#include "core/acts/Act.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "goods/claims/PlayerWallet.h"
#include "tools/debug/player/ResourcesGiver.h"

namespace game {

namespace {

class AddAct : public Act {
public:
    AddAct() : Act("add", "so much of a resource to what the player has, such as gold 500 or life -1") {
        takes("resource", resource_, ResourcesGiver::resourceNames);
        takes("amount", amount_);
    }
    std::string obstacle() const override {
        // The wallet of the star resource stands for all of the player's data: while it is
        // missing, the act is held back.
        return PlayerWallet::of(PlayerWallet::starResource) ? "" : "the player's data isn't there";
    }
    void begin() override {
        // A modification that is refused is reported as an unknown resource.
        if (!ResourcesGiver::resourceModification(resource_, amount_))
            throw Error("there is no " + resource_);
    }
    static void describe(Describe<AddAct>&);

private:
    std::string resource_;
    int amount_ = 0;
};

DESCRIBE(AddAct) { d.base<Act>().creates<Act>(); }

}

}
