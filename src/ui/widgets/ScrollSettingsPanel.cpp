#include "ui/widgets/ScrollSettingsPanel.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "engine/scene/Time.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ScrollSettingsPanel) {
    d.base<Scriptlet>();
    d.field("panel", &ScrollSettingsPanel::panel);
    d.field("tweener", &ScrollSettingsPanel::tweener);
    d.field("sound", &ScrollSettingsPanel::sound);
    d.field("music", &ScrollSettingsPanel::music);
    d.call("OnButtonClick", &ScrollSettingsPanel::OnButtonClick);
    d.call("HidePanel", &ScrollSettingsPanel::HidePanel);
}

void ScrollSettingsPanel::onStart() {
    backButton_ = node()->add<BackButtonReceiver>();
    auto settings = ComponentProvider::GetProviderComponent<GameSettings>();
    sound->setOn(settings->sound());
    music->setOn(settings->music());
    sound->onChange.add({this, &ScrollSettingsPanel::followSettings});
    music->onChange.add({this, &ScrollSettingsPanel::followSettings});
}

void ScrollSettingsPanel::followSettings() {
    auto settings = ComponentProvider::GetProviderComponent<GameSettings>();
    settings->SetSound(sound->isOn());
    settings->SetMusic(music->isOn());
    AudioManager::Instance()->SoundController().Play("ButtonClick");
}

void ScrollSettingsPanel::OnButtonClick() {
    if (isPanelShow_) return HidePanel();
    auto popups = D::I<IPopupManager>();
    if (popups && popups->IsPopupOpenedOrOpening()) return;
    isPanelShow_ = true;
    time_ = Time::hold(0);
    backButton_->Setup({this, &ScrollSettingsPanel::HidePanel});
    panel->setActive(true);
    tweener->PlayForward();
}

void ScrollSettingsPanel::HidePanel() {
    if (!std::exchange(isPanelShow_, false)) return;
    time_.release();
    backButton_->Unregister();
    tweener->AddOnFinished({this, [this] { panel->setActive(isPanelShow_); }});
    tweener->PlayReverse();
}

}
