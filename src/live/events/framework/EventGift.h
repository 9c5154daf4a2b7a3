#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

// A gift on the way of an event. A bubble says what is in it: always for the next one, for the others after a tap.
class EventGift : public Scriptlet {
public:
    Ref<SceneNode> closed, open, bubble;
    Ref<ResourceViewFactoryMap> goods; // in the bubble

    void show(const std::shared_ptr<ProductModel>& product, bool isNext);
    void toggleBubble();
    void openIt();

    static void describe(Describe<EventGift>&);
};

}
