// Shows one node while the player has some of a resource, and another one while there is none.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ElementSwitcher : public Scriptlet {
public:
    Ref<SceneNode> mainProduct, alterProduct;
    std::string mainResourseName;

    bool mainResourseEnough() const;
    void switchElements();

    void onStart() override { switchElements(); }
    void onFrame() override { switchElements(); }
    static void describe(Describe<ElementSwitcher>&);
};

}
