// The static description of a kind of block. Blocks on the board copy what they need from it.
#pragma once

#include "models/elements/DamageType.h"
#include "models/elements/GridObjectModel.h"
#include "models/elements/LinkBit.h"

namespace game {

class BlockModelComparisonMask;

enum class RocketAim { always, lastLife, never }; // when a rocket may fly to a block

class BlockModel : public GridObjectModel {
public:
    int linkBit = LinkBit::nobody;
    bool dynamic = false;      // falls and can be swapped
    bool damageByPass = false; // a hit also passes to the block below it
    int minBlockInMatch3 = 0;

    // Only rows of the registry say these; level files don't hold them.
    bool isLinkbitComboDamage = false;
    bool unShufflable_ = false;      // can't be swapped
    bool staysInMix = false;         // when the whole board is mixed
    bool isCover = false;            // it only covers other blocks
    bool stopsCarpets = false;       // none comes or goes below it
    bool givesWay = false;           // to crabs that climb, as plain blocks and bonuses do
    bool sparesNeighbours = false;   // damage to it doesn't count for them
    int rank = 0;                    // among the bonuses, the weakest first; 0: it is none
    int coins = 0;                   // that it pays in the show after a win
    bool burstsAtWin = false;        // before that show
    int startingLifeCount = 1;       // hits until a bonus goes off; 0: none sets it off
    int blastRadius = 0;             // of a bomb, in cells
    bool isBlastSquare = false;      // else its corners are cut
    std::vector<double> blastDelays; // seconds after each ring; none: the usual ones
    std::string blast;               // how its blast looks and sounds; none: the usual way
    bool takesPlace = false;         // of a block on which a surprise throws it; else it covers that one
    bool freesTargets = false;       // a hit sets free what some goal asks for
    bool isObstacle = true;          // stands in the way of goals, if no hit passes through it
    RocketAim rocketAim = RocketAim::always;
    std::string helperView; // of the rockets that leave it when it bursts, or none
    int additionPlace = 0;  // among what a level gets that lacks it, from 1; 0: it doesn't
    int badness = 0;        // how much an automatic player wants to hit it, goal or not

    virtual bool unShufflable() const { return unShufflable_; }

    virtual bool isDamageOnNearBurst() const { return false; }
    virtual bool isDamagable() const { return lifeCount > 0; }
    // Which damage next to the block hits it.
    virtual DamageType nearBurstDamageType() const { return DamageType::Match3 | DamageType::Combo; }
    virtual std::vector<int> getLinkBits() const { return {linkBit}; }

    std::vector<int> getLifeCounts() const override;
    std::vector<std::string> getPossibleGeneratedBlocks() const override;

    static const std::vector<std::string> basicColoredViews;
    bool isBasicColored() const;                        // a plain colour block
    bool isSecondLevelItem() const { return rank > 0; } // a bonus block
    bool isCatchTargetBlockModel() const { return view.starts_with("bv_thing"); }

    bool equals(const BaseModel& other) const override;
    bool isSame(const GridObjectModel& other) const override;
    // By chosen properties; without a mask by all six. The type always counts, the class doesn't.
    bool equalsBlockModel(const BlockModel& other, const BlockModelComparisonMask* mask) const;

    static void describe(Describe<BlockModel>&);

private:
    bool isStatue() const { return view.find("statueBlockView") != view.npos; }
};

}
