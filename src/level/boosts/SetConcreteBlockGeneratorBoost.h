// Throws new blocks onto the board, each in place of a plain one that the player can swap. Nobody else works on these
// places meanwhile. It breaks off when there are too few of them. Activated again in the middle of it, it goes on afterwards.
#pragma once

#include "level/boosts/Boost.h"
#include "level/boosts/WantedPlaces.h"

namespace game {

class SetConcreteBlockGeneratorBoost : public Boost {
public:
    std::string blockView;
    int blocksGenerate = 1;
    double appearing = 0.35, flyingTime = 0.6; // seconds
    bool useFriendlyPlaceStrategy = false;     // where it does most for the goals
    std::optional<Vec3> startPosition;         // what the next ones come out of; none: the air

    struct Flight {
        std::optional<Vec3> from;
        Ref<CellPosition> target;
        std::string blockView;
    };
    Event<std::vector<Flight>> thrown;
    Event<std::vector<Flight>> landed;

    double boostUsingDuration() const override { return appearing + flyingTime; }
    CellPositions places() const; // where one may land now, in random order, the best first

    static void describe(Describe<SetConcreteBlockGeneratorBoost>&);

protected:
    void act() override;
    virtual std::string viewFor(int /*index*/) const { return blockView; } // empty: there is none
    virtual bool validateCellPos(const CellPosition& position) const;
    // The highest first. The radius is that of the blast to come, or 0.
    virtual float preference(const CellPosition& position, int blastRadius, const WantedPlaces& wanted) const;

private:
    Steplet throwBlocks(std::vector<Flight> flights);
    Steplet activateLater();

    bool isAlreadyRunning_ = false;
};

}
