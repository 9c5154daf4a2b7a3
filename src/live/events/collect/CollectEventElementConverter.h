// The basket or the bottle of one kind of blocks, and how many are in it. Its node has the name of their view.
#pragma once

#include "engine/base/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"

namespace game {

class CollectEventElementConverter : public Scriptlet {
public:
    Ref<Label> progressText;
    Colour fullColour; // of the text, when there are enough
    std::vector<Ref<SceneNode>> pile;
    Ref<Image> contents; // in place of a pile: it fills up
    // From the share that is there to how much of the picture is seen.
    Curve curve = Curve::linear(0, 0, 1, 1);
    Ref<SceneNode> product; // jumps out of the basket
    Ref<SceneNode> drop;    // flies to whoever gets the product; may be absent
    Ref<Label> convertAmountText;
    std::string sound = "BushFruitRip";

    void updateView(const CollectedElementInfo& data);
    Steplet convert(int amount, const CollectedElementInfo& data);

    void onCreate() override;
    static void describe(Describe<CollectEventElementConverter>&);

private:
    void show(int collected, int amount);

    Colour colour_;
    float ground_ = 0; // where the product lies in the basket
    int shown_ = 0;
};

}
