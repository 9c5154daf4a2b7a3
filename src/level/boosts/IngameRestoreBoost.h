// Gives more of what a level is played with, such as moves.
#pragma once

#include "level/boosts/Boost.h"

namespace game {

class IngameRestoreBoost : public Boost {
public:
    int addAmount = 3;
    bool depleteResourceOnUse = false; // as much as the player has of its resource, in place of addAmount

    Event<int> restoring; // by so much, at once

    bool usesAll() const override { return depleteResourceOnUse; }
    double boostUsingDuration() const override { return 0.1; }

    static void describe(Describe<IngameRestoreBoost>&);

protected:
    void act() override;
    virtual std::shared_ptr<InGameResource> inGameResource() const = 0; // null: the level has none
    virtual int amountFor(const InGameResource&) const { return addAmount; }
    static std::shared_ptr<InGameResource> find(bool (*isRight)(const InGameResource&));
};

// Moves, or seconds in a level against the clock.
class BoostAddStep : public IngameRestoreBoost {
public:
    int addSeconds = 10; // 0: it knows moves only. Without an addAmount it knows seconds only

    static void describe(Describe<BoostAddStep>&);

protected:
    std::shared_ptr<InGameResource> inGameResource() const override;
    int amountFor(const InGameResource& resource) const override;
};

// Time for the fuses of all kegs.
class BoostAddTntResource : public IngameRestoreBoost {
public:
    static void describe(Describe<BoostAddTntResource>&);

protected:
    std::shared_ptr<InGameResource> inGameResource() const override;
};

}
