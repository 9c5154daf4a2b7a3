/*
 * Plays the exchange of letters between the game, a server and a social network that are both
 * acted out by SocialPlay. Tests put canned answers into play.office under the HTTP method and
 * path, have play.receive load the box, play.take accept letters or play.send write them, and then
 * look at the box, the wallet, the noted letters and the recorded calls. An answer holds until it
 * is replaced and calls add up over a test, so the order of assignments matters. The last two
 * tests leave the exchange aside and check the texts and the table of letter kinds.
 */
#include "core/settings/GameSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/resources/ResourceUserData.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "social/letters/LetterGoods.h"
#include "social/letters/LetterKind.h"
#include "social/letters/RequestTextProvider.h"
#include "social/profile/PlayerFigures.h"
#include "social/spare/OvertakeScoreNotification.h"
#include "tests/support/SocialPlay.h"

namespace game {

using Post = PostOffice;

// Keeps the order of the list. A letter without an id shows up as 0, so it spoils a comparison
// instead of slipping through.
static std::vector<int> idsOf(const UserRequests& letters) {
    std::vector<int> ids;
    for (auto& one : letters) ids.push_back(one.id.value_or(0));
    return ids;
}

TEST(LettersTest, oneBadLetterCostsOnlyItself) {
    SocialPlay play;
    std::string many;
    // Adds 5000 letters of kind 77, with ids 100 to 5099. None of them may get into the box, and
    // their number must not cost the two good ones in front of them.
    for (int id = 100; id < 5100; ++id) many += "," + Post::letter(id, 77, "greta");
    play.receive(Post::letter(1, 2, "greta") + "," + Post::letter(2, 1, "a stranger") + "," +
                     Post::letter(3, 1, "mila") +
                     R"(,{"id": 4}, 5, {"request_id": 1, "id": 6}, {"request_id": 1, "id": "null",
                     "user": {"uid": "null"}}, {"request_id": "x", "id": 7, "user": {"uid": "mila"}})" +
                     many,
                 R"({"request_id": 1, "to": "jonas"})");
    EXPECT_EQ(idsOf(play.letters()->incomingRequests()), (std::vector{1, 3}));
    EXPECT_EQ(play.letters()->incomingRequests()[0].fromUser, play.network->person("greta"));
    EXPECT_EQ(idsOf(play.letters()->incomingDisplayableRequests()), (std::vector{1, 3}));
    EXPECT_TRUE(play.letters()->isOnItsWay("ask_life", "jonas"));
    auto all = *play.network->getCachedFriends(FriendsType::InAppFriends);
    // The outgoing list holds one ask_life for jonas. He is left out for that kind, which gives 2,
    // but not for send_life, which gives 3: a request blocks only others of its own kind.
    EXPECT_EQ(play.letters()->filterUsersByOutgoingRequests("ask_life", all).size(), 2);
    EXPECT_EQ(play.letters()->filterUsersByOutgoingRequests("send_life", all).size(), 3);

    // Index 1 is the letter with id 3. Once read it is no longer displayable, though it stays in
    // the box. The mark goes into Prefs, under a key with a space before the id.
    play.letters()->incomingRequests()[1].setRead(true);
    EXPECT_EQ(idsOf(play.letters()->incomingDisplayableRequests()), std::vector{1});
    EXPECT_EQ(Prefs::getInt("request_read_ 3"), 1);

    // Starts as true, so that false can only have come from the listener. A list that can't be
    // read must be reported as not loaded and must leave the earlier letters alone.
    bool hasLoaded = true;
    play.letters()->requestsLoaded.add([&](bool is) { hasLoaded = is; });
    for (std::string broken : {"", "{}", R"({"requests": 5})", R"([1])"}) {
        play.office->answers["GET /mobile/request"] = broken;
        play.letters()->loadRequests();
        play.settle();
        EXPECT_FALSE(hasLoaded) << broken;
    }
    EXPECT_EQ(play.letters()->incomingRequests().size(), 2) << "they are still there";
}

