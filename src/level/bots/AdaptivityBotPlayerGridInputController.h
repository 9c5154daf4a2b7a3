// Plays swaps ahead on simulated boards, in the background, and takes one of the best.
#pragma once

#include "level/adaptive/search/Adaptivity.h"
#include "level/bots/BotPlayerGridInputController.h"

namespace game {

class AdaptivityBotPlayerGridInputController : public BotPlayerGridInputController {
public:
    void init(Ref<FMInGameCycleController> session) override;
    std::optional<ShuffleDescription> computeShuffle() override;
    static void describe(Describe<AdaptivityBotPlayerGridInputController>&);

private:
    static constexpr int nearbyLockRadius = 3;

    void onMove(std::optional<simulation::Move> move);
    bool somethingLockedNear(const CellPosition& position) const;

    Ref<Adaptivity> adaptivity_;
    bool isComputing_ = false;
    std::optional<ShuffleDescription> answer_;
};

}
