#include "tools/runs/devices/DeviceVisit.h"

#include "core/acts/Act.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/libs/Web.h"
#include "goods/claims/PlayerWallet.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/DailyBonusModel.h"
#include "live/events/bar/CocktailEventController.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tools/runs/Leftovers.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static constexpr const char* notesName = "notes.json";
static constexpr int mostLevels = 14; // of the main way, where the story has yet to open more

DeviceVisit::DeviceVisit(const RunArguments& arguments, const Plan& plan)
    : WorkshopRun(arguments), plan_(plan), hand_(1) {}

void DeviceVisit::prepare() {
    Log::setFilter(Log::Level::Warning);
    notes_ = JSONNode::parse(Files::read(plan_.notes / notesName).value_or("{}"));
    this->plan();
    connect();
    WorkshopRun::prepare();
}

bool DeviceVisit::play() {
    WorkshopRun::play();
    Files::replace(plan_.notes / notesName, notes_.toString());
    return find_.empty();
}

void DeviceVisit::connect() const {
    bool isOnline = now() >= plan_.connected && now() < plan_.disconnected;
    Web::setOnline(isOnline);
    Device::facts().online = isOnline;
}

void DeviceVisit::plan() {
    if (plan_.takesParcel) deeds_.push_back([this] { takeParcel(); });
    if (plan_.buysTicket)
        deeds_.push_back([] {
            auto ticket = Act::of({"ticket"});
            if (ticket->obstacle().empty()) ticket->begin();
        });
    if (plan_.levels) deeds_.push_back([this] { winLevels(); });
    if (plan_.takesGifts) deeds_.push_back(takeGifts);
    if (plan_.away > 0) deeds_.push_back([this] { Engine::putAway(plan_.away); });
}

bool DeviceVisit::act() {
    constexpr double longest = 400, pause = 1; // seconds
    connect();
    clearWay();
    if (now() > longest) find_ = "the visit never ends: " + whatIsSeen();
    if (!hand_.watch().error().empty()) find_ = hand_.watch().error();
    if (!find_.empty()) return false;
    if (now() - lastDeed_ < pause || (deeds_.empty() && plan_.killed ? false : !isQuiet())) return true;
    if (deeds_.empty()) return !isOver();
    lastDeed_ = now();
    auto deed = std::move(deeds_.front());
    deeds_.pop_front();
    deed();
    return true;
}

void DeviceVisit::clearWay() {
    constexpr double thinking = 0.7; // seconds
    auto popups = D::i<IPopupManager>();
    if (now() - lastTouch_ < thinking || !popups) return;
    lastTouch_ = now();
    if (auto popup = popups->activePopup())
        popup->onCloseButton();
    else if (AbstractLobbyTutorial::isTutorialRunning())
        Input::simulate().key(Key::Back);
    else
        hand_.makeWay();
}

bool DeviceVisit::isQuiet() {
    constexpr float quiet = 5; // seconds
    auto lobby = S::di<ILobbyCycleController>();
    return lobby && lobby->idleTime() > quiet && D::i<SinglePlayerEventManager>();
}

// What is in it depends on what the device knows of the days before, so the player writes it down.
void DeviceVisit::takeParcel() {
    auto bonuses = D::i<BonusManager>();
    if (!bonuses || !bonuses->isReadyToTake("DailyBonus")) return;
    auto model = std::dynamic_pointer_cast<DailyBonusModel>(bonuses->getBonusModel("DailyBonus"));
    auto& parcels = model->userData();
    parcels.prepareRewards();
    auto parcel = parcels.rewards().at(size_t(parcels.consecutiveTimes()));
    if (!Claims::pay(*parcel, parcels.claim(*parcel))) return;
    for (auto& part : parcel->applicableModifications()) {
        JSONNode taken = notes_["parcels"];
        taken[part->model_name_id] = taken[part->model_name_id].asInt() + int(part->change.delta.value_or(0));
    }
}

int DeviceVisit::remember(const BaseSinglePlayerEvent& event) {
    JSONNode run = notes_["runs"][event.name()];
    if (run["until"].asDateTime() <= DateTimeProvider::now()) {
        run["levels"] = 0;
        run["until"] = event.endDateTime();
    }
    run["levels"] = run["levels"].asInt() + plan_.levels;
    return run["levels"].asInt();
}

void DeviceVisit::winLevels() {
    notes_["levels"] = std::min(notes_["levels"].asInt() + plan_.levels, mostLevels);
    auto models = D::i<AbstractGEManager>()->getModelManager();
    for (int i = 1; i <= notes_["levels"].asInt(); ++i)
        if (auto level = models->getModel<LvlModel>(Text::toText(firstLevels + i));
            !level->lvlUD()->isComplete())
            PlayerWallet::apply(RuxaLevelManager::createCompletionModifications(level));
    JSONNode won = notes_["visits"][Text::toText(plan_.number)];
    for (auto& event : std::vector(D::i<SinglePlayerEventManager>()->events())) {
        if (!event->isReallyActivated() || event->isFinished()) continue;
        bool isInRow = event->name() == "puzzle" || event.as<CascadeSinglePlayerEvent>();
        if (!plan_.repeats) won[event->name()] = isInRow ? remember(*event) : plan_.levels;
        if (int levels = won[event->name()].asInt()) win(*event, levels);
        event->onSceneChanged();
    }
}

// What any device can win adds up. Of levels that come one after the other the player knows how many he has won, and wins those
// again that this device doesn't know of.
void DeviceVisit::win(BaseSinglePlayerEvent& event, int levels) {
    if (auto* voyage = dynamic_cast<BattlePassEvent*>(&event)) {
        voyage->acceptEvent();
        voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        voyage->addScore(3 * levels);
    } else if (auto* list = dynamic_cast<CascadeSinglePlayerEvent*>(&event)) {
        while (list->levelsProgress() < std::min(levels, list->maxProgress())) {
            std::map<std::string, int> bursts;
            for (auto& view : list->targets()->block) bursts[view] = list->targets()->totalCount;
            list->collectLevel(bursts);
        }
    } else if (dynamic_cast<CollectSinglePlayerEvent*>(&event) ||
               dynamic_cast<CocktailEventController*>(&event)) {
        event.setLevelsProgress(std::min(event.levelsProgress() + levels, event.maxProgress()));
    } else if (event.name() == "puzzle") {
        event.setLevelsProgress(std::clamp(levels, event.levelsProgress(), event.maxProgress()));
    }
}

void DeviceVisit::takeGifts() {
    auto voyage = D::i<BattlePassEvent>();
    if (!voyage || !voyage->isReallyActivated()) return;
    while (voyage->completeStage()) {
    }
    for (int stop = 0; stop <= voyage->currentStageIndex(); ++stop)
        for (bool isGold : {false, true})
            if (voyage->rewardCanBeReceived(stop, isGold)) voyage->receiveReward(stop, isGold);
}

bool DeviceVisit::isOver() {
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    if (!std::exchange(isSaving_, true)) player->whenOnDisk([this](bool) { saved_ = now(); });
    if (!saved_) return false;
    if (!plan_.killed) return !plan_.meets || (player->isAllSent() && !player->isServerSyncInProgress());
    if (now() - *saved_ < *plan_.killed) return false;
    Files::replace(plan_.notes / notesName, notes_.toString());
    Files::replace(plan_.notes / killedFile, "");
    std::_Exit(0);
}

}
