/*
 * Chooses places, pairs each with a view and throws the blocks there, all of them or none. The
 * candidates from places are filtered by validateCellPos, shuffled and ranked by preference; act
 * takes the first ones, and throwBlocks keeps them locked until the blocks are put. The flag
 * isAlreadyRunning_ spans the throw, and an act that comes meanwhile is repeated by activateLater.
 */
#include "level/boosts/SetConcreteBlockGeneratorBoost.h"

#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/board/GridShuffleOperations.h"

namespace game {

DESCRIBE(SetConcreteBlockGeneratorBoost) {
    d.base<Boost>();
    d.field("blockView", &SetConcreteBlockGeneratorBoost::blockView).tag("names", "blocks");
    d.field("blocksGenerate", &SetConcreteBlockGeneratorBoost::blocksGenerate);
    d.field("appearing", &SetConcreteBlockGeneratorBoost::appearing);
    d.field("flyingTime", &SetConcreteBlockGeneratorBoost::flyingTime);
    d.field("useFriendlyPlaceStrategy", &SetConcreteBlockGeneratorBoost::useFriendlyPlaceStrategy);
}

bool SetConcreteBlockGeneratorBoost::validateCellPos(const CellPosition& position) const {
    if (position.inConveyer || !position.block() || !position.block()->blockModel->isBasicColored())
        return false;
    // One neighbour that it can be swapped with is enough; with none, the new block would land
    // where the player can't move it.
    return std::ranges::any_of(
        InGameGrid::live()->currentSector().getOrthogonalNeighbourCellPositions(position),
        [&](auto& neighbour) { return GridShuffleOperations::isShuffleAvailable(position, *neighbour); });
}

// For a bomb all that it would hit counts; for anything else one neighbour is as good as four.
float SetConcreteBlockGeneratorBoost::preference(const CellPosition& position, int blastRadius,
                                                 const WantedPlaces& wanted) const {
    if (!useFriendlyPlaceStrategy) return 0;
    auto& sector = InGameGrid::live()->currentSector();
    auto near = blastRadius ? sector.getCellPositionInRadius(position, blastRadius, true)
                            : sector.getOrthogonalNeighbourCellPositions(position);
    float sum = 0;
    for (auto& one : near) sum += wanted.worth(*one);
    // Neighbourhood worths of 1, 1 and 0.25 give 2.25 for a blast, but just 1 without one.
    return blastRadius ? sum : sum > 0;
}

CellPositions SetConcreteBlockGeneratorBoost::places() const {
    CellPositions places = InGameGrid::live()->currentSector().allCellPositionList();
    std::erase_if(places, [&](auto& position) { return !validateCellPos(*position); });
    // Must come before the stable sort, which keeps the shuffled order among equals. Without
    // useFriendlyPlaceStrategy this class prefers every place by 0, so the order is purely random.
    Random::shared().shuffle(places);
    // The radius of the first view's block ranks the places for all blocks of the throw.
    auto model = BonusPlacer::modelOf(viewFor(0));
    WantedPlaces wanted(*session());
    // Worked out once for each place, so that the sort needn't sum up the surroundings at each
    // comparison.
    std::unordered_map<const CellPosition*, float> preferences;
    for (auto& position : places)
        preferences[position.get()] = preference(*position, model ? model->blastRadius : 0, wanted);
    std::ranges::stable_sort(places, std::greater(),
                             [&](auto& position) { return preferences.at(position.get()); });
    return places;
}

void SetConcreteBlockGeneratorBoost::act() {
    if (isAlreadyRunning_) {
        deactivate();
        startSteplet(activateLater());
        return;
    }
    auto places = this->places();
    std::vector<Flight> flights;
    for (int i = 0; i < blocksGenerate && i < int(places.size()); ++i)
        flights.push_back({startPosition, places[size_t(i)], viewFor(i)});
    // With blocksGenerate 3 and only 2 places there are 2 flights, so it breaks off before onUsing
    // and nothing is thrown. One view without a model has the same effect.
    bool isWhole = int(flights.size()) == blocksGenerate && std::ranges::all_of(flights, [](auto& flight) {
                       return BonusPlacer::modelOf(flight.blockView) != nullptr;
                   });
    if (!isWhole) return breakSelf();
    startSteplet(throwBlocks(std::move(flights)));
}

Steplet SetConcreteBlockGeneratorBoost::activateLater() {
    while (isAlreadyRunning_) co_yield nullptr;
    activate();
}

// Once the level is decided there is nobody to show it to.
Steplet SetConcreteBlockGeneratorBoost::throwBlocks(std::vector<Flight> flights) {
    isAlreadyRunning_ = true;
    std::vector<Lock> locks;
    // Locked before the first wait, so that the chosen places stay reserved during the flight.
    for (auto& flight : flights) locks.push_back(flight.target->lock());
    onUsing();
    if (session()->currentGameResult() == GameResult::unknown) {
        thrown.raise(flights);
        co_yield Seconds{boostUsingDuration()};
    }
    for (auto& flight : flights) BonusPlacer::put(*flight.target, flight.blockView);
    // Released only after the blocks are put, and before landed, whose listeners find these locks
    // gone.
    locks.clear();
    landed.raise(flights);
    onActionComplete();
    // Cleared last, since activateLater waits for it: the next activation then starts after this
    // action is complete.
    isAlreadyRunning_ = false;
}

}
