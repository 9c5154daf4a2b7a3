// A large block that is hit through its parts. They are blocks of their own, in the places that the model names; each
// passes on as many hits as it is allowed to. They go with it.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Block.h"

namespace game {

class CompositeBlock : public Block {
public:
    struct Part {
        LifeRef<Block> block;
        int allowance; // hits that it still passes on
    };
    const std::vector<Part>& compositionBlocks() const { return parts_; } // empty until isInitialized
    bool isInitialized() const { return !parts_.empty(); }
    Event<Ref<Block>> onInitializationComplete;
    Event<Ref<Block>, int> compositePartDamageAction; // the part, and what it may still pass on

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    void destroySelf(bool isSilent = false) override;
    static void describe(Describe<CompositeBlock>&);

protected:
    virtual void onInitializationCompleteTrigger() { onInitializationComplete.raise(this); }
    virtual void onChildCompositeBlockDamage(const Ref<Block>& part, bool makeCarpet);

private:
    void findParts();
    void passOn(Part& part);

    std::vector<Part> parts_;
    bool isDamaged_ = false; // since the player got the board
};

}
