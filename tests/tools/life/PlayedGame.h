// The whole game in the lobby, on one device of one player, and what that player can earn and spend there.
#pragma once

#include "data/entities/AbstractGEUserDataManager.h"
#include "tests/support/IslandPlayer.h"
#include "tests/support/TestGame.h"

namespace game {

class PlayedGame {
public:
    static constexpr const char *tool = "boostHammer", *gift = "boostHammer_won"; // the mark of the gift
    static constexpr const char* firstTool = "boostHammer_given:boostHammer"; // the mark of a level's gift
    static constexpr int firstGold = 300; // of each player, on however many devices

    // The clock is so many seconds ahead of what it shows at each start.
    explicit PlayedGame(const std::filesystem::path& folder, const std::string& server = "", int clock = 0,
                        const std::string& account = firstAccount);
    static constexpr const char* firstAccount = "ann"; // bob is another player

    // A player's folder as it is now. It shares the databases: they are large, and nothing here changes them.
    static void copy(const std::filesystem::path& from, const std::filesystem::path& to);

    static int count(const std::string& resource);
    static std::shared_ptr<AbstractGEUserDataManager> userData();

    static void winLevel(int gold); // the next one; it also brings a star
    static int starsOfPaidTasks();
    struct Gifts {
        int gold = 0, tools = 0;
    };
    static Gifts giftsOfStory(); // up to now: rewards, what is given in talks, and for the first log-in
    static int goldOfPacks();    // that were bought for money
    // Letters of friends. In this life each brings gold, and so many lie in the box of a new player.
    static constexpr int letters = 60, goldOfLetter = 7;
    static int takenLetters();
    static int waitingLetters(); // below 0 while the game has yet to hear of some
    // What the store has sold to this player, who doesn't have it, by the numbers of the transactions.
    static std::vector<std::string> missingSales();
    static bool isStoreDone(); // all that it has sold to this player is paid out
    static std::vector<std::string> boughtLooks(const std::string& thing);

    // Everything that is promised to the player but for gold, stars and tools, a line each.
    static std::set<std::string> possessions();
    // What was given for a parcel, a box or a rank, by its marks. After isSaved().
    static std::set<std::string> givenMarks();
    // All that the player's devices share: a line for each value that isn't as it was at first. Before a text and its tab stands
    // the second in which it was changed.
    static std::string everything();
    // Everything that is paid stands on the island.
    static void expectPaidThingsStand();
    void waitForPaidThings(); // the island opens anew for what has just come

    // With a little time for the server, which is no faster than in real time.
    void frameWithServer();
    // Until the player is logged in and his progress is here.
    void waitForLogIn();
    // All that is new on either side has arrived.
    void meetServer();
    // Lets time pass until all is on the disk. False when that takes too long.
    bool isSaved();

    TestGame engine;
    IslandPlayer island{engine};
};

}
