// The kinds of blocks. Numbers and colours that a kind needs are its fields; how it behaves on the board stands with the
// blocks themselves. "Moves" are the player's.
#pragma once

#include "models/elements/BlockModel.h"

namespace game {

class MulticolorBlockModel : public BlockModel {
public:
    static void describe(Describe<MulticolorBlockModel>&);
};

class HelperBlockModel : public BlockModel {
public:
    static void describe(Describe<HelperBlockModel>&);
};

class CellGeneratorBlockModel : public BlockModel {
public:
    CellGeneratorBlockModel() { makes = {"bv_ice1"}; }
    static void describe(Describe<CellGeneratorBlockModel>&);
};

class LampBlockModel : public BlockModel {
public:
    static void describe(Describe<LampBlockModel>&);
};

class IvyBlockModel : public BlockModel {
public:
    static void describe(Describe<IvyBlockModel>&);
};

class ButterflyBlockModel : public BlockModel {
public:
    static void describe(Describe<ButterflyBlockModel>&);
};

class FireflyBlockModel : public BlockModel {
public:
    static void describe(Describe<FireflyBlockModel>&);
};

class AutoCollectingBlockModel : public BlockModel {
public:
    static void describe(Describe<AutoCollectingBlockModel>&);
};

class AppleBlockModel : public AutoCollectingBlockModel {
public:
    static void describe(Describe<AppleBlockModel>&);
};

class UnShufflableBlockModel : public BlockModel {
public:
    bool unShufflable() const override { return true; }
    static void describe(Describe<UnShufflableBlockModel>&);
};

class MovesChangeBlockModel : public BlockModel {
public:
    int movesChange = 0; // added when the block leaves the board
    bool unShufflable() const override { return false; }
    static void describe(Describe<MovesChangeBlockModel>&);
};

class AdditionalStepsBlockModel : public BlockModel {
public:
    int stepsDelta = 0; // the change of the moves that are left
    static void describe(Describe<AdditionalStepsBlockModel>&);
};

class UdModificationApplyBlockModel : public BlockModel {
public:
    std::vector<int> udModifications; // ids of modifications that its end applies
    static void describe(Describe<UdModificationApplyBlockModel>&);
};

class TntBlockModel : public BlockModel {
public:
    int stepCount = 0; // moves until it goes off
    static void describe(Describe<TntBlockModel>&);
};

class ColorShuffleBlockModel : public BlockModel {
public:
    int colorShufflePeriod = 0;       // moves between two changes
    std::vector<int> availableBlocks; // ids of the models that it may become
    std::vector<int> chosenToMake() const override { return availableBlocks; }
    static void describe(Describe<ColorShuffleBlockModel>&);
};

// The character who walks through a tunnel level. No level names it: the session puts it on the board.
class CharacterBlockModel : public BlockModel {
public:
    CharacterBlockModel();
    static void describe(Describe<CharacterBlockModel>&);
};

class FireworksBoxBlockModel : public BlockModel {
public:
    // The random one stands for every colour.
    std::vector<std::string> getPossibleGeneratedBlocks() const override;
    std::vector<int> getLinkBits() const override;
    static void describe(Describe<FireworksBoxBlockModel>&);
};

class ArisingBlockModel : public BlockModel {
public:
    // Each stands for every colour.
    std::vector<std::string> getPossibleGeneratedBlocks() const override;
    std::vector<int> getLinkBits() const override;
    static void describe(Describe<ArisingBlockModel>&);
};

class BombBlockModel : public BlockModel {
public:
    int radius = 0; // of the blast
    static void describe(Describe<BombBlockModel>&);
};

class BigBombBlockModel : public BombBlockModel {
public:
    static void describe(Describe<BigBombBlockModel>&);
};

class TntBombBlockModel : public BombBlockModel {
public:
    static void describe(Describe<TntBombBlockModel>&);
};

class BigTntBombBlockModel : public BombBlockModel {
public:
    static void describe(Describe<BigTntBombBlockModel>&);
};

class FireworkBlockModel : public BombBlockModel {
public:
    static void describe(Describe<FireworkBlockModel>&);
};

class StripBlockModel : public BlockModel {
public:
    int stripeWidth = 0; // of what the block clears
    bool isVertical = false;
    static void describe(Describe<StripBlockModel>&);
};

class HlineBlockModel : public StripBlockModel {
public:
    static void describe(Describe<HlineBlockModel>&);
};

class VlineBlockModel : public StripBlockModel {
public:
    static void describe(Describe<VlineBlockModel>&);
};

class CrossBlockModel : public BlockModel {
public:
    int verticalStripWidth = 0;
    int horizontalStripWidth = 0;
    static void describe(Describe<CrossBlockModel>&);
};

class MovableBlockModel : public BlockModel {
public:
    int period = 0; // moves between two movements
    int minSpeed = 0;
    int speed = 0;
    int maxSpeed = 0;
    int direction = 0;       // a set of directions
    bool isReplaced = false; // clears the stack of the position that it enters
    static void describe(Describe<MovableBlockModel>&);
};

class CrabBlockModel : public MovableBlockModel {
public:
    static void describe(Describe<CrabBlockModel>&);
};

class TornadoBlockModel : public MovableBlockModel {
public:
    static void describe(Describe<TornadoBlockModel>&);
};

class ClimberBlockModel : public MovableBlockModel {
public:
    static void describe(Describe<ClimberBlockModel>&);
};

class ShufflerBlockModel : public BlockModel {
public:
    int period = 0; // moves between two shuffles
    int startShuffleCounterValue = 0;
    int direction = 0;
    static void describe(Describe<ShufflerBlockModel>&);
};

class CrabGeneratorBlockModel : public BlockModel {
public:
    int period = 0;      // in moves
    int targetBlock = 0; // id of the model that it makes
    int startGenerationCounterValue = 0;
    std::vector<int> chosenToMake() const override { return {targetBlock}; }
    static void describe(Describe<CrabGeneratorBlockModel>&);
};

// A block of several positions: its parts pass their damage on to it.
class CompositionBlockModel : public BlockModel {
public:
    std::vector<int> triggerBlocksColumns; // of each part, in the whole grid
    std::vector<int> triggerBlocksRows;
    std::vector<int> triggerBlocks;     // ids of the models that count as parts
    std::vector<int> maxDamagePerBlock; // the most that each part passes on
    bool isOneDamagePerStep_ = false;   // takes one hit a move at most
    // How the views of its parts begin; empty: any will do. Only rows of the registry say it.
    std::string parts;
    virtual bool isOneDamagePerStep() const { return isOneDamagePerStep_; }
    static void describe(Describe<CompositionBlockModel>&);
};

class AppleBasketBlockModel : public CompositionBlockModel {
public:
    bool isOneDamagePerStep() const override { return false; }
    static void describe(Describe<AppleBasketBlockModel>&);
};

class IceGeneratorBlockModel : public CompositionBlockModel {
public:
    static void describe(Describe<IceGeneratorBlockModel>&);
};

class NewIceGeneratorBlockModel : public CompositionBlockModel {
public:
    static void describe(Describe<NewIceGeneratorBlockModel>&);
};

class DamageableIceGeneratorBlockModel : public CompositionBlockModel {
public:
    bool isOneDamagePerStep() const override { return false; }
    static void describe(Describe<DamageableIceGeneratorBlockModel>&);
};

class BigFireworkBlockModel : public CompositionBlockModel {
public:
    std::vector<int> peaceCollors; // link bits of its pieces
    static void describe(Describe<BigFireworkBlockModel>&);
};

// Matches next to it damage it.
class DamageOnNearBurstBlockModel : public BlockModel {
public:
    int isDamageOnNearBurstLinkBit = 0; // colours of the neighbouring matches that damage it

