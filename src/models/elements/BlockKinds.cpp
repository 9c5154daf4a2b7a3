#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(MulticolorBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "multicolorBlock");
}
DESCRIBE(HelperBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "helperBlock"); }
DESCRIBE(CellGeneratorBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "cell generator block");
}
DESCRIBE(LampBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "lampBlock"); }
DESCRIBE(IvyBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "ivyBlock"); }
DESCRIBE(ButterflyBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "butterflyBlock");
}
DESCRIBE(FireflyBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "fireflyBlock"); }
DESCRIBE(AutoCollectingBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "autoCollectingBlock");
}
DESCRIBE(AppleBlockModel) {
    d.base<AutoCollectingBlockModel>().creates<BaseModel>().tag(ElementType, "appleBlock");
}
DESCRIBE(UnShufflableBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "unShufflableBlock");
}
DESCRIBE(MovesChangeBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "movesChangeBlock");
    d.field("MovesChange", &MovesChangeBlockModel::MovesChange).tag(ModelField, "movesChange");
}
DESCRIBE(AdditionalStepsBlockModel) {
    d.base<BlockModel>().creates<BaseModel>();
    d.field("StepsDelta", &AdditionalStepsBlockModel::StepsDelta).tag(ModelField, "stepsDelta");
}
DESCRIBE(UdModificationApplyBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "UDModificationApplyBlockModel");
    d.field("UdModifications", &UdModificationApplyBlockModel::UdModifications)
        .tag(ModelField, "udModifications");
}
DESCRIBE(TntBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "tntBlock");
    d.field("StepCount", &TntBlockModel::StepCount).tag(ModelField, "stepCount");
}
DESCRIBE(ColorShuffleBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "colorShuffleBlock");
    d.field("ColorShufflePeriod", &ColorShuffleBlockModel::ColorShufflePeriod)
        .tag(ModelField, "colorShufflePeriod");
    d.field("AvailableBlocks", &ColorShuffleBlockModel::AvailableBlocks).tag(ModelField, "availableBlocks");
}

CharacterBlockModel::CharacterBlockModel() {
    Type = "characterBlock";
    View = "characterBlockView";
    LifeCount = -1; // no damage ends it
    MinBlockInMatch3 = -1;
}
DESCRIBE(CharacterBlockModel) { d.base<BlockModel>().creates<BaseModel>(); }

