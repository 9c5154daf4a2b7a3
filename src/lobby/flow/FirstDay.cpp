#include "lobby/flow/FirstDay.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/scene/Time.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/states/IImageSelectUI.h"
#include "story/dialogue/IQuestLog.h"
#include "story/dialogue/Lua.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/ports/IConversationStage.h"
#include "story/dialogue/running/BarkConversations.h"
#include "story/dialogue/running/DialogueManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FirstDay) {
    d.base<Scriptlet>();
    d.field("quietTime", &FirstDay::quietTime);
    d.field("shortestPause", &FirstDay::shortestPause);
    d.field("longestPause", &FirstDay::longestPause);
}

namespace {

// How the last level ended, as scripts say it.
std::string lastLevel() {
    auto passer = LobbyToInGamePasser::instance();
    auto result = passer ? passer->lastInGameResultEventArgs() : nullptr;
    std::string event = result ? Script::toText(result->getArg("eventId")) : "";
    if (event == LevelWon::eventName) return "win";
    return event == LevelLost::eventName ? "loss" : event == LevelLeft::eventName ? "leaving" : "";
}

const std::string& headOf(const parlivo::Conversation& conversation, const char* title) {
    return parlivo::Field::lookupValue(conversation.fields, title);
}

}

void FirstDay::onCreate() {
    DialogueManager::instance(); // the signs of the lobby listen to it
    event_ = lastLevel();
    chatAt_ = 3;
}

void FirstDay::readStory() {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    for (auto& quest : story->items) quests_.push_back(quest->name);
    for (auto& conversation : story->conversations) {
        auto state = headOf(*conversation, "Quest State");
        auto quest = std::ranges::find(quests_, conversation->questName);
        size_t index = size_t(quest - quests_.begin());
        if (!state.empty() && quest != quests_.end() && story->items[index]->location == day)
            talks_.push_back({conversation->title, index, state});
    }
    auto last = std::ranges::find(talks_, D::i<PersistentPrefsManager>()->get(placePref), &Talk::title);
    next_ = last == talks_.end() ? 0 : size_t(last - talks_.begin()) + 1;
}

// Nothing else wants the player's attention.
bool FirstDay::isQuiet() const {
    auto field = S::di<IsoFieldController>();
    auto scenes = SceneLoaderManager::instance();
    auto popups = D::i<IPopupManager>();
    auto looks = S::di<IImageSelectUI>();
    auto camera = S::di<CameraController>(); // lessons hold it
    auto prefs = D::i<PersistentPrefsManager>();
    return field && field->isInitialized() && prefs && prefs->isReady() && !(scenes && scenes->isLoading()) &&
           !(popups && popups->isPopupOpenedOrOpening()) && !(looks && looks->isActive()) && camera &&
           camera->isUseCamera() && !camera->isBusy() && !DialogueManager::isConversationActive();
}

void FirstDay::onFrame() {
    if (!isQuiet()) {
        quietSince_ = Time::now();
        return;
    }
    if (Time::now() - quietSince_ < quietTime) return;
    if (talks_.empty()) readStory();
    if (auto* talk = nextTalk())
        play(*talk);
    else if (Time::now() > chatAt_ && !event_.empty())
        chat();
}

bool FirstDay::isDone(size_t quest) const {
    auto log = D::i<IQuestLog>();
    return log && log->getQuestState(quests_[quest]) >= QuestState::FinalState;
}
bool FirstDay::isPaid(size_t quest) const {
    auto log = D::i<IQuestLog>();
    return log && log->getQuestState(quests_[quest]) >= QuestState::BuildingInProcess;
}

FirstDay::Moment FirstDay::momentOf(const Talk& talk) const {
    bool isOpen = talk.quest == 0 || isDone(talk.quest - 1);
    if (talk.questState == "Active")
        return isPaid(talk.quest) ? Moment::IsPast : isOpen ? Moment::IsNow : Moment::Comes;
    if (talk.questState == "Success")
        return isDone(talk.quest) ? Moment::IsPast : isPaid(talk.quest) ? Moment::IsNow : Moment::Comes;
    if (!isDone(talk.quest)) return Moment::Comes;
    return talk.quest + 1 < quests_.size() && isPaid(talk.quest + 1) ? Moment::IsPast : Moment::IsNow;
}

const FirstDay::Talk* FirstDay::nextTalk() {
    while (next_ < talks_.size() && momentOf(talks_[next_]) == Moment::IsPast) next_++;
    return next_ < talks_.size() && momentOf(talks_[next_]) == Moment::IsNow ? &talks_[next_] : nullptr;
}

// That it was played is written with all that happens in it. Broken off, it comes again.
void FirstDay::play(const Talk& talk) {
    auto barks = DialogueManager::instance()->node()->get<BarkConversations>();
    if (barks) barks->pauseAllBarkConversations();
    DialogueManager::startConversation(talk.title, {this, [this, barks] {
                                                        next_++;
                                                        if (barks) barks->resumeAllBarkConversations();
                                                    }});
    auto saves = S::di<IDelayedSaveManager>();
    auto place = UDModification::createStringUDModification<PersistentPrefModel>(
        placePref, PersistentPrefUserData::dataFieldName, talk.title);
    if (saves) saves->requestAddModifications({place});
}

std::vector<std::string> FirstDay::speakersOf(const parlivo::Conversation& bark) const {
    std::vector<std::string> names;
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    for (auto& entry : bark.dialogueEntries) {
        auto speaker = entry->dialogueText().empty() ? nullptr : story->getActor(entry->actorID());
        if (speaker && std::ranges::find(names, speaker->name) == names.end()) names.push_back(speaker->name);
    }
    return names;
}

bool FirstDay::fits(const parlivo::Conversation& bark, const std::string& event) const {
    auto stage = S::di<IConversationStage>();
    auto speakers = speakersOf(bark);
    return headOf(bark, "Kind") == "Bark" && headOf(bark, "Event") == event && bark.title != lastChat_ &&
           Lua::isTrue(headOf(bark, "Condition")) && !speakers.empty() &&
           std::ranges::all_of(speakers,
                               [&](auto& name) { return stage && stage->barkPosition(name, false); });
}

void FirstDay::chat() {
    chatAt_ = Time::now() + chance_.range(double(shortestPause), double(longestPause));
    std::vector<std::shared_ptr<parlivo::Conversation>> fitting;
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    for (auto& conversation : story->conversations)
        if (fits(*conversation, event_)) fitting.push_back(conversation);
    event_.clear();
    if (fitting.empty()) return;
    auto& chosen = *fitting[size_t(chance_.range(0, int(fitting.size())))];
    auto speakers = speakersOf(chosen);
    lastChat_ = chosen.title;
    DialogueManager::instance()->node()->get<BarkConversations>()->startBarkConversation(
        chosen.title, speakers[0], {speakers.begin() + 1, speakers.end()});
}

}
