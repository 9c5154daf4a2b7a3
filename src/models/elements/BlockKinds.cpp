/*
 * Describes the kinds of blocks a level can hold, so that they can be created and filled from
 * data. A description names the base class, the type it is created as, usually the text that
 * stands for the kind, and the fields with their keys. After the descriptions come the methods
 * that depend on a block's view or colour: what it may generate, which link bits it has, and which
 * bits count when two blocks are compared.
 */
#include "models/elements/BlockKinds.h"

#include "models/elements/BlockIds.h"

namespace game {

// The compiler checks the classes and member pointers in these descriptions, but not the texts. A
// misspelt text still builds and then simply matches nothing in the data.
DESCRIBE(MulticolorBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "multicolorBlock");
}
DESCRIBE(HelperBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(elementType, "helperBlock"); }
DESCRIBE(CellGeneratorBlockModel) {
    // The spaces belong to the text, although most kinds are written as one word.
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "cell generator block");
}
DESCRIBE(LampBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(elementType, "lampBlock"); }
DESCRIBE(IvyBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(elementType, "ivyBlock"); }
DESCRIBE(ButterflyBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "butterflyBlock");
}
DESCRIBE(FireflyBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(elementType, "fireflyBlock"); }
DESCRIBE(AutoCollectingBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "autoCollectingBlock");
}
DESCRIBE(AppleBlockModel) {
    // The base is the nearest described class, here AutoCollectingBlockModel, while creates()
    // names BaseModel for derived kinds too, so that all of them are made through the same root
    // type.
    d.base<AutoCollectingBlockModel>().creates<BaseModel>().tag(elementType, "appleBlock");
}
DESCRIBE(UnShufflableBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "unShufflableBlock");
}
DESCRIBE(MovesChangeBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "movesChangeBlock");
    // A field has two names: the first is that of the description, the one under modelField is the
    // key in the data. They can differ by more than the capital, as "StripeWidth" and "stripWidth"
    // do further down.
    d.field("MovesChange", &MovesChangeBlockModel::movesChange).tag(modelField, "movesChange");
}
// Has no elementType text, so it can't be found by one; its field is described all the same.
DESCRIBE(AdditionalStepsBlockModel) {
    d.base<BlockModel>().creates<BaseModel>();
    d.field("StepsDelta", &AdditionalStepsBlockModel::stepsDelta).tag(modelField, "stepsDelta");
}
DESCRIBE(UdModificationApplyBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "UDModificationApplyBlockModel");
    d.field("UdModifications", &UdModificationApplyBlockModel::udModifications)
        .tag(modelField, "udModifications");
}
DESCRIBE(TntBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "tntBlock");
    d.field("StepCount", &TntBlockModel::stepCount).tag(modelField, "stepCount");
}
DESCRIBE(ColorShuffleBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "colorShuffleBlock");
    d.field("ColorShufflePeriod", &ColorShuffleBlockModel::colorShufflePeriod)
        .tag(modelField, "colorShufflePeriod");
    // The blockIds tag is needed because the level's text holds names of blocks here, while the
    // field holds their ids. Without it the names would be taken for ordinary values.
    d.field("AvailableBlocks", &ColorShuffleBlockModel::availableBlocks)
        .tag(modelField, "availableBlocks")
        .tag(blockIds, "yes");
}

// The type is set by hand, as the description below carries no elementType text. Whoever changes
// "characterBlock" has to do it here.
CharacterBlockModel::CharacterBlockModel() {
    type = "characterBlock";
    view = "characterBlockView";
    lifeCount = -1; // no damage ends it
    minBlockInMatch3 = -1;
    staysInMix = true;
}
DESCRIBE(CharacterBlockModel) { d.base<BlockModel>().creates<BaseModel>(); }

