/*
 * Feeds small .talk scripts to the importer and checks both what it complains of and what it makes
 * of them. Mistakes are compared as text through join and errors. Good scripts are filled from the
 * field records of the result into a DialogueDatabase or StoryQuests, whose entries are then read
 * or played. Reader plays them without the dialogue screen and lets Lua decide the imported
 * conditions. The tests count on the order of the assets: the database comes first, the quests
 * second.
 */
#include "dialogue/script/StoryImporter.h"

#include "dialogue/script/ScriptWords.h"
#include "engine/assets/FieldReader.h"
#include "engine/base/Text.h"
#include "engine/libs/Script.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

using File = engine::Importer::File;

// The game's assets in small: a pier that can be broken or plank, a fog called fog_garden and one
// playlist, evening. Suggestions such as "did you mean pier?" are drawn from these names, so
// adding a similar one can change the expected errors.
class SmallContent : public engine::Importer::Content {
public:
    // Any path but Sounds gets the island, and the second argument is ignored. Another kind of
    // asset needs its own branch before the last return.
    Data find(const std::string& path, const std::string&) const override {
        if (path == "Sounds") {
            Data playlists = Data::List{Data::Map{{"name", "evening"}}};
            Data music = Data::Map{{"SceneMusicContainer", Data::Map{{"playlists", playlists}}}};
            return Data::Map{{"parts", music}};
        }
        auto state = [](const char* name) { return Data(Data::Map{{"name", name}}); };
        Data thing = Data::Map{{"stateList", Data::List{state("broken"), state("plank")}}};
        Data pier = Data::Map{{"node", "pier"}, {"parts", Data::Map{{"IsoStaticObject", thing}}}};
        Data fog =
            Data::Map{{"node", "fog_garden"}, {"parts", Data::Map{{"QuestDependantFogOfWar", Data::Map{}}}}};
        return Data::Map{{"nodes", Data::List{pier, fog}}};
    }
    // Only tasks/ has pictures of its own, which is why a quest called attic draws a complaint and
    // hut or roof does not. Any other folder holds the same four files, so boot is found in
    // story/things/ and nora_1 in story/postcards/.
    std::vector<std::string> list(const std::string& folder) const override {
        if (folder == "tasks/") return {"tasks/plank.svg", "tasks/hut.svg", "tasks/roof.svg"};
        return {folder + "boot.svg", folder + "nora_1.svg", folder + "nap.clip", folder + "look_up.clip"};
    }
};

// Takes the list by value because the importer writes each result into the files it is given. The
// order stays, so files[0] is the first script a test passed.
std::vector<File> join(std::vector<File> files) {
    StoryImporter().join(files, SmallContent());
    return files;
}

std::string errors(const File& file) {
    std::vector<std::string> lines;
    for (auto& error : file.result.errors) lines.push_back(std::to_string(error.line) + ": " + error.text);
    std::ranges::sort(lines);
    return Text::join(lines, "\n");
}

constexpr const char* head = "day: 1, Ashore\n"
                             "quest: plank, 1 star\n"
                             "  title: One plank\n"
                             "  builds: pier plank\n"
                             "talk: hello, when plank opens\n";

std::string withHead(const char* script) { return Text::join({head, script}, ""); }

// Plays a conversation by its records, with the real conditions.
class Reader {
public:
    // Wants a script without mistakes, as the database is filled from its first asset. Variable
    // and Item start empty, so no variable is set and no quest is done until the conversation
    // itself changes something.
    explicit Reader(const std::string& script) {
        auto files = join({{"story/day_1.talk", script, {}}});
        EXPECT_EQ(errors(files[0]), "");
        Script::run("Variable = {} Item = {}");
        engine::FieldReader().fill(database, Type::of(database), files[0].result.assets.at(0).fields);
        database.onLoaded();
    }

    // Returns what is heard: each text on its own line, each sequence in brackets after it. The
    // answers are indexes from 0, used up one per question; at() throws when there are too few. A
    // hundred steps are the limit, so a conversation that goes in a circle still comes back.
    std::string play(const std::string& title, std::vector<size_t> answers, int gold = 0) {
        std::string heard;
        auto entry = database.getConversation(title)->getFirstDialogueEntry();
        for (int steps = 0; entry && steps < 100; ++steps) {
            std::string text = entry->subtitleText();
            if (!text.empty()) heard += text + "\n";
            std::string sequence = entry->sequence();
            // Only variables are really set, because later conditions ask for them; other commands
            // are just written down.
            if (sequence.starts_with("SetVariable(")) remember(sequence);
            if (!sequence.empty() && sequence != "None()") heard += "[" + sequence + "]\n";
            auto next = follow(*entry);
            // A question is more than one entry to go on with, the first of them spoken by the
            // player. A single answer is taken without using up an index.
            if (next.size() > 1 && database.isPlayer(database.getActor(next[0]->actorID())->name)) {
                entry = next.at(answers.at(0));
                answers.erase(answers.begin());
                // A price equal to the gold can be paid. Who has less doesn't say the answer at
                // all but goes on at the entry for the poor, and the gold is never taken off.
                if (entry->price > gold) entry = database.getDialogueEntry(entry->notEnoughGoldLink);
            } else {
                entry = next.empty() ? nullptr : next[0];
            }
        }
        return heard;
    }

