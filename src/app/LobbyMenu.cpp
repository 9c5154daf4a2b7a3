#include "app/LobbyMenu.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "presentation/board/ElementLooks.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LobbyMenu) {
    d.base<Scriptlet>();
    d.field("levelTitle", &LobbyMenu::levelTitle);
    d.field("levelName", &LobbyMenu::levelName);
    d.field("lives", &LobbyMenu::lives);
    d.field("lifeTime", &LobbyMenu::lifeTime);
    d.field("gold", &LobbyMenu::gold);
    d.field("goal", &LobbyMenu::goal);
    d.field("play", &LobbyMenu::play);
    d.field("sound", &LobbyMenu::sound);
    d.field("music", &LobbyMenu::music);
    d.call("Play", &LobbyMenu::Play);
}

void LobbyMenu::onStart() {
    AudioManager::Instance()->PlayMusic("music_lobby");
    auto scenes = D::I<IGameSceneLoader>();
    next_ = scenes ? scenes->NextLevel() : nullptr;
    play->node()->setActive(bool(next_));
    levelTitle->text =
        next_ ? Text::format(Localization::Get("level"), next_->Name()) : Localization::Get("all_levels_won");
    levelName->text = next_ ? next_->Title() : "";
    showGoals();
    auto settings = ComponentProvider::GetProviderComponent<GameSettings>();
    sound->setOn(settings->sound());
    music->setOn(settings->music());
    sound->onChange.add({this, &LobbyMenu::followSettings});
    music->onChange.add({this, &LobbyMenu::followSettings});
}

void LobbyMenu::showGoals() {
    auto manager = D::I<AbstractGEManager>();
    auto selectors = next_ && manager ? manager->getModelManager()->getModels<InGameSelectorModel>()
                                      : std::vector<std::shared_ptr<InGameSelectorModel>>();
    auto own = std::ranges::find_if(selectors, [&](auto& one) { return one->LevelId == next_->Id; });
    if (own != selectors.end())
        for (auto& target : (*own)->LobbyData().Targets)
            if (auto* look = ElementLooks::Instance()->Find(target.TargetView)) {
                auto sign = instantiate(goal, goal->parent());
                sign->child("Icon")->get<Image>()->sprite = look->SpriteFor(1);
                sign->child("Count")->get<Label>()->text = std::to_string(target.TargetAmount);
            }
    goal->setActive(false);
}

void LobbyMenu::followSettings() {
    auto settings = ComponentProvider::GetProviderComponent<GameSettings>();
    settings->SetSound(sound->isOn());
    settings->SetMusic(music->isOn());
    AudioManager::Instance()->SoundController().Play("ButtonClick");
}

void LobbyMenu::onFrame() {
    gold->text = std::to_string(PlayerWallet::Amount("gold"));
    auto life = PlayerWallet::Of("life");
    if (!life) return;
    lives->text = std::to_string(life->Value());
    std::string time = PlayerWallet::NextLifeIn();
    lifeTime->text = time.empty() ? Localization::Get("full") : time;
}

void LobbyMenu::Play() {
    AudioManager::Instance()->SoundController().Play("ButtonClick");
    if (auto scenes = D::I<IGameSceneLoader>()) scenes->LoadLevel(next_);
}

}