DESCRIBE(FireworksBoxBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "fireworkBoxBlock");
}
DESCRIBE(ArisingBlockModel) { d.base<BlockModel>().creates<BaseModel>().tag(elementType, "arisingBlock"); }
DESCRIBE(BombBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "bombBlock");
    // Described once for all bombs. The four kinds below that have BombBlockModel as their base
    // add only their own text.
    d.field("Radius", &BombBlockModel::radius).tag(modelField, "radius");
}
DESCRIBE(BigBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(elementType, "bigBombBlock");
}
DESCRIBE(TntBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(elementType, "tntBombBlock");
}
DESCRIBE(BigTntBombBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(elementType, "bigTntBombBlock");
}
// A firework counts as a bomb and has a radius, whereas FireworksBoxBlockModel and
// BigFireworkBlockModel have other bases.
DESCRIBE(FireworkBlockModel) {
    d.base<BombBlockModel>().creates<BaseModel>().tag(elementType, "fireworkBlock");
}
DESCRIBE(StripBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "stripBlock");
    d.field("StripeWidth", &StripBlockModel::stripeWidth).tag(modelField, "stripWidth");
    d.field("IsVertical", &StripBlockModel::isVertical).tag(modelField, "isVertical");
}
// The horizontal and the vertical line differ here in their text alone; neither description sets
// isVertical.
DESCRIBE(HlineBlockModel) { d.base<StripBlockModel>().creates<BaseModel>().tag(elementType, "hlineBlock"); }
DESCRIBE(VlineBlockModel) { d.base<StripBlockModel>().creates<BaseModel>().tag(elementType, "vlineBlock"); }
// Not a strip itself: it has two widths, one for each direction, under the shortened keys
// "vStripWidth" and "hStripWidth".
DESCRIBE(CrossBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "crossBlock");
    d.field("VerticalStripWidth", &CrossBlockModel::verticalStripWidth).tag(modelField, "vStripWidth");
    d.field("HorizontalStripWidth", &CrossBlockModel::horizontalStripWidth).tag(modelField, "hStripWidth");
}
// The fields of movement are described here for crab, tornado and climber, which add only their
// text. A field added here reaches all three.
DESCRIBE(MovableBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "movableBlock");
    d.field("Period", &MovableBlockModel::period).tag(modelField, "period");
    d.field("MinSpeed", &MovableBlockModel::minSpeed).tag(modelField, "minSpeed");
    d.field("Speed", &MovableBlockModel::speed).tag(modelField, "speed");
    d.field("MaxSpeed", &MovableBlockModel::maxSpeed).tag(modelField, "maxSpeed");
    d.field("Direction", &MovableBlockModel::direction).tag(modelField, "direction");
    d.field("IsReplaced", &MovableBlockModel::isReplaced).tag(modelField, "isReplaced");
}
DESCRIBE(CrabBlockModel) { d.base<MovableBlockModel>().creates<BaseModel>().tag(elementType, "crabBlock"); }
DESCRIBE(TornadoBlockModel) {
    d.base<MovableBlockModel>().creates<BaseModel>().tag(elementType, "tornadoBlock");
}
DESCRIBE(ClimberBlockModel) {
    d.base<MovableBlockModel>().creates<BaseModel>().tag(elementType, "climberBlock");
}
// Has a period and a direction like the movable blocks, but isn't one of them, so both are
// described again.
DESCRIBE(ShufflerBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "shufflerBlock");
    d.field("Period", &ShufflerBlockModel::period).tag(modelField, "period");
    d.field("StartShuffleCounterValue", &ShufflerBlockModel::startShuffleCounterValue)
        .tag(modelField, "startShuffleCounterValue");
    d.field("Direction", &ShufflerBlockModel::direction).tag(modelField, "direction");
}
DESCRIBE(CrabGeneratorBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "crabGeneratorBlock");
    d.field("Period", &CrabGeneratorBlockModel::period).tag(modelField, "period");
    // The description calls it a target, the data "crabBlock". It refers to another block of the
    // level and therefore carries the blockIds tag.
    d.field("TargetBlock", &CrabGeneratorBlockModel::targetBlock)
        .tag(modelField, "crabBlock")
        .tag(blockIds, "yes");
    // The ":int" is part of this tag's text; the field of the same name in BucketBlockModel goes
    // without it.
    d.field("StartGenerationCounterValue", &CrabGeneratorBlockModel::startGenerationCounterValue)
        .tag(modelField, "startGenerationCounterValue:int");
}
DESCRIBE(CompositionBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "compositionBlock");
    d.field("TriggerBlocksColumns", &CompositionBlockModel::triggerBlocksColumns)
        .tag(modelField, "triggerBlocksCol");
    d.field("TriggerBlocksRows", &CompositionBlockModel::triggerBlocksRows)
        .tag(modelField, "triggerBlocksRow");
    // These are blocks of the level, named in its text, hence the second tag; the columns and rows
    // above are plain values.
    d.field("TriggerBlocks", &CompositionBlockModel::triggerBlocks)
        .tag(modelField, "triggerBlocks")
        .tag(blockIds, "yes");
    d.field("MaxDamagePerBlock", &CompositionBlockModel::maxDamagePerBlock)
        .tag(modelField, "maxDamagePerBlock");
    d.field("IsOneDamagePerStep", &CompositionBlockModel::isOneDamagePerStep_)
        .tag(modelField, "isOneDamagePerStep");
    // The only field of this class without a modelField key, so the data has no name for it.
    d.field("Parts", &CompositionBlockModel::parts);
}
DESCRIBE(AppleBasketBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(elementType, "appleBasketBlock");
}
DESCRIBE(IceGeneratorBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(elementType, "iceGeneratorBlock");
}
// Carries no elementType text, unlike the other compositions.
DESCRIBE(NewIceGeneratorBlockModel) { d.base<CompositionBlockModel>().creates<BaseModel>(); }
DESCRIBE(DamageableIceGeneratorBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(elementType, "damageableIceGeneratorBlock");
}
DESCRIBE(BigFireworkBlockModel) {
    d.base<CompositionBlockModel>().creates<BaseModel>().tag(elementType, "bigFireworkBlock");
    d.field("PeaceCollors", &BigFireworkBlockModel::peaceCollors)
        .tag(modelField, "peaceColors")
        .tag(ordered, "yes");
}
DESCRIBE(DamageOnNearBurstBlockModel) {
    d.base<BlockModel>().creates<BaseModel>().tag(elementType, "damage on near burst block");
    // The ownRule tag goes with equals() at the end of the file, which doesn't compare this bit by
    // simple equality.
    d.field("IsDamageOnNearBurstLinkBit", &DamageOnNearBurstBlockModel::isDamageOnNearBurstLinkBit)
        .tag(modelField, "isDamageOnNearBurstLinkBit")
        .tag(ownRule, "yes");
}
// From here to SurpriseBlockModel the kinds build on DamageOnNearBurstBlockModel. They get the
// link bit and its comparison from there and describe only what they add.
DESCRIBE(PearlBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "pearlBlock");
}
DESCRIBE(BonusCoinBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "bonusCoinBlock");
}
DESCRIBE(TurtleBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "turtleBlock");
}
DESCRIBE(RockBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "rockBlock");
}
DESCRIBE(TowelRollBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "towelRollBlock");
}
DESCRIBE(FireflyJarBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "fireflyJarBlock");
}
DESCRIBE(JellyBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "jellyBlock");
}
DESCRIBE(LanternBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "lanternBlock");
}
DESCRIBE(LabelGeneratorBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "labelGeneratorBlock");
    d.field("Period", &LabelGeneratorBlockModel::period).tag(modelField, "period");
}
DESCRIBE(StingrayBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "stingrayBlock");
    d.field("Timeout", &StingrayBlockModel::timeout).tag(modelField, "timeout");
}
DESCRIBE(BucketBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "bucketBlock");
    d.field("Period", &BucketBlockModel::period).tag(modelField, "period");
    d.field("DropCount", &BucketBlockModel::dropCount).tag(modelField, "dropCount");
    d.field("StartGenerationCounterValue", &BucketBlockModel::startGenerationCounterValue)
        .tag(modelField, "startGenerationCounterValue");
}
DESCRIBE(SharkBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "sharpBlock");
    d.field("Period", &SharkBlockModel::period).tag(modelField, "period");
    d.field("StunDuration", &SharkBlockModel::stunDuration).tag(modelField, "stunDuration");
    d.field("DeltaStep", &SharkBlockModel::deltaStep).tag(modelField, "deltaStep");
    d.field("StartStepAddingCounterValue", &SharkBlockModel::startStepAddingCounterValue)
        .tag(modelField, "startStepAddingCounterValue");
}
DESCRIBE(SurpriseBlockModel) {
    d.base<DamageOnNearBurstBlockModel>().creates<BaseModel>().tag(elementType, "surpriseBlock");
    d.field("countProbabilities", &SurpriseBlockModel::countProbabilities)
        .tag(modelField, "countProbabilities")
        .tag(ordered, "yes");
    // Needs both tags: blockIds because it names blocks, and ordered like the two lists of
    // probabilities around it.
    d.field("spawningBlocks", &SurpriseBlockModel::spawningBlocks)
        .tag(modelField, "spawningBlocks")
        .tag(blockIds, "yes")
        .tag(ordered, "yes");
    d.field("spawnProbabilities", &SurpriseBlockModel::spawnProbabilities)
        .tag(modelField, "spawnProbabilities")
        .tag(ordered, "yes");
}