    // Declared before the database, so the game is there first and goes last; the constructor's
    // body already runs scripts in it.
    TestGame game;
    parlivo::DialogueDatabase database;

private:
    using Entries = std::vector<std::shared_ptr<parlivo::DialogueEntry>>;

    // Gives the entries that can come next, in the order of the links. Links whose condition fails
    // are left out, and a group is never returned itself: what follows it takes its place, through
    // as many nested groups as there are.
    Entries follow(const parlivo::DialogueEntry& from) {
        Entries next;
        for (auto& link : from.outgoingLinks) {
            auto entry = database.getDialogueEntry(link);
            if (!entry->conditionsString.empty() &&
                !Script::run("return " + entry->conditionsString).to<bool>())
                continue;
            Entries found = entry->isGroup ? follow(*entry) : Entries{entry};
            next.insert(next.end(), found.begin(), found.end());
        }
        return next;
    }

    static void remember(const std::string& sequence) {
        // "SetVariable(" has 12 letters, and 13 with the closing bracket:
        // "SetVariable(doll,bought)" leaves "doll,bought". The value is kept as text, and the
        // sequence must hold this one command alone.
        auto parts = Text::split(sequence.substr(12, sequence.size() - 13), ",");
        Script::table("Variable").set(parts[0], parts[1]);
    }
};

}

// Each case is a script with one slip and the full list of errors it must give. As the lists have
// to be equal, a case also fails when the importer complains of something more, so the rest of
// each script has to be valid.
TEST(StoryImporter, namesEveryMistakeWithItsLine) {
    struct {
        const char *script, *error; // the script goes on after line 5
    } cases[] = {
        {"1 Captan: Hello!", "6: nobody is called Captan, did you mean Captain?"},
        {"1 Captan (happy, waves): Hello!", "6: nobody is called Captan, did you mean Captain?"},
        {"1 Captain (hapy): Hello!", "6: there is no mood or gesture \"hapy\", did you mean happy?"},
        {"1 Captain (happy, wavs): Hello!", "6: there is no mood or gesture \"wavs\", did you mean waves?"},
        {"[camra pier]", "6: there is no direction \"camra\", did you mean camera?"},
        {"[gull 2]", "6: there is no direction \"gull\"; there are build, camera, play, remember, give, "
                     "show, hide, stop, "
                     "ask, sound, music, wait, dark, light, level, night, day, Captain, Ilka, Panda, Nora, "
                     "Parrot, Mum, Tilda, Matilda"},
        {"[camera peer]", "6: the island has no peer, did you mean pier?"},
        {"[Panda nabs]", "6: no move of panda is called \"nabs\", did you mean naps?"},
        {"[Captain wakls to pier]", "6: nobody can do \"wakls\", did you mean walks?"},
        {"[show bot]", "6: there is no picture story/things/bot, did you mean boot?"},
        {"1 Postcard (nora): Hello!", "6: there is no picture story/postcards/nora, did you mean nora_1?"},
        {"1 Ilka: Hello!\n1 Ilka: Again!", "7: the number 1 is used twice in this conversation"},
        {"1 Ilka: Hello!\n-> 7", "7: there is no line 7 in hello"},
        {"1 Ilka: Hello!\n-> hallo", "7: there is no conversation hallo, did you mean hello?"},
        {"1 Ilka: Hello!\n-> end\n2 Ilka: And?", "8: nothing leads here"},
        {"1 Ilka: Hello!\n2 Ilka: Again!\n-> 1", "6: from here the conversation never ends"},
        {"1 Ilka: Buy?\n  2 > Yes (9 gold)\n    too poor:\n      3 Ilka: Oh.\n  4 > No (1 gold)\n    too "
         "poor:\n      5 "
         "Ilka: Oh.",
         "6: from here the conversation never ends\n7: one of the answers must be free"},
        {"1 Ilka: Buy?\n  2 > Yes (9 gold)\n  3 > No",
         "7: an answer with a price needs a \"too poor:\" below it, with what is said then"},
        {"if doll = bought:\n  1 Ilka: Hello!", "6: nothing ever sets doll"},
        {"1 Ilka: {doll}?\n[remember dol = bought]", "6: nothing ever sets doll, did you mean dol?"},
        {"if plonk is done:\n  1 Ilka: Hello!", "6: there is no quest plonk, did you mean plank?"},
        {"if plank is done or:\n  1 Ilka: Hello!", "6: can't ask for \"plank is done or\": wanted something "
                                                   "like doll = bought, boots > 3, doll is unknown, "
                                                   "some_quest is done or level won, joined by and, or, not"},
        {"1 Ilka: Hello!\ntalk: hello, when plank is built\n1 Ilka: Hello!",
         "7: the name hello is taken: day_1, line 5"},
        {"1 Ilka: Hello!\ntalk: lost\n1 Ilka: Hello!", "7: nothing leads to lost"},
        {"1 Ilka: Hello!\ntalk: dry, when plank is built", "7: nothing happens in dry"},
        {"1 Ilka: Hello!\nquest: hut, 1 star\n  title: Hut\n  builds: pier palnk",
         "9: pier is never palnk, did you mean plank?"},
        {"1 Ilka: Hello!\nquest: hut, 1 star\n  title: Hut\n  clears: fog_gardn",
         "9: there is no fog fog_gardn, did you mean fog_garden?"},
        {"1 Ilka: Hello!\nquest: hut, 1 star\n  title: Hut\n  after: roof\n"
         "quest: roof, 1 star\n  title: Roof\n  after: hut",
         "10: roof never begins: what it follows goes in a circle\n"
         "7: hut never begins: what it follows goes in a circle"},
        {"1 Ilka: Hello!\nquest: hut, 4 stars\n  title: Hut",
         "7: up to here the story costs 5 stars, and the levels bring 4"},
        {"1 Ilka: Hello!\nquest: attic, 1 star\n  title: Attic",
         "7: the list of tasks needs a picture tasks/attic"},
        {"[sound snore]", "6: there is no sound sounds/snore"},
        {"[music evning]", "6: there is no music evning, did you mean evening?"},
        {"1 Ilka: So?\n  2 > Yes\n    3 Ilka (sad): Oh.\n  4 > No\n5 Ilka: Well.",
         "10: Ilka's mood depends on the way here: write it down"},
    };
    for (auto& [script, error] : cases)
        EXPECT_EQ(errors(join({{"story/day_1.talk", withHead(script), {}}})[0]), error) << script;
}

