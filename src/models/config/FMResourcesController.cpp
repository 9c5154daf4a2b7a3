#include "models/config/FMResourcesController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IFocusGroupController.h"
#include "data/profile/UserProfileController.h"
#include "models/Events.h"
#include "models/config/BoostOpenings.h"
#include "models/config/RuxaResources.h"

namespace game {

void FMResourcesController::init() {
    ComponentProvider::registerComponent<FMResourcesController>(
        std::static_pointer_cast<FMResourcesController>(shared_from_this()));
    BaseResourcesController::init();
    if (auto groups = D::i<IFocusGroupController>())
        groups->focusGroupChanged().add({this, &FMResourcesController::onFocusGroupChanged});
    if (auto profile = D::i<UserProfileController>())
        profile->dataUpdated().add({this, &FMResourcesController::onFocusGroupChanged});
    onFocusGroupChanged();
    changeStars();
    if (auto gold = getResourceUserData(RuxaResources::goldResourceName))
        gold->valueChangedEvent.add({this, &FMResourcesController::onGoldChanged});
}

int FMResourcesController::getUnlockingLvlNumber(std::string_view resource) {
    if (auto controller = D::i<FMResourcesController>())
        if (auto own = controller->groupLevels_.find(resource); own != controller->groupLevels_.end())
            return own->second;
    auto table = BoostOpenings::instance();
    auto boost = std::ranges::find(table->boosts, resource, &BoostOpenings::Opening::resource);
    bool isOpened = boost != table->boosts.end() && boost->level >= 0;
    return isOpened ? boost->level : std::numeric_limits<int>::max();
}

bool FMResourcesController::isLevelForUnlock(int level) {
    auto table = BoostOpenings::instance();
    return std::ranges::any_of(table->boosts,
                               [&](auto& boost) { return getUnlockingLvlNumber(boost.resource) == level; });
}

bool FMResourcesController::isSkillAvailable(const std::string& name) const {
    int level = getUnlockingLvlNumber(name);
    if (hasAvailabilityOverride(name) || level == std::numeric_limits<int>::max())
        return BaseResourcesController::isSkillAvailable(name);
    return geManager()->getLevelManager()->getUserLevel() >= level;
}

void FMResourcesController::onFocusGroupChanged() {
    auto profile = D::i<UserProfileController>();
    if (!profile || !profile->isInitialized()) return;
    groupLevels_.clear();
    auto levels = profile->userProfile()->focusGroup().parameters;
    if (!levels) return;
    auto table = BoostOpenings::instance();
    for (auto& boost : table->boosts)
        if (auto level = levels->find(boost.parameter); level != levels->end() && level->second >= 0)
            groupLevels_[boost.resource] = level->second;
}

// Only on this device, whatever the static data says.
void FMResourcesController::changeStars() {
    auto stars = getResourceUserData(RuxaResources::rumResourceName);
    if (!stars) return;
    UDModifications changes;
    auto change = [&](const char* field, int value) {
        auto one = UDModification::createUDModification<ResourceModel>(RuxaResources::rumResourceName, field,
                                                                       {.value = value});
        one->doNotSync = true;
        changes.push_back(one);
    };
    if (stars->restorePeriod() > 0) change(ResourceUserData::restorePeriodFieldName, 0);
    if (stars->restoreDeltaValue() > 0) change(ResourceUserData::restoreDeltaValueFieldName, 0);
    constexpr int unbounded = 2'000'000'000;
    if (stars->maxValue() != unbounded) change(ResourceUserData::maxValueFieldName, unbounded);
    if (!changes.empty()) applyModifications(changes);
}

void FMResourcesController::onGoldChanged(int64_t before, int64_t now) {
    notify(GoldChanged{.delta = int(now - before)});
}

}
