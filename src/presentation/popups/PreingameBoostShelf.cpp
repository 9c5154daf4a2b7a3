#include "presentation/popups/PreingameBoostShelf.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/SeasonModel.h"
#include "presentation/popups/AmuletTutorial.h"
#include "presentation/scenarios/PlayerWallet.h"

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

void PreingameBoostShelf::Setup(std::shared_ptr<LvlModel> level) {
    level_ = std::move(level);
    for (auto& boost : boostControllers) boost->SetLevelNumber(level_->calcLvlNumber() + 1);
    if (!std::ranges::all_of(boostControllers, [](auto& boost) { return boost->IsLocked(); })) return;
    node()->setActive(false);
    window->setSizeDelta(window->sizeDelta() - Vec2(0, height));
}

std::vector<std::string> PreingameBoostShelf::Chosen() const {
    std::vector<std::string> names;
    for (auto& boost : boostControllers)
        if (boost->BoostUsage()) names.push_back(boost->ResourceName());
    return names;
}

void PreingameBoostShelf::TakeAlong() const {
    auto chosen = Chosen();
    for (auto& boost : chosen) markAsOffered(boost);
    LobbyToInGamePasser::Instance()->StartBoostUsage = std::move(chosen);
}

bool PreingameBoostShelf::markAsOffered(const std::string& boost) const {
    constexpr int first = 11, last = 25;
    int number = level_->calcLvlNumber() + 1;
    std::string pref = "amuletOffer" + boost + std::to_string(number);
    auto prefs = D::I<IPersistentPrefs>();
    if (number < first || number > last || prefs->GetInt(pref, 0)) return false;
    prefs->SetInt(pref, 1);
    return true;
}

void PreingameBoostShelf::TryGive() {
    auto prefs = D::I<IPersistentPrefs>();
    for (auto& boost : boostControllers) {
        int opensWith = boost->UnlockingLevelNumber();
        std::string wasShown = boost->ResourceName() + "_" + std::to_string(opensWith);
        if (opensWith != level_->calcLvlNumber() + 1 || prefs->GetInt(wasShown, 0)) continue;
        prefs->SetInt(wasShown, 1);
        PlayerWallet::Apply(PlayerWallet::Of(boost->ResourceName())->CreateModificationsOnFirstHintBoost());
        return AmuletTutorial::Start(amuletTutorial, boost, boost->ResourceName() + "_gift");
    }
}

void PreingameBoostShelf::TryOffer() {
    auto season = level_->Episode() ? level_->Episode()->Season() : nullptr;
    auto isOpen = [](auto& boost) { return !boost->IsLocked(); };
    auto strongest = std::ranges::find_if(boostControllers.rbegin(), boostControllers.rend(), isOpen);
    if (!season || season->Name() != "season1" || strongest == boostControllers.rend()) return;
    std::string name = (*strongest)->ResourceName();
    if (PlayerWallet::Of(name)->Value() > 0 && markAsOffered(name))
        AmuletTutorial::Start(amuletTutorial, *strongest, "take_along_hint");
}

Steplet PreingameBoostShelf::highlight() {
    Random chance(1); // decoration doesn't touch the game's chance
    Ref<PreingameBoostController> last;
    for (;;) {
        co_yield RealSeconds{delay};
        std::vector<Ref<PreingameBoostController>> unused;
        for (auto& boost : boostControllers)
            if (boost != last && !boost->BoostUsage() && !boost->IsLocked()) unused.push_back(boost);
        last = unused.empty() ? nullptr : unused[size_t(chance.range(0, int(unused.size())))];
        if (!last) continue;
        highlighEffect->node()->setPosition(last->node()->position());
        highlighEffect->play();
        co_yield RealSeconds{highlighEffect->duration};
    }
}

}
