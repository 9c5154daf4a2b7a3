// The static description of a kind of block. Blocks on the board copy what they need from it.
#pragma once

#include "models/elements/DamageType.h"
#include "models/elements/GridObjectModel.h"

namespace game {

class BlockModelComparsionMask;

class BlockModel : public GridObjectModel {
public:
    int LinkBit = 0;      // colours: blocks link through common bits; 0 with nothing, 32767 with everything
    bool Dynamic = false; // falls and can be swapped
    bool DamageByPass = false; // a hit also passes to the block below it
    int MinBlockInMatch3 = 0;

    bool IsLinkbitComboDamage = false; // only registry rows set this and the next one
    virtual bool UnShufflable() const { return unShufflable; }
    bool unShufflable = false; // can't be swapped

    virtual bool IsDamageOnNearBurst() const { return false; }
    virtual bool IsDamagable() const { return LifeCount > 0; }
    // Which damage next to the block hits it.
    virtual DamageType nearBurstDamageType() const { return DamageType::Match3 | DamageType::Combo; }
    virtual std::vector<int> GetLinkBits() const { return {LinkBit}; }

    std::vector<int> GetLifeCounts() const override;
    std::vector<std::string> GetPossibleGeneratedBlocks() const override;

    static const std::vector<std::string> BASIC_COLORED_VIEWS, SECOND_LEVEL_ITEMS;
    bool IsBasicColored() const;    // a plain colour block
    bool IsSecondLevelItem() const; // a bonus block
    bool IsCatchTargetBlockModel() const { return View.starts_with("bv_thing"); }

    bool Equals(const BaseModel& other) const override;
    bool IsSame(const GridObjectModel& other) const override;
    // By chosen properties; without a mask by all six. The type always counts, the class doesn't.
    bool EqualsBlockModel(const BlockModel& other, const BlockModelComparsionMask* mask) const;

    static void describe(Describe<BlockModel>&);

private:
    bool isStatue() const { return View.find("statueBlockView") != View.npos; }
};

}