DESCRIBE(FireworksBoxBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "fireworkBoxBlock");
}
DESCRIBE(ArisingBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "arisingBlock"); }
DESCRIBE(BombBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "bombBlock");
    d.field("Radius", &BombBlockModel::Radius).tag(ModelField, "radius");
}
DESCRIBE(BigBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(ElementType, "bigBombBlock");
}
DESCRIBE(TntBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(ElementType, "tntBombBlock");
}
DESCRIBE(BigTntBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(ElementType, "bigTntBombBlock");
}
DESCRIBE(FireworkBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(ElementType, "fireworkBlock");
}
DESCRIBE(StripBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "stripBlock");
    d.field("StripeWidth", &StripBlockModel::StripeWidth).tag(ModelField, "stripWidth");
    d.field("IsVertical", &StripBlockModel::IsVertical).tag(ModelField, "isVertical");
}
DESCRIBE(HlineBlockModel) { d.base<StripBlockModel>().creates<BaseModel>().tag(ElementType, "hlineBlock"); }
DESCRIBE(VlineBlockModel) { d.base<StripBlockModel>().creates<BaseModel>().tag(ElementType, "vlineBlock"); }
DESCRIBE(CrossBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "crossBlock");
    d.field("VerticalStripWidth", &CrossBlockModel::VerticalStripWidth).tag(ModelField, "vStripWidth");
    d.field("HorizontalStripWidth", &CrossBlockModel::HorizontalStripWidth).tag(ModelField, "hStripWidth");
}
DESCRIBE(MovableBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "movableBlock");
    d.field("Period", &MovableBlockModel::Period).tag(ModelField, "period");
    d.field("MinSpeed", &MovableBlockModel::MinSpeed).tag(ModelField, "minSpeed");
    d.field("Speed", &MovableBlockModel::Speed).tag(ModelField, "speed");
    d.field("MaxSpeed", &MovableBlockModel::MaxSpeed).tag(ModelField, "maxSpeed");
    d.field("Direction", &MovableBlockModel::Direction).tag(ModelField, "direction");
    d.field("IsReplaced", &MovableBlockModel::IsReplaced).tag(ModelField, "isReplaced");
}
DESCRIBE(CrabBlockModel) { d.base<MovableBlockModel>().creates<BaseModel>().tag(ElementType, "crabBlock"); }
DESCRIBE(TornadoBlockModel) {
    d.base<MovableBlockModel>().creates<BaseModel>().tag(ElementType, "tornadoBlock");
}
DESCRIBE(ClimberBlockModel) {
    d.base<MovableBlockModel>().creates<BaseModel>().tag(ElementType, "climberBlock");
}
DESCRIBE(ShufflerBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "shufflerBlock");
    d.field("Period", &ShufflerBlockModel::Period).tag(ModelField, "period");
    d.field("StartShuffleCounterValue", &ShufflerBlockModel::StartShuffleCounterValue)
        .tag(ModelField, "startShuffleCounterValue");
    d.field("Direction", &ShufflerBlockModel::Direction).tag(ModelField, "direction");
}
DESCRIBE(CrabGeneratorBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "crabGeneratorBlock");
    d.field("Period", &CrabGeneratorBlockModel::Period).tag(ModelField, "period");
    d.field("TargetBlock", &CrabGeneratorBlockModel::TargetBlock).tag(ModelField, "crabBlock");
    d.field("StartGenerationCounterValue", &CrabGeneratorBlockModel::StartGenerationCounterValue)
        .tag(ModelField, "startGenerationCounterValue:int");
}
DESCRIBE(CompositionBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "compositionBlock");
    d.field("TriggerBlocksColumns", &CompositionBlockModel::TriggerBlocksColumns)
        .tag(ModelField, "triggerBlocksCol");
    d.field("TriggerBlocksRows", &CompositionBlockModel::TriggerBlocksRows)
        .tag(ModelField, "triggerBlocksRow");
    d.field("TriggerBlocks", &CompositionBlockModel::TriggerBlocks).tag(ModelField, "triggerBlocks");
    d.field("MaxDamagePerBlock", &CompositionBlockModel::MaxDamagePerBlock)
        .tag(ModelField, "maxDamagePerBlock");
    d.field("IsOneDamagePerStep", &CompositionBlockModel::isOneDamagePerStep)
        .tag(ModelField, "isOneDamagePerStep");
}
DESCRIBE(AppleBasketBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(ElementType, "appleBasketBlock");
}
DESCRIBE(IceGeneratorBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(ElementType, "iceGeneratorBlock");
}
DESCRIBE(NewIceGeneratorBlockModel) { d.base<CompositionBlockModel>().creates<BaseModel>(); }
DESCRIBE(DamageableIceGeneratorBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(ElementType, "damageableIceGeneratorBlock");
}
DESCRIBE(BigFireworkBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(ElementType, "bigFireworkBlock");
    d.field("PeaceCollors", &BigFireworkBlockModel::PeaceCollors)
        .tag(ModelField, "peaceColors")
        .tag(Ordered, "yes");
}
DESCRIBE(DamageOnNearBurstBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(ElementType, "damage on near burst block");
    d.field("IsDamageOnNearBurstLinkBit", &DamageOnNearBurstBlockModel::IsDamageOnNearBurstLinkBit)
        .tag(ModelField, "isDamageOnNearBurstLinkBit")
        .tag(OwnRule, "yes");
}
DESCRIBE(PearlBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "pearlBlock");
}
DESCRIBE(BonusCoinBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "bonusCoinBlock");
}
DESCRIBE(TurtleBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "turtleBlock");
}
DESCRIBE(RockBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "rockBlock");
}
DESCRIBE(TowelRollBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "towelRollBlock");
}
DESCRIBE(FireflyJarBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "fireflyJarBlock");
}
DESCRIBE(JellyBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "jellyBlock");
}
DESCRIBE(LanternBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "lanternBlock");
}
DESCRIBE(LabelGeneratorBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "labelGeneratorBlock");
    d.field("Period", &LabelGeneratorBlockModel::Period).tag(ModelField, "period");
}
DESCRIBE(StingrayBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "stingrayBlock");
    d.field("Timeout", &StingrayBlockModel::Timeout).tag(ModelField, "timeout");
}
DESCRIBE(BucketBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "bucketBlock");
    d.field("Period", &BucketBlockModel::Period).tag(ModelField, "period");
    d.field("DropCount", &BucketBlockModel::DropCount).tag(ModelField, "dropCount");
    d.field("StartGenerationCounterValue", &BucketBlockModel::StartGenerationCounterValue)
        .tag(ModelField, "startGenerationCounterValue");
}
DESCRIBE(SharkBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "sharpBlock");
    d.field("Period", &SharkBlockModel::Period).tag(ModelField, "period");
    d.field("StunDuration", &SharkBlockModel::StunDuration).tag(ModelField, "stunDuration");
    d.field("DeltaStep", &SharkBlockModel::DeltaStep).tag(ModelField, "deltaStep");
    d.field("StartStepAddingCounterValue", &SharkBlockModel::StartStepAddingCounterValue)
        .tag(ModelField, "startStepAddingCounterValue");
}
DESCRIBE(SupriseBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(ElementType, "surpriseBlock");
    d.field("countProbabilities", &SupriseBlockModel::countProbabilities)
        .tag(ModelField, "countProbabilities")
        .tag(Ordered, "yes");
    d.field("spawningBlocks", &SupriseBlockModel::spawningBlocks)
        .tag(ModelField, "spawningBlocks")
        .tag(Ordered, "yes");
    d.field("spawnProbabilities", &SupriseBlockModel::spawnProbabilities)
        .tag(ModelField, "spawnProbabilities")
        .tag(Ordered, "yes");
}

