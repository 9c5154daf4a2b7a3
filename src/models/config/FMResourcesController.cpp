#include "models/config/FMResourcesController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IFocusGroupController.h"
#include "data/profile/UserProfileController.h"
#include "models/Events.h"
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

const FMResourcesController::Levels& FMResourcesController::shippedLevels() {
    using R = RuxaResources;
    static const Levels levels{
        {R::boostRndColorBomb, 0},
        {R::boostWave, 0},
        {R::additionalMovesResourceName, 0},
        {R::additionalBombsResourceName, 0},
        {R::additionalSecondsResourceName, 0},
        {R::boostHammerResourceName, 8},
        {R::boostCannonHorizontal, 10},
        {R::amuletMovesResourceName, 13},
        {R::boostSwapElements, 13},
        {R::boostScrewResourceName, 14},
        {R::boostBailerResourceName, 14},
        {R::hornResourceName, 17},
        {R::boostColorBomb, 17},
        {R::boostCross, 18},
        {R::amuletBombResourceName, 22},
        {R::boostGun, 26},
    };
    return levels;
}

const FMResourcesController::Levels& FMResourcesController::levels() {
    auto controller = D::i<FMResourcesController>();
    return controller && !controller->unlockingMap_.empty() ? controller->unlockingMap_ : shippedLevels();
}

int FMResourcesController::getUnlockingLvlNumber(std::string_view resource) {
    auto level = levels().find(resource);
    return level == levels().end() ? std::numeric_limits<int>::max() : level->second;
}

bool FMResourcesController::isLevelForUnlock(int level) {
    return std::ranges::any_of(levels(), [&](auto& one) { return one.second == level; });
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
    unlockingMap_ = shippedLevels();
    auto parameters = profile->userProfile()->focusGroup().parameters;
    if (!parameters) return;
    using R = RuxaResources;
    auto set = [this](const char* resource, int level) {
        if (level >= 0) unlockingMap_[resource] = level; // the server says nothing of the others
    };
    set(R::boostHammerResourceName, parameters->boostHammerUnlock);
    set(R::hornResourceName, parameters->hornUnlock);
    set(R::amuletMovesResourceName, parameters->amuletMovesUnlock);
    set(R::amuletBombResourceName, parameters->amuletBombUnlock);
    set(R::boostSwapElements, parameters->boostSwapElementsUnlock);
    set(R::boostCross, parameters->boostCrossUnlock);
    set("boostMixer", parameters->boostMixer);
    set("boostHalfGridDamager", parameters->boostHalfGridDamager);
    set("boostMuchosDamagos", parameters->boostMuchosDamagos);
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
