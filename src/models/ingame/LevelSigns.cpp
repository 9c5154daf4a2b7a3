/*
 * Holds the meanings that LevelPage falls back on when a level's legend does not explain a sign.
 */
#include "models/ingame/LevelSigns.h"

namespace game {

// No stack occurs twice here, so a stack has at most one usual sign. The empty sign is listed with
// no elements, unlike the sign for no position.
const std::map<char, LevelSigns::Stack> LevelSigns::board{
    {'o', {"randomBlock"}},
    {'R', {"redBlock"}},
    {'G', {"greenBlock"}},
    {'B', {"blueBlock"}},
    {'Y', {"yellowBlock"}},
    {'P', {"purpleBlock"}},
    {'O', {"cyanBlock"}},
    {'1', {"bv_box1"}},
    {'2', {"bv_box2"}},
    {'3', {"bv_box3"}},
    {'4', {"bv_box4"}},
    {'5', {"bv_box5"}},
    {'x', {"bv_chain1", "randomBlock"}},
    {'X', {"bv_chain2", "randomBlock"}},
    {'#', {"rockBlockView3"}},
    {'*', {"iceBlock1", "randomBlock"}},
    {empty, {}},
};
const std::map<char, LevelSigns::Stack> LevelSigns::ground{
    {empty, {}}, {'i', {"bv_ice1"}}, {'j', {"bv_ice2"}}, {'k', {"bv_ice3"}}, {'c', {"carpetCellView"}}};

}
