/*
 * Runs the real story through the game and fails where a conversation doesn't end, an error is
 * logged, a face or a sound can't be loaded, or a text doesn't fit its widget. Walk drives the
 * dialogue system with its screen and forces conditions and answers until the ways are used up.
 * Places starts no conversation: it measures texts in the boxes of real widgets. Walk writes its
 * conditions into the entries themselves, and each test starts a TestGame of its own.
 */
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/barks/IsoObjectBarkBlob.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/script/ScriptWords.h"
#include "dialogue/ui/screen/DialogueUI.h"
#include "engine/assets/Assets.h"
#include "engine/assets/AudioClip.h"
#include "engine/base/Text.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/UiRect.h"
#include "tests/support/Talk.h"
#include "ui/sound/LobbyPlaylistController.h"

#include <unistd.h>

namespace game {

namespace {

// Plays a conversation again and again, another way each time, until all have been gone.
class Walk {
public:
    explicit Walk(TestGame& game) : game_(game), talk_(game) {
        SceneNode::create("Music")->add<LobbyPlaylistController>();
    }

    void go(parlivo::Conversation& conversation) {
        std::vector<std::shared_ptr<parlivo::DialogueEntry>> groups; // each condition and its opposite
        for (auto& entry : conversation.dialogueEntries)
            if (entry->isGroup) groups.push_back(entry);
        // Without a price gold changes nothing, so one round will do. Otherwise the first round is
        // refused each priced answer, and the second has 1000 to pay with.
        bool hasPrice = std::ranges::any_of(conversation.dialogueEntries, &parlivo::DialogueEntry::price);
        for (int gold : hasPrice ? std::vector{0, 1000} : std::vector{0})
            for (size_t way = 0; way < size_t(1) << groups.size() / 2; ++way) {
                gold_ = gold;
                // Relies on each condition standing right before its opposite. Bit i / 2 of way
                // decides for a pair, and exactly one of the two is true: with four groups, way 2
                // opens the second pair's opposite and the first pair's condition.
                for (size_t i = 0; i < groups.size(); ++i)
                    groups[i]->conditionsString = (way >> i / 2 & 1) == i % 2 ? "true" : "false";
                // Counts through the answers like an odometer, the last question fastest. Two
                // questions with two answers each give 0 0, 0 1, 1 0 and 1 1. play returns true
                // only while choices_ has an entry left to raise, so back() is there.
                for (choices_ = {}; play(conversation.title); choices_.back().first++) {
                }
            }
    }

private:
    // False when there is no other way left.
    bool play(const std::string& title) {
        if (!DialogueManager::conversationHasValidEntry(title)) return false; // nobody would say a word
        bool hasEnded = false;
        size_t choice = 0;
        // Set anew for each play, so that what one way spends or earns doesn't open or close
        // answers on the next.
        Talk::setGold(gold_);
        std::set<int> met; // questions, by their first answer
        DialogueManager::startConversation(title, Action<>([&] { hasEnded = true; }));
        for (int frames = 0; !hasEnded; ++frames) {
            game_.frames(1, 0.5);
            if (hasEnded) break; // it had only directions
            // The conversation is stopped while hasEnded still lives, because the callback holds a
            // reference to it. Returning false gives up the other answers under these conditions
            // only; go carries on with the next way.
            if (frames > 300) {
                ADD_FAILURE() << title << " never ends; the last line was " << talk_.seen();
                DialogueManager::stopConversation();
                return false;
            }
            auto& answers = talk_.screen->responses;
            if (answers.empty()) {
                // No question is open, so the line is passed at once without waiting for a reader.
                DialogueManager::conversationView()->onConversationContinue();
                continue;
            }
            auto isFree = [](auto& answer) { return !answer->destinationEntry->price; };
            // Relies on a free answer in each question, which the importer demands too. It is the
            // way out for someone who was refused and meets the question again; choosing the
            // priced one again would go in a circle.
            auto answer = *std::ranges::find_if(answers, isFree);
            // Who was refused takes a free one, the others all in turn.
            if (met.insert(answers[0]->destinationEntry->id).second) {
                // A question beyond the planned ones is new on this way: it starts with its first
                // answer and notes how many there are.
                if (choice == choices_.size()) choices_.push_back({0, answers.size()});
                answer = answers[choices_[choice++].first];
            }
            // An empty list tells the loop that no question is open. It is cleared before the
            // answer is raised, so that answers which the raise brings are kept; answer is a copy
            // and outlives the clearing.
            answers.clear();
            talk_.screen->selectedResponseHandler.raise({answer});
        }
        while (!choices_.empty() && choices_.back().first + 1 == choices_.back().second) choices_.pop_back();
        // Questions whose last answer was taken are done and drop off the end. What remains ends
        // in one with an answer to spare, or nothing remains and all ways have been gone.
        return !choices_.empty();
    }

