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

void StartBoostersQueueController::init(Ref<AbstractInGameCycleController> session,
                                        std::vector<std::string> boosts) {
    session_ = std::move(session);
    boosts_ = std::move(boosts);
    if (boosts_.empty()) return;
    session_->startStep.add({this, &StartBoostersQueueController::onStartStep});
    session_->finishStepEvent.add({this, &StartBoostersQueueController::pay});
}

void StartBoostersQueueController::onStartStep() {
    session_->startStep.remove({this, &StartBoostersQueueController::onStartStep});
    startSteplet(useAll());
}

Steplet StartBoostersQueueController::useAll() {
    Lock board = session_->lockInput();
    co_yield Seconds{boostUsingStartDelay};
    for (auto& boost : boosts_) {
        if (!LevelBoost::isKnown(boost) || !spend(boost)) continue;
        LevelBoost::use(*session_, boost);
        co_yield Seconds{delay};
    }
}

bool StartBoostersQueueController::spend(const std::string& boost) {
    auto resources = D::i<BaseResourcesController>();
    auto model = resources ? resources->getResourceByName(boost) : nullptr;
    if (!model || !model->isAvailable()) return false;
    std::ranges::copy(model->resourceUserData()->createModificationsOnSkillUsing(),
                      std::back_inserter(unpaid_));
    return true;
}

void StartBoostersQueueController::pay() {
    auto resources = D::i<BaseResourcesController>();
    if (resources && !unpaid_.empty()) resources->applyModifications(std::exchange(unpaid_, {}));
}

}
