// Asks the search for the next blocks as soon as some have been hit, and lets the generators wait for its answer: half a
// second at most, then they go by their rules. An answer that comes later serves the next blocks.
//
// Only where an AdaptivityVersionController is registered.
#pragma once

#include "level/adaptive/karma/ISearchReport.h"
#include "level/adaptive/search/Adaptivity.h"
#include "level/board/GridBuilderExtension.h"
#include "level/generation/IRefillChooser.h"

namespace game {

class AdaptiveRefill : public GridBuilderExtension, public IRefillChooser, public ISearchReport {
public:
    static constexpr int turnOffAdaptivityAfter = 5; // further passes without a move of the player
    static constexpr int longestWait = 30;           // frames

    void build(const InGameModel& level) override;
    bool isChoosing(const BlockGeneratorCell& generator) override;
    void onDropped(const BlockGeneratorCell& generator, const BlockGeneratorCell::Stack& stack) override;
    int cyclesWithoutPlayer() const { return cyclesWithoutPlayer_; }
    std::string searchReport() const override;

    void onFrame() override;
    static void describe(Describe<AdaptiveRefill>&);

private:
    void start();
    void begin();
    void onDecided();
    int missing() const;

    Ref<AbstractInGameCycleController> session_;
    Ref<Adaptivity> adaptivity_;
    float karma_ = 0; // of the last pass
    int cyclesWithoutPlayer_ = 0;
    int provided_ = 0;     // what missing() was when all had been provided for
    long seenChanges_ = 0; // of the grid
    int waited_ = 0;       // frames
    long waitedIn_ = 0;    // the last one
    int lateAnswers_ = 0;
};

}
