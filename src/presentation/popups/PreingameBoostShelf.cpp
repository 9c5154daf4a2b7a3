/*
 * Prepares a group of boosts for one level, hands the chosen ones to the level and now and then
 * gives or recommends one. After setup(), the gift and the offer each go through the boosts, look
 * for an open one and start the tutorial on it. Marks in the preferences keep an offer from being
 * made twice for the same boost and level, and taking a boost along sets the same mark. Most
 * methods use the level from setup(), so a popup should ask closeWithoutLevel() first and stop if
 * it says true.
 */
#include "presentation/popups/PreingameBoostShelf.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/catalogue/SeasonModel.h"
#include "presentation/popups/AmuletTutorial.h"

namespace game {

DESCRIBE(PreingameBoostShelf) {
    d.base<Scriptlet>();
    d.field("boostControllers", &PreingameBoostShelf::boostControllers);
    d.field("delay", &PreingameBoostShelf::delay);
    d.field("highlighEffect", &PreingameBoostShelf::highlighEffect);
    d.field("amuletTutorial", &PreingameBoostShelf::amuletTutorial);
    d.field("window", &PreingameBoostShelf::window);
    d.field("height", &PreingameBoostShelf::height);
}

void PreingameBoostShelf::setup(std::shared_ptr<LvlModel> level) {
    level_ = std::move(level);
    for (auto& boost : boostControllers) boost->setLevelNumber(RuxaLevelManager::getOpeningNumber(*level_));
    // One open boost is enough to keep the shelf. A list without boosts counts as all locked and
    // hides it.
    if (!std::ranges::all_of(boostControllers, [](auto& boost) { return boost->isLocked(); })) return;
    node()->setActive(false);
    // Taken off the present size, so a second setup() with all locked would lower the window
    // again.
    window->setSizeDelta(window->sizeDelta() - Vec2(0, height));
}

bool PreingameBoostShelf::closeWithoutLevel(VexelUIPopup& popup) const {
    // The level is null only as long as setup() hasn't run, which is the sign of a popup opened
    // without one.
    if (level_) return false;
    DebugConsole::log("The popup " + popup.node()->name + " was opened without a level", LogType::Error);
    popup.hide(true);
    popup.closePopup();
    destroy(popup.node());
    return true;
}

std::vector<std::string> PreingameBoostShelf::chosen() const {
    std::vector<std::string> names;
    for (auto& boost : boostControllers)
        if (boost->boostUsage()) names.push_back(boost->resourceName());
    return names;
}

void PreingameBoostShelf::choose(const std::string& resource) {
    for (auto& boost : boostControllers)
        if (boost->resourceName() == resource) boost->setBoostUsage(true);
}

void PreingameBoostShelf::takeAlong() const {
    auto chosen = this->chosen();
    // A boost that was taken into this level needs no hint after a loss, so tryOffer() will pass
    // it over.
    for (auto& boost : chosen) markAsOffered(boost);
    // Replaces the earlier list, also with an empty one if nothing is chosen. It is moved, so the
    // marks have to be set before.
    LobbyToInGamePasser::instance()->startBoostUsage = std::move(chosen);
}

bool PreingameBoostShelf::markAsOffered(const std::string& boost) const {
    constexpr int first = 11, last = 25;
    int number = RuxaLevelManager::getOpeningNumber(*level_);
    // One mark for each boost and level: "horn" at level 17 gives "amuletOfferhorn17".
    std::string pref = "amuletOffer" + boost + std::to_string(number);
    auto prefs = D::i<IPersistentPrefs>();
    // Levels 11 and 25 still count. Outside them nothing is written, and the answer is the same as
    // for an offer already made.
    if (number < first || number > last || prefs->getInt(pref, 0)) return false;
    prefs->setInt(pref, 1);
    return true;
}

// Older marks have the number of the level with which the boost opened, "horn_17".
static bool wasGiven(const std::string& boost) {
    auto prefs = D::i<AbstractGEManager>()->getModelManager()->getModels<PersistentPrefModel>();
    // The underscore belongs to the prefix, so "horn_17" counts for "horn", but "hornet_17"
    // doesn't. A mark alone isn't enough: it must also be paid.
    return std::ranges::any_of(prefs, [&](auto& pref) {
        return pref->name().starts_with(boost + "_") && Claims::isPaid(pref->name());
    });
}

void PreingameBoostShelf::tryGive() {
    constexpr int amount = 3;
    for (auto& boost : boostControllers) {
        const std::string& name = boost->resourceName();
        // giveOnce() stands last because it gives the boosts: a locked or formerly given one never
        // gets that far. The first success ends the loop, so later boosts wait for another call.
        if (!boost->isLocked() && !wasGiven(name) && PlayerWallet::giveOnce(name, amount, giftMark(name)))
            return AmuletTutorial::start(amuletTutorial, boost, name + "_gift");
    }
}

void PreingameBoostShelf::tryOffer() {
    auto season = level_->episode() ? level_->episode()->season() : nullptr;
    auto isOpen = [](auto& boost) { return !boost->isLocked(); };
    // The weakest comes first in the list, so it is searched from the end. If the last of three is
    // locked, the second is taken.
    auto strongest = std::ranges::find_if(boostControllers.rbegin(), boostControllers.rend(), isOpen);
    if (!season || season->name() != "season1" || strongest == boostControllers.rend()) return;
    std::string name = (*strongest)->resourceName();
    // The balance is checked first, since markAsOffered() writes its mark at once. A player with
    // none of the boost keeps the offer for this level.
    if (PlayerWallet::of(name)->balance() > 0 && markAsOffered(name))
        AmuletTutorial::start(amuletTutorial, *strongest, "take_along_hint");
}

Steplet PreingameBoostShelf::highlight() {
    Random chance(1); // decoration doesn't touch the game's chance
    Ref<PreingameBoostController> last;
    for (;;) {
        co_yield RealSeconds{delay};
        // Built anew after each wait, so boosts chosen or unlocked meanwhile are taken into
        // account.
        std::vector<Ref<PreingameBoostController>> unused;
        for (auto& boost : boostControllers)
            if (boost != last && !boost->boostUsage() && !boost->isLocked()) unused.push_back(boost);
        // Nothing to pick also forgets the last boost, so a lone candidate is back in the round
        // after next.
        last = unused.empty() ? nullptr : unused[size_t(chance.range(0, int(unused.size())))];
        if (!last) continue;
        highlighEffect->node()->setPosition(last->node()->position());
        highlighEffect->play();
        // Waits for the effect to end before the next delay begins, so the pause between two
        // highlights is the full `delay`.
        co_yield RealSeconds{highlighEffect->duration};
    }
}

}
