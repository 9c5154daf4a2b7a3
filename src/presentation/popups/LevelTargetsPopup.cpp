#include "presentation/popups/LevelTargetsPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "level/session/IGameSceneLoader.h"
#include "models/config/HardLvlController.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LevelTargetsPopup) {
    d.base<VexelUIPopup>();
    d.field("lvlTitleLabel", &LevelTargetsPopup::_lvlTitleLabel);
    d.field("levelName", &LevelTargetsPopup::levelName);
    d.field("hardLvlShema", &LevelTargetsPopup::hardLvlShema);
    d.field("levelTargets", &LevelTargetsPopup::levelTargets);
    d.field("PreingameBoosts", &LevelTargetsPopup::PreingameBoosts);
    d.field("ifLessEnergyPopup", &LevelTargetsPopup::ifLessEnergyPopup);
    d.call("OnPlayButton", &LevelTargetsPopup::OnPlayButton);
}

void LevelTargetsPopup::Setup(std::shared_ptr<LvlModel> level, bool fromWinPopup) {
    lvlModel_ = std::move(level);
    fromWinPopup_ = fromWinPopup;
    _lvlTitleLabel->text = Text::format(Localization::Get("level"), lvlModel_->Name());
    levelName->text = Localization::Get(lvlModel_->Title());
    hardLvlShema->setActive(false);
    levelTargets->ShowTargets(
        lvlModel_,
        {this, [this] { hardLvlShema->setActive(HardLvlController::IsHardOrSuperHardLevel(*lvlModel_)); }});
    PreingameBoosts->Setup(lvlModel_);
}

void LevelTargetsPopup::onStart() {
    VexelUIPopup::onStart();
    showPopupEventHandler.add({PreingameBoosts.get(), &PreingameBoostShelf::TryGive});
}

void LevelTargetsPopup::SetupLvlNumber(int number) {
    _lvlTitleLabel->text = Text::format(Localization::Get("level"), number);
}

void LevelTargetsPopup::OnPlayButton() {
    if (!PlayerWallet::HasLife()) return D::I<IPopupManager>()->OpenPopup(ifLessEnergyPopup);
    if (std::exchange(isLevelLoading_, true)) return;
    PreingameBoosts->TakeAlong();
    if (!fromWinPopup_) D::I<IGameSceneLoader>()->LoadLevel(lvlModel_);
    onPlayAction.raise(this);
    ClosePopup();
}

Action<Ref<Popup>> LevelTargetsPopup::Level(std::shared_ptr<LvlModel> level, bool fromWinPopup) {
    return [=](const Ref<Popup>& popup) {
        if (auto targets = popup.as<LevelTargetsPopup>()) targets->Setup(level, fromWinPopup);
    };
}

}
