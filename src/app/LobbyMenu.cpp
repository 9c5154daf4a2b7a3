#include "app/LobbyMenu.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"
#include "engine/base/Text.h"
#include "level/session/IGameSceneLoader.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LobbyMenu) {
    d.base<Scriptlet>();
    d.field("levelTitle", &LobbyMenu::levelTitle);
    d.field("levelName", &LobbyMenu::levelName);
    d.call("Play", &LobbyMenu::Play);
}

void LobbyMenu::onStart() {
    AudioManager::Instance()->PlayMusic("music_lobby");
    showNextLevel();
    Localization::onLocalize.add({this, &LobbyMenu::showNextLevel});
    if (auto manager = D::I<AbstractGEManager>())
        manager->getUserDataManager()->ModificationsFromServerSynced.add({this, &LobbyMenu::showNextLevel});
}

void LobbyMenu::showNextLevel() {
    auto scenes = D::I<IGameSceneLoader>();
    next_ = scenes ? scenes->NextLevel() : nullptr;
    levelTitle->text =
        next_ ? Text::format(Localization::Get("level"), next_->Name()) : Localization::Get("great");
    levelName->text = Localization::Get(next_ ? next_->Title() : "all_levels_won");
}

// The very first level starts at once: nothing is there to choose yet.
void LobbyMenu::Play() {
    if (!next_) return D::I<IPopupManager>()->OpenPopup("StayWIthUsPopup");
    if (!next_->PreInGamePopup()) return void(D::I<IGameSceneLoader>()->LoadLevel(next_));
    D::I<IPopupManager>()->OpenPopup(LevelTargetsPopup::blueprintName,
                                     {.opened = LevelTargetsPopup::Level(next_)});
}

}
