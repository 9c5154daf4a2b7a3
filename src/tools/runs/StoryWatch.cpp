/*
 * Keeps a tally of what happens in the story, and at the end compares it with what the quest data
 * demand. Listeners and look() fill the counts of payments, talks and builds and the set of full
 * days; recall() adds what had happened before the watch began. Each event worth telling also
 * passes through note(), whose time and text let StoryBot notice a standstill and say after what
 * it came. whatIsWrong() reads the tally but changes nothing.
 */
#include "tools/runs/StoryWatch.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "level/Events.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "quests/questlog/QuestLogProgressView.h"

namespace game {

// Quest states are heard from the start; the other events wait for look(), since their senders may
// not exist yet.
StoryWatch::StoryWatch() { QuestLog::stateSet.add(questListener_); }
StoryWatch::~StoryWatch() { QuestLog::stateSet.remove(questListener_); }

// Empty while there is no manager; isOver() takes that as not over.
std::vector<std::shared_ptr<QuestModel>> StoryWatch::quests() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager()->getModels<QuestModel>()
                   : std::vector<std::shared_ptr<QuestModel>>();
}

void StoryWatch::look() {
    if (!isListening_) listen();
    auto island = S::di<IsoFieldController>();
    // As long as island_ holds an island this is passed over, so its things get one listener per
    // visit. A second one would count each build twice.
    if (!island_ && island && island->isInitialized()) { // a new visit
        island_ = island;
        // Once in the watch's life: later progress is counted as it happens, and recalling it
        // again would add to built_ a second time.
        if (!std::exchange(hasRecalled_, true)) recall();
        for (auto& [name, object] : island->objects()) {
            auto thing = object.as<AbstractIsoStaticObject>();
            // A group is heard through its first member but counted under its own name, so that
            // one build of it gives one count.
            if (auto group = object.as<CompositeIsoStaticObject>()) thing = group->groupObjects.at(0);
            if (thing)
                thing->onStateChanged.add({ears_.get(), [this, name](StateOfISO* before, StateOfISO* now,
                                                                     const Ref<AbstractIsoStaticObject>&) {
                                               // Going from one look that the player can select to
                                               // another is a change of taste, not a build.
                                               bool isOtherLook = before && before->isSelectableByPlayer &&
                                                                  now->isSelectableByPlayer;
                                               if (before != now && !isOtherLook) onBuilt(name);
                                           }});
        }
    }
    auto bar = Scenes::find<QuestLogProgressView>();
    // A bar that is still filling doesn't count yet.
    if (bar && bar->isComplete() && !bar->isFilling()) fullDays_.insert(bar->currentLocation()->id);
}

// Rebuilds the tally from the saved quest states, so that a story taken up midway can pass
// whatIsWrong() as well.
void StoryWatch::recall() {
    auto codeOf = [](QuestState state) { return QuestModelUserData::codeOf(state).value_or(0); };
    std::map<int, bool> isDayOver;
    for (auto& quest : quests()) {
        int code = codeOf(QuestLog::getQuestState(quest->name()));
        if (code >= QuestModelUserData::SUCCESS_STATE_IND) paid_[quest->name()] = 1;
        // Strictly greater: the talk that belongs to the quest's present state may still be to
        // come, and will be counted when it ends.
        for (auto& link : quest->conversationLinks)
            if (code > codeOf(link->questState)) heard_[link->conversationId] = 1;
        // One quest that isn't abandoned yet keeps its whole day from counting as full.
        isDayOver.try_emplace(quest->location, true).first->second &=
            code == QuestModelUserData::ABANDONED_STATE_IND;
    }
    for (auto& [day, isOver] : isDayOver)
        if (isOver) fullDays_.insert(day);
    for (auto& quest : StoryQuests::instance()->quests)
        for (auto& [name, state] : quest.changes()) {
            auto thing = island_->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
            // Adds one for each change that the thing has reached or passed. With two changes
            // behind it, it stands at 2, the number whatIsWrong() expects.
            if (thing && thing->currentStateInd() >= thing->indexOfState(state)) ++built_[name];
        }
}

