/*
 * Groups neighbouring positions whose blocks link, measures the longest row and column in each
 * group and picks the first rule that both satisfy. At() and All() choose where to start,
 * groupOf() floods outwards from there, and figureOf() turns the group into a figure. A figure
 * keeps just the positions that lie in runs of three or more, so linked blocks beside a run are
 * left out.
 */
#include "level/matching/MatchFigure.h"

namespace game {

namespace {

// The first that fits counts. Runs are counted along a row and along a column.
struct Rule {
    int across, along;
    const char* bonusView;
};
// The order matters: larger figures stand first, because a row of five would also satisfy {3, 1}.
// A longest row of 4 and a longest column of 3 fail {4, 4} and the sixes, then fit {4, 3}. A 1
// demands nothing of that direction.
constexpr Rule rules[] = {
    {7, 1, "bigTntBombBlockView"},
    {1, 7, "bigTntBombBlockView"},
    {5, 3, "bigTntBombBlockView"},
    {3, 5, "bigTntBombBlockView"},
    {4, 4, "bigTntBombBlockView"},
    {6, 1, "tntBombBlockView"},
    {1, 6, "tntBombBlockView"},
    {4, 3, "tntBombBlockView"},
    {3, 4, "tntBombBlockView"},
    {5, 1, "bigBombBlockView"},
    {1, 5, "bigBombBlockView"},
    {3, 3, "bigBombBlockView"},
    {4, 1, "fireworkBlockView"},
    {1, 4, "fireworkBlockView"},
    {3, 1, ""},
    {1, 3, ""},
};

}

MatchFigures::Group MatchFigures::groupOf(CellPosition& start, std::set<CellPosition*>& seen) const {
    Group group{&start};
    seen.insert(&start);
    // Goes by index because the group grows while it is walked; `seen` lets each position in once.
    for (size_t i = 0; i < group.size(); ++i)
        for (auto& next : grid_.currentSector().GetOrthogonalNeighbourCellPositions(*group[i]))
            if (next->block() && group[i]->block()->willLink(*next->block()) && group[i]->WillLink(*next) &&
                seen.insert(next.get()).second)
                group.push_back(next.get());
    return group;
}

MatchFigure MatchFigures::figureOf(const Group& group) const {
    if (group.size() < 3) return {};
    std::set<IntVector2> places;
    for (auto* position : group) places.insert(*position);
    std::set<IntVector2> inRuns;
    // The two lengths are measured independently, so the longest row and the longest column need
    // not cross. A square of two by two gives {2, 2} and fits no rule.
    int longest[2] = {1, 1};
    for (int axis = 0; axis < 2; ++axis) {
        IntVector2 step = axis ? IntVector2{0, 1} : IntVector2{1, 0};
        for (IntVector2 place : places) {
            // Starting just at a run's beginning counts each run once, at its full length.
            if (places.contains(place - step)) continue; // not the run's beginning
            int length = 0;
            for (IntVector2 at = place; places.contains(at); at = at + step) ++length;
            longest[axis] = std::max(longest[axis], length);
            if (length >= 3)
                for (int i = 0; i < length; ++i, place = place + step) inRuns.insert(place);
        }
    }
    for (auto& [across, along, bonusView] : rules) {
        if (longest[0] < across || longest[1] < along) continue;
        MatchFigure figure{{}, bonusView};
        for (auto* position : group)
            if (inRuns.contains(*position)) figure.cellPositions.push_back(position);
        // A single block that asks for a longer chain than this figure has voids the whole figure.
        for (auto& position : figure.cellPositions)
            if (position->block()->minBlockInBlockChain() > int(figure.cellPositions.size())) return {};
        return figure;
    }
    return {};
}

MatchFigure MatchFigures::At(const CellPosition& position) const {
    if (!position.block() || position.IsLock() || !position.block()->linkBit()) return {};
    std::set<CellPosition*> seen;
    auto figure = figureOf(groupOf(*grid_.GlobalGetCellPositionForced(position), seen));
    // The group may hold a figure of which this position is no part.
    bool isPart =
        std::ranges::any_of(figure.cellPositions, [&](auto& one) { return one.get() == &position; });
    return isPart ? figure : MatchFigure();
}

std::vector<MatchFigure> MatchFigures::All() const {
    std::vector<MatchFigure> figures;
    // Shared by all the searches below, so a group is examined once, even if it formed nothing.
    std::set<CellPosition*> seen;
    for (auto& position : grid_.currentSector().allCellPositionList()) {
        if (!position->block() || position->IsLock() || !position->block()->linkBit() ||
            seen.contains(position.get()))
            continue;
        auto figure = figureOf(groupOf(*position, seen));
        if (!figure.cellPositions.empty()) figures.push_back(std::move(figure));
    }
    return figures;
}

}