TEST(LettersTest, nobodySeesThoseOfAnAccountThatIsLoggedOut) {
    SocialPlay play;
    play.receive(Post::letter(1, 2, "greta"));
    // The first argument tells whether the logout succeeded. A failed one leaves the account in
    // place, and so its letters too.
    play.network->logoutCompleted().raise(false, "");
    EXPECT_EQ(play.letters()->incomingRequests().size(), 1);
    play.network->logoutCompleted().raise(true, "");
    EXPECT_TRUE(play.letters()->incomingRequests().empty());
}

// What a letter brings is taken from the server's answer to its removal, not from the list in the
// box. Letter 12 therefore comes in without goods, and life grows only once a removal answer names
// them.
TEST(LettersTest, whatALetterBringsComesOnceWhateverTheServerDoes) {
    SocialPlay play;
    // A reference to the entry itself: each assignment below changes what the next DELETE gets.
    auto& removal = play.office->answers["DELETE /mobile/user-requests"];
    SocialPlay::set("life", 2);
    int gold = SocialPlay::has("gold");
    std::string life = Post::letter(12, 2, "greta", Post::goods("life", 1)),
                coins = Post::letter(15, 4, "mila", Post::goods("gold", 10));
    play.receive(Post::letter(12, 2, "greta"));
    auto letter = play.letters()->incomingRequests();

    removal = ""; // the answer is lost on its way
    EXPECT_EQ(play.take(letter), false);
    EXPECT_EQ(SocialPlay::has("life"), 2);
    EXPECT_EQ(play.letters()->incomingRequests().size(), 1);
    removal = "[]"; // or says nothing
    EXPECT_EQ(play.take(letter), true);
    // The removal has been answered, so the letter leaves the box, but no goods were named and
    // life stays at 2. The note of 12 is what makes the next load ask again.
    EXPECT_TRUE(play.letters()->incomingRequests().empty());
    EXPECT_EQ(SocialPlay::has("life"), 2);
    EXPECT_EQ(LetterGoods::noted(), std::vector{12});

    // The same letter stands twice in one answer, yet life goes from 2 to 3 and not to 4, because
    // a payment belongs to the id.
    removal = "[" + life + "," + life + "]";
    play.receive(""); // the next look into the box brings it, though the letter isn't there any more
    EXPECT_EQ(SocialPlay::has("life"), 3);
    EXPECT_EQ(play.office->calls.back(), "DELETE /mobile/user-requests?id=12");
    play.receive(Post::letter(12, 2, "greta")); // a late answer
    EXPECT_TRUE(play.letters()->incomingRequests().empty());
    // The list fetched before the removal still holds letter 12. Taking from it again pays nothing
    // and leaves no new note.
    play.take(letter);
    EXPECT_EQ(SocialPlay::has("life"), 3);
    EXPECT_TRUE(LetterGoods::noted().empty());

    removal = "[" + coins + "]"; // comes by itself
    // Letters of kind 4 are accepted while the box loads, without play.take. The second delivery
    // of id 15 adds nothing, so gold grows by 10 and not by 20.
    play.receive(Post::letter(15, 4, "mila"));
    play.receive(Post::letter(15, 4, "mila"));
    EXPECT_EQ(SocialPlay::has("gold"), gold + 10);

    // Nothing but goods can come with a letter.
    for (std::string bad : {Post::goods("gold", -50), Post::goods("gold", 5'000'000),
                            Post::goods("nothing", 1), std::string("7")}) {
        // A negative amount, five million, an unknown thing and a bare number in place of goods
        // are all refused. Gold has to stay at the 10 gained above.
        removal = "[" + Post::letter(20, 2, "greta", bad) + "]";
        play.receive(Post::letter(20, 2, "greta"));
        play.take(play.letters()->incomingRequests());
        EXPECT_EQ(SocialPlay::has("gold"), gold + 10) << bad;
    }
}

