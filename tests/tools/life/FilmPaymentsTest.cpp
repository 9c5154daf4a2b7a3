// What films bring, with an end of the program at every single call that changes a file: each is paid once, and none counts as
// seen that has brought nothing.
#include "core/json/JSONNode.h"
#include "engine/base/Files.h"
#include "engine/ui/Button.h"
#include "goods/adverts/AdHistory.h"
#include "goods/claims/PlayerWallet.h"
#include "outreach/adverts/FilmWindow.h"
#include "tests/support/EventPlay.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/Processes.h"

namespace game {

namespace {

// What a start would read from the disk at one moment: lives and gold come from ud.json, the films
// seen from userprofile.json. The test plays once, notes this state before calls that change a
// file, and checks the whole list at the end. As these are two files, one may be ahead of the
// other in a noted state.
struct FilmSave {
    int lives, gold, films;
    bool operator==(const FilmSave&) const = default;
};
void PrintTo(const FilmSave& save, std::ostream* out) {
    *out << save.lives << " lives, " << save.gold << " gold, " << save.films << " films";
}

}

TEST(FilmPaymentsTest, anEndAtAnyCallThatChangesAFilePaysAFilmOnceAndCountsItNotBefore) {
    const std::filesystem::path folder = testing::TempDir() + "films-" + std::to_string(getpid());
    End end = runInProcess([&] {
        EventPlay play(folder, "2027-02-03 10:00", 30);
        auto& game = play.engine;
        Act::of({"films", "on"})->begin();
        PlayerWallet::add("life", -3);
        play.windows(10);

        // What a start after an end at this moment would find.
        auto saved = [&] {
            JSONNode progress = JSONNode::parse(Files::read(folder / "ud.json").value_or("{}"));
            JSONNode profile = JSONNode::parse(Files::read(folder / "userprofile.json").value_or("{}"));
            return FilmSave{progress["resources"]["life"]["count"].asInt(),
                            progress["resources"]["gold"]["count"].asInt(),
                            profile["AdvertismentModels"].count()};
        };
        std::vector<FilmSave> saves{saved()};
        // A copy, since saves grows later and a reference into it would dangle.
        const FilmSave before = saves[0];
        EXPECT_EQ(before.films, 0);
        FaultyDisk::watch(folder);
        // It runs before a call, so it sees what the earlier calls have left. A state is added
        // only if it differs from the last one kept.
        FaultyDisk::beforeCall = [&] {
            if (FilmSave now = saved(); saves.back() != now) saves.push_back(now);
        };
        auto watch = [&](const char* popup, const char* button) {
            PopupManager::instance()->openPopup(popup);
            game.seconds(1);
            auto film = PopupManager::instance()->activePopup()->node()->at(button);
            ASSERT_TRUE(film && film->isActiveInTree()) << popup;
            // Two taps with no frame between them; the sum at the end still allows just one
            // payment for each window.
            for (int taps = 0; taps < 2; ++taps) film->get<Button>()->onClick.raise();
            game.seconds(13);
            // Each round also sleeps a millisecond, so at least 0.3 seconds of real time pass,
            // whatever the game's clock does.
            for (int i = 0; i < 300; ++i) { // files are written beside the game
                game.frames(1);
                usleep(1000);
            }
            PopupManager::instance()->closeActivePopup();
            game.seconds(1);
        };
        // Who leaves before its end gets nothing, and may see it again.
        PopupManager::instance()->openPopup("GetLifes/fm_GetLifesPopup");
        game.seconds(1);
        auto film = PopupManager::instance()->activePopup()->node()->at("Panel/Waiting/Buttons/Film");
        film->get<Button>()->onClick.raise();
        game.seconds(5);
        Scenes::find<FilmWindow>()->close();
        game.seconds(2);
        EXPECT_TRUE(film->isActiveInTree());
        EXPECT_EQ(saved(), before);
        PopupManager::instance()->closeActivePopup();
        game.seconds(1);
        watch("GetLifes/fm_GetLifesPopup", "Panel/Waiting/Buttons/Film");
        watch("QuestLog/questLogPopup", "Panel/View/Rows/FilmRow/Watch");
        // The hook comes before a call, so what the last call left is taken by hand. Then the hook
        // is unset, because it refers to locals that are destroyed before play is.
        FaultyDisk::beforeCall();
        FaultyDisk::beforeCall = {};
        EXPECT_EQ(saves.back(), (FilmSave{before.lives + 1, before.gold + 5, 2}))
            << "the second film of a row brings less";
        for (auto& save : saves) {
            // The two films bring different things, so each comparison adds 0 or 1 for its own
            // film. Paid 1 with films 0 passes, as an end may fall between the two; paid 0 with
            // films 1 fails.
            int paid = (save.lives > before.lives) + (save.gold > before.gold);
            EXPECT_LE(save.films, paid) << "a film counts that has brought nothing";
        }
    });
    std::filesystem::remove_all(folder);
    EXPECT_EQ(end, End::Normal);
}

}
