// What the numbers on a simulated board mean.
#pragma once

namespace game::simulation {

inline constexpr int numRows = 9, numCols = 12, numCells = numRows * numCols;
inline constexpr int numShuffles = 10;
inline constexpr int noMove = 255;

// The four neighbours of a cell are always visited in this order.
inline constexpr int directionUp = 0, directionDown = 1, directionLeft = 2, directionRight = 3;
inline constexpr int di[] = {-1, +1, 0, 0}, dj[] = {0, 0, -1, +1};

// LevelTables::cellType
inline constexpr int hole = 0, nonHole = 1;

// GameState::blockType
inline constexpr int noBlock = 0;
inline constexpr int coloredMin = 1, coloredMax = 7;
inline constexpr int multicolorBlock = 8;
inline constexpr int wallBlock = 9;
inline constexpr int plagueEmitterBlock = 10;
inline constexpr int hedgehogFishBlock = 11; // one of the four cells of a fish
inline constexpr int tornadoBlock = 12, afterTornadoBlock = 13;
inline constexpr int seahorseEmitterBlock = 14;
inline constexpr int webEmitterBlock = 15;
inline constexpr int bossBlock = 16,
                     bossBlockMain = 17; // the main cell has the lowest row and column of the four
inline constexpr int duckBlockMin = 20, duckBlockMax = 50; // the same number as the duck's goal
inline constexpr int barrel = 51;
inline constexpr int pearl = 52;
inline constexpr int animalMin = 60, animalMax = 66;
inline constexpr int shieldMin = 70, shieldMax = 76; // one for each colour
inline constexpr int bomb1Block = 77, bomb2Block = 78, bomb3Block = 79,
                     bomb4Block = 80; // of growing reach
inline constexpr int movesAddBlock = 81;
inline constexpr int box1Block = 82, box2Block = 83, box3Block = 84, box4Block = 85, box5Block = 86;
inline constexpr int fireflyJarBlock = 87;
inline constexpr int color7GeneratorBlock = 88, color4GeneratorBlock = 89;
inline constexpr int emeraldBlock = 90;
inline constexpr int fireworkBoxBlockMin = 91, fireworkBoxBlockMax = 97;
inline constexpr int earthBlock = 98;
inline constexpr int cherryBlock = 99;
inline constexpr int appleBasketBlock = 100;
inline constexpr int statueBlock = 101;
inline constexpr int surpriseBlock = 102;
inline constexpr int crabBlockMin = 103, crabBlockMax = 109;
inline constexpr int lanternBlockMin = 110, lanternBlockMax = 117; // the first has no colour yet
inline constexpr int lanternOfColor[] = {0, 114, 111, 115, 113, 112, 116, 117};
inline constexpr int towelRollBlock = 118;
inline constexpr int bigFireworkBlockMin = 119, bigFireworkBlockMax = 121, bigFireworkQuantity = 3;
inline constexpr int iceGeneratorBlock = 122;
inline constexpr int rockBlock = 123;
inline constexpr int bubbleBlock = 124;
inline constexpr int conductBlock = 125;
inline constexpr int damageableIceGeneratorBlock = 126;

// GameState::blockDecorator. A mask covers the field's bits; BASE is its lowest bit, DAMAGE one layer of it.
inline constexpr int ivyDecorator = 3, ivyDecoratorBase = 0, ivyDamage = 1;
inline constexpr int boxDecorator = 56, boxBase = 3, boxDamage = 8;
inline constexpr int chainDecorator = 192, chainBase = 6, chainDamage = 64;
inline constexpr int bombDecorator = 1 << 8; // a timer bomb, its moves left are in movesToAction
inline constexpr int plagueDecorator = 1 << 9, plagueDamage = plagueDecorator;
inline constexpr int dirtyDecorator = 1 << 10;
inline constexpr int seahorseDecorator = 6144, seahorseBase = 11, seahorseDamage = 2048;
inline constexpr int webDecorator = 1 << 13, webDamage = webDecorator;
inline constexpr int markDecorator = 114688, markDecoratorBase = 14;
inline constexpr int colorDecorator = 8257536,
                     colorBase = 17; // a vortex, a bit for each colour that it gives
inline constexpr int tornadoDecorator = 1 << 23, wreckageAfterTornadoDecorator = 1 << 24;
inline constexpr int helperDecorator = 1 << 25, bomb2Decorator = 1 << 26; // bonuses of a colour block
inline constexpr int iceBlockDecorator = 402653184, iceBlockDecoratorBase = 27;
inline constexpr int earthDecorator = 1 << 29, earthDamage = earthDecorator;
inline constexpr int hourglassDecorator = 1 << 30; // gives moves
inline constexpr int allDecorators = (1u << 31) - 1;

inline constexpr int unmatchableDecorators = boxDecorator | plagueDecorator | seahorseDecorator |
                                             tornadoDecorator | wreckageAfterTornadoDecorator |
                                             earthDecorator;
inline constexpr int immobileDecorators = unmatchableDecorators | chainDecorator | webDecorator;
inline constexpr int unmovableDecorators = immobileDecorators;
inline constexpr int damagableDecorators =
    boxDecorator | chainDecorator | plagueDecorator | seahorseDecorator | webDecorator | earthDecorator;
inline constexpr int neighbourDamagableDecorators = boxDecorator | plagueDecorator | earthDecorator;
inline constexpr int secondLevelDecorators = helperDecorator | bomb2Decorator;
inline constexpr int unshufflableDecorators = iceBlockDecorator;
inline constexpr int unswappableDecorators = immobileDecorators | unshufflableDecorators;

// GameState::cellDecorator
inline constexpr int iceCurrentDecorator = 3, iceCurrentBase = 0, currentIceDamage = 1;
inline constexpr int iceBeginDecorator = 12, iceBeginBase = 2, maxIceLevel = 3; // never lowered
// A bear is noted on the anchor cell: it covers `width` columns from there to the right and `height` rows from there
// down in row number.
inline constexpr int bearDecorator = 4080, bearBase = 4, bearWidthBase = 4, bearHeightBase = 8;
inline constexpr int carpetDecorator = 1 << 12;
inline constexpr int cableDecorator = 1 << 13;
// What comparisons look at.
inline constexpr int meaningfulCellDecorator = iceCurrentDecorator | bearDecorator;

// LevelTables::winConditions
inline constexpr int colorMinCondition = 1, colorMaxCondition = 7;
inline constexpr int iceConditionBase = 8;
inline constexpr int duckConditionMin = 20, duckConditionMax = 50;
inline constexpr int markConditionMin = 60, markConditionMax = 64;
inline constexpr int bombMinCondition = 70, bombMaxCondition = 75;
inline constexpr int boxMinCondition = 80, boxMaxCondition = 84;
inline constexpr int pearlCondition = 86;
inline constexpr int barrelCondition = 90;
inline constexpr int animalMinCondition = 91, animalMaxCondition = 97;
inline constexpr int shieldMinCondition = 100, shieldMaxCondition = 106;
inline constexpr int chainMinCondition = 107, chainMaxCondition = 111;
inline constexpr int bearCondition = 112;
inline constexpr int fireflyCondition = 113;
inline constexpr int bomb1Condition = 114, bomb2Condition = 115, bomb3Condition = 116, bomb4Condition = 117;
inline constexpr int emeraldCondition = 118;
inline constexpr int fireworkBoxMinCondition = 119, fireworkBoxMaxCondition = 125;
inline constexpr int multicolorCondition = 126;
inline constexpr int carpetCondition = 127;
inline constexpr int cherryCondition = 128;
inline constexpr int appleCondition = 129;
inline constexpr int iceBlockCondition = 130;
inline constexpr int plagueCondition = 131;
inline constexpr int statueCondition = 132;
inline constexpr int crabCondition = 133;
inline constexpr int lanternCondition = 134;
inline constexpr int ivyCondition = 135;
inline constexpr int bubbleCondition = 136;
inline constexpr int conductCondition = 137;
inline constexpr int surpriseCondition = 138;
inline constexpr int rockCondition = 139;
inline constexpr int fishCondition = 140, bossCondition = 141;
inline constexpr int iceBucketCondition = 142;

inline constexpr int scoreForColor = 100, scoreForBonus = 300, scoreForMark = 1000, scoreForIce = 1000,
                     scoreForDuckable = 5000;

// What a hit sets off besides: hits on the row, the column, all blocks of the rarest colour, the cells around, one cell
// that serves a goal, or a diamond that grows with the bomb block.
inline constexpr int sideDamageHorizontal = 1, sideDamageVertical = 2, sideDamageLeastAmount = 4,
                     sideDamageAround = 8, sideDamageTarget = 16, sideDamageBomb1 = 32, sideDamageBomb2 = 64,
                     sideDamageBomb3 = 128, sideDamageBomb4 = 256;

constexpr bool isColor(int block) { return block >= coloredMin && block <= coloredMax; }
constexpr bool isDuck(int block) { return block >= duckBlockMin && block <= duckBlockMax; }
constexpr bool isBombBlock(int block) { return block >= bomb1Block && block <= bomb4Block; }
constexpr bool isShield(int block) { return block >= shieldMin && block <= shieldMax; }
constexpr bool isLantern(int block) { return block >= lanternBlockMin && block <= lanternBlockMax; }
constexpr bool isSpecial(int block) { return block == multicolorBlock || isBombBlock(block); }

// What each kind of block can do.
using TypeTable = std::array<bool, 256>;
constexpr TypeTable typesWhere(bool (*holds)(int block)) {
    TypeTable table{};
    for (int block = 0; block < 256; ++block) table[block] = holds(block);
    return table;
}
// The player can swap it.
inline constexpr TypeTable matchableType = typesWhere([](int b) { return isColor(b) || isSpecial(b); });
// It falls.
inline constexpr TypeTable movableType =
    typesWhere([](int b) { return matchableType[b] || isDuck(b) || isLantern(b) || b == towelRollBlock; });
// movesToAction says how many hits it takes, or 0: it never goes.
inline constexpr TypeTable hitCountingType = typesWhere([](int b) {
    return b == hedgehogFishBlock || b == bossBlock || b == bossBlockMain || b == barrel || b == pearl ||
           isShield(b) || b == fireflyJarBlock || b == earthBlock || b == statueBlock || b == surpriseBlock ||
           b == towelRollBlock || b == rockBlock || b == conductBlock || b == damageableIceGeneratorBlock;
});
inline constexpr TypeTable passableType = typesWhere(
    [](int b) { return b == wallBlock || b == hedgehogFishBlock || b == bossBlock || b == bossBlockMain; });
// A match beside it hits it.
inline constexpr TypeTable neighbourDamagableType = typesWhere([](int b) {
    return b == hedgehogFishBlock || b == bossBlock || b == bossBlockMain || b == barrel || b == pearl ||
           (b >= box1Block && b <= color4GeneratorBlock) || b == earthBlock || b == surpriseBlock ||
           b == towelRollBlock || b == appleBasketBlock || b == damageableIceGeneratorBlock;
});

}
