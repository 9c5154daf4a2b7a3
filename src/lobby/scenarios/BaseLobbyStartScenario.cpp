#include "lobby/scenarios/BaseLobbyStartScenario.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/panel/UIPanelItemsController.h"
#include "app/scenes/LoadingScreen.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/UserDataBinder.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Time.h"
#include "lobby/Events.h"
#include "lobby/ports/ILobbyQuestion.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/ports/IOfferController.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"
#include "lobby/scenarios/ScenarioRun.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(BaseLobbyStartScenario) {
    d.base<Scriptlet>();
    d.field("crunchItems", &BaseLobbyStartScenario::crunchItems);
    d.field("idleItems", &BaseLobbyStartScenario::idleItems);
    d.field("longestWait", &BaseLobbyStartScenario::longestWait);
}

void BaseLobbyStartScenario::onCreate() {
    SceneComponentProvider::registerComponent<BaseLobbyStartScenario>(this);
}

void BaseLobbyStartScenario::onEnable() {
    isExecuting_ = true;
    startSteplet(start());
}

std::vector<std::string> BaseLobbyStartScenario::missingParts() const {
    std::vector<std::string> missing;
    auto conversations = DialogueDatabaseController::instance();
    if (!conversations || !conversations->masterDatabase()) missing.push_back("conversations");
    if (!ILobbyStory::instance()->isReady()) missing.push_back("quests");
    auto progress = D::i<UserDataBinder>();
    if (!progress || !progress->isInited()) missing.push_back("the player's data");
    return missing;
}

Steplet BaseLobbyStartScenario::start() {
    Lock fingers, signsAway; // the signs come once it is clear whether somebody speaks first
    if (auto screen = D::i<IUILocker>()) fingers = screen->lockGui();
    co_yield LoadingScreen::holdDuring(prepare(signsAway));
    fingers.release();
    co_yield askPlayer();
    bool isTalking = DialogueManager::isConversationActive();
    auto item = isTalking ? nullptr : startItem();
    auto story = ILobbyStory::instance();
    bool speaksFirst = !isTalking && !item && story->isAboutToSpeak();
    if (!speaksFirst) signsAway.release();
    if (!isTalking && !speaksFirst) showSigns();
    while (isTalking && DialogueManager::isConversationActive()) co_yield nullptr;
    if (item) {
        ScenarioRun run(item);
        co_yield run;
    }
    isExecuting_ = false;
    while (speaksFirst && story->isAboutToSpeak() && !DialogueManager::isConversationActive())
        co_yield nullptr;
    signsAway.release();
    if (speaksFirst && !DialogueManager::isConversationActive()) showSigns();
    scenarioCompleted.raise(this);
}

void BaseLobbyStartScenario::showSigns() {
    if (auto signs = D::i<UIPanelItemsController>()) signs->show(true);
}

Steplet BaseLobbyStartScenario::prepare(Lock& signsAway) {
    double until = Time::unscaled() + longestWait;
    co_yield waitForParts(until);
    onPartsAwaited();
    sendStartLobbyEvent();
    sendAssetBundleVariantEvent();
    co_yield nullptr;
    guarded([] { trySwitchMainOfferManager(); });
    if (auto offers = S::di<IOfferController>()) guarded([&] { offers->initOfferLobbyController(); });
    co_yield waitForParts(until); // the camera may have moved to another part of the ground
    startSteplet(startStory());
    if (auto missing = missingParts(); !missing.empty())
        DebugConsole::log("BaseLobbyStartScenario", "the lobby opens without " + Text::join(missing, ", "),
                          LogType::Warning);
    if (auto signs = D::i<UIPanelItemsController>()) signsAway = signs->keepAway();
}

Steplet BaseLobbyStartScenario::waitForParts(double until) const {
    while (!missingParts().empty() && Time::unscaled() < until) co_yield nullptr;
}

Steplet BaseLobbyStartScenario::startStory() {
    auto question = D::i<ILobbyQuestion>();
    while (!missingParts().empty() || (question && question->isOpen())) co_yield nullptr;
    fillLuaVariables();
    ILobbyStory::instance()->onLobbyStarted();
}

Steplet BaseLobbyStartScenario::askPlayer() {
    auto question = D::i<ILobbyQuestion>();
    if (!question || !question->isOpen()) co_return;
    co_yield question->ask();
    co_yield nullptr; // the story begins to speak
}

void BaseLobbyStartScenario::sendStartLobbyEvent() { notify(LobbyInitialized{}); }
void BaseLobbyStartScenario::sendAssetBundleVariantEvent() {
    if (auto bundles = CommonAssetBundleManager::instance())
        notify(LobbyAssetBundleVariant{.bundleType = bundles->activeVariant()});
}

// There is a chain of common offers unless a special one wants to stand alone.
void BaseLobbyStartScenario::trySwitchMainOfferManager() {
    auto offers = D::i<IOfferManager>();
    auto specialOffers = D::i<ISpecialOfferManager>();
    if (specialOffers && specialOffers->commonOfferManagerDisableRequired()) {
        if (offers) offers->deinit();
    } else if (!offers) {
        for (auto& made : Subclasses<IOfferManager>::make()) made->init();
    }
}

Service<IScenarioItem> BaseLobbyStartScenario::startItem() const {
    auto wantsToRun = [](auto& item) {
        bool wants = false;
        guarded([&] { wants = item && item->checkCondition(); });
        return wants;
    };
    auto passer = LobbyToLobbyPasser::instance();
    auto items = crunchItems;
    if (!passer || !passer->fromQuestScene) items.insert(items.end(), idleItems.begin(), idleItems.end());
    auto item = std::ranges::find_if(items, wantsToRun);
    return item == items.end() ? nullptr : Service<IScenarioItem>(*item);
}

}
