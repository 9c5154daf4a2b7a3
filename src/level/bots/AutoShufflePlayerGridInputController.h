// Scores every swap of the real board by what it hits, and takes the best. It looks no further.
#pragma once

#include "level/bots/BotPlayerGridInputController.h"
#include "level/bots/IShuffleEstimateFunction.h"

namespace game {

class AutoShufflePlayerGridInputController : public BotPlayerGridInputController {
public:
    bool isLog = false; // the scores of every swap

    void init(Ref<FMInGameCycleController> session) override;
    std::optional<ShuffleDescription> computeShuffle() override { return getShuffle(); }
    std::optional<ShuffleDescription> getShuffle() const;                  // of equal ones the last
    CellPositions processShuffle(const ShuffleDescription& shuffle) const; // what it hits, each once
    static void describe(Describe<AutoShufflePlayerGridInputController>&);

private:
    CellPositions hitByBonuses(const ShuffleDescription& shuffle) const;
    void logScores(const ShuffleDescription& shuffle, const std::vector<float>& scores) const;

    std::vector<std::unique_ptr<IShuffleEstimateFunction>> estimateFunctions_;
};

}
