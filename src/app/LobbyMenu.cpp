/*
 * Shows the next level on the play button and starts it, directly or through the popup with its
 * targets. The level is looked up at the start, after a change of language and after progress has
 * come from the server; play() uses the one found last.
 */
#include "app/LobbyMenu.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Text.h"
#include "level/session/IGameSceneLoader.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LobbyMenu) {
    d.base<Scriptlet>();
    d.field("levelTitle", &LobbyMenu::levelTitle);
    d.call("Play", &LobbyMenu::play);
}

void LobbyMenu::onStart() {
    showNextLevel();
    Localization::onLocalize.add({this, &LobbyMenu::showNextLevel});
    if (auto manager = D::i<AbstractGEManager>())
        manager->getUserDataManager()->modificationsFromServerSynced.add({this, &LobbyMenu::showNextLevel});
}

void LobbyMenu::onDestroy() {
    // Takes off the same pairs of object and method that onStart() added, so that neither event
    // calls a destroyed menu.
    Localization::onLocalize.remove({this, &LobbyMenu::showNextLevel});
    if (auto manager = D::i<AbstractGEManager>())
        manager->getUserDataManager()->modificationsFromServerSynced.remove(
            {this, &LobbyMenu::showNextLevel});
}

void LobbyMenu::showNextLevel() {
    auto scenes = D::i<IGameSceneLoader>();
    // Stays null without a loader or a next level; the title then shows "great" and play() opens a
    // popup instead.
    next_ = scenes ? scenes->nextLevel() : nullptr;
    levelTitle->text =
        next_ ? Text::format(Localization::get("play_level"), next_->name()) : Localization::get("great");
}

// The very first level starts at once: nothing is there to choose yet.
void LobbyMenu::play() {
    if (!next_) return D::i<IPopupManager>()->openPopup("StayWIthUsPopup");
    // The cast drops the bool that loadLevel() returns, as play() returns nothing.
    if (!next_->preInGamePopup()) return void(D::i<IGameSceneLoader>()->loadLevel(next_));
    D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                     {.opened = LevelTargetsPopup::level(next_)});
}

}
