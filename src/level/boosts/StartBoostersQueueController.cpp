#include "level/boosts/StartBoostersQueueController.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/session/InGameResource.h"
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
    if (boosts_.empty()) return;
    session_->StartStep.add({this, &StartBoostersQueueController::OnStartStep});
    session_->FinishStepEvent.add({this, &StartBoostersQueueController::pay});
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
                resource->ModifyAmount(resource->IsSeconds() ? seconds : moves);
        co_yield Seconds{delay};
    }
}

bool StartBoostersQueueController::spend(const std::string& boost) {
    auto resources = D::I<BaseResourcesController>();
    auto model = resources ? resources->GetResourceByName(boost) : nullptr;
    if (!model || !model->IsAvailable()) return false;
    std::ranges::copy(model->ResourceUserData()->CreateeModificationsOnSkillUsing(),
                      std::back_inserter(unpaid_));
    return true;
}

void StartBoostersQueueController::pay() {
    auto resources = D::I<BaseResourcesController>();
    if (resources && !unpaid_.empty()) resources->ApplyModifications(std::exchange(unpaid_, {}));
}

void StartBoostersQueueController::place(const std::string& view) {
    auto places = BonusPlacer::Places(*session_->Grid());
    if (places.empty()) return;
    session_->ConfirmActivityFor(delay);
    BonusPlacer::Place(*places[0], view);
}

}
