#include "presentation/popups/AmuletTutorial.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "models/catalogue/SeasonModel.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/popups/Popup.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AmuletTutorial) {
    d.base<Scriptlet>();
    d.field("buttonBackgroud", &AmuletTutorial::buttonBackgroud);
    d.field("hintLocalize", &AmuletTutorial::hintLocalize);
    d.call("OnClick", &AmuletTutorial::OnClick);
}

void AmuletTutorial::TryGive(const std::vector<Ref<PreingameBoostController>>& boosts, const LvlModel& level,
                             const Ref<SceneNode>& blueprint) {
    auto prefs = D::I<IPersistentPrefs>();
    for (auto& boost : boosts) {
        std::string wasShown = boost->ResourceName() + "_" + std::to_string(boost->unlockingLevelNumber);
        if (boost->unlockingLevelNumber != level.calcLvlNumber() + 1 || prefs->GetInt(wasShown, 0)) continue;
        prefs->SetInt(wasShown, 1);
        PlayerWallet::Apply(PlayerWallet::Of(boost->ResourceName())->CreateModificationsOnFirstHintBoost());
        return start(blueprint, boost, boost->ResourceName() + "_gift");
    }
}

void AmuletTutorial::TryOffer(const std::vector<Ref<PreingameBoostController>>& boosts, const LvlModel& level,
                              const Ref<SceneNode>& blueprint) {
    auto season = level.Episode() ? level.Episode()->Season() : nullptr;
    auto open =
        std::ranges::find_if(boosts.rbegin(), boosts.rend(), [](auto& boost) { return !boost->IsLocked(); });
    if (!season || season->Name() != "season1" || open == boosts.rend()) return;
    std::string boost = (*open)->ResourceName();
    if (PlayerWallet::Of(boost)->Value() > 0 && PreingameBoostController::MarkAsOffered(boost, level))
        start(blueprint, *open, "take_along_hint");
}

void AmuletTutorial::start(const Ref<SceneNode>& blueprint, const Ref<PreingameBoostController>& boost,
                           const std::string& hint) {
    auto tutorial = instantiate(blueprint, boost->node()->inParents<Popup>()->node())->get<AmuletTutorial>();
    tutorial->buttonBackgroud->setPosition(boost->node()->position());
    tutorial->hintLocalize->key = hint;
    boost->SetBoostUsage(true);
    AudioManager::Instance()->SoundController().Play("star");
}

}
