#include "tools/runs/devices/DeviceVisit.h"

#include "core/acts/Act.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/ports/IPersistentPrefs.h"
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
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/episodes/HalloweenEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/levelschain/LevelsChainSingleEvent.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tools/runs/Leftovers.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static constexpr int mostLevels = 14; // of the main way, where the story has yet to open more

std::string DeviceVisit::Plan::text() const {
    std::string text = Text::format(", answers take {0} s, {1} levels", network.latency, levels);
    if (takesParcel) text += ", the parcel";
    if (buysTicket) text += ", the ticket";
    if (takesGifts) text += ", the voyage's gifts";
    if (network.begins == Network::never)
        text += ", no network";
    else if (network.begins > 0)
        text += Text::format(", a network after {0:0} s", network.begins);
    if (network.ends != Network::never) text += Text::format(", no network after {0:0} s", network.ends);
    if (away > 0) text += Text::format(", away for {0} s", away);
    if (killed) text += Text::format(", killed after {0:0.0} s", *killed);
    return text;
}

void DeviceVisit::prepare() {
    Log::setFilter(Log::Level::Warning);
    notes_ = JSONNode::parse(Files::read(plan_.notes / notesFile).value_or("{}"));
    hand_.emplace(1);
    this->plan();
    connect();
    WorkshopRun::prepare();
}

bool DeviceVisit::play() {
    WorkshopRun::play();
    Files::replace(plan_.notes / notesFile, notes_.toString());
    return find_.empty();
}

void DeviceVisit::connect() const {
    bool isOnline = now() >= plan_.network.begins && now() < plan_.network.ends;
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
    if (plan_.levels || plan_.repeats) deeds_.push_back([this] { winLevels(); });
    if (plan_.takesGifts) deeds_.push_back(takeGifts);
    if (plan_.away > 0) deeds_.push_back([this] { Engine::putAway(plan_.away); });
}

