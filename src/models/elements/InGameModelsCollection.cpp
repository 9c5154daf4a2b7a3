/*
 * Builds the built-in board elements from one compact text table and answers lookups on the
 * result. The constructor walks `rows` once, on the first use of instance(): small readers cut the
 * columns into lists, the engine's type descriptions create a model from the name of its class,
 * and its members are filled from the columns and then from the `more` text. A model's position in
 * models_ is its id, so the order of the rows is itself data. The same walk fills families_ and
 * simulated_, both keyed by view instead of id. Afterwards the methods only read these containers,
 * and models leave as clones.
 */
#include "models/elements/InGameModelsCollection.h"

#include "core/json/FieldJson.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/LinkBit.h"

namespace game {

namespace {

// A row makes as many models as its longest column has entries; shorter columns begin again. In views "box#1-5" is
// short for five of them, and "*Block" for one of each colour.
struct Row {
    // The name of a model class as the engine's description knows it. It is looked up at run time,
    // so a misspelt name compiles and is refused only when the registry is first built.
    const char* kind;
    // Assigned to GridObjectModel::type, a std::string, so null fits only a kind outside that
    // class, as in the conveyer row. getFixedBlockModelView compares it to find the siblings of a
    // block.
    const char* type;
    // Views needn't be unique to a model: fireflyJar is one view with eight entries of lives, so
    // eight models share it.
    const char* views;
    // Pairs with the views by position: orange_box_#1-3 with 1,2,3 makes three models of one, two
    // and three lives, while a single entry serves the whole row.
    const char* lives;
    // D: dynamic, B: damage passes on, C: carpets stop at it, N: damage to it doesn't count for its neighbours,
    // M: a mix of the board leaves it where it is, O: it only covers other blocks, W: crabs climb past it.
    // And what never lies there: i: ink, v: vines, c: cable, q: ice cubes.
    const char* flags = "";
    // Colour names or numbers, paired by position like the lives. Only blocks take them, so the
    // row of a cell can leave the default.
    const char* linkBits = "0";
    // One number for the whole row, not a column. It goes into minBlockInMatch3, which only blocks
    // have.
    int minInMatch = 0;
    // Fields are divided by semicolons and applied after the columns, so one that names the same
    // member as a column has the last word. The number of values counts towards the number of
    // models: MovesChange=1|2|3|4|5 makes five models out of a single view.
    const char* more = "";      // further fields: "Radius=2", one value for each model divided by |
    // Shared out over the views, not the models, because simulated_ is keyed by view; the values
    // must be whole numbers, as they go through std::stoi. Even block=0 has an effect: it gives
    // the view an entry in simulated_, and that keeps simulated() from turning the block into a
    // wall.
    const char* simulated = ""; // on the simulated board, in the same form
};

// Used both as a column of link bits and as the source of the views that * makes, so the two pair
// up by position. With *BombBlock the seventh model is blackBombBlock, which takes the seventh
// BlastRadius, 0, and the seventh Blast, whirl. Another order would move ids and put such lists
// out of step.
constexpr const char* eachColour = "red,green,blue,yellow,purple,cyan,black";
// A single name in the table of read(), so it gives the whole row one link bit and, unlike
// eachColour, doesn't lengthen the row.
constexpr const char* all = "everybody";
// Ends up in `type`, the tag that level files hold, so its wording can't be changed here alone.
// Many rows share it; getFixedBlockModelView tells them apart by their near-burst link bit and
// lives.
constexpr const char* nearBurst = "damage on near burst block";

// New rows come at the end, so that no model gets another id. The remarks tell the id of the next one.
const Row rows[] = {
    // 0
    {"BlockModel", "colorBlock", "bv_blackLabel", "1", "DBO", all, 3, "Spreads=true", "covers=16384;goal=60"},
    {"BlockModel", "colorBlock",
     "bv_shrimp,bv_fish,bv_cuttlefish,bv_newyear_rocket,bv_newyear_snowball,bv_newyear_toy#1-3", "1", "DB",
     all, 3, "", "covers=32768|49152|65536|0|0|0|0|0;goal=61|62|63|0|0|0|0|0"},
    {"StripBlockModel", "stripBlock", "vStripBlock,hStripBlock", "1", "DB", all, 3,
     "StripeWidth=1;IsVertical=true|false"},
    {"CrossBlockModel", "crossBlock", "crossBlock", "1", "DB", all, 3,
     "VerticalStripWidth=1;HorizontalStripWidth=1"},
    {"BlockModel", "hlineBlock", "*HlineBlock", "1", "DB", eachColour, 3},
    {"BlockModel", "vlineBlock", "*VlineBlock", "1", "DB", eachColour, 3},
    {"BlockModel", "helperBlock", "*HelperBlock", "1", "DB", eachColour, 3, "", "covers=33554432"},
    {"BlockModel", "bombBlock", "*BombBlock", "1", "DB", eachColour, 3,
     "BlastRadius=1|1|1|1|1|1|0;Blast=bomb|bomb|bomb|bomb|bomb|bomb|whirl;TakesPlace=true",
     "covers=67108864"},
    // 40
    {"BlockModel", "colorBlock", "randomBlock#1-7", "1", "DB", "0", 3},
    {"BlockModel", "fireworkBlock", "fireworkBlockView", "1", "DBq", "0", 3,
     "Rank=1;Coins=1;BlastRadius=1;TakesPlace=true;AdditionPlace=2", "block=77;goal=114"},
    {"BigBombBlockModel", "bigBombBlock", "bigBombBlockView", "1", "DBq", "0", 0,
     "Radius=2;Rank=2;Coins=2;BlastRadius=2;Blast=bomb;TakesPlace=true;AdditionPlace=3", "block=78;goal=115"},
    {"TntBombBlockModel", "tntBombBlock", "tntBombBlockView", "1", "DBq", "0", 0,
     "Radius=3;Rank=3;Coins=4;BlastRadius=3;Blast=dynamite;TakesPlace=true;AdditionPlace=4",
     "block=79;goal=116"},
    {"BigTntBombBlockModel", "bigTntBombBlock", "bigTntBombBlockView", "1", "DBq", "0", 0,
     "Radius=4;Rank=4;Coins=5;BlastRadius=4;Blast=powderCrate;TakesPlace=true;AdditionPlace=5",
     "block=80;goal=117"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "bv_octopusTopLeft,bv_octopusTopRight,bv_octopusBottomLeft,bv_octopusBottomRight,bv_ePirateTopLeft,bv_"
     "ePirateTopRight,bv_ePirateBottomLeft,bv_ePirateBottomRight",
     "-1", "q", "0", 3, "Badness=2", "block=11|11|11|11|16|16|17|16"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "basketTopLeft,basketTopRight,basketBottomLeft,basketBottomRight", "-1", "Civq", "0", 3,
     "FreesTargets=true", "block=100"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "iceGeneratorTopLeft,iceGeneratorTopRight,iceGeneratorBottomLeft,iceGeneratorBottomRight", "-1", "q",
     "0", 3, "", "block=122"},
    // 67
    {"BlockModel", "colorBlock", "redBlock,greenBlock,blueBlock,yellowBlock,purpleBlock", "1", "DB",
     "red,green,blue,yellow,purple", 3, "IsLinkbitComboDamage=true"},
    {"MulticolorBlockModel", "multicolorBlock", "multicolorBlock", "1", "DB", "0", 3,
     "Rank=5;Coins=3;AdditionPlace=1", "block=8;goal=126"},
    {"BlockModel", "colorBlock", "cyanBlock", "1", "DB", "cyan", 3},
    {"BucketBlockModel", "bucketBlock", "bv_bucket", "-1", "q", "0", 3,
     "Period=5;DropCount=4;FreesTargets=true;IsObstacle=false;Makes=[cyanBlock];Badness=1", "block=88"},
    {"DamageOnNearBurstBlockModel", nearBurst, "bv_plagueEmitter", "-1", "ivcq", "0", 3,
     "Makes=[bv_plague];Badness=2", "block=10"},
    {"BlockModel", "colorBlock", "blackBlock", "1", "DB", "black", 3},
    {"TntBlockModel", "tntBlock", "redTnt,greenTnt,yellowTnt,blueTnt,purpleTnt,cyanTnt", "1", "DBq",
     "red,green,yellow,blue,purple,cyan", 3, "Badness=3", "covers=256;goal=70|74|72|71|73|75"},
    {"BlockModel", "colorBlock", "bv_thing1", "-1", "DBivq", "0", 3, "", "block=21;goal=21"},
    {"BlockModel", "colorBlock", "bv_thing#2-5", "-1", "Div", "0", 3, "",
     "block=22|23|24|25;goal=22|23|24|25"},
    {"CrabGeneratorBlockModel", "crabGeneratorBlock", "bv_crabCave,bv_crabCaveTwo", "-1", "", "0", 3,
     "Period=5", "block=14"},
    // 90
    {"TntBlockModel", "tntBlock", "blackTnt", "1", "DBq", "black", 3, "", "covers=256"},
    {"BlockModel", "colorBlock", "bv_drib", "1", "DB", "color7", 3},
    {"DamageOnNearBurstBlockModel", nearBurst, "bv_spider", "-1", "q", "0", 3, "Badness=2", "block=15"},
    {"BlockModel", "colorBlock", "bv_barrel", "-1", "D", "0", 3, "", "block=20;goal=20"},
    {"DamageOnNearBurstBlockModel", nearBurst, "pearl,pearl2", "1,2", "DCWivq", "0", 0, "CountsAs=pearl",
     "block=52;goal=86"},
    {"MovesChangeBlockModel", "movesChangeBlock", "movesChangeBlockView", "1", "DBMOq", all, 3,
     "MovesChange=1|2|3|4|5;RocketAim=never", "covers=1073741824"},
    {"BlockModel", "colorBlock", "bv_anchor1,bv_anchor2,bv_shell1,bv_shell2,bv_starfish", "-1", "D", "0", 3,
     "", "block=26|27|28|29|30;goal=26|27|28|29|30"},
    {"BlockModel", "colorBlock", "bv_wall", "-1", "", "0", 3},
    // 107
    {"FireworksBoxBlockModel", "fireworkBoxBlock",
     "fireworkRed,fireworkGreen,fireworkBlue,fireworkYellow,fireworkPurple,fireworkCyan", "1", "DBMiq",
     "red,green,blue,yellow,purple,cyan", 3,
     "CountsAs=fireworkRandom;HelperView=fireworkHelper;TakesPlace=true",
     "covers=33554432;goal=119|123|120|121|122|124"},
    {"LabelGeneratorBlockModel", "labelGeneratorBlock", "bv_gun", "3", "", "0", 3,
     "Period=1;Makes=[bv_blackLabel];Badness=1"},
    {"ShufflerBlockModel", "shufflerBlock", "bv_ghost", "-1", "", "0", 3, "Period=3;Direction=2"},
    {"BlockModel", "colorBlock", "statueBlockView#1-3", "1,2,3", "Civq", "0", 3, "CountsAs=statueBlockView1",
     "block=101;goal=132"},
    {"PearlBlockModel", "pearlBlock", "bv_pearl5", "5", "q", "0", 3},
    {"SharkBlockModel", "sharpBlock", "bv_shark", "-1", "", "0", 3,
     "Period=2;StunDuration=2;DeltaStep=-1;Badness=1"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "bv_halloween_bossLeftTop,bv_halloween_bossRightTop,bv_halloween_bossLeftBottom,bv_halloween_"
     "bossRightBottom",
     "-1", "q", "0", 3},
    {"BlockModel", "colorBlock",
     "bv_halloween_acorn,bv_halloween_apple,bv_halloween_lavender,bv_halloween_broom", "-1", "D", "0", 3},
    {"BlockModel", "colorBlock", "bv_halloween_pumpkin", "1", "DB", "black", 3},
    {"PearlBlockModel", "pearlBlock", "bv_halloween_pearl5", "5", "q", "0", 3},
    // 130
    {"FireflyJarBlockModel", "fireflyJarBlock", "fireflyJar", "1,2,3,4,5,6,10,-1", "CNivq", "0", 0,
     "FreesTargets=true;Makes=[fireflyBlockView]", "block=87"},
    {"AutoCollectingBlockModel", "autoCollectingBlock", "emeraldBlockView", "1", "Div", "0", 0, "",
     "block=90;goal=118"},
    {"AutoCollectingBlockModel", "autoCollectingBlock", "cherryBlockView", "0", "", "0", 0, "",
     "block=99;goal=128"},
    {"BucketBlockModel", "bucketBlock", "trv_bucket", "-1", "ivcq", "0", 3,
     "Period=3;DropCount=4;FreesTargets=true;IsObstacle=false;Makes=[purpleBlock]", "block=89"},
    {"SurpriseBlockModel", "surpriseBlock", "surpriseBlockView", "1,2,3,4", "Civq", "0", 0, "",
     "block=102;goal=138"},
    {"ArisingBlockModel", "arisingBlock",
     "redCrabBlock,greenCrabBlock,blueCrabBlock,yellowCrabBlock,purpleCrabBlock,cyanCrabBlock", "1", "DBMiq",
     "red,green,blue,yellow,purple,cyan", 3, "CountsAs=redCrabBlock;IsLinkbitComboDamage=true",
     "covers=81920;goal=64"},
    {"LanternBlockModel", "lanternBlock", "lanternBlockView", "2", "DWiq", "0", 3,
     "IsDamageOnNearBurstLinkBit=everybody;RocketAim=lastLife;IsObstacle=false", "block=110;goal=134"},
    {"DamageOnNearBurstBlockModel", "colorBlock", "bv_webEmitter", "1", "O", all, 3, "Badness=2",
     "covers=8192"},
    {"IceGeneratorBlockModel", "iceGeneratorBlock", "bv_snowman1,bv_snowman2", "6", "", all, 3,
     "Makes=[iceBlock1];Badness=3"},
    {"TornadoBlockModel", "tornadoBlock", "bv_tornado", "-1", "", "0", 3,
     "Period=1;MinSpeed=1;Speed=99;MaxSpeed=99;Direction=255;Makes=[bv_lightning]", "covers=8388608"},
    {"ColorShuffleBlockModel", "colorShuffleBlock", "bv_vortex", "1", "DBO", all, 3,
     "ColorShufflePeriod=1;Badness=1", "covers=8257536"},
    {"CrabBlockModel", "crabBlock", "bv_crab2", "2", "O", all, 3,
     "Period=1;MinSpeed=2;Speed=2;MaxSpeed=2;Direction=170;Badness=1", "livesFrom=11"},
    {"BlockModel", "colorBlock", "bv_lightning", "-1", "", "0", 3, "", "covers=16777216"},
    {"CrabBlockModel", "crabBlock", "bv_crab1", "1", "O", all, 3,
     "Period=1;MinSpeed=1;Speed=1;MaxSpeed=1;Direction=170;Badness=1", "livesFrom=11"},
    // 160
    {"DamageOnNearBurstBlockModel", nearBurst, "ruxa_gift#1-3", "1", "q", "0", 3, "", "livesFrom=3"},
    {"UnShufflableBlockModel", "unShufflableBlock", "iceBlock1,iceBlock2", "1,2", "DNOWivq", all, 0,
     "CountsAs=iceBlock1", "livesFrom=27;goal=130"},
    {"DamageOnNearBurstBlockModel", nearBurst, "bv_plague", "1,2", "Civq", "0", 3, "Spreads=true;Badness=2",
     "covers=512;goal=131"},
    {"BlockModel", "colorBlock", "dirtyBlockView", "1", "DMWi", all, 3, "", "covers=1024"},
    {"TowelRollBlockModel", "towelRollBlock", "towelRollBlockView", "1,2,3,4,5", "DWivcq", "0", 0,
     "FreesTargets=true;Makes=[carpetCellView]", "block=118"},
    {"BlockModel", "colorBlock", "randomBlock", "1", "DB", "0", 3},
    {"JellyBlockModel", "jellyBlock", "jellyBlockView", "1,2,3,4", "BCiv", "0", 0, "BurstsAtWin=true",
     "livesFrom=3;goal=80"},
    {"DamageOnNearBurstBlockModel", nearBurst, "earthBlockView", "1,2,3", "DCivq", "0", 0,
     "UnShufflable=true", "covers=536870912"},
    {"BlockModel", "colorBlock", "bv_chain#1-3", "1,2,3", "Niv", all, 3, "CountsAs=bv_chain1;Badness=1",
     "livesFrom=6;goal=107"},
    {"DamageOnNearBurstBlockModel", nearBurst, "ruxa_prison#1-3", "1,2,3", "q", "0", 3, "", "livesFrom=3"},
    // 187
    {"DamageOnNearBurstBlockModel", nearBurst, "orange_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=cyan", "block=75;goal=105"},
    {"DamageOnNearBurstBlockModel", nearBurst, "purple_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=purple", "block=73;goal=103"},
    {"DamageOnNearBurstBlockModel", nearBurst, "yellow_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=yellow", "block=72;goal=102"},
    {"DamageOnNearBurstBlockModel", nearBurst, "green_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=green", "block=74;goal=104"},
    {"DamageOnNearBurstBlockModel", nearBurst, "red_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=red", "block=70;goal=100"},
    {"DamageOnNearBurstBlockModel", nearBurst, "blue_box_#1-3", "1,2,3", "Civq", "0", 3,
     "IsDamageOnNearBurstLinkBit=blue", "block=71;goal=101"},
    {"DamageOnNearBurstBlockModel", nearBurst, "bv_box#1-5", "1,2,3,4,5", "Civq", "0", 3,
     "CountsAs=bv_box1;Badness=1", "livesFrom=3;goal=80"},
    {"BlockModel", "rockBlock", "rockBlockView3", "2", "Civq", "0", 3, "RocketAim=never;AdditionPlace=6",
     "block=123;goal=139"},
    // 211
    {"InGameConveyerModel", nullptr, ",,,,", ""},
    {"TeleportInCellModel", "teleport in cell", "teleport_in", "-1"},
    {"TeleportOutCellModel", "teleport out cell", "teleport_out", "0"},
    {"GravityCellModel", "", ",,,", "0", "", "0", 0, "gravitydir=Down|Left|Up|Right"},
    {"IvyCellModel", "ivyCell", "ivyCellView", "1", "vcq", "0", 0, "Spreads=true;Makes=[ivyBlockView]",
     "ground=4;livesFrom=0;goal=8"},
    {"IvyBlockModel", "ivyBlock", "ivyBlockView", "1", "NOvc", all, 0, "Makes=[ivyCellView]",
     "covers=2;goal=135"},
    {"CellModel", "dummy cell", "bv_ice#1-3", "1,2,3", "c", "0", 0, "CountsAs=bv_ice1",
     "ground=4|8|12;livesFrom=0;goal=8|9|10"},
    {"CellModel", "dummy cell", "bv_halloween_dust", "1", "", "0", 0, "", "ground=4;livesFrom=0;goal=8"},
    {"CarpetCellModel", "carpetCell", "carpetCellView", "-1", "c", "0", 0, "", "ground=4096;goal=127"},
    {"SimpleCellModel", "simpleCell", "simple cell", "-1"},
    {"WallCellModel", "wall cell", "wall_cell", "-1", "", "0", 0, "shuffleLockBit=2|1"},
    // 232
    {"AppleBlockModel", "autoCollectingBlock", "appleBlockView,appleBlockView1,appleBlockView2", "1", "D",
     "0", 0, "", "block=9;goal=129"},
    {"BlockModel", "butterflyBlock",
     "redButterfly,yellowButterfly,greenButterfly,blueButterfly,orangeButterfly,purpleButterfly", "1", "",
     "red,yellow,green,blue,cyan,purple", 3, "",
     "covers=16384|32768|49152|65536|81920|81920;goal=60|61|62|63|64|64"},
    {"BlockModel", "colorBlock", "ruxa_duck#1-4,ruxa_thing#1-5", "-1", "D", "0", 3, "",
     "block=31|32|33|34|35|36|37|38|39;goal=31|32|33|34|35|36|37|38|39"},
    {"AutoCollectingBlockModel", "autoCollectingBlock", "ruxa_animal#1-5", "-1", "", "0", 0, "",
     "block=60|61|62|63|64;goal=91|92|93|94|95"},
    {"DamageOnNearBurstBlockModel", nearBurst, "ruxa_barrel#1-6", "1,2,3,4,5,6", "q", "0", 3, "",
     "block=51;goal=90"},
    // The green shield takes no colour of its own.
    {"DamageOnNearBurstBlockModel", nearBurst,
     "blue_shield,cyan_shield,green_shield,red_shield,purple_shield,yellow_shield", "1", "q", "0", 3,
     "IsDamageOnNearBurstLinkBit=blue|cyan|0|red|purple|yellow",
     "block=71|75|74|70|73|72;goal=101|105|104|100|103|102"},
    {"BearCellModel", "bear cell", "bear_cell", "-1", "c", "0", 0,
     "width=1|2|2|4|3|6|4|8;height=2|1|4|2|6|3|8|4", "goal=112"},
    {"ArisingBlockGeneratorCellModel", "crabGeneratorCell", "", "-1"},
    {"BlockGeneratorCellModel", "block generator cell", "blockGeneratorCell", "-1"},
    {"PlagueGeneratorCellModel", "plagueGeneratorCell", "", "-1"},
    {"BlockCatchCellModel", "block catch cell", "blockCatchCellView", "-1"},
    // 279
    {"CompositionBlockModel", "compositionBlock", "bv_octopusMain,bv_ePirateMain", "12,4", "", "0", 3,
     "MaxDamagePerBlock=[3,3,3,3]|[4,4,4,4];IsOneDamagePerStep=false|true;Parts=bv_octopus|bv_ePirate",
     "block=0;goal=140|141"},
    {"AppleBasketBlockModel", "appleBasketBlock", "appleBasketView", "100", "C", "0", 3,
     "MaxDamagePerBlock=[100,100,100,100];FreesTargets=true;Parts=basket;Makes=[appleBlockView]", "block=0"},
    {"NewIceGeneratorBlockModel", "iceGeneratorBlock", "iceGeneratorBlockView", "100", "c", "0", 0,
     "MaxDamagePerBlock=[100,100,100,100];Parts=iceGenerator;Makes=[iceBlock1]", "block=0"},
    {"CompositionBlockModel", "compositionBlock", "bv_halloween_bossMain", "12", "", "0", 3,
     "MaxDamagePerBlock=[12,12,12,12];IsOneDamagePerStep=true;Parts=bv_halloween_boss"},
    {"BlockModel", "climberBlock", "redCrab,greenCrab,blueCrab,yellowCrab,purpleCrab,cyanCrab", "1", "DB",
     "red,green,blue,yellow,purple,cyan", 3},
    {"BlockModel", "colorBlock", "ruxa_octopus", "-1", "DB", "0", 3},
    {"FireflyBlockModel", "fireflyBlock", "fireflyBlockView", "1", "", "0", 0, "", "block=0;goal=113"},
    {"BlockModel", "rockBlock", "rockBlockView2", "1", "Civq", "0", 3, "RocketAim=never", "block=123"},
    {"BucketBlockModel", "bucketBlock", "trv_bucket2,trv_bucket3", "-1", "cq", "0", 3,
     "Period=3;DropCount=4;StartGenerationCounterValue=1|2;FreesTargets=true;IsObstacle=false;"
     "Makes=[purpleBlock]",
     "block=89"},
    // 295
    {"LanternBlockModel", "lanternBlock",
     "lanternBlockBlueView,lanternBlockGreenView,lanternBlockPurpureView,lanternBlockRedView,"
     "lanternBlockYellowView,lanternBlockOrangeView",
     "1", "DWq", "0", 3,
     "CountsAs=lanternBlockView;IsDamageOnNearBurstLinkBit=blue|green|purple|red|yellow|cyan;RocketAim="
     "lastLife;IsObstacle=false",
     "block=111|112|113|114|115|116;goal=134"},
    {"HelperBlockModel", "surpriseHelperBlock", "surpriseHelperBlockView", "1", "DB", all},
    {"HelperBlockModel", "bucketHelperBlock", "bucketHelperBlockView", "1", "DB", all},
    {"BigFireworkBlockModel", "bigFireworkBlock", "bigFireworkBlockView_#4-6", "4,5,6", "", "0", 3,
     "Blast=bigFirework;Parts=bigFirework;MaxDamagePerBlock=[4,4,4,4]|[5,5,5,5]|[6,6,6,6];PeaceCollors=[blue,"
     "green,purple,red]|"
     "[blue,green,purple,red,yellow]|[blue,green,purple,red,yellow,cyan]",
     "block=119|120|121"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "bigFireworkTopLeft,bigFireworkTopRight,bigFireworkBottomLeft,bigFireworkBottomRight", "-1", "Civq", "0",
     3, "", "block=119"},
    {"BlockModel", "colorBlock", "bubbleBlock", "1", "DBMOWiq", all, 3, "IsLinkbitComboDamage=true",
     "block=124;goal=136"},
    {"FireworksBoxBlockModel", "fireworkBoxBlock", "fireworkRandom", "1", "DBMiq", "blue", 3,
     "HelperView=fireworkHelper;TakesPlace=true", "covers=33554432;goal=126"},
    {"ConductCellModel", "conductCell", "conductCellView", "-2", "c", "0", 0, "", "ground=8192"},
    {"UnShufflableBlockModel", "unShufflableBlock", "conductTargetBlockView", "-1", "q", "0", 0, "",
     "block=125;goal=137"},
    {"DamageableIceGeneratorBlockModel", "damageableIceGeneratorBlock", "damageableIceGeneratorBlockView",
     "0", "Dic", "0", 0, "MaxDamagePerBlock=[100,100,100,100];Parts=damageableIceGenerator;Makes=[iceBlock1]",
     "block=0;goal=142"},
    {"DamageOnNearBurstBlockModel", nearBurst,
     "damageableIceGeneratorTopLeft,damageableIceGeneratorTopRight,damageableIceGeneratorBottomLeft,"
     "damageableIceGeneratorBottomRight",
     "100", "ivq", "0", 3, "", "block=126"},
    // 319
};

// Writes out the short forms in the order in which they stand, since that order decides the ids
// and which lives, colours and values each view is paired with. An entry uses one short form at
// most: # is tested first, so a * in front of a range would stay in the view as it is.
std::vector<std::string> readViews(const Row& row) {
    std::vector<std::string> views;
    for (const std::string& view : Text::split(row.views, ",")) {
        size_t range = view.find('#');
        // The bounds are single characters at fixed places after #, so a range stays within one
        // digit. For orange_box_#1-3 they are '1' and '3', which gives orange_box_1, orange_box_2
        // and orange_box_3. Only the text before # is kept, so nothing may follow the range.
        if (range != view.npos)
            for (char n = view[range + 1]; n <= view[range + 3]; ++n)
                views.push_back(view.substr(0, range) + n);
        else if (view.starts_with('*'))
            for (const std::string& colour : Text::split(eachColour, ","))
                views.push_back(colour + view.substr(1));
        else
            views.push_back(view);
    }
    return views;
}

// Packs the lower-case flags into the bits of GridObjectModel::keepsOut. Case matters: C stops
// carpets, c keeps cable out. "Civq" gives 1 + 2 + 8 = 11, and isClosedTo(Spread::cable) then
// tests 11 & 4, which is 0, so cable isn't kept out.
int spreads(std::string_view flags) {
    using enum Spread;
    int set = 0;
    // The first pair names its type so that the compiler can deduce the element type of the list;
    // the bare braces after it rely on that. A new Spread needs a pair here and a letter that no
    // other flag uses.
    for (auto [letter, what] : {std::pair{'i', ink}, {'v', vine}, {'c', cable}, {'q', iceCube}})
        if (flags.find(letter) != flags.npos) set |= int(what);
    return set;
}

using Fields = std::vector<std::pair<std::string, std::vector<std::string>>>; // with a value for each model

// Cuts in a fixed order: semicolons between fields, the first = between name and values, | between
// the values of successive models. Brackets aren't looked at, so [3,3,3,3]|[4,4,4,4] comes out as
// two whole values that read() opens later. A semicolon or | therefore can't be part of a value.
Fields readFields(const char* text) {
    Fields fields;
    // A piece without = is passed over in silence, so text with nothing in it gives no fields,
    // while a forgotten = isn't reported.
    for (const std::string& one : Text::split(text, ";"))
        if (size_t equals = one.find('='); equals != one.npos)
            fields.emplace_back(one.substr(0, equals), Text::split(one.substr(equals + 1), "|"));
    return fields;
}

// A colour by its name, all else as it stands.
JSONNode read(const std::string& text) {
    // The whole text has to match, so cyan becomes a number while cyanBlock stays a name. It also
    // means that a text field can't receive the bare word red from a row: it would arrive as a
    // link bit.
    static const std::map<std::string, int> colours{
        {"red", LinkBit::red},       {"green", LinkBit::green},   {"blue", LinkBit::blue},
        {"yellow", LinkBit::yellow}, {"purple", LinkBit::purple}, {"cyan", LinkBit::cyan},
        {"black", LinkBit::black},   {"color7", LinkBit::color7}, {"everybody", LinkBit::everybody}};
    // Entries go through read() again, so colour names work inside a list, as in
    // [blue,green,purple,red]. The cut at commas knows nothing of inner brackets, which rules out
    // lists within lists.
    if (text.starts_with('[')) {
        JSONArray list;
        for (const std::string& one : Text::split(text.substr(1, text.size() - 2), ",")) list.add(read(one));
        return list;
    }
    auto colour = colours.find(text);
    // Numbers aren't told apart from names: 12 goes on as text, and making an int of it is left to
    // asInt() or to FieldJson::read, which knows the type of the field.
    return colour == colours.end() ? JSONNode(text) : JSONNode(colour->second);
}

// Takes any list of pointers to things with a name(), so that the types and the fields of the
// engine's descriptions can both serve as suggestions for refuse().
std::vector<std::string> namesOf(const auto& list) {
    std::vector<std::string> names;
    for (auto* one : list) names.push_back(one->name());
    return names;
}

// Ends the building of the registry at the first unknown name. The message quotes the views
// because a row has no name of its own. As this never returns, the constructor can use the type or
// field right after its check.
[[noreturn]] void refuse(const Row& row, const std::string& name, const std::vector<std::string>& known) {
    throw Error(std::string("the row of ") + row.views + " names " + name + ", which isn't there" +
                StringTools::didYouMean(name, known));
}

}

const InGameModelsCollection& InGameModelsCollection::instance() {
    // Built on the first call, while other threads that call it wait. If the constructor throws,
    // the object counts as not built: the caller gets the exception, and the next call starts
    // again from the first row.
    static const InGameModelsCollection instance;
    return instance;
}

// Goes through the table once. The kinds that it names must be known to engine::Type by then,
// since a missing one throws. For each row it first works out how many models there are, then
// fills them one by one, and last records the simulated numbers by view.
InGameModelsCollection::InGameModelsCollection() {
    // Ties the names used in the `simulated` column to members of Simulated. A new member there
    // needs an entry here before a row can set it; until then its name is refused.
    const std::map<std::string, int Simulated::*> simulatedFields{{"block", &Simulated::block},
                                                                  {"covers", &Simulated::covers},
                                                                  {"ground", &Simulated::ground},
                                                                  {"livesFrom", &Simulated::livesFrom},
                                                                  {"goal", &Simulated::goal}};
    for (const Row& row : rows) {
        auto views = readViews(row), lives = Text::split(row.lives, ","),
             linkBits = Text::split(row.linkBits, ",");
        Fields more = readFields(row.more);
        // The longest list decides, the values in `more` included: bear_cell has one view and one
        // entry of lives but eight widths, so it makes eight models. The shorter lists start over
        // through i % size, which needs at least one entry in each list that is read.
        size_t count = std::max({views.size(), lives.size(), linkBits.size()});
        for (auto& [name, values] : more) count = std::max(count, values.size());
        const engine::Type* type = engine::Type::find(row.kind);
        if (!type) refuse(row, row.kind, namesOf(engine::Type::of<BaseModel>().subtypes()));
        for (size_t i = 0; i < count; ++i) {
            auto model = type->create<BaseModel>();
            if (!model) throw Error(type->name() + " lacks creates<BaseModel>() in its description");
            // Taken before push_back, so the id equals the index where the model lands, and
            // getModel(int) relies on that. bv_blackLabel gets 0, the eight views of the second
            // row get 1 to 8, and vStripBlock gets 9. A row put in between would shift the ids
            // after it.
            model->id = int(models_.size());
            models_.push_back(model);
            // A kind that isn't a GridObjectModel skips these columns but still takes an id and
            // the fields from `more`.
            if (auto element = std::dynamic_pointer_cast<GridObjectModel>(model)) {
                element->type = row.type;
                element->view = views[i % views.size()];
                element->lifeCount = read(lives[i % lives.size()]).asInt();
                element->keepsOut = spreads(row.flags);
            }
            // The upper-case flags, link bits and minInMatch reach blocks only; in the row of a
            // cell they would do nothing, whereas its lower-case flags have already gone into
            // keepsOut. strchr gives a pointer to the letter or null, which turns into true or
            // false.
            if (auto block = std::dynamic_pointer_cast<BlockModel>(model)) {
                block->dynamic = std::strchr(row.flags, 'D');
                block->damageByPass = std::strchr(row.flags, 'B');
                block->stopsCarpets = std::strchr(row.flags, 'C');
                block->sparesNeighbours = std::strchr(row.flags, 'N');
                block->staysInMix = std::strchr(row.flags, 'M');
                block->isCover = std::strchr(row.flags, 'O');
                block->givesWay = std::strchr(row.flags, 'W');
                block->linkBit = read(linkBits[i % linkBits.size()]).asInt();
                block->minBlockInMatch3 = row.minInMatch;
            }
            // The value for model i is converted to the field's own type. IsVertical=true|false
            // sets true for vStripBlock and false for hStripBlock, while StripeWidth=1 beside it
            // serves both.
            for (auto& [name, values] : more) {
                const engine::Field* field = type->field(name);
                if (!field) refuse(row, name, namesOf(type->fields()));
                FieldJson::read(field->type(), field->place(static_cast<Described*>(model.get())),
                                read(values[i % values.size()]));
            }
            // countsAs is set by the fields just read, so this can't move above that loop. The
            // head of a family may map to itself: the row of bv_box#1-5 sends all five views,
            // bv_box1 too, to bv_box1.
            if (auto* element = dynamic_cast<GridObjectModel*>(model.get());
                element && !element->countsAs.empty())
                families_[element->view] = element->countsAs;
        }
        // Stands outside the loop over the models because these numbers belong to views:
        // fireflyJar makes eight models but one entry.
        for (auto& [name, values] : readFields(row.simulated)) {
            auto field = simulatedFields.find(name);
            if (field == simulatedFields.end()) {
                std::vector<std::string> known;
                for (auto& [other, place] : simulatedFields) known.push_back(other);
                refuse(row, name, known);
            }
            // The first use of a view creates its entry with the defaults, and further fields add
            // to the same entry. In the row of the shields, purple_shield is at index 4 and so
            // gets block 73 and goal 103. A single value serves each view of the row.
            for (size_t i = 0; i < views.size(); ++i)
                simulated_[views[i]].*field->second = std::stoi(values[i % values.size()]);
        }
    }
}

// Starts from a copy of the table's entry for the view and works out a block code only where the
// table has none, so the registry itself isn't touched. It reads the view, link bit and type of
// the element passed in, which needn't be an unchanged copy from the registry.
InGameModelsCollection::Simulated InGameModelsCollection::simulated(const GridObjectModel& element) const {
    // The position gives the code: red 1, blue 2, yellow 3, purple 4, green 5, cyan 6, black 7.
    // This isn't the order of eachColour, and bringing the two into line would change the codes.
    static constexpr int colours[]{LinkBit::red,   LinkBit::blue, LinkBit::yellow, LinkBit::purple,
                                   LinkBit::green, LinkBit::cyan, LinkBit::black};
    static constexpr int wall = 9;
    // The same two numbers as in the row of surpriseBlockView; a change to one has to be made to
    // the other.
    constexpr Simulated surprise{.block = 102, .goal = 138};
    auto row = simulated_.find(element.view);
    Simulated known = row == simulated_.end() ? Simulated() : row->second;
    auto* block = dynamic_cast<const BlockModel*>(&element);
    // Cells have no colour to fall back on, so the table's entry, or the defaults, is their whole
    // answer. For blocks, a code from the table comes before the colour.
    if (!block || known.block) return known;
    // The link bit is compared as a whole, not bit by bit, so only a block of exactly one listed
    // colour is found.
    auto colour = std::ranges::find(colours, block->linkBit);
    // Without a listed colour, a block stays at code 0 if its view has an entry or if it is a
    // cover. bv_lightning has an entry through `covers`, so it stays 0; bv_wall has neither an
    // entry nor the O flag and becomes 9.
    if (colour != std::end(colours))
        known.block = 1 + int(colour - colours);
    else if (row == simulated_.end() && !block->isCover)
        known =
            block->type == "turtleBlock" ? surprise : Simulated{.block = wall}; // it's hit in the same way
    // Has to come last, since it copies the code worked out above: a red block for which
    // isBasicColored() holds ends with block 1 and goal 1, whatever goal the table gave.
    if (block->isBasicColored()) known.goal = known.block;
    return known;
}

// Takes one step only: greenCrabBlock gives redCrabBlock, and that result isn't looked up again.
// Without a family the result is the very argument by reference, so a caller that passes a
// temporary must copy the result before the temporary ends.
const std::string& InGameModelsCollection::countsAs(const std::string& view) const {
    auto found = families_.find(view);
    return found == families_.end() ? view : found->second;
}

// The index check works because ids are positions in models_. The clone lets a caller change its
// model without altering the registry's own.
std::shared_ptr<BaseModel> InGameModelsCollection::getModel(int id) const {
    return id >= 0 && id < int(models_.size()) ? models_[id]->clone() : nullptr;
}

// Tries each model in turn, as there is no index by view, and clones those that match. The order
// is that of the ids: fireflyJar gives eight models, with lives 1, 2, 3, 4, 5, 6, 10 and -1. An
// unknown view gives an empty list.
std::vector<std::shared_ptr<GridObjectModel>> InGameModelsCollection::getModelsByView(
    std::string_view view) const {
    std::vector<std::shared_ptr<GridObjectModel>> found;
    for (auto& model : models_)
        if (auto* element = dynamic_cast<GridObjectModel*>(model.get()); element && element->view == view)
            found.push_back(std::static_pointer_cast<GridObjectModel>(model->clone()));
    return found;
}

// For a view shared by several models, this is the one with the lowest id; for fireflyJar, the one
// with a single life. The other matches are cloned as well and then dropped, which matters if it
// is called often.
std::shared_ptr<GridObjectModel> InGameModelsCollection::getModel(std::string_view view) const {
    auto found = getModelsByView(view);
    return found.empty() ? nullptr : found.front();
}

// Looks for siblings by `type`, and the first match by id wins, so the order of the rows counts
// here too. A colorBlock asked for blue gives blueBlock, and a redHlineBlock asked for green gives
// greenHlineBlock.
std::string InGameModelsCollection::getFixedBlockModelView(const BlockModel& originModel, int linkBit) const {
    auto* nearBurstOrigin = dynamic_cast<const DamageOnNearBurstBlockModel*>(&originModel);
    for (auto& model : models_) {
        auto* block = dynamic_cast<const BlockModel*>(model.get());
        if (!block || block->type != originModel.type) continue;
        // An origin outside the near-burst class is matched by its own colour alone; lives play no
        // part.
        if (!nearBurstOrigin) {
            if (block->linkBit == linkBit) return block->view;
        } else if (auto* other = dynamic_cast<const DamageOnNearBurstBlockModel*>(block)) {
            // For near-burst blocks the colour is that of the burst that damages them, not their
            // linkBit, which is 0 in the box rows. The lives must match as well, so that a
            // half-broken box keeps its state: red_box_2 asked for blue gives blue_box_2, not
            // blue_box_1.
            if (other->isDamageOnNearBurstLinkBit == linkBit && other->lifeCount == originModel.lifeCount)
                return other->view;
        }
    }
    return {};
}

}
