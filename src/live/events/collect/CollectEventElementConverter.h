#pragma once

#include "engine/ui/Label.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"

namespace game {

// The basket of one kind of blocks, and how many are in it. Its node has the name of their view.
class CollectEventElementConverter : public Scriptlet {
public:
    Ref<Label> progressText;
    Colour fullColour; // of the text, when there are enough
    std::vector<Ref<SceneNode>> pile;
    Ref<SceneNode> product; // jumps out of the basket
    Ref<Label> convertAmountText;

    void updateView(const CollectedElementInfo& data);
    Steplet convert(int amount, const CollectedElementInfo& data);

    void onCreate() override;
    static void describe(Describe<CollectEventElementConverter>&);

private:
    void show(int collected, int amount);

    Colour colour_;
    int shown_ = 0;
};

}
