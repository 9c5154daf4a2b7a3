#include "data/resources/ResourceTimer.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/NotScriptletTimer.h"
#include "core/steplets/TimeUtils.h"

namespace game {

ResourceTimer::ResourceTimer(std::shared_ptr<AbstractGEUserDataManager> udManager,
                             std::shared_ptr<game::ResourceUserData> resourceUd)
    : udManager_(std::move(udManager)), resourceUd_(std::move(resourceUd)),
      timer_(std::make_shared<NotScriptletTimer>()) {}

void ResourceTimer::BeginCount() {
    resourceUd_->ValueChangedEvent.add({this, &ResourceTimer::TryApplyRegeneration});
    timer_->TimeOutEvent().add({this, &ResourceTimer::TryApplyRegeneration});
    udManager_->ModificationsFromServerSynced.add({this, &ResourceTimer::TryApplyRegeneration});
    TryApplyRegeneration();
}

void ResourceTimer::EndCount() {
    resourceUd_->ValueChangedEvent.remove({this, &ResourceTimer::TryApplyRegeneration});
    timer_->TimeOutEvent().remove({this, &ResourceTimer::TryApplyRegeneration});
    udManager_->ModificationsFromServerSynced.remove({this, &ResourceTimer::TryApplyRegeneration});
    timer_->EndCount();
}

// What grew on another device doesn't grow here again, so its changes come first.
void ResourceTimer::TryApplyRegeneration() {
    if (udManager_->IsServerSyncInProgress()) return;
    if (!resourceUd_->IsRegenerationRequired()) {
        timer_->EndCount();
    } else if (resourceUd_->TimeToRestore() < 1) {
        return AddAccumulatedResource(); // which changes the value: this is called again
    } else {
        timer_->BeginCount(resourceUd_->TimeToRestore());
    }
    OnTimerStateChanged.raise();
}

void ResourceTimer::AddAccumulatedResource() {
    int period = resourceUd_->RestorePeriod();
    if (period <= 0) return;
    int periods = (TimeUtils::GetUnixTimeStamp() - resourceUd_->LastRestoreStartTime()) / period;
    int64_t grown = resourceUd_->Value() + int64_t(periods) * resourceUd_->RestoreDeltaValue();
    int delta = int(std::min<int64_t>(grown, resourceUd_->IncrementalMaxValue())) - resourceUd_->Value();
    // The part of a period that has gone already counts for the next growth.
    int start = resourceUd_->LastRestoreStartTime() + periods * period;
    udManager_->applayUDModifications(resourceUd_->CreateModificationOnRestore(delta, start),
                                      {.sync = false});

    using Names = CommonEventsAndConstants;
    std::string name = resourceUd_->Resource()->Name();
    if (auto events = D::I<GameEventManager>())
        events->Notify("ResorceRestored",
                       std::make_shared<GameEventsArgs>(
                           nullptr, GameEventsArgs::Args{
                                        {Names::EventTypes::EVENT_TYPE, Names::EventTypes::RESOURCE_EVENT},
                                        {Names::Args::FLOW_TYPE, Names::ArgValues::SOURCE},
                                        {Names::Args::RESOURCE_CURRENCY, name},
                                        {Names::Args::AMOUNT, delta},
                                        {Names::Args::ITEM_ID, name + "Regen"}}));
}

}
