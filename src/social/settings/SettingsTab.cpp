/*
 * Copies the stored settings into the switches when the page is shown, and writes the switches
 * back when one of them is touched. All four switches share one handler, which stores the whole
 * set and doesn't ask which one was touched. Lines for vibration, reminders and support are shown
 * only if the device, the notification manager or the build provides them. The remaining methods
 * open popups or a mail to support.
 */
#include "social/settings/SettingsTab.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/ports/INotificationManager.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "engine/device/sdk/Sdk.h"
#include "lobby/scenarios/RateUsPopup.h"
#include "net/reports/EMailHelper.h"
#include "ui/Events.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"
#include "ui/widgets/GameAnalyticsConstants.h"

namespace game {

DESCRIBE(SettingsTab) {
    using T = SettingsTab;
    d.base<PopupTabContent>();
    d.field("sound", &T::sound);
    d.field("music", &T::music);
    d.field("vibration", &T::vibration);
    d.field("notifications", &T::notifications);
    d.field("switches", &T::switches);
    d.field("vibrationLine", &T::vibrationLine);
    d.field("notificationLine", &T::notificationLine);
    d.field("supportLine", &T::supportLine);
    d.field("crowdedScale", &T::crowdedScale);
    d.call("SelectLanguageClick", &T::selectLanguageClick);
    d.call("OpenRatingPopup", &T::openRatingPopup);
    d.call("HelpAndSupportClick", &T::helpAndSupportClick);
    d.call("OnDeleteProgressButClick", &T::onDeleteProgressButClick);
}

void SettingsTab::onCreate() {
    for (auto& toggle : {sound, music, vibration, notifications})
        toggle->onTouch.add({this, &SettingsTab::followSwitches});
}

void SettingsTab::onShowed() {
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    auto reminders = D::i<INotificationManager>();
    // Asked each time the page is shown; the answer decides both about the line and about the
    // scale of the switches below.
    bool canVibrate = Sdk::vibrator().isThere();
    sound->setOn(settings->sound());
    music->setOn(settings->music());
    vibration->setOn(settings->vibration());
    // Without a notification manager the toggle keeps its state, which doesn't matter as its line
    // is hidden.
    if (reminders) notifications->setOn(reminders->notificationOn());
    vibrationLine->setActive(canVibrate);
    notificationLine->setActive(bool(reminders));
    supportLine->setActive(!CustomBuildSettings::instance()->supportAddress.empty());
    // The switches shrink only if both optional lines are there, to 0.76 by default; with one of
    // them or neither they keep their full size.
    float scale = canVibrate && reminders ? crowdedScale : 1;
    switches->setLocalScale({scale, scale, 1});
}

void SettingsTab::followSwitches() {
    auto settings = ComponentProvider::getProviderComponent<GameSettings>();
    settings->setSound(sound->isOn());
    settings->setMusic(music->isOn());
    settings->setVibration(vibration->isOn());
    auto reminders = D::i<INotificationManager>();
    // This handler also runs for the other three switches, so the manager is told only of a real
    // change: a touch on the sound switch doesn't set the notifications again.
    if (reminders && reminders->notificationOn() != notifications->isOn())
        reminders->setNotificationOn(notifications->isOn());
    // Comes last, when the new sound setting has already been stored.
    AudioManager::instance()->soundController().play("ButtonClick");
}

void SettingsTab::selectLanguageClick() { D::i<IPopupManager>()->openPopup(languagePopup); }
void SettingsTab::openRatingPopup() { RateUsPopup::ask(ratePopup); }
void SettingsTab::onDeleteProgressButClick() { D::i<IPopupManager>()->openPopup(deleteProgressPopup); }

void SettingsTab::helpAndSupportClick() {
    EMailHelper::sendEMail(CustomBuildSettings::instance()->supportAddress,
                           Localization::get("report_a_problem"));
    // Sent right after the mail call, which returns nothing that is looked at here; the event
    // carries the current cart.
    notify(ReportWritten(GameAnalyticsConstants::getCurrentCart()));
}

}
