// What a letter brings, with an end of the program at every single call that changes a file: the player has it, or the letter is
// still in the box, or the game knows that it has to ask for it.
#include "engine/base/Files.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/SocialPlay.h"
#include "tests/tools/life/Processes.h"

namespace game {

using Post = PostOffice;

TEST(LetterPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherLosesWhatALetterBringsNorGivesItTwice) {
    const std::filesystem::path folder = testing::TempDir() + "letters-" + std::to_string(getpid());
    End end = runInProcess([&] {
        SocialPlay play(folder);
        play.engine.seconds(2);
        play.settle();
        // What a start after an end at this moment would find.
        auto data = [&] { return Files::read(folder / "ud.json").value_or("{}"); };
        auto gold = [&] { return JSONNode::parse(data())["resources"]["gold"]["count"].asInt(); };
        auto isNoted = [&] { return data().find("noted ") != std::string::npos; };
        const int before = gold();
        ASSERT_GT(before, 0);
        bool isCrossedOff = false;
        play.office->onCall = [&](const std::string& call) {
            if (!call.starts_with("DELETE")) return;
            EXPECT_TRUE(isNoted()) << "the server crosses it off before the game can remember it";
            isCrossedOff = true;
        };
        play.office->answers["DELETE /mobile/user-requests"] =
            "[" + Post::letter(7, 2, "greta", Post::goods("gold", 10)) + "]";
        play.receive(Post::letter(7, 2, "greta"));
        FaultyDisk::watch(folder);
        int changes = 0;
        FaultyDisk::beforeCall = [&] {
            ++changes;
            int now = gold();
            EXPECT_TRUE(now == before + 10 || (now == before && (isNoted() || !isCrossedOff))) << now;
        };
        auto letters = play.letters()->incomingRequests();
        for (int taps = 0; taps < 2; ++taps) play.letters()->deleteRequests(letters);
        for (int i = 0; i < 5; ++i) play.settle();
        FaultyDisk::beforeCall = {};
        EXPECT_GT(changes, 0);
        EXPECT_EQ(gold(), before + 10);
        EXPECT_FALSE(isNoted());
    });
    std::filesystem::remove_all(folder);
    EXPECT_EQ(end, End::Normal);
}

}
