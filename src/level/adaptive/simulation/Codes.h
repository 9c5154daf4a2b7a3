#pragma once

// What the numbers on a simulated board mean.
namespace game::simulation {

inline constexpr int NUM_ROWS = 9, NUM_COLS = 12, NUM_CELLS = NUM_ROWS * NUM_COLS;
inline constexpr int NUM_SHUFFLES = 10;
inline constexpr int NO_MOVE = 255;

// The four neighbours of a cell are always visited in this order.
inline constexpr int DIRECTION_UP = 0, DIRECTION_DOWN = 1, DIRECTION_LEFT = 2, DIRECTION_RIGHT = 3;
inline constexpr int di[] = {-1, +1, 0, 0}, dj[] = {0, 0, -1, +1};

// LevelTables::cellType
inline constexpr int HOLE = 0, NON_HOLE = 1;

// GameState::blockType
inline constexpr int NO_BLOCK = 0;
inline constexpr int COLORED_MIN = 1, COLORED_MAX = 7;
inline constexpr int MULTICOLOR_BLOCK = 8;
inline constexpr int WALL_BLOCK = 9;
inline constexpr int PLAGUE_EMITTER_BLOCK = 10;
inline constexpr int HEDGEHOG_FISH_BLOCK = 11; // one of the four cells of a fish
inline constexpr int TORNADO_BLOCK = 12, AFTER_TORNADO_BLOCK = 13;
inline constexpr int SEAHORSE_EMITTER_BLOCK = 14;
inline constexpr int WEB_EMITTER_BLOCK = 15;
inline constexpr int BOSS_BLOCK = 16,
                     BOSS_BLOCK_MAIN = 17; // the main cell has the lowest row and column of the four
inline constexpr int DUCK_BLOCK_MIN = 20, DUCK_BLOCK_MAX = 50; // the same number as the duck's goal
inline constexpr int BARREL = 51;
inline constexpr int PEARL = 52;
inline constexpr int ANIMAL_MIN = 60, ANIMAL_MAX = 66;
inline constexpr int SHIELD_MIN = 70, SHIELD_MAX = 76; // one for each colour
inline constexpr int BOMB1_BLOCK = 77, BOMB2_BLOCK = 78, BOMB3_BLOCK = 79,
                     BOMB4_BLOCK = 80; // of growing reach
inline constexpr int MOVES_ADD_BLOCK = 81;
inline constexpr int BOX1_BLOCK = 82, BOX2_BLOCK = 83, BOX3_BLOCK = 84, BOX4_BLOCK = 85, BOX5_BLOCK = 86;
inline constexpr int FIREFLY_JAR_BLOCK = 87;
inline constexpr int COLOR7_GENERATOR_BLOCK = 88, COLOR4_GENERATOR_BLOCK = 89;
inline constexpr int EMERALD_BLOCK = 90;
inline constexpr int FIREWORK_BOX_BLOCK_MIN = 91, FIREWORK_BOX_BLOCK_MAX = 97;
inline constexpr int EARTH_BLOCK = 98;
inline constexpr int CHERRY_BLOCK = 99;
inline constexpr int APPLE_BASKET_BLOCK = 100;
inline constexpr int STATUE_BLOCK = 101;
inline constexpr int SURPRISE_BLOCK = 102;
inline constexpr int CRAB_BLOCK_MIN = 103, CRAB_BLOCK_MAX = 109;
inline constexpr int LANTERN_BLOCK_MIN = 110, LANTERN_BLOCK_MAX = 117;
inline constexpr int TOWEL_ROLL_BLOCK = 118;
inline constexpr int BIG_FIREWORK_BLOCK_MIN = 119, BIG_FIREWORK_BLOCK_MAX = 121, BIG_FIREWORK_QUANTITY = 3;
inline constexpr int ICE_GENERATOR_BLOCK = 122;
inline constexpr int ROCK_BLOCK = 123;
inline constexpr int BUBBLE_BLOCK = 124;
inline constexpr int CONDUCT_BLOCK = 125;
inline constexpr int DAMAGEABLE_ICE_GENERATOR_BLOCK = 126;

// GameState::blockDecorator. A mask covers the field's bits; BASE is its lowest bit, DAMAGE one layer of it.
inline constexpr int IVY_DECORATOR = 3, IVY_DECORATOR_BASE = 0, IVY_DAMAGE = 1;
inline constexpr int BOX_DECORATOR = 56, BOX_BASE = 3, BOX_DAMAGE = 8;
inline constexpr int CHAIN_DECORATOR = 192, CHAIN_BASE = 6, CHAIN_DAMAGE = 64;
inline constexpr int BOMB_DECORATOR = 1 << 8; // a timer bomb, its moves left are in movesToAction
inline constexpr int PLAGUE_DECORATOR = 1 << 9, PLAGUE_DAMAGE = PLAGUE_DECORATOR;
inline constexpr int DIRTY_DECORATOR = 1 << 10;
inline constexpr int SEAHORSE_DECORATOR = 6144, SEAHORSE_BASE = 11, SEAHORSE_DAMAGE = 2048;
inline constexpr int WEB_DECORATOR = 1 << 13, WEB_DAMAGE = WEB_DECORATOR;
inline constexpr int JELLY_DECORATOR = 57344, JELLY_BASE = 13, JELLY_DAMAGE = 8192;
inline constexpr int MARK_DECORATOR = 114688, MARK_DECORATOR_BASE = 14; // shares bits with jelly
inline constexpr int COLOR_DECORATOR = 8257536,
                     COLOR_BASE = 17; // a vortex, a bit for each colour that it gives
inline constexpr int TORNADO_DECORATOR = 1 << 23, WRECKAGE_AFTER_TORNADO_DECORATOR = 1 << 24;
inline constexpr int HELPER_DECORATOR = 1 << 25, BOMB2_DECORATOR = 1 << 26; // bonuses of a colour block
inline constexpr int ICE_BLOCK_DECORATOR = 402653184, ICE_BLOCK_DECORATOR_BASE = 27;
inline constexpr int EARTH_DECORATOR = 1 << 29, EARTH_DAMAGE = EARTH_DECORATOR;
inline constexpr int ALL_DECORATORS = (1 << 30) - 1;

inline constexpr int UNMATCHABLE_DECORATORS = BOX_DECORATOR | PLAGUE_DECORATOR | SEAHORSE_DECORATOR |
                                              TORNADO_DECORATOR | WRECKAGE_AFTER_TORNADO_DECORATOR |
                                              EARTH_DECORATOR;
inline constexpr int IMMOBILE_DECORATORS = UNMATCHABLE_DECORATORS | CHAIN_DECORATOR | WEB_DECORATOR;
inline constexpr int UNMOVABLE_DECORATORS = IMMOBILE_DECORATORS;
inline constexpr int DAMAGABLE_DECORATORS =
    BOX_DECORATOR | CHAIN_DECORATOR | PLAGUE_DECORATOR | SEAHORSE_DECORATOR | WEB_DECORATOR | EARTH_DECORATOR;
inline constexpr int NEIGHBOUR_DAMAGABLE_DECORATORS = BOX_DECORATOR | PLAGUE_DECORATOR | EARTH_DECORATOR;
inline constexpr int SECOND_LEVEL_DECORATORS = HELPER_DECORATOR | BOMB2_DECORATOR;
inline constexpr int UNSHUFFLABLE_DECORATORS = ICE_BLOCK_DECORATOR;
inline constexpr int UNSWAPPABLE_DECORATORS = IMMOBILE_DECORATORS | UNSHUFFLABLE_DECORATORS;

// GameState::cellDecorator
inline constexpr int ICE_CURRENT_DECORATOR = 3, ICE_CURRENT_BASE = 0, CURRENT_ICE_DAMAGE = 1;
inline constexpr int ICE_BEGIN_DECORATOR = 12, ICE_BEGIN_BASE = 2, MAX_ICE_LEVEL = 3; // never lowered
// A bear is noted on the anchor cell: it covers `width` columns from there to the right and `height` rows from there
// down in row number.
inline constexpr int BEAR_DECORATOR = 4080, BEAR_BASE = 4, BEAR_WIDTH_BASE = 4, BEAR_HEIGHT_BASE = 8;
inline constexpr int CARPET_DECORATOR = 1 << 12;
inline constexpr int MEANINGFUL_CELL_DECORATOR =
    ICE_CURRENT_DECORATOR | BEAR_DECORATOR; // what comparisons look at

// LevelTables::winConditions
inline constexpr int COLOR_MIN_CONDITION = 1, COLOR_MAX_CONDITION = 7;
inline constexpr int ICE_CONDITION_BASE = 8;
inline constexpr int DUCK_CONDITION_MIN = 20, DUCK_CONDITION_MAX = 50;
inline constexpr int MARK_CONDITION_MIN = 60, MARK_CONDITION_MAX = 64;
inline constexpr int BOMB_MIN_CONDITION = 70, BOMB_MAX_CONDITION = 75;
inline constexpr int BOX_MIN_CONDITION = 80, BOX_MAX_CONDITION = 84;
inline constexpr int PEARL_CONDITION = 86;
inline constexpr int BARREL_CONDITION = 90;
inline constexpr int ANIMAL_MIN_CONDITION = 91, ANIMAL_MAX_CONDITION = 97;
inline constexpr int SHIELD_MIN_CONDITION = 100, SHIELD_MAX_CONDITION = 106;
inline constexpr int CHAIN_MIN_CONDITION = 107, CHAIN_MAX_CONDITION = 111;
inline constexpr int BEAR_CONDITION = 112;
inline constexpr int FIREFLY_CONDITION = 113;
inline constexpr int BOMB1_CONDITION = 114, BOMB2_CONDITION = 115, BOMB3_CONDITION = 116,
                     BOMB4_CONDITION = 117;
inline constexpr int EMERALD_CONDITION = 118;
inline constexpr int FIREWORK_BOX_MIN_CONDITION = 119, FIREWORK_BOX_MAX_CONDITION = 125;
inline constexpr int MULTICOLOR_CONDITION = 126;
inline constexpr int CARPET_CONDITION = 127;
inline constexpr int CHERRY_CONDITION = 128;
inline constexpr int APPLE_CONDITION = 129;
inline constexpr int ICE_BLOCK_CONDITION = 130;
inline constexpr int PLAGUE_CONDITION = 131;
inline constexpr int STATUE_CONDITION = 132;
inline constexpr int CRAB_CONDITION = 133;
inline constexpr int LANTERN_CONDITION = 134;
inline constexpr int IVY_CONDITION = 135;
inline constexpr int BUBBLE_CONDITION = 136;
inline constexpr int CONDUCT_CONDITION = 137;

inline constexpr int SCORE_FOR_COLOR = 100, SCORE_FOR_BONUS = 300, SCORE_FOR_MARK = 1000,
                     SCORE_FOR_ICE = 1000, SCORE_FOR_DUCKABLE = 5000;

// What a hit sets off besides: hits on the row, the column, all blocks of the rarest colour, the cells around, one cell
// that serves a goal, or a diamond that grows with the bomb block.
inline constexpr int SIDE_DAMAGE_HORIZONTAL = 1, SIDE_DAMAGE_VERTICAL = 2, SIDE_DAMAGE_LEAST_AMOUNT = 4,
                     SIDE_DAMAGE_AROUND = 8, SIDE_DAMAGE_TARGET = 16, SIDE_DAMAGE_BOMB1 = 32,
                     SIDE_DAMAGE_BOMB2 = 64, SIDE_DAMAGE_BOMB3 = 128, SIDE_DAMAGE_BOMB4 = 256;

constexpr bool isColor(int block) { return block >= COLORED_MIN && block <= COLORED_MAX; }
constexpr bool isDuck(int block) { return block >= DUCK_BLOCK_MIN && block <= DUCK_BLOCK_MAX; }
constexpr bool isBombBlock(int block) { return block >= BOMB1_BLOCK && block <= BOMB4_BLOCK; }
constexpr bool isSpecial(int block) { return block == MULTICOLOR_BLOCK || isBombBlock(block); }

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
inline constexpr TypeTable movableType = typesWhere([](int b) { return matchableType[b] || isDuck(b); });
inline constexpr TypeTable passableType = typesWhere([](int b) {
    return b == WALL_BLOCK || b == HEDGEHOG_FISH_BLOCK || b == BOSS_BLOCK || b == BOSS_BLOCK_MAIN;
});
// A match beside it hits it.
inline constexpr TypeTable neighbourDamagableType = typesWhere([](int b) {
    return b == HEDGEHOG_FISH_BLOCK || b == BOSS_BLOCK || b == BOSS_BLOCK_MAIN || b == BARREL || b == PEARL ||
           (b >= BOX1_BLOCK && b <= COLOR4_GENERATOR_BLOCK) || b == EARTH_BLOCK || b == SURPRISE_BLOCK;
});

}
