/*
 * Offers a gift box in the lobby whenever the cooldown since the last one has passed. work()
 * checks once a second and updateIcon() shows or hides the icon, whose tap leads through
 * openGiftPopup() to open(). That draws a product and hands it to the popup together with
 * redeemGift(). The stored time under lastKey changes only when the popup pays, so a box that is
 * opened but not yet granted doesn't start the cooldown.
 */
#include "live/bonuses/GiftsRedeemController.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "engine/base/Random.h"
#include "live/bonuses/GiftRewardPopup.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GiftsRedeemController) {
    d.base<Scriptlet>();
    d.field("iconBlueprint", &GiftsRedeemController::iconBlueprint);
    d.field("giftPopupName", &GiftsRedeemController::giftPopupName);
}

// The clock may change while the player looks at the island.
Steplet GiftsRedeemController::work() {
    for (;;) {
        updateIcon();
        co_yield RealSeconds{1};
    }
}

bool GiftsRedeemController::isReady() {
    auto prefs = D::i<IPersistentPrefs>();
    auto data = D::i<AbstractGEManager>();
    auto parameters = D::i<GameParameters>();
    if (!prefs || !prefs->isReady() || !data || !data->getLevelManager()->isLoaded() || !parameters)
        return false;
    auto gifts = parameters->data()["gifts"];
    // Without a "cooldown" the value is -1 and there are no gifts at all; 0 is allowed and makes
    // the next one ready at once.
    int cooldown = gifts.getInt("cooldown", -1);
    if (cooldown < 0 || data->getLevelManager()->getUserLevel() < gifts.getInt("availableFromLevel", 0) ||
        rewards().empty())
        return false;
    auto now = DateTimeProvider::utcNow();
    auto last = StoredMoment::date(lastKey, now);
    // A player with no stored time has a box waiting immediately. With 28800, one taken at 06:00
    // is followed by the next at 14:00.
    return !last || now >= *last + std::chrono::seconds(cooldown);
}

void GiftsRedeemController::updateIcon() {
    auto icons = S::di<LobbyIconContainerManager>();
    if (!icons) return;
    bool isShown = isReady();
    auto icon = icons->getIcon("gift");
    if (!icon && isShown) {
        icon = icons->addIcon("gift", iconBlueprint);
        if (icon) icon->init({this, &GiftsRedeemController::openGiftPopup});
    }
    // Runs each second, so show() and hide() are called only when the state really changes.
    if (icon && icon->node()->isActive() != isShown) isShown ? icon->show() : icon->hide();
}

// Needs the parameters and the model manager to be there: isReady() checks both before it calls
// this.
std::vector<std::shared_ptr<ProductModel>> GiftsRedeemController::rewards() {
    auto names = D::i<GameParameters>()->data()["gifts"]["rewards"];
    auto models = D::i<AbstractGEManager>()->getModelManager();
    std::vector<std::shared_ptr<ProductModel>> known;
    // Three names give the indexes 0 and 1, so the last is left out; a single name is still drawn,
    // as the bound is at least 1.
    for (int i = 0; i < std::max(1, names.count() - 1); ++i) {
        std::string name = names.getString(i);
        if (auto product = models->getModel<ProductModel>(name))
            known.push_back(product);
        else if (unknownRewards_.insert(name).second)
            DebugConsole::log("gift", "There is no product " + name + ".", LogType::Error);
    }
    return known;
}

// Called by the popup at the moment it pays. The change it returns is saved with the goods, so the
// gift and the start of its cooldown belong together.
UDModifications GiftsRedeemController::redeemGift() {
    Reminders::plan("box", D::i<GameParameters>()->data()["gifts"].getInt("cooldown", 0)); // of the next one
    return {UDModification::createStringUDModification<PersistentPrefModel>(
        lastKey, PersistentPrefUserData::dataFieldName, toText(DateTimeProvider::utcNow()))};
}

void GiftsRedeemController::openGiftPopup() {
    if (isReady()) open();
}

// One that can't be opened stays. What is in it goes by the time of the last one: so all devices of the player find the same, and
// it counts once. One that has lain there since another day counts for itself: the first one after the last may have been found on
// another device.
void GiftsRedeemController::open() {
    auto popups = D::i<IPopupManager>();
    auto all = rewards();
    if (!popups || all.empty()) return;
    std::string last = D::i<IPersistentPrefs>()->getString(lastKey, "");
    auto time = parseDateTime(last);
    // The stored time is the seed, so the same time and the same list give the same draw. Both
    // count: the index also depends on how many rewards are known.
    Random chance{uint64_t(time ? time->time_since_epoch().count() : Random::shared().range(0, INT_MAX))};
    auto product = all[size_t(chance.range(0, int(all.size())))];
    auto today = std::chrono::floor<std::chrono::days>(DateTimeProvider::utcNow());
    std::chrono::seconds cooldown(D::i<GameParameters>()->data()["gifts"].getInt("cooldown", 0));
    // With a cooldown of 8 hours, a box taken yesterday at 10:00 was due at 18:00, before today
    // began, so the mark carries today's date. One taken at 20:00 was due at 04:00 today and keeps
    // the stored time.
    if (!time || *time + cooldown < today) last = toText(DateTime(today), "yyyy-MM-dd");
    std::string mark = Text::format("box.{0}.{1}", last, product->name());
    // Product and mark are captured by value, because they must outlast this call until the popup
    // has been opened.
    auto opened = [product, mark](Ref<Popup> popup) {
        if (auto window = popup.as<GiftRewardPopup>()) window->initProductModel(product, redeemGift, mark);
    };
    popups->openPopup(giftPopupName, {.opened = {this, opened}});
}

}
