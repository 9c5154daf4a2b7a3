/*
 * Keeps the amount left of one level resource and tells listeners when it changes, runs out or
 * comes back. Each change goes through modifyAmount(), which stores the new amount before it
 * raises an event, so handlers already read the new value.
 */
#include "level/goals/InGameResource.h"

#include "core/eventbus/GameEvents.h"
#include "level/Events.h"

namespace game {

InGameResource::InGameResource(std::shared_ptr<const InGameResourceModel> model)
    : inGameResourceModel(std::move(model)), amount_(inGameResourceModel->startAmount()) {}

bool InGameResource::isMoves() const {
    return dynamic_cast<const StepsInGameResourceModel*>(inGameResourceModel.get());
}

bool InGameResource::isSeconds() const {
    return dynamic_cast<const TimesInGameResourceModel*>(inGameResourceModel.get());
}

float InGameResource::resourceProgress() const {
    // The 1 avoids a division by zero. The share can exceed 1: 25 left of 20 gives 1.25.
    return float(amount_) / float(std::max(1, inGameResourceModel->startAmount()));
}

int InGameResource::getWinStepCount() const {
    constexpr int endless = 1000; // more than these are no reward
    // With 1000 moves left the result is 1000, with 1001 it is 0.
    if (isMoves()) return amount_ <= endless ? amount_ : 0;
    return isSeconds() ? 0 : std::numeric_limits<int>::max();
}

void InGameResource::modifyAmount(int change) {
    int before = amount_;
    spent_ += std::max(0, -change);
    amount_ = std::max(0, amount_ + change);
    if (amount_ == before) return;
    amountChanged.raise();
    if (amount_ > before) increased.raise(amount_ - before);
    if (!amount_) hasRanOut.raise();
    // Past this line the amount has risen from 0, since an unchanged one returned above.
    if (before) return;
    restored.raise();
    notify(InGameResourceRestored{inGameResourceModel->type});
}

InGameResource* InGameResource::movesOf(const std::vector<std::shared_ptr<InGameResource>>& resources) {
    auto moves = std::ranges::find_if(resources, [](auto& resource) { return resource->isMoves(); });
    return moves == resources.end() ? nullptr : moves->get();
}

}
