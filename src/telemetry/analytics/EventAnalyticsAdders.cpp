/*
 * Enriches game events before they are heard, by writing into the arguments they carry. One adder
 * gives the listed events resources, level state and bundle counts, another gives the player's
 * level to each event that has arguments, and the third names the level when a popup opens. Where
 * a manager or model isn't there, its argument is simply left out.
 */
#include "telemetry/analytics/EventAnalyticsAdders.h"

#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEventsArgs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "level/session/BaseInGameCycleController.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/Events.h"

namespace game {

namespace {

// Ids are compared letter for letter; an event that isn't listed gets nothing from
// EventAnalyticsDataAdder.
const std::set<std::string> decisive{
    "PopupManager.openPopup",   "PopupManager.closePopup",    "BoostSwitcher.boostUsing",
    "BoostSwitcher.boostClick", "StartScenario.startLvl",     "WinScenario.win",
    "LoseScenario.lose",        "LoseScenario.prematureExit", "WinScenario.WinRewards",
};

// By what the reports call them.
const std::pair<const char*, const char*> watched[]{
    {"gold", "gold"},
    {"bonusGold", "bonusGold"},
    {"life", "life"},
    {"bonusLife", "bonusLife"},
    {"collectableLife", "collectableLife"},
    {"boostHammer", "boostHammer"},
    {"bonusBoostHammer", "bonusBoostHammer"},
    {"amuletMoves", "amuletBombs"},
    {"bonusAmuletMoves", "bonusAmuletMoves"},
    {"horn", "amuletMulticolor"},
    {"bonusHorn", "bonusHorn"},
    {"amuletBomb", "amuletCombo"},
    {"bonusAmuletBomb", "bonusAmuletBomb"},
    {"bonusBoostCross", "bonusBoostCross"},
    {"bonusBoostSwapElements", "bonusBoostSwapElements"},
};

}

Steplet EventAnalyticsDataAdder::processEvent(const std::string& eventId,
                                              std::shared_ptr<GameEventsArgs> eventArgs) {
    if (!eventArgs || !decisive.contains(eventId)) co_return;
    guarded([&] {
        addResources(*eventArgs);
        // The state of a level is added only while the active scene is the one in which levels are
        // played.
        if (SceneLoaderManager::activeSceneType() == SceneType::InGame) addLevel(*eventArgs);
        if (auto downloads = D::i<AssetBundleDownloader>())
            eventArgs->setArg("bundles", Text::toText(downloads->completedOperations()));
    });
}

void EventAnalyticsDataAdder::addResources(GameEventsArgs& args) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    if (!models) return;
    // The first name finds the model and the second forms the key: a "horn" of 3 is written as
    // resource.amuletMulticolor = "3".
    for (auto& [name, key] : watched) {
        auto model = models->getModel<ResourceModel>(name);
        if (!model || !model->userData()) continue;
        auto data = model->resourceUserData();
        // An unlimited resource is told as "inf" in place of its amount, so readers of these
        // arguments can't count on a number.
        args.setArg(std::string("resource.") + key,
                    data->isInfinited() ? std::string("inf") : Text::toText(data->value()));
    }
}

void EventAnalyticsDataAdder::addLevel(GameEventsArgs& args) {
    auto session = S::di<BaseInGameCycleController>();
    if (!session || !session->currentLvl()) return;
    args.setArg("level", session->currentLvl()->name());
    args.setArg("levelTryID", session->levelStartID());
    args.setArg("progress", session->progress());
    for (auto& resource : session->currentInGameResources()) {
        auto& model = *resource->inGameResourceModel;
        // A win tells itself how much there was when the goals were met: its show has spent the rest since.
        std::string left = model.type + ".left";
        if (args.getArg(left).isNothing()) args.setArg(left, Text::toText(resource->amount()));
        // Unlike the amount left, this is written even if the event already has it. A resource
        // that started at 20 and is down to 6 gives a total of "20" and, unless the event brought
        // its own, a left of "6".
        args.setArg(model.type + ".total", Text::toText(model.startAmount()));
    }
}

Steplet EventAnalyticsLevelAdder::processEvent(const std::string&,
                                               std::shared_ptr<GameEventsArgs> eventArgs) {
    auto manager = D::i<AbstractGEManager>();
    auto levels = manager ? manager->getLevelManager() : nullptr;
    // Until the levels are loaded the argument is missing, rather than a misleading 0.
    if (eventArgs && levels && levels->isLoaded())
        eventArgs->setArg("CompletedLevels", levels->getUserLevel());
    co_return;
}

Steplet EventAnalyticsTargetPopupAdder::processEvent(const std::string& eventId,
                                                     std::shared_ptr<GameEventsArgs> eventArgs) {
    if (!eventArgs || eventId != PopupOpened::eventName) co_return;
    // A popup may be there before it knows its level, so this waits for it, and the event with it.
    // The popup can vanish meanwhile, hence the second look at it after the wait. If several are
    // found, the last one's level stays.
    for (auto& popup : Scenes::findAll<LevelTargetsPopup>()) {
        while (popup && !popup->currentLevel()) co_yield nullptr;
        if (popup) eventArgs->setArg("level", popup->currentLevel()->name());
    }
}

}
