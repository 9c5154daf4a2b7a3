#include "tools/runs/TalkRun.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/script/ScriptWords.h"
#include "dialogue/ui/screen/ResponseButton.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/InputField.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/model/FMUserDataBinder.h"
#include "quests/questlog/QuestNotificationPanel.h"
#include "quests/triggers/ConversationQueue.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Leftovers.h"
#include "ui/popups/IPopupManager.h"

namespace game {

TalkRun::~TalkRun() {
    if (isBegun_) ParlivoController::instance()->entrySpokenEvent.remove(listener_);
}

void TalkRun::play() {
    if (!isBegun_ && isSeen()) findQuest();
    if (!isBegun_) isBegun_ = begin();
    if (!isBegun_ || isOver_ || !arguments_.isHeadless || Time::real() - lastAct_ < thinkingTime) return;
    lastAct_ = Time::real();
    if (hasEnded_)
        leave();
    else if (lastAct_ - lastNews_ > patience)
        end("it hangs after: " + last_);
    else
        act();
}

// A new player is led to where the story has this talk.
void TalkRun::findQuest() {
    auto story = DialogueDatabaseController::instance();
    auto talk = story ? story->masterDatabase()->getConversation(name_) : nullptr;
    if (talk) FMUserDataBinder::firstQuest = talk->questName;
}

// What it tells of stands, and its quest is as far.
void TalkRun::prepare(const parlivo::Conversation& talk) {
    auto& quests = StoryQuests::instance()->quests;
    auto quest = std::ranges::find(quests, talk.questName, &StoryQuests::Quest::name);
    auto state = QuestLog::stringToState(parlivo::Field::lookupValue(talk.fields, "Quest State"));
    if (quest == quests.end()) return;
    if (state == QuestState::FinalState && !quest->thing.empty())
        S::di<IsoFieldController>()->changeIsoStaticObjectState(quest->thing, quest->state);
    QuestLog::setQuestState(quest->name, state);
}

// Some things take a moment to come back.
void TalkRun::leave() {
    constexpr double returning = 5; // seconds
    auto cards = S::di<QuestNotificationPanel>();
    if (cards && cards->isTelling()) return;
    std::string locked = whatIsLeftOver();
    if (!locked.empty() && lastAct_ - lastNews_ <= returning) return;
    auto others = S::di<ConversationQueue>();
    end(others && others->isWaiting() ? "" : locked); // where another talk follows, the signs wait for that
}

void TalkRun::end(const std::string& complaint) {
    complaint_ = complaint;
    isOver_ = true;
}

bool TalkRun::begin() {
    auto field = S::di<IsoFieldController>();
    auto popups = D::i<IPopupManager>();
    auto scenes = SceneLoaderManager::instance();
    if (!field || !field->isInitialized()) return false;
    if (isSeen() && scenes->isLoading()) return false; // not behind the loading screen
    if (!popups || popups->isPopupOpenedOrOpening()) return false;
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    auto talk = story->getConversation(name_);
    if (!talk) {
        std::vector<std::string> names;
        for (auto& conversation : story->conversations) names.push_back(conversation->title);
        throw Error("there is no conversation " + name_ + "; the nearest are " +
                    Text::join(StringTools::nearest(name_, names, 3), ", "));
    }
    if (arguments_.isHeadless) ParlivoController::instance()->entrySpokenEvent.add(listener_);
    if (auto others = S::di<ConversationQueue>(); others && arguments_.isHeadless) others->setEnabled(false);
    if (arguments_.isHeadless && isSeen()) prepare(*talk);
    // All but the first talk take place after her arrival.
    auto ilka = field->getIsoFieldObjectByName("ilka").as<IsoAlive>();
    if (ilka && !ilka->isCharacterEnabled()) ilka->enableCharacter({});
    lastNews_ = Time::real();
    auto onEnded = [this] {
        hasEnded_ = true;
        lastNews_ = Time::real();
    };
    DialogueManager::startConversation(name_, Action<>(onEnded));
    return true;
}

void TalkRun::act() {
    if (auto popup = D::i<IPopupManager>()->activePopup()) {
        auto field = popup->node()->inChildren<InputField>();
        if (field && field->text().empty()) return field->setText("Ahoy!");
        if (auto button = BotPlayer::wayOn(*popup)) Input::simulate().tap(button);
        return;
    }
    std::vector<Ref<ResponseButton>> answers;
    for (auto& answer : Scenes::findAll<ResponseButton>())
        if (answer->visible && answer->button->isUsable()) answers.push_back(answer);
    if (answers.empty()) {
        question_ = nullptr;
        return Input::simulate().tap(Screen::size() / 2);
    }
    if (question_ != answers[0]->response) { // they take no tap yet
        question_ = answers[0]->response;
        choice_ = answers_ < arguments_.answers.size() ? size_t(arguments_.answers[answers_]) : 1;
        ++answers_;
        if (choice_ > answers.size()) return end("there is no answer " + std::to_string(choice_));
        auto& response = *answers[choice_ - 1]->response;
        int price = response.destinationEntry->price;
        return say("> " + response.formattedText.text + (price ? Text::format(" ({0} gold)", price) : ""));
    }
    if (choice_ <= answers.size()) Input::simulate().tap(answers[choice_ - 1]->node());
}

void TalkRun::say(const std::string& text) {
    std::printf("%s\n", Text::replace(text, "\n", " ").c_str());
    last_ = text;
    lastNews_ = Time::real();
}

void TalkRun::print(const Subtitle& subtitle) {
    auto& entry = *subtitle.dialogueEntry;
    const std::string &text = subtitle.formattedText.text,
                      &picture = parlivo::Field::lookupValue(entry.fields, "Picture");
    if (entry.id == parlivo::DialogueEntry::startId || subtitle.speakerInfo->isPlayer()) return;
    if (text.empty()) return entry.title().empty() ? void() : say(entry.title());
    lastAct_ += entry.subtitleDelay; // a picture is looked at first
    if (!picture.empty())
        return say((entry.customView ? "Postcard (" : "Picture (") + picture + "): " + text);
    auto mood = size_t(std::max(1, subtitle.formattedText.pic)) - 1;
    say(subtitle.speakerInfo->name() + " (" + ScriptWords::moods().at(mood) + "): " + text);
}

bool TalkRun::report() const {
    std::string complaint = complaint_.empty() ? error_.text() : complaint_;
    if (complaint.empty() && !isOver_) complaint = "it didn't end in time";
    if (!complaint.empty()) std::printf("%s: %s\n", name_.c_str(), complaint.c_str());
    return complaint.empty();
}

}
