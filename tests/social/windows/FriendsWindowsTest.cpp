/*
 * Plays the friends, letters, invitation, level and win windows, and what the island shows of
 * friends, against a network and an office with prepared answers. A test lays down the answers by
 * request line, mostly through know(), which also logs in and lets the requests settle. Then it
 * opens a window, taps by calling rows and buttons, and advances the engine. Results are read from
 * the rows, from the messages the network kept and from the office's count of requests.
 */
#include "app/login/ModulesController.h"
#include "core/eventbus/GameEvents.h"
#include "engine/ui/Button.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/WinPopup.h"
#include "social/island/AskFriendsButton.h"
#include "social/island/FriendsRope.h"
#include "social/island/JoinedScenarioItem.h"
#include "social/island/LetterBubble.h"
#include "social/letters/PostBag.h"
#include "social/level/BestFriendFace.h"
#include "social/level/BvLevelCompleteFriendsGO.h"
#include "social/level/FriendsLadder.h"
#include "social/windows/FriendsPopup.h"
#include "social/windows/FriendsTab.h"
#include "social/windows/InvitePopup.h"
#include "social/windows/LettersTab.h"
#include "social/windows/PersonRow.h"
#include "tests/support/QuietShop.h"
#include "tests/support/SocialPlay.h"
#include "ui/popups/PopupManager.h"

namespace game {

using Post = PostOffice;

// On the island, whose own windows stay away.
class FriendsWindowsTest : public testing::Test {
protected:
    FriendsWindowsTest() {
        leaveParcelsAlone();
        leaveOffersAlone();
        hearFirstTalk();
        breakOffTalk();
    }

    // The arguments are JSON objects parted by commas; the outer brackets are added here or by
    // letters(). Both answers are in place before the login, so that requests following it find
    // them. A window may already be open.
    void know(const std::string& friends, const std::string& letters = "", const std::string& sent = "") {
        play.office->answers["GET /mobile/progress?"] = "[" + friends + "]";
        play.office->answers["GET /mobile/request"] = Post::letters(letters, sent);
        play.network->meet();
        play.session->login(true);
        play.settle();
    }
    static std::string at(const std::string& uid, int won, bool isStuck = false) {
        return R"({"uid": ")" + uid + R"(", "rank": )" + std::to_string(won) + R"(, "isStuck": )" +
               (isStuck ? "true}" : "false}");
    }
    // Returns whatever window is active after one second, which need not be the named one if
    // another has opened above it.
    Ref<Popup> open(const std::string& name, Action<Ref<Popup>> opened = {}) {
        PopupManager::instance()->openPopup(name, {.opened = std::move(opened)});
        play.engine.seconds(1);
        return PopupManager::instance()->activePopup();
    }
    static void close() {
        // No engine time passes in here, so closePopup() has to take the window from its active
        // place at once, or the loop would not end.
        while (auto popup = PopupManager::instance()->activePopup())
            PopupManager::instance()->closePopup(popup);
    }
    // "Greta: Life", a row each, with what stands at its end.
    static std::vector<std::string> rows(const Ref<Popup>& popup) {
        std::vector<std::string> lines;
        for (auto& row : popup->node()->allInChildren<PersonRow>()) {
            std::string end;
            // The last active child wins; with none active the end stays empty, as in "You: ".
            for (int i = 0; i < row->ends->childCount(); ++i)
                if (row->ends->child(i)->isActive()) end = row->ends->child(i)->name;
            lines.push_back(row->person->userName->text + ": " + end);
        }
        return lines;
    }
    static void press(const Ref<Popup>& popup, const std::string& name) {
        // Presses the first row that shows this name. A missing name fails the test but doesn't
        // stop it.
        for (auto& row : popup->node()->allInChildren<PersonRow>())
            if (row->person->userName->text == name) return row->onPress();
        ADD_FAILURE() << "there is no " << name;
    }
    using Lines = std::vector<std::string>;

