/*
 * Decides what a swap of two blocks sets off. validateCombo looks the pair up in a fixed table of
 * rules, in both directions, and createCombos turns the rule found into a combo with its two cells
 * in the order that the effect needs. Apart from that, plainColour gathers the blocks of the most
 * or least frequent colour of the current sector.
 */
#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"

namespace game {

namespace {

// The last two are no views but wildcards: colour stands for a block whose linkBit isn't 0, any
// for whatever block there is.
constexpr std::string_view multicolour = "multicolorBlock", firework = "fireworkBlockView",
                           bomb = "bigBombBlockView", tnt = "tntBombBlockView",
                           bigTnt = "bigTntBombBlockView", colour = "colour", any = "any";
using enum ComboEffectType;

// The first that fits counts.
constexpr ComboRule rules[] = {
    {multicolour, multicolour, blast, -1},
    {multicolour, firework, rays},
    {multicolour, bomb, rays},
    {multicolour, tnt, rays},
    {multicolour, bigTnt, rays},
    {multicolour, "crossBlock", rays},
    {multicolour, "vStripBlock", rays},
    {multicolour, "hStripBlock", rays},
    {"blackBombBlock", multicolour, both},
    {multicolour, colour, rays},
    {firework, firework, rockets, 0, 3},
    {firework, bomb, rockets, 2, 1},
    {firework, tnt, rockets, 3, 1},
    {firework, bigTnt, rockets, 4, 1},
    {bomb, bomb, blast, 4},
    {bomb, tnt, blast, 5},
    {bomb, bigTnt, blast, 6},
    {tnt, tnt, blast, 6},
    {tnt, bigTnt, blast, 7},
    {bigTnt, bigTnt, blast, -1},
    {"blackBombBlock", "blackBombBlock", both},
    {"blackBombBlock", any, alone}, // it draws in what is around it before the other one goes off
    {firework, any, alone},
    {bomb, any, alone},
    {tnt, any, alone},
    {bigTnt, any, alone},
    {"crossBlock", any, alone},
    {"vStripBlock", any, alone},
    {"hStripBlock", any, alone},
};

bool isBonus(const Block& block) {
    return block.blockModel->isSecondLevelItem() || dynamic_cast<const MagicCandyBlock*>(&block);
}

// A falling block has linkBit 0 and so doesn't fit the colour wildcard, though it still fits by
// its view.
bool fits(std::string_view wanted, const Block& block) {
    return wanted == any || (wanted == colour ? block.linkBit() != 0 : wanted == block.blockModel->view);
}

bool fits(const ComboRule& rule, const Block& target, const Block& other) {
    return fits(rule.target, target) && fits(rule.other, other);
}

}

// The rule lives in the static table, so the pointer stays valid. Null comes from an empty cell,
// from two blocks without a bonus, or from a pair that fits no rule, such as a multicolour block
// beside a colourless obstacle.
const ComboRule* BaseShuffleComboFactoryController::validateCombo(const CellPosition& first,
                                                                  const CellPosition& second) {
    if (!first.block() || !second.block()) return nullptr;
    auto& one = *first.block();
    auto& other = *second.block();
    if (!isBonus(one) && !isBonus(other)) return nullptr;
    // Both directions are tried on a rule before the next one, so the table's order counts and not
    // the swap's. A bomb swapped with a firework finds the rockets rule for firework and bomb,
    // well before the general rule for a bomb with any block.
    auto rule = std::ranges::find_if(
        rules, [&](auto& each) { return fits(each, one, other) || fits(each, other, one); });
    return rule == std::end(rules) ? nullptr : rule;
}

bool BaseShuffleComboFactoryController::areBonuses(const CellPosition& first, const CellPosition& second) {
    return first.block() && second.block() && isBonus(*first.block()) && isBonus(*second.block());
}

std::shared_ptr<CommonShuffleCombo> BaseShuffleComboFactoryController::createCombos(
    const Ref<CellPosition>& first, const Ref<CellPosition>& second) {
    auto* rule = validateCombo(*first, *second);
    if (!rule) return nullptr;
    bool isSymmetric = rule->effect == blast || rule->effect == rockets;
    // The other effects treat their two cells differently, so the block that fits the rule's
    // target must come first. If a red block is swapped with a multicolour one, the rule fits only
    // the other way round and the cells change places. Blast and rockets keep the order of the
    // swap.
    bool isCrossed = !isSymmetric && !fits(*rule, *first->block(), *second->block());
    return std::make_shared<CommonShuffleCombo>(*rule, isCrossed ? second : first,
                                                isCrossed ? first : second);
}

CellPositions BaseShuffleComboFactoryController::plainColour(bool most) {
    static constexpr std::string_view views[] = {"yellowBlock", "greenBlock",  "redBlock",
                                                 "blueBlock",   "purpleBlock", "cyanBlock"};
    std::map<std::string_view, CellPositions> found;
    for (auto& position : InGameGrid::live()->currentSector().unlockedCellPositionList())
        if (auto& block = position->block(); block && !block->decoratedBlock())
            found[block->blockModel->view].push_back(position);
    CellPositions best;
    for (auto& view : views) {
        auto& positions = found[view];
        // A colour that isn't on the board must not win as the rarest one.
        if (positions.empty()) continue;
        // The comparisons are strict, so on a tie the earlier view stays. With 4 yellow, 4 red and
        // 6 blue blocks, most gives blue and fewest gives yellow. The result is empty if none of
        // the colours is there.
        if (best.empty() || (most ? positions.size() > best.size() : positions.size() < best.size()))
            best = positions;
    }
    return best;
}

}
