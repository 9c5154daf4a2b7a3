// Brings what the level has prescribed for after certain moves, some of it as soon as none of its kind is left. Lets the
// butterflies rise, also after a boost: each changes places with whatever is above it. In the top row, and below large
// things, they stay.
#pragma once

#include "level/blocks/obstacles/ButterflyBlock.h"
#include "level/blocks/special/CompositeBlock.h"
#include "level/board/LivingBlocks.h"
#include "level/board/RestRule.h"

namespace game {

class InGameEventsController : public RestRule {
public:
    static constexpr double flight = 0.5; // seconds

    void build(const InGameModel& level) override;
    static void describe(Describe<InGameEventsController>&);

protected:
    bool isAwake() const override;
    double act() override;

private:
    std::optional<int> dueMove() const; // the one whose events come now
    bool isOnBoard(const std::string& view) const;
    void bring(const InGameEventModel& event);
    Steplet rise(Ref<CellPosition> from, Ref<CellPosition> to);
    bool isFixed(const CellPosition& position) const;

    std::vector<InGameEventModel> events_; // to come
    LivingBlocks<ButterflyBlock> butterflies_;
    LivingBlocks<CompositeBlock> largeThings_;
};

}
