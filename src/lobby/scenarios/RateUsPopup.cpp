/*
 * Shows the rating question and leads the player on according to the answer. ask loads the record
 * and hands it to the popup, which writes the choice into it; the record goes back to the prefs
 * when the popup closes. Taps on the stars only redraw through choose, and nothing is recorded
 * until the rate button or the refusal is pressed. Four or more stars lead to the store, fewer to
 * the feedback popup if there is a support address.
 */
#include "lobby/scenarios/RateUsPopup.h"

#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/Device.h"
#include "lobby/Events.h"
#include "lobby/scenarios/RateRecord.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RateUsPopup) {
    d.base<VexelUIPopup>();
    d.field("ratingFeedbackResource", &RateUsPopup::ratingFeedbackResource).tag("names", "popups");
    d.field("stars", &RateUsPopup::stars);
    d.field("buttons", &RateUsPopup::buttons);
    d.field("inactiveRateButtons", &RateUsPopup::inactiveRateButtons);
    d.field("activeRateButtons", &RateUsPopup::activeRateButtons);
    d.field("helpUsButtons", &RateUsPopup::helpUsButtons);
    d.field("notedButtons", &RateUsPopup::notedButtons);
    d.field("neverAskButton", &RateUsPopup::neverAskButton);
    d.call("OnRateButton", &RateUsPopup::onRateButton);
    d.call("OnNeverAskClick", &RateUsPopup::onNeverAskClick);
}

void RateUsPopup::ask(const std::string& popupName, Action<> done) {
    auto parameters = D::i<GameParameters>();
    JSONNode settings = parameters ? parameters->data().toJson(RateRecord::serverSettings) : JSONClass();
    JSONNode record = D::i<PersistentPrefsManager>()->getJSON(RateRecord::prefsKey);
    // An aborted popup calls done too, so the caller isn't left waiting, but stores nothing.
    D::i<IPopupManager>()->openPopup(popupName, {.opened =
                                                     [=](const Ref<Popup>& popup) {
                                                         popup->objectiveInit({record, settings});
                                                     },
                                                 .closed =
                                                     [=](const Ref<Popup>&) {
                                                         // The record becomes text only now, at closing, so
                                                         // the popup must write into this very record. done
                                                         // follows the save, so whoever goes on finds the
                                                         // answer stored.
                                                         D::i<PersistentPrefsManager>()->set(
                                                             RateRecord::prefsKey, record.toString());
                                                         done();
                                                     },
                                                 .aborted = [=](const std::string&) { done(); }});
}

void RateUsPopup::onCreate() {
    VexelUIPopup::onCreate();
    // Button i stands for i + 1 stars: the third one, i = 2, gives a rating of 3.
    for (size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->onClick.add({this, [this, i] { choose(int(i) + 1); }});
    choose(0);
}

void RateUsPopup::objectiveInit(const PopupArguments& arguments) {
    constexpr int showNeverAskFrom = 5; // times
    if (!arguments.empty() && arguments[0].is<JSONNode>()) record_ = arguments[0].as<JSONNode>();
    // The scenario item raises the count before it asks, so the button appears from the sixth
    // showing on: 5 > 5 fails, 6 > 5 holds.
    neverAskButton->setActive(RateRecord::number(record_, RateRecord::showCount) > showNeverAskFrom);
}

// Rating 0 is the state before a choice. With 4, stars 0 to 3 light up and the active buttons
// show; with 2, stars 0 and 1 do, and either the help or the noted buttons, never both.
void RateUsPopup::choose(int rating) {
    rating_ = rating;
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->setActive(int(i) < rating);
    for (auto& node : inactiveRateButtons) node->setActive(rating == 0);
    for (auto& node : activeRateButtons) node->setActive(rating > 3);
    bool isPoor = rating > 0 && rating <= 3;
    for (auto& node : helpUsButtons) node->setActive(isPoor && canTell());
    for (auto& node : notedButtons) node->setActive(isPoor && !canTell());
}

bool RateUsPopup::canTell() { return !CustomBuildSettings::instance()->supportAddress.empty(); }

void RateUsPopup::onRateButton() {
    notify(RateClicked{.rating = rating_});
    // Has to come before closePopup, because the record is stored on closing.
    RateRecord::setNumber(record_, RateRecord::lastStars, rating_);
    if (rating_ > 3) {
        auto& store = CustomBuildSettings::instance()->storeUrl;
        if (!store.empty()) Device::openAddress(store);
        RateRecord::setNumber(record_, RateRecord::buttonClicked, 1);
        closePopup();
    } else if (!canTell()) {
        closePopup();
    } else {
        closePopup(true);
        D::i<IPopupManager>()->openPopup(ratingFeedbackResource);
    }
}

void RateUsPopup::onNeverAskClick() {
    RateRecord::setNumber(record_, RateRecord::neverAsk, 1);
    closePopup();
}

}
