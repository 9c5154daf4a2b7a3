// Compares the simulated board with the real one after each move, before new blocks come: they wait until it has looked.
// What rockets, surprises and whirls do is drawn by lot, so these moves aren't counted.
#pragma once

#include "engine/base/Random.h"
#include "level/adaptive/search/GameStateFactory.h"
#include "level/generation/IRefillChooser.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class Foresight : public Scriptlet, public IRefillChooser {
public:
    struct Tally {
        int moves = 0, hits = 0, left = 0;      // left: to chance
        std::map<std::string, int> differences; // the element where a miss begins, and how often
    };

    void watch(const Ref<FMInGameCycleController>& session, Tally& tally, bool showsMisses);
    bool isChoosing(const BlockGeneratorCell&) override { return foreseen_.has_value(); }
    void onDropped(const BlockGeneratorCell&, const BlockGeneratorCell::Stack&) override {}

    void onFrame() override;
    static void describe(Describe<Foresight>&);

private:
    void foresee();
    void compare();
    std::string elementAt(int cell) const;

    Ref<FMInGameCycleController> session_;
    std::unique_ptr<GameStateFactory> factory_;
    Tally* tally_ = nullptr;
    bool showsMisses_ = false, isLeftToChance_ = false;
    Random random_{1}; // the game's own goes on undisturbed
    std::optional<Snapshot> before_, foreseen_;
    Ref<CellPosition> first_, second_; // of the swap
    simulation::Move move_;
    long seenChanges_ = 0;
    int quietFrames_ = 0;
};

}