    TestGame& game_;
    Talk talk_;
    int gold_ = 0;
    std::vector<std::pair<size_t, size_t>> choices_; // that were made, each of so many
};

// Where texts stand on the screen.
class Places {
public:
    explicit Places(TestGame& game) : game_(game) {
        auto screen = instantiate(Assets::load<SceneNode>("Widgets/Conversation"));
        auto& root = *screen->child("Root");
        game.frames(2);
        root.setActive(true);
        // Both are shown at once, since only their boxes are measured.
        for (auto part : {"Talk", "Postcard"}) root.child(part)->setActive(true);
        menu_ = &screen->get<DialogueUI>()->dialogue.responseMenu();
        line_ = root.at("Talk/Line")->get<Label>();
        answer_ = menu_->buttons[0];
        card_ = root.at("Postcard/Card")->get<PostcardView>();
        lettersInBubble_ =
            Assets::load<SceneNode>("Widgets/SpeechBubble")->get<IsoObjectBarkBlob>()->maximalLineLength;
    }

    // Why the text doesn't fit; empty when it does.
    std::string complaint(const parlivo::Conversation& conversation,
                          const parlivo::DialogueEntry& entry) const {
        std::string text = FormattedText::parse(entry.subtitleText()).text;
        if (text.empty()) return "";
        // Counts line breaks, so two of them are three rows and still fit. Here the letters keep
        // their size; what matters is how often the bubble's own wrapping breaks the text.
        if (entry.useBarkUI)
            return std::ranges::count(AbstractBarkBlob::wrap(text, lettersInBubble_), '\n') < 3
                       ? ""
                       : "more than three rows in a bubble: " + text;
        if (entry.customView) {
            auto card = card_->take(parlivo::Field::lookupValue(entry.fields, "Picture"));
            // Must come between taking the card and look, which reads the size of the label's box.
            game_.frames(1); // lays it out
            return card ? look(*card, card_->written(text), {}, 10, 24) : "there is no such postcard";
        }
        if (entry.actorPosition == parlivo::ActorPosition::Response) {
            // Set before measuring, so the label is judged as it stands beside this price.
            answer_->setPrice(entry.price, false);
            return look(*answer_->label, text, {}, 1, 22);
        }
        // A line followed directly by an answer shares its box with the buttons: their room is
        // taken off the height, and two rows are allowed instead of three.
        bool isQuestion = std::ranges::any_of(entry.outgoingLinks, [&](auto& link) {
            auto next = conversation.getDialogueEntry(link.destinationDialogueID);
            return next && next->actorPosition == parlivo::ActorPosition::Response;
        });
        return look(*line_, text, {0, isQuestion ? menu_->roomForButtons : 0}, isQuestion ? 2 : 3, 28);
    }

private:
    // Lays the text out in the label's own font and in its box less what is taken. The layout may
    // settle on smaller letters than the label asks for, so few rows aren't enough: the letters
    // must also stay at or above least.
    static std::string look(const Label& label, const std::string& text, Vec2 taken, int rows, float least) {
        Vec2 box = label.node()->get<UiRect>()->size() - taken;
        TextLayout layout(text, {label.font, label.size, label.align, label.wrap, true}, box);
        if (layout.lineCount() > rows) return Text::format("{0} rows: {1}", layout.lineCount(), text);
        if (layout.letterSize() < least)
            return Text::format("letters of {0:0.0}: {1}", layout.letterSize(), text);
        return "";
    }

