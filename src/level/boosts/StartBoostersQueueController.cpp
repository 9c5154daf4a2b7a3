#include "level/boosts/StartBoostersQueueController.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "level/boosts/LevelBoost.h"

namespace game {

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
    for (auto& boost : boosts_) {
        if (!LevelBoost::IsKnown(boost) || !spend(boost)) continue;
        LevelBoost::Use(*session_, boost);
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

}
