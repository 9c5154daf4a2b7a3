/*
 * Registers the fields of a block model and decides in three ways whether two models match. equals
 * is the loosest: the other model offers lists of lives, views and link bits, and this one need
 * only appear in them, so swapping the sides can change the answer. isSame also demands equal
 * values on both sides. equalsBlockModel uses neither and compares plain fields picked by a mask.
 * The statue lists take effect through the base class's equals, which asks for them.
 */
#include "models/elements/BlockModel.h"

#include "models/elements/BlockModelComparisonMask.h"

namespace game {

DESCRIBE(BlockModelComparisonMask) { d.base<BaseModel>(); }

DESCRIBE_ENUM(RocketAim, always, lastLife, never);
DESCRIBE(BlockModel) {
    d.base<GridObjectModel>().creates<BaseModel>().tag(elementType, "colorBlock");
    d.field("DamageByPass", &BlockModel::damageByPass).tag(modelField, "damageBypass");
    d.field("Dynamic", &BlockModel::dynamic).tag(modelField, "dynamic");
    d.field("LinkBit", &BlockModel::linkBit).tag(modelField, "linkBit").tag(ownRule, "yes");
    d.field("MinBlockInMatch3", &BlockModel::minBlockInMatch3)
        .tag(modelField, "minBlockInBlockChain")
        .tag(ownRule, "yes");
    // From here on the fields carry no modelField tag, and that is what makes
    // GridObjectModel::takeRow copy them from a built-in model. A field given the tag would no
    // longer be copied.
    d.field("IsLinkbitComboDamage", &BlockModel::isLinkbitComboDamage);
    d.field("UnShufflable", &BlockModel::unShufflable_);
    d.field("StaysInMix", &BlockModel::staysInMix);
    d.field("IsCover", &BlockModel::isCover);
    d.field("StopsCarpets", &BlockModel::stopsCarpets);
    d.field("GivesWay", &BlockModel::givesWay);
    d.field("SparesNeighbours", &BlockModel::sparesNeighbours);
    d.field("Rank", &BlockModel::rank);
    d.field("Coins", &BlockModel::coins);
    d.field("BurstsAtWin", &BlockModel::burstsAtWin);
    d.field("StartingLifeCount", &BlockModel::startingLifeCount);
    d.field("BlastRadius", &BlockModel::blastRadius);
    d.field("IsBlastSquare", &BlockModel::isBlastSquare);
    d.field("BlastDelays", &BlockModel::blastDelays);
    d.field("Blast", &BlockModel::blast);
    d.field("TakesPlace", &BlockModel::takesPlace);
    d.field("FreesTargets", &BlockModel::freesTargets);
    d.field("IsObstacle", &BlockModel::isObstacle);
    d.field("RocketAim", &BlockModel::rocketAim);
    d.field("HelperView", &BlockModel::helperView);
    d.field("AdditionPlace", &BlockModel::additionPlace);
    d.field("Badness", &BlockModel::badness);
}

const std::vector<std::string> BlockModel::basicColoredViews{
    "redBlock", "blueBlock", "greenBlock", "yellowBlock", "purpleBlock", "cyanBlock", "blackBlock"};

bool BlockModel::isBasicColored() const {
    return std::ranges::find(basicColoredViews, view) != basicColoredViews.end();
}

// The stages of a statue count as one element.
std::vector<int> BlockModel::getLifeCounts() const {
    // With the three views below, this lets a statue of life 1 and statueBlockView1 pass the life
    // and view checks against one of life 3 and statueBlockView3.
    return isStatue() ? std::vector{1, 2, 3} : GridObjectModel::getLifeCounts();
}
std::vector<std::string> BlockModel::getPossibleGeneratedBlocks() const {
    if (isStatue()) return {"statueBlockView1", "statueBlockView2", "statueBlockView3"};
    return GridObjectModel::getPossibleGeneratedBlocks();
}

// The base check must come first, since the cast relies on it. The link bits come from the other
// model, so a kind that overrides getLinkBits can accept several colours.
bool BlockModel::equals(const BaseModel& other) const {
    if (!GridObjectModel::equals(other)) return false;
    auto bits = static_cast<const BlockModel&>(other).getLinkBits();
    return std::ranges::find(bits, linkBit) != bits.end();
}

bool BlockModel::isSame(const GridObjectModel& other) const {
    // Null for a model that isn't a block, which then counts as different.
    auto* block = dynamic_cast<const BlockModel*>(&other);
    return block && block->linkBit == linkBit && GridObjectModel::isSame(other);
}

bool BlockModel::equalsBlockModel(const BlockModel& other, const BlockModelComparisonMask* mask) const {
    using Mask = BlockModelComparisonMask;
    auto differs = [&](Mask::Bit bit, const auto& a, const auto& b) {
        // No mask means that every property counts, while a mask of 0 lets none count and leaves
        // just the type. Mask 5 (1 + 4) compares linkBit and dynamic.
        return (!mask || mask->has(bit)) && a != b;
    };
    return type == other.type && !differs(Mask::LinkBit, linkBit, other.linkBit) &&
           !differs(Mask::MinBlockInMatch3, minBlockInMatch3, other.minBlockInMatch3) &&
           !differs(Mask::Dynamic, dynamic, other.dynamic) &&
           !differs(Mask::LifeCount, lifeCount, other.lifeCount) &&
           !differs(Mask::DamageByPass, damageByPass, other.damageByPass) &&
           !differs(Mask::View, view, other.view);
}

}
