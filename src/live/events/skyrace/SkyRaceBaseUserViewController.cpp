#include "live/events/skyrace/SkyRaceBaseUserViewController.h"

#include "core/i18n/Localization.h"
#include "dialogue/DialogueLua.h"

namespace game {

DESCRIBE(SkyRaceBaseUserViewController) {
    d.base<Scriptlet>();
    d.field("userBgObjects", &SkyRaceBaseUserViewController::userBgObjects);
    d.field("opponentBgObjects", &SkyRaceBaseUserViewController::opponentBgObjects);
    d.field("placesIcons", &SkyRaceBaseUserViewController::placesIcons);
    d.field("nameContainer", &SkyRaceBaseUserViewController::nameContainer);
    d.field("lvlCounter", &SkyRaceBaseUserViewController::lvlCounter);
    d.field("counterFormat", &SkyRaceBaseUserViewController::counterFormat);
    d.field("avatarContainerParent", &SkyRaceBaseUserViewController::avatarContainerParent);
}

void SkyRaceBaseUserViewController::init(const Ref<UserAvatarContainer>& avatars,
                                         const SkyRaceController::Player& player,
                                         const Ref<SkyRaceController>& race, int lastUserScore) {
    node()->setActive(true);
    controller_ = race;
    lastUserScore_ = lastUserScore;
    avatarContainer_ = avatars;
    player_ = player;
    updateView(*player, race->maxEventLvlsProgress);
}

void SkyRaceBaseUserViewController::updateView(const SkyRacePlayerData& player, int maxLevels) {
    curPlace_ = player.playerPlace;
    setPlayerName(player.isCurUser, player.playerName);
    lvlCounter->text = Text::format(counterFormat, player.playerScore(), maxLevels);
    for (int i = 0; i < int(placesIcons.size()); ++i) placesIcons[size_t(i)]->setActive(i == curPlace_);
    for (auto& object : userBgObjects) object->setActive(player.isCurUser);
    for (auto& object : opponentBgObjects) object->setActive(!player.isCurUser);
    showAvatar(player);
}

void SkyRaceBaseUserViewController::showAvatar(const SkyRacePlayerData& player) {
    if (avatar_ || !avatarContainer_) return;
    avatar_ = player.isCurUser ? avatarContainer_->createCurrentAvatarView(avatarContainerParent)
                               : avatarContainer_->createView(player.playerAvatarName, avatarContainerParent);
}

// The player may have told nobody his name.
void SkyRaceBaseUserViewController::setPlayerName(bool isCurUser, const std::string& name) {
    if (!isCurUser) {
        nameContainer->text = Localization::get(name);
        return;
    }
    auto own = DialogueLua::getVariable("Name");
    nameContainer->text = own.empty() ? Localization::get("you") : own;
}

// It may be another one by now.
void SkyRaceBaseUserViewController::onEnable() {
    if (player_ && player_->isCurUser) setPlayerName(true, "");
}

}
