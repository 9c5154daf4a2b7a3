/*
 * Opens and closes a settings panel over the scene and keeps its two switches in step with
 * GameSettings. Values flow both ways: a touch writes both switches into the settings, and a
 * change event from the settings sets the switches again. Opening takes hold of time, the lobby
 * cycle and the back button; closing gives them back at once, while the panel stays active until
 * its tween ends. onStart has to run before the first opening, as it adds the back button
 * receiver.
 */
#include "ui/widgets/ScrollSettingsPanel.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "engine/scene/Time.h"
#include "ui/Events.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"
#include "ui/widgets/GameAnalyticsConstants.h"

namespace game {

DESCRIBE(ScrollSettingsPanel) {
    d.base<Scriptlet>();
    d.field("panel", &ScrollSettingsPanel::panel);
    d.field("tweener", &ScrollSettingsPanel::tweener);
    d.field("sound", &ScrollSettingsPanel::sound);
    d.field("music", &ScrollSettingsPanel::music);
    d.call("OnButtonClick", &ScrollSettingsPanel::onButtonClick);
    d.call("HidePanel", &ScrollSettingsPanel::hidePanel);
}

void ScrollSettingsPanel::onStart() {
    backButton_ = node()->add<BackButtonReceiver>();
    followSettings();
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    sound->onTouch.add({this, &ScrollSettingsPanel::followSwitches});
    music->onTouch.add({this, &ScrollSettingsPanel::followSwitches});
    listen(settings->soundChangeEventHandler, {this, &ScrollSettingsPanel::followSettings});
    listen(settings->musicChangeEventHandler, {this, &ScrollSettingsPanel::followSettings});
}

void ScrollSettingsPanel::followSettings() {
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    sound->setOn(settings->sound());
    music->setOn(settings->music());
}

void ScrollSettingsPanel::followSwitches() {
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    settings->setSound(sound->isOn());
    settings->setMusic(music->isOn());
    AudioManager::instance()->soundController().play("ButtonClick");
}

void ScrollSettingsPanel::onButtonClick() {
    // An open panel closes before the locks and popups are asked, so a lock taken meanwhile can't
    // keep it open.
    if (isPanelShow_) return hidePanel();
    auto popups = D::i<IPopupManager>();
    if (locks_.isLocked() || (popups && popups->isPopupOpenedOrOpening())) return;
    isPanelShow_ = true;
    time_ = Time::hold(0);
    lobby_ = ILobbyCycleController::holdLobby();
    backButton_->setup({this, &ScrollSettingsPanel::hidePanel});
    panel->setActive(true);
    tweener->playForward();
    notify(SettingsOpened(GameAnalyticsConstants::getCurrentCart()));
}

void ScrollSettingsPanel::hidePanel() {
    // Clearing the flag in the test itself makes a second call return here, so the sound and the
    // releases happen once for each opening.
    if (!std::exchange(isPanelShow_, false)) return;
    AudioManager::instance()->soundController().play("SettingsClose");
    time_.release();
    lobby_.release();
    backButton_->unregisterReceiver();
    // The flag is read when the tween ends, not now: if the panel was opened again meanwhile, it
    // stays active.
    tweener->addOnFinished({this, [this] { panel->setActive(isPanelShow_); }});
    tweener->playReverse();
}

}