// A paid letter leaves a mark against paying it twice. The mark goes when it is old enough and the
// box no longer holds the letter. Letter 1 is paid on day 0: on day 40 its mark stays although the
// box holds only letter 2, on day 65 it stays while the letter is listed, and it goes with the
// next empty box. The mark of letter 2 is 25 days old then and stays.
TEST(LettersTest, theMarkOfATakenOneGoesWhenTheServerHasForgottenIt) {
    SocialPlay play;
    auto& removal = play.office->answers["DELETE /mobile/user-requests"];
    int gold = SocialPlay::has("gold");
    auto receive = [&](int id) {
        // The removal answer has to be in place before the letter arrives, since this kind is
        // accepted during the load.
        removal = "[" + Post::letter(id, 4, "mila", Post::goods("gold", 10)) + "]";
        play.receive(Post::letter(id, 4, "mila"));
    };
    auto laterBy = [](int days) {
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::days(days));
    };
    // One character for each of the letters 1 and 2: x while its mark is there, - when it is gone.
    auto marks = [] {
        std::string all;
        for (int id : {1, 2}) all += Claims::isPaid(LetterGoods::claimOf(id)) ? "x" : "-";
        return all;
    };
    receive(1);
    laterBy(40);
    receive(2);
    EXPECT_EQ(marks(), "xx");
    laterBy(25);
    play.receive(Post::letter(1, 4, "mila")); // a server that still has it
    EXPECT_EQ(marks(), "xx");
    play.receive("");
    EXPECT_EQ(marks(), "-x");
    receive(1); // it was put back from an older copy
    // 10 from letter 1 and 10 from letter 2. The return of letter 1 adds nothing to that.
    EXPECT_EQ(SocialPlay::has("gold"), gold + 20);
}

TEST(LettersTest, aLifeWaitsUntilThereIsRoom) {
    SocialPlay play;
    auto life = PlayerWallet::of("life");
    SocialPlay::set("life", life->maxValue());
    // Room is judged by what the kind brings: full lives hold up send_life but not send_moves.
    EXPECT_FALSE(LetterGoods::hasRoomFor("send_life"));
    EXPECT_TRUE(LetterGoods::hasRoomFor("send_moves"));
    play.office->answers["DELETE /mobile/user-requests"] =
        "[" + Post::letter(12, 2, "greta", Post::goods("life", 1)) + "]";
    play.receive(Post::letter(12, 2, "greta"));
    play.take(play.letters()->incomingRequests()); // another device has filled them up meanwhile
    // The life could not be added, so the letter stays noted instead of being lost. When life has
    // dropped to 1, the next load pays it and makes it 2.
    EXPECT_EQ(LetterGoods::noted(), std::vector{12});
    SocialPlay::set("life", 1);
    play.receive("");
    EXPECT_EQ(SocialPlay::has("life"), 2);
}

// Taking an ask_life, kind 1, sends a letter of kind 2 back to the one who asked. The letter of
// kind 5 does so on arrival, with no play.take.
TEST(LettersTest, aQuestionIsAnsweredAndAnInvitationAnswersItself) {
    SocialPlay play;
    auto& removal = play.office->answers["DELETE /mobile/user-requests"];
    removal = "[" + Post::letter(3, 1, "mila") + "]";
    play.receive(Post::letter(3, 1, "mila"));
    EXPECT_EQ(play.take(play.letters()->incomingRequests()), true);
    EXPECT_EQ(play.office->count(R"(POST /mobile/user-requests [ {"request_id":"2", "to":"mila")"), 1)
        << play.office->calls.back();

    // Only the step that has failed is tried again.
    removal = "";
    play.receive(Post::letter(4, 5, "jonas"));
    play.engine.seconds(25);
    // One POST went to mila and one to jonas. His was sent although the removal kept failing, and
    // it isn't repeated with the removals, of which there are at least three in 25 seconds.
    EXPECT_EQ(play.office->count("POST /mobile/user-requests"), 2);
    EXPECT_GE(play.office->count("DELETE /mobile/user-requests?id=4"), 3);
    removal = "[" + Post::letter(4, 5, "jonas") + "]";
    play.engine.seconds(11);
    play.settle();
    EXPECT_TRUE(play.letters()->incomingRequests().empty());
}