bool DeviceVisit::act() {
    constexpr double longest = 400, pause = 1; // seconds
    connect();
    clearWay();
    if (now() > longest) find_ = "the visit never ends: " + whatIsSeen();
    if (!hand_->watch().error().empty()) find_ = hand_->watch().error();
    if (!find_.empty()) return false;
    bool endsInTheMiddle = deeds_.empty() && plan_.killed;
    if (now() - lastDeed_ < pause || (!endsInTheMiddle && !isQuiet())) return true;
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
        hand_->makeWay();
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

static SharedRun storedRun(const BaseSinglePlayerEvent& event) {
    std::string stored = D::i<IPersistentPrefs>()->getString(event.progressPref(), "{}");
    return SharedRuns::of(stored).value_or(SharedRuns()).present();
}

// Its levels come one after the other, and no device can win more of them than there are.
static bool isInRow(const BaseSinglePlayerEvent& event) {
    return dynamic_cast<const CascadeSinglePlayerEvent*>(&event) ||
           dynamic_cast<const SinglePlayerEventWithLevelsPack*>(&event);
}

static int reached(const BaseSinglePlayerEvent& event) {
    auto* feast = dynamic_cast<const EpisodesEvent*>(&event);
    return event.levelsProgress() + (feast ? feast->currentEpisodeIndex() * feast->maxProgress() : 0);
}

// Of the run so many levels were won up to this visit, on whichever device.
int DeviceVisit::wonUntilNow(const std::string& run) const {
    int won = 0;
    for (int i = 0; i <= plan_.number; ++i)
        won = std::max(won, notes_[visitsKey][Text::toText(i)][run].asInt());
    return won;
}

// Who repeats a life may find that a run begins a visit later.
void DeviceVisit::winLevels() {
    notes_["levels"] = std::min(notes_["levels"].asInt() + plan_.levels, mostLevels);
    auto models = D::i<AbstractGEManager>()->getModelManager();
    for (int i = 1; i <= notes_["levels"].asInt(); ++i)
        if (auto level = models->getModel<LvlModel>(Text::toText(firstLevels + i));
            !level->lvlUD()->isComplete())
            PlayerWallet::apply(RuxaLevelManager::createCompletionModifications(level));
    for (auto& event : std::vector(D::i<SinglePlayerEventManager>()->events())) {
        bool isPlayed =
            plan_.playsAll || (!event.as<LevelsChainSingleEvent>() && !event.as<HalloweenEvent>());
        if (!isPlayed || !event->isReallyActivated() || event->isFinished()) continue;
        std::string run = event->name() + toText(storedRun(*event).from, " yyyy-MM-dd HH");
        JSONNode won = notes_["won"];
        int before = won[run].asInt(), wanted = plan_.repeats ? wonUntilNow(run) : before + plan_.levels;
        if (wanted <= before) continue;
        if (isInRow(*event))
            winInRow(*event, wanted);
        else
            win(*event, wanted - before);
        won[run] = isInRow(*event) ? std::max(before, reached(*event)) : wanted;
        if (!plan_.repeats) notes_[visitsKey][Text::toText(plan_.number)][run] = won[run].asInt();
        event->onSceneChanged();
    }
}

// What any device can win adds up.
void DeviceVisit::win(BaseSinglePlayerEvent& event, int levels) const {
    if (auto* voyage = dynamic_cast<BattlePassEvent*>(&event)) {
        voyage->acceptEvent();
        voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        voyage->addScore(3 * levels);
    } else if (plan_.playsAll || dynamic_cast<CollectSinglePlayerEvent*>(&event) ||
               dynamic_cast<CocktailEventController*>(&event)) {
        event.setLevelsProgress(std::min(event.levelsProgress() + levels, event.maxProgress()));
    }
}

// The player knows how far he has come, and wins those again that this device doesn't know of.
void DeviceVisit::winInRow(BaseSinglePlayerEvent& event, int wanted) {
    auto* list = dynamic_cast<CascadeSinglePlayerEvent*>(&event);
    auto* feast = dynamic_cast<EpisodesEvent*>(&event);
    auto* map = dynamic_cast<SinglePlayerEventWithLevelsPack*>(&event);
    while (reached(event) < wanted && (list ? list->targets() != nullptr : map->levelToPlay() != nullptr)) {
        if (list) {
            std::map<std::string, int> bursts;
            for (auto& view : list->targets()->block) bursts[view] = list->targets()->totalCount;
            list->collectLevel(bursts);
        } else if (feast) {
            feast->onFirstMove();
            feast->onLevelWon();
        } else {
            map->setLevelsProgress(map->levelsProgress() + 1);
        }
    }
    if (feast && feast->isEpisodeWon()) {
        std::string boot = toText(event.endDateTime(), "yyyy ") + Text::toText(feast->currentEpisodeIndex());
        notes_[bootsKey][boot] = 1;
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

// It lasts as long as it said when it began, whatever becomes of the calendar.
void DeviceVisit::checkVoyage() {
    auto run = storedRun(*D::i<BattlePassEvent>());
    JSONNode told = notes_["voyage"];
    if (DateTimeProvider::now() < told["until"].asDateTime() &&
        (run.isOver() || run.from != told["from"].asDateTime()))
        find_ = "the voyage was to last until " + told["until"].value();
    told["from"] = run.from;
    told["until"] = run.until;
}

bool DeviceVisit::isOver() {
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    if (!std::exchange(isSaving_, true)) player->whenOnDisk([this](bool) { saved_ = now(); });
    if (!saved_) return false;
    if (!plan_.killed) {
        if (plan_.isAlone) checkVoyage();
        return !plan_.meets || (player->isAllSent() && !player->isServerSyncInProgress());
    }
    if (now() - *saved_ < *plan_.killed) return false;
    Files::replace(plan_.notes / notesFile, notes_.toString());
    Files::replace(plan_.notes / killedFile, "");
    std::_Exit(0);
}

}
