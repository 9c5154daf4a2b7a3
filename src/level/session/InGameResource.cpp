/*
 * Keeps what is left of one level resource and how much was spent; the class of its model tells
 * moves from seconds. Changes go through ModifyAmount, which clamps at zero and then raises its
 * events in a fixed order: the change, running out, restoration.
 */
#include "level/session/InGameResource.h"

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

InGameResource::InGameResource(std::shared_ptr<const InGameResourceModel> model)
    : inGameResorceModel(std::move(model)), amount_(inGameResorceModel->StartAmount()) {}

bool InGameResource::IsMoves() const {
    return dynamic_cast<const StepsInGameResourceModel*>(inGameResorceModel.get());
}

bool InGameResource::IsSeconds() const {
    return dynamic_cast<const TimesInGameResourceModel*>(inGameResorceModel.get());
}

float InGameResource::ResourceProgress() const {
    return float(amount_) / float(std::max(1, inGameResorceModel->StartAmount()));
}

int InGameResource::getWinStepCount() const {
    constexpr int endless = 1000; // more than these are no reward
    // With 1000 moves left the result is 1000, with 1001 it is 0.
    if (IsMoves()) return amount_ <= endless ? amount_ : 0;
    return IsSeconds() ? 0 : std::numeric_limits<int>::max();
}

void InGameResource::ModifyAmount(int change) {
    int before = amount_;
    // Counts the full decrease even when the amount is clamped: with 2 left, a change of -5 adds 5
    // to what was spent.
    spent_ += std::max(0, -change);
    amount_ = std::max(0, amount_ + change);
    if (amount_ == before) return;
    AmountChanged.raise();
    if (!amount_) HasRanOut.raise();
    if (before) return;
    Restored.raise();
    if (auto events = D::I<GameEventManager>()) {
        auto args = std::make_shared<GameEventsArgs>();
        args->SetArg("name", inGameResorceModel->Type);
        events->Notify(RESOURCE_RESTORED_EVENT_NAME, args);
    }
}

}