TEST(StoryImporter, comparesScriptsWithEachOtherAndWithTheirTranslation) {
    std::string day1 = withHead("1 Ilka: Hello!\n[remember boot = left]\n3 Ilka: {boot}\n");
    std::string day2 = "day: 2, Post\ntalk: hello\n1 Ilka: Hello!\n-> hello\n";
    std::string russian = "hello.3\t{boots}!\nname.Ilka\tИлка\nday.1\tПриехали\nday.2\tПочта\nplank."
                          "title\tДоска\nhello.2\tПривет!\n";
    auto files = join(
        {{"story/day_1.talk", day1, {}}, {"story/day_2.talk", day2, {}}, {"story/russian.tsv", russian, {}}});
    EXPECT_EQ(errors(files[0]), "6: hello.1 has no text in russian.tsv");
    // The second hello is refused as a name, yet its lines are still compared with the
    // translation, so one run shows both mistakes.
    EXPECT_EQ(errors(files[1]),
              "2: the name hello is taken: day_1, line 5\n3: hello.1 has no text in russian.tsv");
    EXPECT_EQ(errors(files[2]), "1: hello.3 shows other words in { } than the script\n"
                                "6: there is no text hello.2, did you mean hello.1?");
}

TEST(StoryImporter, aQuestMayChangeSeveralThings) {
    std::string script = withHead("1 Ilka: Hello!\n");
    // Put before "talk:", the two lines still belong to the quest plank. They come after its
    // "builds: pier plank", and the changes must keep that order.
    script.insert(script.find("talk:"), "  also: pier broken\n  also: pier plank\n");
    auto files = join({{"story/day_1.talk", script, {}}});
    EXPECT_EQ(errors(files[0]), "");
    TestGame game;
    StoryQuests story;
    engine::FieldReader().fill(story, Type::of(story), files[0].result.assets.at(1).fields);
    std::string changes;
    for (auto& [thing, state] : story.quests.at(0).changes()) changes += thing + " " + state + ", ";
    EXPECT_EQ(changes, "pier plank, pier broken, pier plank, ");
    parlivo::DialogueDatabase database;
    engine::FieldReader().fill(database, Type::of(database), files[0].result.assets.at(0).fields);
    // Gathered from all entries, so the test doesn't depend on which of them does the building.
    // Both commands must stand in one sequence and in this order, or the pier would end up broken.
    std::string commands;
    for (auto& talk : database.conversations)
        for (auto& entry : talk->dialogueEntries) commands += entry->sequence();
    EXPECT_NE(commands.find("BuildObject(pier,broken); BuildObject(pier,plank)"), std::string::npos)
        << commands;
}

