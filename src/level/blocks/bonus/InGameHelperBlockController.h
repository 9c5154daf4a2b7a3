// Sends rockets to what the goals need: from a box that bursts, from bonuses and combos. While every position is locked they
// wait. Found through the scene's registry.
#pragma once

#include "level/blocks/bonus/HelperBlock.h"
#include "level/board/GridBuilderExtension.h"

namespace game {

class InGameHelperBlockController : public GridBuilderExtension {
public:
    int helpersNumber = 3;                                            // from a box; the last one starts first
    std::vector<double> startDelayForHelpersInSeconds{0.4, 0.2, 0.1}; // each after the one before
    std::vector<Vec3> helperOffset{{0.016f, 0.032f, 0}, {0.066f, -0.057f, 0}, {-0.092f, 0.032f, 0}};
    std::vector<float> helperZRotation{0, -17.59393f, 0}; // degrees

    void createHelperBlock(const std::string& helperBlockView, const Ref<CellPosition>& cellPosition);
    // One that starts at once, with a bomb that goes off at its target or without.
    void sendRocket(const Ref<CellPosition>& from, std::shared_ptr<const BlockModel> load = {});

    void build(const InGameModel& level) override;
    void onLateFrame() override;
    static void describe(Describe<InGameHelperBlockController>&);

private:
    using Helpers = std::vector<LifeRef<HelperBlock>>;

    LifeRef<HelperBlock> createHelper(const std::string& view, const Ref<CellPosition>& from);
    Steplet chooseCellPositionAndStartEffect(Helpers helpers, Ref<CellPosition> from);
    static Ref<CellPosition> aim(HelperBlock& helper);
    void start(const LifeRef<HelperBlock>& helper, const Ref<CellPosition>& target);
    bool isWaitingNeeded(const Helpers& helpers);
    void sendWaiting();
    void destroyHelpers();

    Helpers helpers_; // all that are on their way or wait
    Helpers waiting_; // for a free position
    CellPositions delayedTargets_;
    bool isBoardFree_ = false; // since this frame
};

}