// The server crosses a letter off, or not, and the game hears nothing of it, or can't answer.
TEST(LettersTest, whoAsksForALifeGetsItThoughTheServerFailsMeanwhile) {
    SocialPlay play;
    auto &removal = play.office->answers["DELETE /mobile/user-requests"],
         &sending = play.office->answers["POST /mobile/user-requests"];
    const char* life = R"(POST /mobile/user-requests [ {"request_id":"2", "to":"mila")";
    // The first round loses both the removal and the reply, the second only the reply. Both must
    // end with one successful reply to mila.
    for (bool isRemoved : {false, true}) {
        SCOPED_TRACE(isRemoved);
        // Calls of the first round are still recorded in the second, so counts are compared with
        // the number before.
        int id = isRemoved ? 4 : 3, before = play.office->count(life);
        std::string letter = Post::letter(id, 1, "mila");
        play.receive(letter);
        removal = isRemoved ? "[" + letter + "]" : "";
        sending = "";
        EXPECT_EQ(play.take(play.letters()->incomingRequests()), isRemoved);
        // From here the removal succeeds in both rounds and only the reply fails. The note must
        // outlast that, as it is all that remembers the debt once the letter is gone.
        removal = "[" + letter + "]";
        play.receive("");
        EXPECT_EQ(LetterGoods::noted(), std::vector{id}) << "nobody has answered yet";
        int tries = play.office->count(life);
        EXPECT_GT(tries, before);
        sending = "[]";
        play.receive("");
        // Exactly one more reply goes out when the server accepts it. The note is then cleared,
        // and a further load sends nothing.
        EXPECT_EQ(play.office->count(life), tries + 1);
        EXPECT_TRUE(LetterGoods::noted().empty());
        play.receive("");
        EXPECT_EQ(play.office->count(life), tries + 1);
    }
}

TEST(LettersTest, oneThatTheServerDoesNotKnowAnyMoreHoldsUpNone) {
    SocialPlay play;
    int gold = SocialPlay::has("gold");
    play.office->answers["DELETE /mobile/user-requests"] =
        "[" + Post::letter(5, 4, "mila", Post::goods("gold", 10)) + "]";
    play.receive(Post::letter(4, 4, "jonas") + "," + Post::letter(5, 4, "mila"));
    // The removal answer names only letter 5. Letter 4 leaves the box as well, but brings neither
    // gold nor news.
    EXPECT_TRUE(play.letters()->incomingRequests().empty());
    EXPECT_EQ(SocialPlay::has("gold"), gold + 10);
    EXPECT_EQ(play.letters()->news().size(), 1) << "of the other there is nothing to tell";
    int tries = play.office->count("DELETE");
    // Long enough for a failed removal to be repeated, so an unchanged count shows that letter 4
    // is not waiting for another try.
    play.engine.seconds(25);
    EXPECT_EQ(play.office->count("DELETE"), tries);
}

