#include "ui/widgets/ScrollSettingsPanel.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ScrollSettingsPanel) {
    d.base<Scriptlet>();
    d.field("panel", &ScrollSettingsPanel::panel);
    d.field("tweener", &ScrollSettingsPanel::tweener);
    d.field("sound", &ScrollSettingsPanel::sound);
    d.field("music", &ScrollSettingsPanel::music);
    d.field("vibration", &ScrollSettingsPanel::vibration);
    d.field("vibrationLine", &ScrollSettingsPanel::vibrationLine);
    d.field("reportLine", &ScrollSettingsPanel::reportLine);
    d.call("OnButtonClick", &ScrollSettingsPanel::onButtonClick);
    d.call("HidePanel", &ScrollSettingsPanel::hidePanel);
}

void ScrollSettingsPanel::onStart() {
    backButton_ = node()->add<BackButtonReceiver>();
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    sound->setOn(settings->sound());
    music->setOn(settings->music());
    vibration->setOn(settings->vibration());
    if (Sdk::vibrator().isThere()) addLine(vibrationLine);
    if (!CustomBuildSettings::instance()->supportAddress.empty()) addLine(reportLine);
    sound->onChange.add({this, &ScrollSettingsPanel::followSettings});
    vibration->onChange.add({this, &ScrollSettingsPanel::followSettings});
    music->onChange.add({this, &ScrollSettingsPanel::followSettings});
}

void ScrollSettingsPanel::addLine(const Ref<SceneNode>& line) {
    line->setActive(true);
    auto sheet = tweener->node()->get<UiRect>();
    sheet->setSizeDelta(sheet->sizeDelta() + Vec2(0, 76));
}

void ScrollSettingsPanel::followSettings() {
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    settings->setSound(sound->isOn());
    settings->setMusic(music->isOn());
    settings->setVibration(vibration->isOn());
    AudioManager::instance()->soundController().play("ButtonClick");
}

void ScrollSettingsPanel::onButtonClick() {
    if (isPanelShow_) return hidePanel();
    auto popups = D::i<IPopupManager>();
    if (locks_.isLocked() || (popups && popups->isPopupOpenedOrOpening())) return;
    isPanelShow_ = true;
    time_ = Time::hold(0);
    lobby_ = ILobbyCycleController::holdLobby();
    backButton_->setup({this, &ScrollSettingsPanel::hidePanel});
    panel->setActive(true);
    tweener->playForward();
}

void ScrollSettingsPanel::hidePanel() {
    if (!std::exchange(isPanelShow_, false)) return;
    AudioManager::instance()->soundController().play("SettingsClose");
    time_.release();
    lobby_.release();
    backButton_->unregisterReceiver();
    tweener->addOnFinished({this, [this] { panel->setActive(isPanelShow_); }});
    tweener->playReverse();
}

}
