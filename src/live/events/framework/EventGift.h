// A gift on the way of an event. A bubble says what is in it: always for the next one, for the others after a tap.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class EventGift : public Scriptlet {
public:
    Ref<SceneNode> closed, open, bubble, tail;
    Ref<ResourceViewFactoryMap> goods; // in the bubble

    // `aside`: so far does the bubble stand to the right of its tail.
    void show(const std::shared_ptr<ProductModel>& product, bool isNext, float aside = 0);
    void toggleBubble();
    void openIt(bool isAnimated = true);

    static void describe(Describe<EventGift>&);

private:
    ResourceViewFactoryMap::Views things_;
};

}