// The message goes through the social network first, and the server is told only of those it
// reached. play.send gives true or false for an outcome and nullopt while the network hasn't
// answered.
TEST(LettersTest, onlyWhoGotTheMessageGetsALetter) {
    SocialPlay play;
    EXPECT_EQ(play.send("ask_life", {"greta"}), false) << "the box wasn't opened yet";
    play.receive("");
    play.office->answers["POST /mobile/user-requests"] = R"([{"request_id": 1, "to": "greta", "id": 8}])";
    play.network->outOfReach = {"mila", "ben"};
    // Mila is out of reach, so the POST names greta alone. Reaching one of the two is enough for
    // true.
    EXPECT_EQ(play.send("ask_life", {"greta", "mila"}), true);
    EXPECT_EQ(play.network->messages, std::vector<std::string>{"greta"});
    EXPECT_EQ(play.office->calls.back(),
              R"(POST /mobile/user-requests [ {"request_id":"1", "to":"greta", "social_request_id":""} ])");
    EXPECT_TRUE(play.letters()->isOnItsWay("ask_life", "greta"));
    int calls = play.office->count("POST");
    // Nobody reached, nobody named and an unknown kind all end before the server is called.
    EXPECT_EQ(play.send("ask_invite", {"ben"}), false) << "the player has cancelled";
    EXPECT_EQ(play.send("ask_life", {}), false);
    EXPECT_EQ(play.send("ask_fish", {"greta"}), false);
    EXPECT_EQ(play.office->count("POST"), calls);

    play.network->isSilent = true;
    EXPECT_EQ(play.send("send_life", {"greta"}), std::nullopt);
    EXPECT_EQ(play.send("send_life", {"jonas"}), false) << "one at a time";
    // One second past the patience of the controller, so the silent sending to greta has been
    // given up and no longer blocks the next.
    play.engine.seconds(SocialRequestController::patience + 1);
    play.network->isSilent = false;
    EXPECT_EQ(play.send("send_life", {"jonas"}), true) << "nobody waits for ever";
    play.office->answers["POST /mobile/user-requests"] = "";
    EXPECT_EQ(play.send("send_life", {"mila"}), false);
    // Only jonas counts. The sending to greta timed out, the one to mila failed at the server, and
    // an ask_life helps nobody.
    EXPECT_EQ(PlayerFigures::count().friendsHelped, 1) << "who got a life";
}

TEST(LettersTest, haveWordsInBothLanguages) {
    TestGame engine(TestGame::withContent());
    for (std::string language : {"English", "Russian"}) {
        Localization::setLanguage(language);
        for (std::string type : {"ask_life", "send_life", "ask_rum", "send_rum", "ask_invite", "get_coins",
                                 "get_moves", "send_moves", "thank_moves", "thank_coins"})
            EXPECT_NE(RequestTextProvider::getText(type), "") << language << " " << type;
        for (int i = 0; i < 20; ++i) // each of its variations
            EXPECT_NE(OvertakeScoreNotification(17).text().find("17"), std::string::npos) << language;
    }
    // This kind has no text, and asking for it gives an empty string rather than a failure.
    EXPECT_EQ(RequestTextProvider::getText("send_invite"), "");
}

// A row refers to scene nodes, other kinds and texts by name, so a misspelt name would otherwise
// show only in play. An empty name means that the row has no such thing.
TEST(LettersTest, allThatTheRowOfAKindNamesIsThere) {
    TestGame engine(TestGame::withContent());
    auto ends = Assets::load<SceneNode>("friends/Row")->child("Ends");
    for (auto& kind : LetterKind::all()) {
        EXPECT_TRUE(kind.end.empty() || ends->child(kind.end)) << kind.type << ": " << kind.end;
        EXPECT_TRUE(kind.answer.empty() || LetterKind::find(kind.answer)) << kind.type << ": " << kind.answer;
        EXPECT_TRUE(kind.words.empty() || Localization::exists(kind.words))
            << kind.type << ": " << kind.words;
        // Texts of this sort are numbered variations, and the first one, with 1 at its end, has to
        // exist.
        EXPECT_TRUE(kind.text.empty() || Localization::exists(kind.text + "1"))
            << kind.type << ": " << kind.text;
    }
    // The server's own list of kinds is the measure here: each key in it needs a row in the game.
    auto known = JSONNode::parse(Files::read("scripts/gameserver/letters.json").value());
    for (auto& [type, row] : known.members())
        EXPECT_TRUE(LetterKind::find(type)) << type << " has no row in LetterKind.cpp";
}

}