// There and back must give the same move, also where the verb gets more than an s, as in
// "scratches". That alone would hold if both functions changed nothing, so the last line names one
// verb outright: the s goes to the first word.
TEST(StoryImporter, knowsEachMoveByItsVerb) {
    for (auto move :
         {"wave", "fish", "scratch", "carry", "nap", "hammer", "look_up", "warm_hands", "console"})
        EXPECT_EQ(ScriptWords::moveOf(ScriptWords::verbOf(move)), move);
    EXPECT_EQ(ScriptWords::verbOf("warm_hands"), "warms hands");
}

TEST(StoryImporter, readsTalksThatEventsBegin) {
    auto files = join({{"story/events.talk", "talk: queue\n1 Captain: Three!\nbark: sun\n[Panda naps]", {}},
                       {"story/life.talk", "talk: queue_2\n1 Captain: Three!", {}},
                       {"story/russian.tsv", "name.Captain\tКапитан\nqueue.1\tТри!\nqueue_2.1\tТри!", {}}});
    EXPECT_EQ(errors(files[0]), "");
    EXPECT_EQ(errors(files[1]), "1: this script is called events.talk, or begins with another day");
    EXPECT_EQ(files[0].result.newNames[0], std::pair(std::string("talks"), std::string("queue")));
}

// The other way round: life.talk may hold barks without a day, and day_1.talk may not.
TEST(StoryImporter, readsWhatPeopleDoOnAnyDay) {
    std::string script =
        "# When nobody looks\nbark: stars, by night, at 18:00, at pier\n[Panda looks up]\n[wait 2]\n";
    auto files = join({{"story/life.talk", script, {}}, {"story/day_1.talk", "bark: sun\n[Panda naps]", {}}});
    EXPECT_EQ(errors(files[0]), "");
    EXPECT_EQ(errors(files[1]), "1: this script is called life.talk, or begins with another day");
    TestGame game;
    parlivo::DialogueDatabase database;
    engine::FieldReader().fill(database, Type::of(database), files[0].result.assets.at(0).fields);
    auto& bark = *database.conversations.at(0);
    EXPECT_EQ(parlivo::Field::lookupValue(bark.fields, "By Night"), "True");
    // Minutes since midnight: 18:00 is 18 * 60 = 1080.
    EXPECT_EQ(parlivo::Field::lookupValue(bark.fields, "Minute"), "1080");
    EXPECT_EQ(parlivo::Field::lookupValue(bark.fields, "Place"), "pier");
    // Entry 0 comes before what the script says, so its first direction is entry 1. "looks up" has
    // become the move look_up.
    EXPECT_EQ(bark.dialogueEntries.at(1)->sequence(), "Action(panda,look_up)");
}

// Three silences, and only the middle one hides the panel: half a second is too short, and during
// the two seconds the boot is being shown. Just the entries that hide it are gathered, so a single
// Delay(1) proves all three.
TEST(StoryImporter, thePanelStepsAsideInALongSilence) {
    std::string script = "talk: queue\n1 Captain: Three!\n[wait 0.5]\n2 Captain: Four!\n[wait 1]\n"
                         "3 Captain: Five!\n[show boot]\n[wait 2]\n[hide boot]\n4 Captain: Six!";
    auto files = join({{"story/events.talk", script, {}}});
    TestGame game;
    parlivo::DialogueDatabase database;
    engine::FieldReader().fill(database, Type::of(database), files[0].result.assets.at(0).fields);
    std::string silences;
    for (auto& entry : database.conversations.at(0)->dialogueEntries)
        if (entry->sequence().starts_with("Delay") &&
            entry->dialogueUIMode == parlivo::DialogueUIMode::hiddenFull)
            silences += entry->sequence();
    EXPECT_EQ(silences, "Delay(1)") << "what is held up stays";
}

