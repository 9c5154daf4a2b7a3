// Loses a step with each of the player's moves. When none is left KegController blows it up: then the player has run out of
// moves. What is bought then lengthens the fuse of every such block.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Block.h"

namespace game {

class TNTBlock : public Block, public virtual ICountdown {
public:
    int step() const { return step_; }
    void setStep(int step);
    void addTntStep(int count) { setStep(step_ + count); }
    int countdownValue() const override { return step_; }
    void explode();
    Event<Ref<TNTBlock>> explodedEvent; // again with each further move

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<TNTBlock>&);

private:
    void onFinishStepEvent(UserIntervention intervention);
    static InGameResource* spentResource(); // by an explosion; lives as long as the session

    int step_ = 0;
};

}