void StoryWatch::listen() {
    auto talks = ParlivoController::instance();
    // Both senders are needed before the flag is set; otherwise look() tries again, and nothing is
    // subscribed twice.
    if (!D::i<GameEventManager>() || !talks) return;
    isListening_ = true;
    auto* ears = ears_.get();
    subscribe<LevelStarted>({ears, [this](const LevelStarted& level) { note("level " + level.lvlTitle); }});
    subscribe<LevelWon>({ears, [this](const LevelWon&) { ++levels_; }});
    talks->conversationEndedEvent.add({ears, [this] { onTalkEnded(); }});
    // Lines without text are no news.
    talks->entrySpokenEvent.add({ears, [this](const std::shared_ptr<Subtitle>& line) {
                                     if (!line->formattedText.text.empty())
                                         note("\"" + line->formattedText.text + "\"");
                                 }});
}

void StoryWatch::note(const std::string& news) {
    last_ = news;
    lastNews_ = Time::real();
}

// The event doesn't name its talk, so the name comes from the conversation started last.
void StoryWatch::onTalkEnded() {
    const std::string& talk = ParlivoController::instance()->lastConversationStarted();
    ++heard_[talk];
    note("the end of " + talk);
}

void StoryWatch::onBuilt(const std::string& thing) {
    ++built_[thing];
    note("the building of " + thing);
    // Raised after the count and the note, so listeners such as StoryShots find both up to date.
    built.raise(thing);
}

// Success is counted as the payment, Abandoned is the end of a quest and prints its line. Minutes
// are whole ones: 150 seconds give 2.
void StoryWatch::onQuest(const std::string& name, QuestState state) {
    note(name + " is " + QuestLog::stateToString(state));
    if (state == QuestState::Success) ++paid_[name];
    if (state != QuestState::Abandoned || !tells) return;
    auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
    int stars = quest->requiredStars();
    std::printf("day %d %s: %d star%s, %d levels won, after %d min\n", quest->location, name.c_str(), stars,
                stars == 1 ? "" : "s", levels_, int(Time::real()) / 60);
    std::fflush(stdout); // somebody may be watching
}

bool StoryWatch::isOver() const {
    auto all = quests();
    // Without the check for an empty list, all_of would call a story without quests over.
    return !all.empty() && std::ranges::all_of(all, [](auto& quest) {
        return QuestLog::getQuestState(quest->name()) == QuestState::Abandoned;
    });
}

// Gives the first mismatch, or an empty string if there is none. Too often is as wrong as never: a
// talk heard twice is reported like one that was missed.
std::string StoryWatch::whatIsWrong() const {
    // Looks a name up without adding it; one that was never counted gives 0.
    auto count = [](const std::map<std::string, int>& counts, const std::string& name) {
        auto found = counts.find(name);
        return found == counts.end() ? 0 : found->second;
    };
    for (auto& quest : quests()) {
        if (int times = count(paid_, quest->name()); times != 1)
            return Text::format("{0} was paid {1} times", quest->name(), times);
        for (auto& link : quest->conversationLinks)
            if (int times = count(heard_, link->conversationId); times != 1)
                return Text::format("{0} was heard {1} times", link->conversationId, times);
        if (!fullDays_.contains(quest->location))
            return Text::format("the bar of day {0} was never full", quest->location);
    }
    std::map<std::string, int> builds;
    // A thing may be changed by several quests, so the expected number is how often it occurs in
    // all their changes: named by two, it must have been built twice.
    for (auto& quest : StoryQuests::instance()->quests)
        for (auto& [thing, state] : quest.changes()) ++builds[thing];
    for (auto& [thing, times] : builds)
        if (count(built_, thing) != times)
            return Text::format("{0} was built {1} times, and not {2}", thing, count(built_, thing), times);
    return "";
}

}
