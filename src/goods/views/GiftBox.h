// A closed box. Its lid flies off, and what is in it rises.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class GiftBox : public Scriptlet {
public:
    Ref<SceneNode> box, lid;
    Ref<ResourceViewFactoryMap> gifts;

    void fill(const std::shared_ptr<ProductModel>& product); // in place of what was in it
    void open(double seconds);
    bool isOpen() const { return gifts->node()->isActive(); }

    void onCreate() override;
    static void describe(Describe<GiftBox>&);

private:
    ResourceViewFactoryMap::Views inside_;
};

}
