#include "live/events/battlepass/RuxaBattlePassEvent.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/running/DialogueManager.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "lobby/life/IslandCast.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

static constexpr const char* againKey = "again"; // presents that the player had before this voyage

DESCRIBE(RuxaBattlePassEvent) { d.base<BattlePassEvent>(); }

std::string RuxaBattlePassEvent::setting(const char* key) const {
    return progress_.containsKey(key) ? progress_[key].value() : getParameters().getString(key);
}

int RuxaBattlePassEvent::stopOf(const char* key) const {
    auto product = setting(key);
    auto number = Text::parse<int>(product.substr(product.rfind('_') + 1));
    return number.value_or(0);
}

std::vector<std::string> RuxaBattlePassEvent::presents() const {
    return {isoObjectName(), isoAliveName(), facePrefix + isoAliveName()};
}

static bool has(const std::string& present) {
    auto data = PlayerWallet::of(present);
    return data && data->value() > 0;
}

bool RuxaBattlePassEvent::startNewEvent() {
    if (!BattlePassEvent::startNewEvent()) return false;
    JSONArray again;
    for (auto& present : presents())
        if (has(present)) again.add(present);
    progress_.add(againKey, again);
    readMultiplier();
    return true;
}

bool RuxaBattlePassEvent::loadEventProgress() {
    if (!BattlePassEvent::loadEventProgress()) return false;
    readMultiplier();
    return true;
}

void RuxaBattlePassEvent::readMultiplier() {
    bool isThere = progress_.containsKey("multiMax");
    multicolorMultiplierTo_ = isThere ? progress_["multiMax"].asFloat() : 1;
    multicolorMultiplierFrom_ = isThere && progress_.containsKey("multiMin")
                                    ? progress_["multiMin"].asFloat()
                                    : std::min(1.f, multicolorMultiplierTo_);
}

std::shared_ptr<ProductModel> RuxaBattlePassEvent::findReward(const std::string& productName) const {
    auto product = BattlePassEvent::findReward(productName);
    if (!product || !progress_.containsKey(againKey)) return product;
    for (auto& present : progress_[againKey].childs())
        for (auto& part : product->modifications())
            if (part->model_name_id == present.value())
                return BattlePassEvent::findReward(present.value() + "_again");
    return product;
}

bool RuxaBattlePassEvent::isNewFace() const {
    auto face = facePrefix + isoAliveName();
    return has(face) && std::ranges::none_of(progress_[againKey].childs(),
                                             [&](auto& present) { return present.value() == face; });
}

bool RuxaBattlePassEvent::receiveReward(int index, bool isGold) {
    if (!BattlePassEvent::receiveReward(index, isGold)) return false;
    unlockAvatar();
    if (bringToIsland()) popupShouldBeClosedEvent.raise();
    return true;
}

void RuxaBattlePassEvent::payWhatIsDue(Action<> done) {
    BattlePassEvent::payWhatIsDue({this, [this, done] {
                                       unlockAvatar();
                                       bringToIsland();
                                       done();
                                   }});
}

// Also what a kill has kept from coming.
void RuxaBattlePassEvent::onSceneChanged() {
    unlockAvatar();
    bringToIsland();
    BattlePassEvent::onSceneChanged();
}

void RuxaBattlePassEvent::unlockAvatar() {
    auto avatars = D::i<UserAvatarContainer>();
    if (avatars && has(facePrefix + isoAliveName()) && avatars->isLocked(isoAliveName()))
        avatars->unlock(isoAliveName());
}

static bool isMissingOnIsland(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    if (!field || !field->isInitialized() || !field->objects().contains(name)) return false;
    auto thing = field->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
    return thing && thing->currentStateInd() == 0 && thing->buildingStateInd() < 0;
}

// False: nothing comes now. Whoever lives on the perch waits for it.
bool RuxaBattlePassEvent::bringToIsland() {
    bool isAnyMissing = false;
    auto queue = S::di<LobbyIdleScenario>();
    for (auto& name : {isoObjectName(), isoAliveName()}) {
        if (!queue || !has(name)) continue;
        auto comes = [name, home = name == isoAliveName() ? isoObjectName() : ""] {
            return isMissingOnIsland(name) && (home.empty() || !isMissingOnIsland(home)) &&
                   IslandCast::areAllHereFor(name + "_unlock");
        };
        isAnyMissing |= comes();
        queue->addIdle(std::make_shared<AsyncScenarioItem>(
            comes,
            [name](Action<> done) { DialogueManager::startConversation(name + "_unlock", std::move(done)); },
            true, false));
    }
    return isAnyMissing;
}

void RuxaBattlePassEvent::showIsoAlivePreview() {
    DialogueManager::startConversation(isoAliveName() + "_preview", {this, [this] { openMainPopup(); }});
}

}