namespace {

const std::vector<std::string> fireworkViews{"fireworkRed",    "fireworkGreen",  "fireworkBlue",
                                             "fireworkYellow", "fireworkPurple", "fireworkCyan"};

}

// A box with the view "fireworkRandom" can give any of the six colours, added to what the base
// class lists. With another view, such as "fireworkRed", the base class's list is all there is.
std::vector<std::string> FireworksBoxBlockModel::getPossibleGeneratedBlocks() const {
    auto views = BlockModel::getPossibleGeneratedBlocks();
    if (view == "fireworkRandom") views.insert(views.end(), fireworkViews.begin(), fireworkViews.end());
    return views;
}
// Must cover the same six colours as fireworkViews, or a random box would generate a colour it has
// no bit for. The order differs (red is first there, blue here), so don't pair the two by index.
std::vector<int> FireworksBoxBlockModel::getLinkBits() const {
    return view == "fireworkRandom" ? std::vector{LinkBit::blue,   LinkBit::red,    LinkBit::green,
                                                  LinkBit::yellow, LinkBit::purple, LinkBit::cyan}
                                    : BlockModel::getLinkBits();
}

// What arises is a crab of one of six colours, whatever the block's own view; the base class isn't
// asked. A new colour has to be added both here and in getLinkBits(), which lists the same six in
// the same order.
std::vector<std::string> ArisingBlockModel::getPossibleGeneratedBlocks() const {
    return {"redCrabBlock",    "greenCrabBlock",  "blueCrabBlock",
            "yellowCrabBlock", "purpleCrabBlock", "cyanCrabBlock"};
}
std::vector<int> ArisingBlockModel::getLinkBits() const {
    return {LinkBit::red, LinkBit::green, LinkBit::blue, LinkBit::yellow, LinkBit::purple, LinkBit::cyan};
}

