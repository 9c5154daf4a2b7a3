/*
 * Keeps books on the player's gold and on what each run of an event has brought. look() opens the
 * books once the player is loaded, and takes down in each frame how the events stand. Each set of
 * applied changes becomes an Entry in onApplied(), but settle() books it only when it is on disk;
 * until then its balance is listed as underway. So after a sudden end the gold found by open() has
 * to be either the booked balance or one of those underway.
 */
#include "tools/runs/weeks/EventBooks.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefModel.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/scenarios/RuxaPreWinExploder.h"
#include "live/events/framework/SinglePlayerEventWithSubTargets.h"
#include "models/config/IMultiplier.h"
#include "models/config/IPiggyBank.h"
#include "models/ingame/InGameModel.h"
#include "tools/runs/weeks/ShortDate.h"

namespace game {

static constexpr const char *runKey = "LevelsProgress", *balanceKey = "balance", *runsKey = "runs",
                            *underwayKey = "underway"; // what gold there is once all has been saved

void EventBooks::look() {
    if (!isOpen_) open();
    // manager_ is empty at first, and may become so again later; meetEvents() tells the two cases
    // apart by hasMetEvents_.
    if (!manager_) return meetEvents();
    for (auto& event : manager_->events()) {
        if (!event->isActive() || event->levelsProgress() < 0) continue;
        if (!pages_[runsKey].containsKey(event->name()))
            pages_[runsKey][event->name()]["since"] = DateTimeProvider::now();
        auto pig = dynamic_cast<const IPiggyBank*>(event.get()); // it counts gold
        int all = event->allInRun(), done = pig ? pig->currentProgress() : event->doneInRun();
        // This and the unpaid reward are kept from the last frame because the event has lost its
        // progress by the time its end is applied. The text closes with a comma, as endRun() puts
        // the gold right behind it.
        results_[event->name()] = all ? Text::format("{0} of {1}, ", done, all) : "";
        auto marks = event.as<SinglePlayerEventWithSubTargets>();
        auto due = marks ? marks->dueReward() : nullptr;
        unpaid_[event->name()] = due ? due->levelProgress : 0;
    }
}

// The player has what the books say, or what was just being saved when the game was killed. A gift may come before there
// are events.
void EventBooks::open() {
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    if (!player || !player->isLoaded()) return;
    isOpen_ = true;
    int gold = PlayerWallet::of(Resources::goldResourceName)->value();
    // If the books say 500 and a gift of 50 was being saved, 500 and 550 are both right. New books
    // have no balance and nothing to compare. Afterwards the real amount is taken over, so one
    // difference isn't reported again at the next start.
    if (pages_.containsKey(balanceKey) && pages_[balanceKey].asInt() != gold &&
        !pages_[underwayKey].containsKey(std::to_string(gold)))
        complain(
            Text::format("there are {0} gold where the books say {1}", gold, pages_[balanceKey].asInt()));
    pages_[balanceKey] = gold;
    player->applied.add({this, [this](const UDModifications& changes) { onApplied(changes); }});
}

void EventBooks::meetEvents() {
    manager_ = D::i<SinglePlayerEventManager>();
    if (!manager_) return;
    int gold = PlayerWallet::of(Resources::goldResourceName)->value();
    if (std::exchange(hasMetEvents_, true)) return beginAnew(gold);
    if (pages_.containsKey(underwayKey))
        for (auto& event : manager_->events())
            if (event->levelsProgress() < 0) pages_[runsKey].remove(event->name()); // its end was saved, too
    // Changes are still on their way to the disk, so the list underway is needed; the last of them
    // removes it in onApplied().
    if (waiting_) return;
    pages_.remove(underwayKey);
    pages_[balanceKey] = gold; // another progress may have come
}

// A log-in has brought another progress, and with it the services of a player anew.
void EventBooks::beginAnew(int gold) {
    pages_.remove(runsKey);
    pages_[balanceKey] = gold;
    results_.clear();
    unpaid_.clear();
}

void EventBooks::complain(const std::string& text) {
    if (complaint_.empty()) complaint_ = text;
}

std::string EventBooks::eventOf(const std::string& key) const {
    std::string owner;
    // The longest name wins, since one name may begin another: with events Hunt and HuntGold, the
    // key HuntGoldLevelsProgress belongs to HuntGold. The result is empty if no event fits.
    for (auto& event : manager_->events())
        if (key.starts_with(event->name()) && event->name().size() > owner.size()) owner = event->name();
    return owner;
}

int EventBooks::shareOfEvents(int gold) {
    auto session = S::di<AbstractInGameCycleController>();
    auto show = session ? session->node()->get<RuxaPreWinExploder>() : nullptr;
    if (!show) return 0;
    // Gold of a won level has been multiplied already; what the level's own multiplier would have
    // given is taken off. Of 60 gold with 1 of its own and 3 in total, 20 belong to the level and
    // 40 to the events. Division rounds down, so a remainder goes to the events, and a total not
    // above the level's own gives 0.
    int own = std::max(1, session->currentLvl()->inGame()->goldMultiplier);
    return gold - gold * own / std::max(own, show->totalMultiplier());
}

std::string EventBooks::multiplier() const {
    auto multiplier = D::i<IMultiplier>();
    // The multiplier in force is looked for by identity: the event that is the very object
    // registered as IMultiplier.
    for (auto& event : manager_->events())
        if (multiplier && dynamic_cast<IMultiplier*>(event.get()) == multiplier.get()) return event->name();
    return "";
}

void EventBooks::onApplied(const UDModifications& changes) {
    static constexpr std::array boosts{"boostHammer", "boostSwapElements", "boostCross", "amuletMoves",
                                       "horn",        "amuletBomb"};
    Entry entry;
    // One set of changes is one entry. Gold may go up and down within it, boosts count just where
    // they are gained, and the notes later tell which event it belongs to.
    for (auto& change : changes) {
        bool isAmount = change->field_name == ResourceUserData::valueFieldName;
        int amount = int(change->change.delta.value_or(0));
        if (change->modelType == &Type::of<PersistentPrefModel>())
            entry.notes[change->model_name_id] = change->string_value;
        else if (change->modelType == &Type::of<LvlModel>())
            entry.isLevel = true;
        else if (change->modelType == &Type::of<ResourceModel>() && isAmount &&
                 change->model_name_id == Resources::goldResourceName)
            entry.gold += amount;
        else if (change->modelType == &Type::of<ResourceModel>() && isAmount &&
                 std::ranges::count(boosts, change->model_name_id))
            entry.boosts += std::max(0, amount);
    }
    if (entry.isLevel) entry.fromEvents = shareOfEvents(entry.gold);
    if (entry.fromEvents) entry.multiplier = multiplier();
    entry.balance = PlayerWallet::of(Resources::goldResourceName)->value();
    // A progress of "-1" ends a run. Its result is copied into the entry now, as look() may have
    // written another by the time the entry is settled. A reward still due at this moment can't
    // come any more.
    for (auto& [event, result] : results_)
        if (auto end = entry.notes.find(event + runKey); end != entry.notes.end() && end->second == "-1") {
            entry.results[event] = result;
            if (unpaid_[event])
                complain(Text::format("the reward of {0} at {1} never came", event, unpaid_[event]));
        }
    ++waiting_;
    pages_[underwayKey][std::to_string(entry.balance)] = 1;
    auto player = std::dynamic_pointer_cast<BaseGEUserDataManager>(Player::data());
    player->whenOnDisk({this, [this, entry](bool) {
                            settle(entry);
                            // Without a manager the list stays, since meetEvents() still has to
                            // see that something was underway.
                            if (!--waiting_ && manager_) pages_.remove(underwayKey);
                        }});
}

void EventBooks::settle(const Entry& entry) {
    pages_[balanceKey] = entry.balance;
    // The balance is booked even so, but what follows asks the manager whose key it is.
    if (!manager_) return; // what is kept of events begins later, or anew
    settleRuns(entry);
    if (entry.isLevel) {
        add(levels, entry.gold - entry.fromEvents);
        add(events, entry.fromEvents);
        if (!entry.multiplier.empty())
            addToRun(entry.multiplier, Resources::goldResourceName, entry.fromEvents);
    } else if (entry.gold > 0 || entry.boosts > 0) {
        settleGift(entry);
    }
}

void EventBooks::settleRuns(const Entry& entry) {
    for (auto& [key, value] : entry.notes) {
        std::string event = eventOf(key);
        // Other notes of an event begin with its name, too, so the whole key is compared. The run
        // is printed before it is removed, and look() starts the next one with a new date.
        if (event.empty() || key != event + runKey) continue;
        if (value != "-1") continue;
        auto result = entry.results.find(event);
        if (result != entry.results.end()) endRun(event, result->second);
        pages_[runsKey].remove(event);
    }
}

void EventBooks::addToRun(const std::string& event, const char* what, int amount) {
    JSONNode run = pages_[runsKey][event];
    run[what] = run[what].asInt() + amount;
}

// What is noted with a gift says what it is for: the same note twice in a run is the same gift.
void EventBooks::settleGift(const Entry& entry) {
    std::string event, reason;
    for (auto& [key, value] : entry.notes) {
        // The notes make up the reason, apart from values of 40 characters and more. If they name
        // several events, the last one gets the gift.
        if (std::string owner = eventOf(key); !owner.empty()) event = owner;
        if (value.size() < 40) reason += key + "=" + value + " ";
    }
    // The totals don't take a loss, but the run does: boosts that cost 90 gold add 0 here and -90
    // there.
    add(event.empty() ? others : events, std::max(0, entry.gold));
    if (event.empty()) return;
    addToRun(event, Resources::goldResourceName, entry.gold);
    addToRun(event, "boosts", entry.boosts);
    JSONNode run = pages_[runsKey][event];
    if (run["gifts"].containsKey(reason)) complain("a gift comes twice: " + reason);
    run["gifts"][reason] = 1;
}

void EventBooks::endRun(const std::string& event, const std::string& result) {
    if (!tells) return;
    JSONNode run = pages_[runsKey][event];
    int boosts = run["boosts"].asInt();
    std::printf("%s %s: %s%d gold, %d boost%s\n", ShortDate::of(run["since"].asDateTime()).c_str(),
                event.c_str(), result.c_str(), run["gold"].asInt(), boosts, boosts == 1 ? "" : "s");
    std::fflush(stdout); // somebody may be watching
}

}
