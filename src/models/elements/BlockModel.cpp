#include "models/elements/BlockModel.h"

#include "models/elements/BlockModelComparsionMask.h"

namespace game {

DESCRIBE(BlockModelComparsionMask) { d.base<BaseModel>(); }

DESCRIBE(BlockModel) {
    d.base<GridObjectModel>().creates<BaseModel>().tag(ElementType, "colorBlock");
    d.field("DamageByPass", &BlockModel::DamageByPass).tag(ModelField, "damageBypass");
    d.field("Dynamic", &BlockModel::Dynamic).tag(ModelField, "dynamic");
    d.field("LinkBit", &BlockModel::LinkBit).tag(ModelField, "linkBit").tag(OwnRule, "yes");
    d.field("MinBlockInMatch3", &BlockModel::MinBlockInMatch3)
        .tag(ModelField, "minBlockInBlockChain")
        .tag(OwnRule, "yes");
    d.field("IsLinkbitComboDamage", &BlockModel::IsLinkbitComboDamage);
    d.field("UnShufflable", &BlockModel::unShufflable);
}

const std::vector<std::string> BlockModel::BASIC_COLORED_VIEWS{
    "redBlock", "blueBlock", "greenBlock", "yellowBlock", "purpleBlock", "cyanBlock", "blackBlock"};
const std::vector<std::string> BlockModel::SECOND_LEVEL_ITEMS{
    "multicolorBlock", "fireworkBlockView", "bigBombBlockView", "tntBombBlockView", "bigTntBombBlockView"};

bool BlockModel::IsBasicColored() const {
    return std::ranges::find(BASIC_COLORED_VIEWS, View) != BASIC_COLORED_VIEWS.end();
}
bool BlockModel::IsSecondLevelItem() const {
    return std::ranges::find(SECOND_LEVEL_ITEMS, View) != SECOND_LEVEL_ITEMS.end();
}

// The stages of a statue count as one element.
std::vector<int> BlockModel::GetLifeCounts() const {
    return isStatue() ? std::vector{1, 2, 3} : GridObjectModel::GetLifeCounts();
}
std::vector<std::string> BlockModel::GetPossibleGeneratedBlocks() const {
    if (isStatue()) return {"statueBlockView1", "statueBlockView2", "statueBlockView3"};
    return GridObjectModel::GetPossibleGeneratedBlocks();
}

bool BlockModel::Equals(const BaseModel& other) const {
    if (!GridObjectModel::Equals(other)) return false;
    auto bits = static_cast<const BlockModel&>(other).GetLinkBits();
    return std::ranges::find(bits, LinkBit) != bits.end();
}

bool BlockModel::IsSame(const GridObjectModel& other) const {
    auto* block = dynamic_cast<const BlockModel*>(&other);
    return block && block->LinkBit == LinkBit && GridObjectModel::IsSame(other);
}

bool BlockModel::EqualsBlockModel(const BlockModel& other, const BlockModelComparsionMask* mask) const {
    using Mask = BlockModelComparsionMask;
    auto differs = [&](Mask::Bit bit, const auto& a, const auto& b) {
        return (!mask || mask->Has(bit)) && a != b;
    };
    return Type == other.Type && !differs(Mask::LinkBit, LinkBit, other.LinkBit) &&
           !differs(Mask::MinBlockInMatch3, MinBlockInMatch3, other.MinBlockInMatch3) &&
           !differs(Mask::Dynamic, Dynamic, other.Dynamic) &&
           !differs(Mask::LifeCount, LifeCount, other.LifeCount) &&
           !differs(Mask::DamageByPass, DamageByPass, other.DamageByPass) &&
           !differs(Mask::View, View, other.View);
}

}
