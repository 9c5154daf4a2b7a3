#include "presentation/LevelSounds.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/session/build/BlockFactoryController.h"
#include "presentation/board/ElementLooks.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LevelSounds) { d.base<Scriptlet>(); }

void LevelSounds::onCreate() {
    AudioManager::Instance()->PlayMusic("music_level");
    auto session = node()->get<FMInGameCycleController>();
    session->ShuffleStarted.add(
        {this, [this](const Ref<CellPosition>&, const Ref<CellPosition>&, bool goesBack) {
             if (!goesBack) note_ = 0;
             play(goesBack ? "swap_back" : "swap");
         }});
    session->OnBeforeDestroyBlockChains.add({this, [this] {
                                                 if (Time::now() == lastMatch_) return;
                                                 lastMatch_ = Time::now();
                                                 note_ = std::min(note_ + 1, NOTES);
                                                 play("burst_" + std::to_string(note_));
                                             }});
    session->GridShuffled.add({this, [this] { play("mix"); }});
    session->CurrentGameResultChangeEventHandler.add(
        {this, [this](GameResult, GameResult result) { onResult(result); }});

    for (auto& position : session->Grid()->globalCellPositionList())
        for (auto& block : position->BlockStack()) listenTo(block);
    S::DI<BlockFactoryController>()->onCreateBlockEvent.add({this, &LevelSounds::listenTo});
}

void LevelSounds::listenTo(const Ref<Block>& block) {
    block->onFellEventHandler.add({this, [this] { play("land"); }});
    block->OnGeneratedEventHandler.add({this, [this](const Ref<Block>& made) {
                                            if (!made->isCollapsing()) play("bonus_created");
                                        }});
    if (auto look = ElementLooks::Instance()->Find(block->blockModel->View); look && !look->sound.empty())
        block->destroyEventHandler.add({this, [this, look](const Ref<Block>&, bool isSilent) {
                                            if (!isSilent) play(look->sound);
                                        }});
}

void LevelSounds::onResult(GameResult result) {
    if (result == GameResult::win) play("win");
    if (result == GameResult::preLoss) play("lose");
}

void LevelSounds::play(const std::string& name) {
    constexpr double pause = 0.08; // seconds until the same is heard again
    auto& last = lastPlayed_.try_emplace(name, -pause).first->second;
    if (Time::now() - last < pause) return;
    last = Time::now();
    AudioManager::Instance()->SoundController().Play(name);
}

}
