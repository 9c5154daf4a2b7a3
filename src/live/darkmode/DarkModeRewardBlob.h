// Says what a reward on the bar holds, and how far it is.
#pragma once

#include "engine/ui/Label.h"
#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class DarkModeRewardBlob : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> resourceFactoryBlob;
    Ref<Label> currentStar;
    Ref<SceneNode> blobCursor; // stands below the reward

    void show(Vec3 position, const std::shared_ptr<ProductModel>& product, int currentStarQuantity,
              int maxStarQuantity);
    void updateData(const std::shared_ptr<ProductModel>& product, int currentStarQuantity,
                    int maxStarQuantity);
    void hide() { node()->setActive(false); }

    static void describe(Describe<DarkModeRewardBlob>&);

private:
    ResourceViewFactoryMap::Views things_;
};

}
