// A conversation made by hand, and a screen that tells what a player would see of it.
//
//   Talk talk(game);
//   int question = talk.line("Which one?");
//   talk.answer("This one", {.after = question});
//   talk.start();
//   EXPECT_EQ(talk.seen(), "Which one? > This one");
#pragma once

#include "data/entities/Resources.h"
#include "dialogue/running/DialogueManager.h"
#include "goods/claims/PlayerWallet.h"
#include "tests/support/TestGame.h"

namespace game {

class ToldScreen : public Scriptlet, public IDialogueUI {
public:
    std::string seen; // "" while nothing is
    ConversationState::Responses responses;
    bool isOpen = false, isTypingNow = false;

    void open() override { isOpen = true; }
    void close() override { isOpen = false, seen = ""; }
    void hide() override { isOpen = false; }
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool) override {
        seen = subtitle->formattedText.text;
    }
    void hideSubtitle(std::shared_ptr<Subtitle>) override { seen = ""; }
    void showResponses(std::shared_ptr<Subtitle> subtitle, const ConversationState::Responses& responses,
                       float) override;
    void hideResponses() override { seen = ""; }
    void showQTEIndicator(int) override {}
    void hideQTEIndicator(int) override {}
    void showAlert(const std::string&, float) override {}
    void hideAlert() override {}
    bool isTyping() const override { return isTypingNow; }
    void stopSubtitleTypewriterEffect() override { isTypingNow = false; }
    void showContinueButton(bool) override {}
    bool setBack(const std::string&) override { return true; }
};

struct TalkExtra {
    static constexpr int theLast = -1;
    int after = theLast; // the entry that leads to this one; 0 is the start
    std::string sequence = {}, condition = {};
    int price = 0, tooPoor = 0; // where the answer leads that can't be paid
};

class Talk {
public:
    static constexpr const char* title = "talk";
    static constexpr int id = 7, playerId = 1, speakerId = 2;
    using Extra = TalkExtra;

    explicit Talk(TestGame& game);
    // They give the entry's id.
    int line(const std::string& text, Extra extra = {}) { return add(speakerId, text, extra); }
    int answer(const std::string& text, Extra extra = {}) { return add(playerId, text, extra); }
    void link(int from, int to);
    parlivo::DialogueEntry& entry(int id) { return *conversation_->getDialogueEntry(id); }

    void start();
    void tap();              // once the line takes taps
    void choose(int number); // from 1
    const std::string& seen() const { return screen->seen; }
    int ends() const { return ends_; } // how often its end was told

    // 100 at first. The stored one is what a kill at this moment would leave.
    static int gold() { return PlayerWallet::of(Resources::goldResourceName)->balance(); }
    static int storedGold() { return PlayerWallet::of(Resources::goldResourceName)->value(); }
    static void setGold(int amount) { PlayerWallet::add(Resources::goldResourceName, amount - gold()); }

    Ref<ToldScreen> screen;

private:
    int add(int actorId, const std::string& text, const Extra& extra);

    TestGame& game_;
    std::shared_ptr<parlivo::Conversation> conversation_;
    int ends_ = 0;
};

}
