/*
 * Tries two ways to bring one ink block onto the board: beside ink that is there, and failing that
 * beside an emitter. placesToSpread() decides between them, and at the start of a step the same
 * search tells the emitters whether to be ready. Both lists hold only places with a block, a stack
 * that lets ink in and no wall between.
 */
#include "level/mechanics/InGamePlagueController.h"

#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/GridOperationsHelper.h"
#include "level/board/Pick.h"

namespace game {

DESCRIBE(InGamePlagueController) { d.base<GridBuilderExtension>().tag("place", "8"); }

namespace {

bool isOpenToInk(const CellPosition& position) {
    return position.block() && std::ranges::none_of(position.blockStack(), [](auto& block) {
               return block->blockModel->isClosedTo(Spread::ink);
           });
}

}

void InGamePlagueController::build(const InGameModel& level) {
    RestRule::build(level);
    ink_.follow(this);
    emitters_.follow(this);
    ink_.hurt.add({this, [this] { spare(); }});
    S::di<AbstractInGameCycleController>()->startStep.add({this, [this] {
                                                               // With emitters but no ink on the board there is no
                                                               // place to spread to either, so this counts as stuck
                                                               // too.
                                                               bool isStuck = !emitters_.here().empty() &&
                                                                              placesToSpread().empty();
                                                               for (auto& emitter : emitters_.here())
                                                                   emitter->setReady(isStuck);
                                                           }});
}

double InGamePlagueController::act() {
    auto model = inkModel();
    if (!model) return 0;
    auto places = placesToSpread();
    if (!places.empty()) {
        auto isFree = [](auto& place) { return !place->block()->isTarget(); };
        // Targets are spared as long as another place is open. When all are targets they stay in
        // the list, so pick() doesn't get an empty one.
        if (std::ranges::any_of(places, isFree)) std::erase_if(places, std::not_fn(isFree));
        auto& place = *pick(places);
        auto ink = S::di<BlockFactoryController>()->createBlock(model);
        GridOperationsHelper::insertBlock(place, ink);
        ink->onGenerated();
        return 0.35;
    }
    auto seeds = placesToSeed();
    // With currentStep() at 1 nothing is spat, from 2 on it is.
    if (S::di<AbstractInGameCycleController>()->currentStep() < emittersAfterStep || seeds.empty()) return 0;
    auto& seed = pick(seeds);
    Vec3 from = seed.emitter->node()->position();
    auto effects = S::di<BonusEffects>();
    // No block is made here: the effect gets the model and the place, and act() returns its flight
    // time.
    effects->carry(from, seed.place, model, BonusEffects::Landing::covers);
    return effects->flightTime(from, *seed.place);
}

CellPositions InGamePlagueController::placesToSpread() const {
    CellPositions places;
    for (auto& ink : ink_.here())
        for (auto& place : grid()->currentSector().getOrthogonalNeighbourCellPositions(*ink->cellPosition))
            if (!std::ranges::count(places, place) && !place->inConveyer &&
                !place->blockedByWall(*ink->cellPosition) && isOpenToInk(*place))
                places.push_back(place);
    return places;
}

// A place between two emitters is listed once for each, since the flight starts from the emitter
// in the seed.
std::vector<InGamePlagueController::Seed> InGamePlagueController::placesToSeed() const {
    std::vector<Seed> seeds;
    for (auto& emitter : emitters_.here())
        for (auto& place :
             grid()->currentSector().getOrthogonalNeighbourCellPositions(*emitter->cellPosition))
            if (!emitter->cellPosition->blockedByWall(*place) && isOpenToInk(*place))
                seeds.push_back({place, emitter});
    return seeds;
}

std::shared_ptr<const BlockModel> InGamePlagueController::inkModel() const {
    return grid()->blockBank().getModelByPredicate(
        [](const BlockModel& model) { return model.view == "bv_plague" && model.lifeCount == 1; });
}

}