    TestGame& game_;
    // Points into the DialogueUI of the screen made in the constructor, so it is good only as long
    // as that screen exists.
    ResponseMenuControls* menu_;
    Ref<Label> line_;
    Ref<ResponseButton> answer_;
    Ref<PostcardView> card_;
    int lettersInBubble_;
};

// The game notes each line on the disk, which may be slow.
struct MemoryFolder {
    // The process id keeps two runs at the same time out of each other's folder.
    std::string path = Text::format("/dev/shm/story-walk-{0}", getpid());
    ~MemoryFolder() { std::filesystem::remove_all(path); }
};

// The first error that the game logs fails the test.
class NoErrors {
public:
    NoErrors() { Log::received.add(listener_); }
    ~NoErrors() { Log::received.remove(listener_); }

private:
    // Kept as a member because the same listener has to be removed again. Other levels than Log
    // and Warning count as errors, and the test goes on after them.
    const Action<std::string, std::string, Log::Level> listener_ = [](const std::string& text,
                                                                      const std::string&, Log::Level level) {
        if (level != Log::Level::Log && level != Log::Level::Warning) ADD_FAILURE() << text;
    };
};

}

TEST(Story, endsOnEveryWayThroughEachConversation) {
    // The order of these objects matters: the folder is made before the game and removed after it,
    // while noErrors listens only between the game's start and its end.
    MemoryFolder folder;
    auto options = TestGame::withContent();
    options.data = folder.path;
    TestGame game(options);
    NoErrors noErrors;
    Walk walk(game);
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    auto conversations = story->conversations;
    // With little or no content loaded, the loop below would pass without having played anything.
    EXPECT_GT(conversations.size(), 100u);
    for (auto& conversation : conversations) {
        // The conversation of the Talk that Walk holds isn't part of the story.
        if (conversation->title == Talk::title) continue;
        for (auto& entry : conversation->dialogueEntries)
            entry->useBarkUI = false; // barks on the same screen
        for (auto language : {"English", "Russian"}) {
            Localization::setLanguage(language);
            walk.go(*conversation);
        }
    }
}

TEST(Story, hasTheFacesAndTheSoundsOfAll) {
    TestGame game(TestGame::withContent());
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    for (auto& person : ScriptWords::people) {
        if (!person.shown) continue;
        const std::string& face = story->getActor(person.id)->actorBlueprint.pathToAsset().fullPath;
        EXPECT_TRUE(Assets::load<SceneNode>(face)) << person.name;
    }
    for (auto& conversation : story->conversations)
        for (auto& entry : conversation->dialogueEntries) {
            std::string sequence = entry->sequence();
            if (!sequence.starts_with("Sound(")) continue;
            // "Sound(" has 6 letters, so "Sound(gull)" gives "gull". Only a sound that begins its
            // sequence is looked up.
            std::string name = sequence.substr(6, sequence.find(')') - 6);
            EXPECT_TRUE(Assets::load<AudioClip>("sounds/" + name)) << conversation->title << ": " << name;
        }
}

// Each text in the letters and the box of its widget, for each shape of a window.
TEST(Story, fitsItsPlacesInBothLanguages) {
    // Shapes of 4:3, 16:9 and 20:9. Each gets a new game, because the boxes of the widgets are
    // laid out for its window.
    for (auto [width, height] : {std::pair(960, 720), {1280, 720}, {1600, 720}}) {
        auto options = TestGame::withContent();
        options.width = width;
        options.height = height;
        TestGame game(options);
        Places places(game);
        for (auto language : {"English", "Russian"}) {
            Localization::setLanguage(language);
            auto story = DialogueDatabaseController::instance()->masterDatabase();
            for (auto& conversation : story->conversations)
                for (auto& entry : conversation->dialogueEntries)
                    EXPECT_EQ(places.complaint(*conversation, *entry), "")
                        << conversation->description << ":" << entry->canvasRect.y << " in " << language;
        }
    }
}

}