// Between [dark] and [light] the camera must jump, which the "now" at the end of its commands
// says. After the light the same direction comes without it, as the move can be seen again.
TEST(StoryImporter, takesNoTimeForWhatNobodySees) {
    Reader reader(withHead(R"(
[dark]
[night]
[camera pier]
[camera pier, close]
[light]
[camera pier]
1 Ilka (calm): Already?
)"));
    std::string said = reader.play("hello", {});
    EXPECT_NE(said.find("[CircleBlackOut(true)]\n[SwitchDayTime(1,0)]\n[CameraTo(pier,,now)]\n"
                        "[CameraTo(pier,close,now)]\n[CircleBlackOut(false)]\n[CameraTo(pier)]\n"),
              said.npos)
        << said;
}

TEST(StoryImporter, makesConversationsThatGoTheWayOfTheScript) {
    Reader reader(withHead(R"(
[camera pier]
1 Ilka (thinking, scratches): So what do we write?
  2 > We'll look for *her*
    [remember doll = promised]
  3 > Send a new doll (50 gold)
    [remember doll = bought]
    4 Ilka (surprised): A slim one, {doll}.
    too poor:
      5 Captain (sad): My purse is resting.
if doll = promised:
  6 Captain (happy): With my word of honour.
else:
  7 Captain (happy): Mind her hat.
-> again

talk: again
if plank is done and not doll = bought:
  1 Ilka (calm): Never.
[give 50 gold]
2 Ilka (calm): The tide is coming in.
)"));
    // The blob of the new day and the note about the quest aren't written in this script; they
    // follow from the head, with its day and its talk "when plank opens". The gesture and the note
    // share the entry of the first line.
    std::string question = "[ShowNewDayBlob(1.6)#1]\n[CameraTo(pier)]\n"
                           "[pic=6]So what do we write?\n"
                           "[Gesture(ilka,scratches); ShowQuestNotification(left,plank)]\n";
    // No quest is done in the empty Item table, so "Never." is not heard on any of the ways, and
    // each of them ends alike.
    std::string end = "[GiveGold(50,again.2)]\n[pic=1]The tide is coming in.\n";
    EXPECT_EQ(reader.play("hello", {0}), question +
                                             "We'll look for [em1]her[/em1]\n[SetVariable(doll,promised)]\n"
                                             "[pic=2]With my word of honour.\n" +
                                             end);
    // The price is cut from the text of the answer, {doll} becomes a mark for the variable, and
    // remembering happens in the entry of the answer itself. That is early enough for the "if"
    // that comes later.
    std::string bought = "Send a new doll\n[SetVariable(doll,bought)]\n[pic=4]A slim one, [var=doll].\n"
                         "[pic=2]Mind her hat.\n";
    EXPECT_EQ(reader.play("hello", {1}, 50), question + bought + end);
    // Without gold the second answer leads to the Captain's purse, and from there straight back to
    // the answers: the question isn't asked again. The 0 then takes the free one.
    EXPECT_EQ(reader.play("hello", {1, 0}),
              question + "[pic=3]My purse is resting.\n" +
                  "We'll look for [em1]her[/em1]\n[SetVariable(doll,promised)]\n"
                  "[pic=2]With my word of honour.\n" +
                  end);
}

// The Captain stands on the left whenever he takes part, so Ilka is on the right beside him and on
// the left without him. In soup she changes sides once he has left.
TEST(StoryImporter, tellsWhoStandsWhereAndListens) {
    Reader reader(withHead(R"(
1 Ilka (calm): I was promised a busy harbour.
2 Captain (calm): It is resting.
3 Panda (calm): It never was busy.

talk: seeds, when plank is built
1 Ilka (calm): Has anybody got seeds?
2 Panda (calm): Here.
3 Ilka: You had them all the time?

talk: soup, when plank is built
1 Captain (calm): The soup is burning.
[Captain leaves]
2 Ilka (calm): Is it?
3 Panda (calm): No.

talk: alone, when plank is built
1 Panda (calm): Soup?
)"));
    std::string places;
    for (auto& conversation : reader.database.conversations)
        for (auto& entry : conversation->dialogueEntries) {
            if (entry->subtitleText().empty()) continue;
            bool isLeft = entry->actorPosition == parlivo::ActorPosition::Left;
            places += reader.database.getActor(entry->actorID())->name + (isLeft ? " left, " : " right, ") +
                      reader.database.getActor(entry->conversantID())->name + "\n";
        }
    // The first to speak turns to whoever speaks next, the others to whoever spoke before. After
    // the Captain has left, Ilka turns to Panda, who comes next, and somebody alone speaks to the
    // player.
    EXPECT_EQ(places, "ilka right, captain\ncaptain left, ilka\npanda right, captain\n"
                      "ilka left, panda\npanda right, ilka\nilka left, panda\n"
                      "captain left, ilka\nilka left, panda\npanda right, ilka\n"
                      "panda left, player\n");
}

}
