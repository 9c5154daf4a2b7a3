#include "level/boosts/StartBoostersQueueController.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Random.h"
#include "level/blocks/generation/BlockSetter.h"
#include "level/session/InGameResource.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/grid/InGameGrid.h"
#include "models/config/RuxaResources.h"

namespace game {

namespace {

// What each boost does: it gives moves, or seconds, or places a block.
const struct {
    std::string boost;
    int moves = 0, seconds = 0;
    std::string view = {};
} effects[] = {
    {RuxaResources::AmuletMovesResourceName, 3, 10},
    {RuxaResources::HornResourceName, 0, 0, "multicolorBlock"},
    {RuxaResources::AmuletBombResourceName, 0, 0, "tntBombBlockView"},
};

}

DESCRIBE(StartBoostersQueueController) {
    d.base<Scriptlet>();
    d.field("boostUsingStartDelay", &StartBoostersQueueController::boostUsingStartDelay);
    d.field("delay", &StartBoostersQueueController::delay);
}

void StartBoostersQueueController::Init(Ref<AbstractInGameCycleController> session,
                                        std::vector<std::string> boosts) {
    session_ = std::move(session);
    boosts_ = std::move(boosts);
    if (!boosts_.empty()) session_->StartStep.add({this, &StartBoostersQueueController::OnStartStep});
}

void StartBoostersQueueController::OnStartStep() {
    session_->StartStep.remove({this, &StartBoostersQueueController::OnStartStep});
    startSteplet(useAll());
}

Steplet StartBoostersQueueController::useAll() {
    Lock board = session_->LockInput();
    co_yield Seconds{boostUsingStartDelay};
    for (auto& [boost, moves, seconds, view] : effects) {
        if (!std::ranges::count(boosts_, boost) || !spend(boost)) continue;
        if (!view.empty()) place(view);
        if (moves)
            for (auto& resource : session_->CurrentInGameResources())
                resource->ModifyAmount(resource->IsMoves() ? moves : seconds);
        co_yield Seconds{delay};
    }
}

bool StartBoostersQueueController::spend(const std::string& boost) {
    auto resources = D::I<BaseResourcesController>();
    auto model = resources ? resources->GetResourceByName(boost) : nullptr;
    if (!model || !model->IsAvailable()) return false;
    resources->ApplyModifications(model->ResourceUserData()->CreateeModificationsOnSkillUsing());
    return true;
}

void StartBoostersQueueController::place(const std::string& view) {
    CellPositions plain;
    for (auto& position : session_->Grid()->currentSector().allCellPositionList())
        if (position->block() && !position->IsLock() && position->block()->blockModel->IsBasicColored())
            plain.push_back(position);
    if (plain.empty()) return;
    auto& position = plain[size_t(Random::shared().range(0, int(plain.size())))];
    session_->ConfirmActivityFor(delay);
    Ref<Block> bonus =
        S::DI<BlockFactoryController>()->createBlock(session_->Grid()->BlockBank().GetModelByView(view));
    BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks({bonus}, *position);
    bonus->OnGenerated();
}

}