    bool isDamageOnNearBurst() const override { return true; }
    std::vector<int> getDamageOnNearBurstLinkBit() const; // what counts as its colour: a lantern's is any
    static bool isLinkbitAvailable(int linkbit) {
        return linkbit != LinkBit::nobody && linkbit != LinkBit::everybody;
    }
    bool equals(const BaseModel& other) const override;
    static void describe(Describe<DamageOnNearBurstBlockModel>&);
};

class PearlBlockModel : public DamageOnNearBurstBlockModel {
public:
    static void describe(Describe<PearlBlockModel>&);
};

class BonusCoinBlockModel : public DamageOnNearBurstBlockModel {
public:
    static void describe(Describe<BonusCoinBlockModel>&);
};

class TurtleBlockModel : public DamageOnNearBurstBlockModel {
public:
    static void describe(Describe<TurtleBlockModel>&);
};

class RockBlockModel : public DamageOnNearBurstBlockModel {
public:
    static void describe(Describe<RockBlockModel>&);
};

class TowelRollBlockModel : public DamageOnNearBurstBlockModel {
public:
    static void describe(Describe<TowelRollBlockModel>&);
};

class FireflyJarBlockModel : public DamageOnNearBurstBlockModel {
public:
    bool isDamagable() const override { return true; }
    static void describe(Describe<FireflyJarBlockModel>&);
};

class JellyBlockModel : public DamageOnNearBurstBlockModel {
public:
    DamageType nearBurstDamageType() const override {
        return BlockModel::nearBurstDamageType() | DamageType::Elements;
    }
    static void describe(Describe<JellyBlockModel>&);
};

class LanternBlockModel : public DamageOnNearBurstBlockModel {
public:
    // Each stands for every colour.
    std::vector<int> getLifeCounts() const override { return {2, 1}; }
    std::vector<std::string> getPossibleGeneratedBlocks() const override;
    static void describe(Describe<LanternBlockModel>&);
};

class LabelGeneratorBlockModel : public DamageOnNearBurstBlockModel {
public:
    int period = 0; // moves between two labels
    static void describe(Describe<LabelGeneratorBlockModel>&);
};

class StingrayBlockModel : public DamageOnNearBurstBlockModel {
public:
    int timeout = 0;
    static void describe(Describe<StingrayBlockModel>&);
};

class BucketBlockModel : public DamageOnNearBurstBlockModel {
public:
    int period = 0;                      // moves between two drops
    int dropCount = 0;                   // 0 means 3
    int startGenerationCounterValue = 0; // moves counted already at the start
    bool isDamagable() const override { return true; }
    static void describe(Describe<BucketBlockModel>&);
};

class SharkBlockModel : public DamageOnNearBurstBlockModel {
public:
    int period = 0;       // moves between two actions
    int stunDuration = 0; // in moves
    int deltaStep = 0;    // the change of the moves that are left when it acts
    int startStepAddingCounterValue = 0;
    static void describe(Describe<SharkBlockModel>&);
};

class SurpriseBlockModel : public DamageOnNearBurstBlockModel {
public:
    std::vector<float> countProbabilities; // entry i: of i + 1 blocks
    std::vector<int> spawningBlocks;       // ids of models
    std::vector<float> spawnProbabilities; // of each of these
    std::vector<int> chosenToMake() const override { return spawningBlocks; }
    static void describe(Describe<SurpriseBlockModel>&);
};

}
