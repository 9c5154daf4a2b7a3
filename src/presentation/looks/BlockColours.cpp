/*
 * Finds a block's colour by its link bit in a table that is built on the first call. A bit without
 * an entry gets the default Colour().
 */
#include "presentation/looks/BlockColours.h"

#include "models/elements/LinkBit.h"

namespace game {

Colour colourOf(int linkBit) {
    static const std::map<int, Colour> colours{
        {LinkBit::blue, {0.25f, 0.64f, 1}},      {LinkBit::green, {0.27f, 0.81f, 0.37f}},
        {LinkBit::purple, {0.68f, 0.4f, 0.96f}}, {LinkBit::red, {0.96f, 0.25f, 0.35f}},
        {LinkBit::yellow, {1, 0.82f, 0.18f}},    {LinkBit::cyan, {1, 0.58f, 0.13f}}};
    auto found = colours.find(linkBit);
    return found == colours.end() ? Colour() : found->second;
}

}