// A fixed list of seven views, the last without a colour. The names don't match the link bits one
// for one: there is an orange view but no cyan one.
std::vector<std::string> LanternBlockModel::getPossibleGeneratedBlocks() const {
    return {"lanternBlockRedView",     "lanternBlockYellowView", "lanternBlockOrangeView",
            "lanternBlockPurpureView", "lanternBlockGreenView",  "lanternBlockBlueView",
            "lanternBlockView"};
}

// Decided by the view and not by the class: any view with "lantern" in it, in small letters, such
// as "lanternBlockRedView", answers to all six colours and to everybody. Any other block answers
// to its single bit.
std::vector<int> DamageOnNearBurstBlockModel::getDamageOnNearBurstLinkBit() const {
    if (view.find("lantern") != view.npos)
        return {LinkBit::blue,   LinkBit::green, LinkBit::purple,   LinkBit::red,
                LinkBit::yellow, LinkBit::cyan,  LinkBit::everybody};
    return {isDamageOnNearBurstLinkBit};
}

// The cast relies on BlockModel::equals() having turned away blocks of another class, so that
// check has to stay first. The bits are taken from the other block: if it is a lantern, this one
// may have any of the seven, so red matches a lantern set to blue. Otherwise the list has one
// entry and the bits must be the same.
bool DamageOnNearBurstBlockModel::equals(const BaseModel& other) const {
    if (!BlockModel::equals(other)) return false;
    auto bits = static_cast<const DamageOnNearBurstBlockModel&>(other).getDamageOnNearBurstLinkBit();
    return std::ranges::find(bits, isDamageOnNearBurstLinkBit) != bits.end();
}

}
