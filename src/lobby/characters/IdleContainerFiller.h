// Puts things to do into the DynamicIdleContainer of its node.
#pragma once

#include "engine/scene/SceneNode.h"
#include "lobby/characters/IdleItem.h"

namespace game {

class DynamicIdleContainer;

class IdleContainerFiller : public Scriptlet {
public:
    virtual std::vector<std::shared_ptr<IdleItem>> idleItems() = 0; // all that it may ever put in
    virtual void init(DynamicIdleContainer& container) = 0;
    static void describe(Describe<IdleContainerFiller>&);
};

// Always the same ones.
class SimpleIdleContainerFiller : public IdleContainerFiller {
public:
    std::vector<IdleItem> idles;

    std::vector<std::shared_ptr<IdleItem>> idleItems() override;
    void init(DynamicIdleContainer& container) override;
    static void describe(Describe<SimpleIdleContainerFiller>&);

private:
    std::vector<std::shared_ptr<IdleItem>> items_;
};

}