namespace {

const std::vector<std::string> fireworkViews{"fireworkRed",    "fireworkGreen",  "fireworkBlue",
                                             "fireworkYellow", "fireworkPurple", "fireworkCyan"};

}

const std::set<std::string> SupriseBlockModel::BONUS_HASH{
    "fireworkBlockView", "bigBombBlockView", "bigTntBombBlockView", "tntBombBlockView",
    "fireworkRed",       "fireworkGreen",    "fireworkBlue",        "fireworkYellow",
    "fireworkPurple",    "fireworkCyan",     "fireworkRandom"};

std::vector<std::string> FireworksBoxBlockModel::GetPossibleGeneratedBlocks() const {
    auto views = BlockModel::GetPossibleGeneratedBlocks();
    if (View == "fireworkRandom") views.insert(views.end(), fireworkViews.begin(), fireworkViews.end());
    return views;
}
std::vector<int> FireworksBoxBlockModel::GetLinkBits() const {
    return View == "fireworkRandom" ? std::vector{32, 256, 64, 512, 128, 1024} : BlockModel::GetLinkBits();
}

std::vector<std::string> ArisingBlockModel::GetPossibleGeneratedBlocks() const {
    return {"redCrabBlock",    "greenCrabBlock",  "blueCrabBlock",
            "yellowCrabBlock", "purpleCrabBlock", "cyanCrabBlock"};
}
std::vector<int> ArisingBlockModel::GetLinkBits() const { return {256, 64, 32, 512, 128, 1024}; }

std::vector<std::string> LanternBlockModel::GetPossibleGeneratedBlocks() const {
    return {"lanternBlockRedView",     "lanternBlockYellowView", "lanternBlockOrangeView",
            "lanternBlockPurpureView", "lanternBlockGreenView",  "lanternBlockBlueView",
            "lanternBlockView"};
}

std::vector<int> DamageOnNearBurstBlockModel::GetDamageOnNearBurstLinkBit() const {
    if (View.find("lantern") != View.npos) return {32, 64, 128, 256, 512, 1024, linkBitEverybody};
    return {IsDamageOnNearBurstLinkBit};
}

bool DamageOnNearBurstBlockModel::Equals(const BaseModel& other) const {
    if (!BlockModel::Equals(other)) return false;
    auto bits = static_cast<const DamageOnNearBurstBlockModel&>(other).GetDamageOnNearBurstLinkBit();
    return std::ranges::find(bits, IsDamageOnNearBurstLinkBit) != bits.end();
}

}
