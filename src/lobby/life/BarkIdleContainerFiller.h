// Offers the barks of the story as things to do: those that happen at its place (while it is built, also those of a
// building site), and to a person those that need no place and that this person begins. Each is there as long as the quests
// are so far.
#pragma once

#include "lobby/characters/IdleContainerFiller.h"

namespace game {

class BarkIdleContainerFiller : public IdleContainerFiller {
public:
    std::vector<std::shared_ptr<IdleItem>> idleItems() override { return items_; }
    void init(DynamicIdleContainer& container) override;
    void onFrame() override;
    static void describe(Describe<BarkIdleContainerFiller>&);

private:
    void update();

    Ref<DynamicIdleContainer> container_;
    std::vector<std::shared_ptr<IdleItem>> items_; // offered now
    bool isSite_ = false;
};

}
