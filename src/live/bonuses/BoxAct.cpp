#include "core/acts/Act.h"
#include "engine/scene/Scenes.h"
#include "live/bonuses/GiftsRedeemController.h"

namespace game {

// "box": as if one had washed ashore, and the player had touched it.
class BoxAct : public Act {
public:
    BoxAct() : Act("box", "opens a box from the sea") {}

    std::string obstacle() const override { return boxes() ? "" : "the player isn't on the island"; }
    void begin() override { boxes()->open(); }
    static void describe(Describe<BoxAct>&);

private:
    static Ref<GiftsRedeemController> boxes() { return Scenes::find<GiftsRedeemController>(); }
};

DESCRIBE(BoxAct) { d.base<Act>().creates<Act>(); }

}
