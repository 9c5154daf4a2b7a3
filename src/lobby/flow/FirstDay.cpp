/*
 * Waits in each frame until the lobby has been quiet for a while, then starts the next talk if its
 * moment has come. The talks are read from the story database when first needed, and the saved
 * title tells where to go on. The moment of a talk follows from the states of its quest and the
 * quests beside it; past talks are skipped, and one that is still to come holds back those after
 * it.
 */
#include "lobby/flow/FirstDay.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/scene/Time.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/states/IImageSelectUI.h"
#include "story/dialogue/IQuestLog.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/running/DialogueManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FirstDay) {
    d.base<Scriptlet>();
    d.field("quietTime", &FirstDay::quietTime);
}

namespace {

const std::string& headOf(const parlivo::Conversation& conversation, const char* title) {
    return parlivo::Field::lookupValue(conversation.fields, title);
}

}

void FirstDay::onCreate() {
    DialogueManager::instance(); // the signs of the lobby listen to it
}

void FirstDay::readStory() {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    // Must keep the order and number of the items, as the index found here is used for them below.
    for (auto& quest : story->items) quests_.push_back(quest->name);
    for (auto& conversation : story->conversations) {
        auto state = headOf(*conversation, "Quest State");
        auto quest = std::ranges::find(quests_, conversation->questName);
        size_t index = size_t(quest - quests_.begin());
        // The quest is checked before its item is read: for an unknown one the index lies past the
        // end.
        if (!state.empty() && quest != quests_.end() && story->items[index]->location == day)
            talks_.push_back({conversation->title, index, state});
    }
    auto last = std::ranges::find(talks_, D::i<PersistentPrefsManager>()->get(placePref), &Talk::title);
    // With no saved title, or one that isn't among the talks, it begins at the first.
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
    // The field, the preferences and the camera must be there; missing scenes, popups or looks
    // count as quiet. readStory relies on the preferences being ready.
    return field && field->isInitialized() && prefs && prefs->isReady() && !(scenes && scenes->isLoading()) &&
           !(popups && popups->isPopupOpenedOrOpening()) && !(looks && looks->isActive()) && camera &&
           camera->isUseCamera() && !camera->isBusy() && !DialogueManager::isConversationActive();
}

void FirstDay::onFrame() {
    if (!isQuiet()) {
        // Every disturbed frame starts the wait anew, so quietTime counts unbroken quiet.
        quietSince_ = Time::now();
        return;
    }
    if (Time::now() - quietSince_ < quietTime) return;
    if (talks_.empty()) readStory();
    if (auto* talk = nextTalk()) play(*talk);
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
    // The first quest is open from the beginning, a later one when the quest before it is done.
    bool isOpen = talk.quest == 0 || isDone(talk.quest - 1);
    // For quest 1 this talk comes until quest 0 is done, is due until quest 1 is paid, and is past
    // from then on.
    if (talk.questState == "Active")
        return isPaid(talk.quest) ? Moment::IsPast : isOpen ? Moment::IsNow : Moment::Comes;
    if (talk.questState == "Success")
        return isDone(talk.quest) ? Moment::IsPast : isPaid(talk.quest) ? Moment::IsNow : Moment::Comes;
    // Any other state is treated as the final one: due once the quest is done, past when the next
    // quest is paid. After the last quest it doesn't become past.
    if (!isDone(talk.quest)) return Moment::Comes;
    return talk.quest + 1 < quests_.size() && isPaid(talk.quest + 1) ? Moment::IsPast : Moment::IsNow;
}

const FirstDay::Talk* FirstDay::nextTalk() {
    while (next_ < talks_.size() && momentOf(talks_[next_]) == Moment::IsPast) next_++;
    return next_ < talks_.size() && momentOf(talks_[next_]) == Moment::IsNow ? &talks_[next_] : nullptr;
}

// That it was played is written with all that happens in it. Broken off, it comes again.
void FirstDay::play(const Talk& talk) {
    // The place moves on in the callback, not here. Meanwhile isQuiet asks for an active
    // conversation, which keeps onFrame from starting a second one.
    DialogueManager::startConversation(talk.title, {this, [this] { next_++; }});
    auto saves = S::di<IDelayedSaveManager>();
    auto place = UDModification::createStringUDModification<PersistentPrefModel>(
        placePref, PersistentPrefUserData::dataFieldName, talk.title);
    if (saves) saves->requestAddModifications({place});
}

}