    // Members are built before the constructor's body runs, so the game is already there when
    // parcels, offers and talks are turned away.
    SocialPlay play{{}, "Lobby"};
};

TEST_F(FriendsWindowsTest, aTapSendsOnceAndAlsoWhenTheWindowIsClosedAtOnce) {
    // Rows go from most levels won to fewest: greta 90, the player, jonas 9, mila 4. mila is stuck
    // and is offered moves, greta a life, and jonas is already in the list of what was sent.
    know(at("greta", 90) + "," + at("mila", 4, true) + "," + at("jonas", 9), "",
         R"({"request_id": 2, "to": "jonas", "id": 5})");
    auto popup = open(FriendsPopup::blueprintName);
    EXPECT_EQ(rows(popup), (Lines{"greta: Life", "You: ", "jonas: Sent", "mila: Moves"}));
    for (std::string name : {"greta", "greta", "mila"}) press(popup, name);
    EXPECT_EQ(rows(popup), (Lines{"greta: Sent", "You: ", "jonas: Sent", "mila: Sent"}));
    // No engine time has passed since the presses, so closing must not drop what is still to be
    // sent.
    close();
    play.engine.seconds(1);
    play.settle();
    EXPECT_EQ(play.network->messages, (Lines{"greta", "mila"}));
    EXPECT_EQ(play.office->count("POST /mobile/user-requests"), 2);
}

TEST_F(FriendsWindowsTest, friendsWhoseListComesLateAppearInTheOpenWindow) {
    play.progress()->clearCaches();
    auto popup = open(FriendsPopup::blueprintName);
    auto nobody = popup->node()->inChildren<FriendsTab>()->nobody;
    EXPECT_TRUE(nobody->isActive());
    // The list arrives while the window is open, so the rows can't depend on the moment of
    // opening.
    know(at("greta", 90));
    EXPECT_FALSE(nobody->isActive());
    EXPECT_EQ(rows(popup).at(0), "greta: Life");
}

TEST_F(FriendsWindowsTest, whateverTheNetworkSaysTheWindowIsThereAndItsListCanBeScrolled) {
    play.network->playing.clear();
    std::string all;
    // The last round, 4999, gives f0 again, so 5000 entries hold 4999 ids. Every third name has
    // markup and a line break, the others 10,000 letters.
    for (int i = 0; i < 5000; ++i) {
        std::string uid = "f" + std::to_string(i % 4999); // two have one id
        play.network->playing.push_back(uid);
        play.network->person(uid)->setName(i % 3 ? std::string(10'000, 'w') : "<b>Al\nfred</b>");
        all += (i ? "," : "") + at(uid, i % 90);
    }
    // f7 and f8 come a second time with odd ranks: -1, and a number too large for 32 bits.
    know(all + "," + at("f7", -1) + R"(, {"uid": "f8", "rank": 1000000000000, "isStuck": false})");
    auto popup = open(FriendsPopup::blueprintName);
    auto list = popup->node()->inChildren<LongList>();
    EXPECT_LT(rows(popup).size(), 10);
    // 4999 different friends and the player make 5000 rows, so 4999 is the last index. Rows out of
    // view have no node, hence the scrolling first.
    for (int index : {0, 2500, 4999}) {
        list->scrollTo(index);
        ASSERT_TRUE(list->rowOf(index)) << index;
        std::string name = list->rowOf(index)->get<PersonRow>()->person->userName->text;
        EXPECT_LE(Text::letters(name).size(), 16);
        EXPECT_EQ(name.find_first_of("<\n"), name.npos);
    }
}

TEST_F(FriendsWindowsTest, livesAreTakenAsLongAsThereIsRoom) {
    auto life = PlayerWallet::of("life");
    // One below the most, so just one of the two lives on offer fits.
    SocialPlay::set("life", life->incrementalMaxValue() - 1);
    std::string letters =
        Post::letter(1, 2, "greta") + "," + Post::letter(2, 2, "jonas") + "," + Post::letter(3, 1, "mila");
    for (int id : {1, 2})
        play.office->answers["DELETE /mobile/user-requests?id=" + std::to_string(id)] =
            "[" + Post::letter(id, 2, "greta", Post::goods("life", 1)) + "," + Post::letter(3, 1, "mila") +
            "]";
    // The answer to deleting mila's letter also brings jonas's with its life, so goods can come by
    // another letter than the one asked for.
    play.office->answers["DELETE /mobile/user-requests?id=3"] =
        "[" + Post::letter(3, 1, "mila") + "," + Post::letter(2, 2, "jonas", Post::goods("life", 1)) + "]";
    know(at("greta", 90), letters);
    play.engine.seconds(1);
    auto bubble = Scenes::find<LetterBubble>();
    ASSERT_TRUE(bubble);
    EXPECT_TRUE(bubble->bubble->isActive());
    auto popup = open(FriendsPopup::blueprintName, FriendsPopup::letters());
    // The highest id stands first: 3, 2, 1. Kind 1 asks for a life, kind 2 brings one.
    EXPECT_EQ(rows(popup), (Lines{"mila: Life", "jonas: TakeLife", "greta: TakeLife"}));
    for (int taps = 0; taps < 2; ++taps) popup->node()->inChildren<LettersTab>()->onTakeAll();
    play.office->answers["GET /mobile/request"] = Post::letters(Post::letter(1, 2, "greta"), "");
    play.settle();
    EXPECT_EQ(SocialPlay::has("life"), life->incrementalMaxValue());
    EXPECT_EQ(rows(popup), Lines{"greta: Waiting"});
    press(popup, "greta");
    play.settle();
    EXPECT_EQ(SocialPlay::has("life"), life->incrementalMaxValue());
    play.engine.seconds(1);
    EXPECT_FALSE(bubble->bubble->isActive()) << "it calls nobody who has no room";
}

TEST_F(FriendsWindowsTest, sayWhatALetterBrings) {
    know(at("greta", 90), Post::letter(1, 3, "greta"));
    auto popup = open(FriendsPopup::blueprintName, FriendsPopup::letters());
    EXPECT_EQ(popup->node()->inChildren<PersonRow>()->about->text, "sends you 3 moves.");
}

TEST_F(FriendsWindowsTest, aRowThatIsGoneClosesAndThoseBehindSlideUp) {
    know(at("greta", 90));
    auto list = open(FriendsPopup::blueprintName)->node()->inChildren<LongList>();
    auto nothing = [](int, const Ref<SceneNode>&) {};
    list->show(4, nothing);
    auto heights = [&] {
        std::vector<float> heights;
        for (int row = 0; row < 2; ++row) heights.push_back(list->rowOf(row)->localPosition().y);
        return heights;
    };
    auto before = heights();
    // One row closes and the list is shown with one fewer. The row that moves up into its place is
    // still over a quarter of a row too low after three frames, and has arrived 0.3 seconds later.
    list->close(1, 1);
    list->show(3, nothing);
    play.engine.frames(3);
    EXPECT_EQ(heights()[0], before[0]);
    EXPECT_LT(heights()[1], before[1] - list->rowHeight / 4);
    play.engine.seconds(0.3);
    EXPECT_EQ(heights(), before);
}

TEST_F(FriendsWindowsTest, whenTwoIslandsBecomeOneThePlayerIsToldOnce) {
    auto news = Scenes::find<JoinedScenarioItem>();
    EXPECT_FALSE(news->checkCondition());
    // Set by hand here; once execute() has run the condition no longer holds, which keeps the news
    // from coming twice.
    D::i<ModulesController>()->isJoinedUnsaid = true;
    ASSERT_TRUE(news->checkCondition());
    news->execute();
    play.engine.seconds(1);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("Friends/joined"));
    EXPECT_FALSE(news->checkCondition());
}

TEST_F(FriendsWindowsTest, allWhoCanBeAskedAreTicked) {
    know(at("greta", 90) + "," + at("mila", 4), "", R"({"request_id": 1, "to": "jonas", "id": 5})");
    auto popup = open(InvitePopup::blueprintName, InvitePopup::askForLives()).as<InvitePopup>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(rows(popup), (Lines{"greta: Ticked", "mila: Ticked"}));
    press(popup, "mila");
    EXPECT_EQ(rows(popup), (Lines{"greta: Ticked", "mila: Unticked"}));
    play.office->answers["POST /mobile/user-requests"] = "";
    popup->onSend();
    play.settle();
    EXPECT_TRUE(popup->send->isActive()) << "it didn't work, and can be tried again";
    play.office->answers["POST /mobile/user-requests"] = R"([{"request_id": 1, "to": "greta", "id": 8}])";
    // With the attempt before, onSend() runs three times, yet two messages are kept, and none goes
    // to mila, who is unticked.
    for (int taps = 0; taps < 2; ++taps) popup->onSend();
    play.engine.seconds(4);
    play.settle();
    EXPECT_FALSE(PopupManager::instance()->activePopup());
    EXPECT_EQ(play.network->messages, (Lines{"greta", "greta"}));
    popup = open(InvitePopup::blueprintName).as<InvitePopup>();
    EXPECT_EQ(rows(popup), Lines{"ben: Ticked"});
}

TEST_F(FriendsWindowsTest, whoHasAskedForLivesSeesThemComeInTheWindowBelow) {
    know(at("greta", 90));
    auto button = open("fm_GetLifesPopup")->node()->allInChildren<AskFriendsButton>().at(0);
    EXPECT_FALSE(button->badge->isActive());
    button->click();
    play.engine.seconds(1);
    auto invitations = PopupManager::instance()->activePopup().as<InvitePopup>();
    ASSERT_TRUE(invitations);
    invitations->closePopup();
    play.engine.seconds(1);
    // The life comes after the invitations have closed, and the button held since then must show
    // it without reopening its window.
    play.receive(Post::letter(7, 2, "greta", Post::goods("life", 1)));
    play.engine.seconds(1);
    EXPECT_TRUE(button->badge->isActive());
}

TEST_F(FriendsWindowsTest, theLetterBoxIsLookedIntoAgainAfterAnotherWindow) {
    know(at("greta", 90));
    open(FriendsPopup::blueprintName);
    PopupManager::instance()->closePopup(open(InvitePopup::blueprintName));
    play.engine.seconds(1);
    // Counted a second after the closing, so that a request made by the closing itself isn't taken
    // for the regular look.
    int looks = play.office->count("GET /mobile/request");
    play.engine.seconds(FriendsPopup::lookAgain + 1);
    EXPECT_GT(play.office->count("GET /mobile/request"), looks);
}

TEST_F(FriendsWindowsTest, whoComesPastAFriendReadsItOnce) {
    auto rope = Scenes::find<FriendsRope>();
    EXPECT_FALSE(rope->isShown()) << "nobody is there";
    know(at("greta", 90) + "," + at("mila", 26) + "," + at("jonas", 9));
    ASSERT_TRUE(rope->isShown());
    auto faces = [&] {
        return Text::format("{0} {1}, {2}, {3} {4}", rope->ahead->user()->id(), rope->ahead->rate(),
                            rope->ownLevel->text, rope->behind->user()->id(), rope->behind->rate());
    };
    // A friend's rate is one more than the levels won: 26 gives 27, and 9 gives 10. The nearest on
    // each side are shown, so greta stays out while mila is ahead.
    EXPECT_EQ(faces(), "mila 27, 25, jonas 10");
    // Watches for ten seconds in half-second steps and returns the last text seen, or an empty one
    // if none came. A scale up to 0.5 counts as hidden. By the end the notice must be gone, since
    // the post has to be back.
    auto read = [&] {
        std::string text;
        for (int i = 0; i < 20; ++i) {
            play.engine.seconds(0.5);
            if (rope->notification->node()->localScale().x <= 0.5f) continue;
            text = rope->notification->text();
            EXPECT_FALSE(rope->post->isActive()) << "a letter would look out behind it";
        }
        EXPECT_TRUE(rope->post->isActive());
        return text;
    };
    EXPECT_EQ(read(), "");
    auto levels = RuxaLevelManager::instance();
    // Four wins lead from level 25 to 29, past mila at 27. The last available level is asked for
    // anew, since a win moves it on.
    for (int i = 0; i < 4; ++i) {
        breakOffTalk();
        PlayerWallet::apply(RuxaLevelManager::createCompletionModifications(levels->getLastAvailableLevel()));
        play.engine.frames(2);
    }
    play.progress()->loadUsersResults();
    EXPECT_EQ(faces(), "greta 90, 29, mila 27");
    EXPECT_NE(read().find("27"), std::string::npos);
    play.progress()->loadUsersResults();
    EXPECT_EQ(read(), "");
    play.network->logoutCompleted().raise(true, "");
    EXPECT_FALSE(rope->isShown());
}

TEST_F(FriendsWindowsTest, theBestInALevelAreSeenBeforeAndAfterIt) {
    know(at("greta", 90));
    // The lower score comes first, so the best friend must be found by score and not by place in
    // the answer.
    play.office->answers["GET /mobile/progress/top?level=25"] =
        R"([{"score": 9, "stars": 1, "user": {"uid": "mila"}}, {"score": 14, "stars": 3, "user": {"uid": "greta"}}])";
    auto level = RuxaLevelManager::instance()->getLastAvailableLevel();
    auto goals = open(LevelTargetsPopup::blueprintName, LevelTargetsPopup::level(level));
    auto best = goals->node()->inChildren<BestFriendFace>();
    ASSERT_TRUE(best->view->node()->isActiveInTree());
    EXPECT_EQ(best->view->user()->id(), "greta");
    EXPECT_EQ(best->line->text, "Best: 14 moves left");
    close();
    LevelWon won;
    won.movesLeft = 11;
    // Has to come before the win window: the ladder's 11 is from this event, while setUpWinPopup()
    // is given 10.
    notify(won);
    auto win = open("levelCompleteStarPopup", Action<Ref<Popup>>([&](const Ref<Popup>& popup) {
                        popup.as<WinPopup>()->setUpWinPopup(level, 10);
                    }));
    auto ladder = win->node()->inChildren<FriendsLadder>();
    play.engine.seconds(4);
    auto& friends = ladder->node()->get<BvLevelCompleteFriendsGO>()->friends;
    EXPECT_EQ(ladder->ownScore->text, "11");
    auto height = [](const Ref<SceneNode>& node) { return node->localPosition().y; };
    // A greater y is higher up: 14 stands above the player's 11, and 9 below it.
    EXPECT_GT(height(friends[0]), height(ladder->own));
    EXPECT_GT(height(ladder->own), height(friends[1]));
}

}
