// The player's progress on several devices and the game server, over the real network of this machine.
#include "core/files/FileUtils.h"
#include "core/ports/Toast.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/resources/Gift.h"
#include "data/sync/ProgressKnowledge.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/base/Files.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "engine/libs/Web.h"
#include "engine/scene/Time.h"
#include "tests/data/userdata/OnlineRun.h"
#include "tests/support/ChanceSeed.h"
#include "tests/support/GameServer.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

using Fault = GameServer::Fault;

class Device : public OnlineRun {
public:
    using OnlineRun::OnlineRun;

    // Turns the resources and preferences into texts such as "gold.count = 5". As a set they can
    // be compared between devices in whatever order the models are kept.
    std::set<std::string> progress() { // but for when this device saw the last change
        std::set<std::string> all;
        for (auto* type : {&Type::of<ResourceModel>(), &Type::of<PersistentPrefModel>()})
            for (auto& model : models->getModels(*type))
                for (auto* field : model->userData()->fields()) {
                    if (field->name() == ResourceUserData::lastChangeValueTimeFieldName) continue;
                    auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
                    all.insert(model->name() + "." + field->name() + " = " +
                               (number ? Text::toText(number->value())
                                       : static_cast<GEUDFieldString*>(field)->value()));
                }
        return all;
    }
};

// Joins the preference "letters" from two devices by taking the letters of both. The set sorts
// them, so "b" and "a" make "ab" whichever came later, and joining again changes nothing. For
// other preferences it gives no answer.
class JoinedLetters : public ProgressKnowledge {
public:
    std::optional<std::string> joinTexts(const std::string& pref, const std::string& later,
                                         const std::string& earlier) const override {
        if (pref != "letters") return {};
        std::set<char> letters(later.begin(), later.end());
        letters.insert(earlier.begin(), earlier.end());
        return std::string(letters.begin(), letters.end());
    }
    static void describe(Describe<JoinedLetters>&);
};
DESCRIBE(JoinedLetters) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

class SyncTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override {
        std::filesystem::remove_all(folder);
        DateTimeProvider::reset();
    }
    // Adds up the differences the server has been told. The sum isn't kept above zero, so it can
    // be lower than the amount a device shows.
    int goldOnServer() {
        int sum = 0;
        for (auto& change : server.changes().childs())
            if (change["model_name"].value() == "gold") sum += change["field_delta"].asInt();
        return sum;
    }
    // The server knows 5 and 3 gold, the phone only the 5.
    void playAndPutBackAnOlderCopy() {
        std::string older;
        for (int gold : {5, 3}) {
            // Read before the device opens the folder: in the second round this is the state with
            // 5 gold, before the 3 are won. It is put back after the devices are gone, so none of
            // them writes over it.
            older = Files::read(phone / "ud.json").value_or("");
            Device device(phone, server.url());
            device.manager->applyUDModifications({device.more("gold", gold)});
            device.logIn();
            device.send();
        }
        // Both files are replaced, or the newer state could be read from the one that was left.
        for (const char* name : {"ud.json", "ud.json.copy"}) Files::replace(phone / name, older);
    }

    // The process number keeps test programs that run at the same time from sharing a folder.
    const std::filesystem::path folder = testing::TempDir() + "sync-" + std::to_string(getpid());
    const std::filesystem::path phone = folder / "phone", tablet = folder / "tablet";
    GameServer server;
};

TEST_F(SyncTest, whatChangedOfflineIsSentAfterTheNextLogIn) {
    {
        Device device(phone, server.url());
        // exp starts at 0 and can't fall below it, so its change has no effect and isn't sent.
        device.manager->applyUDModifications({device.more("gold", 5), device.more("exp", -1)});
    }
    Device device(phone, server.url());
    // Without a log-in not even the passing of time may cause a request.
    device.game.seconds(31);
    EXPECT_EQ(server.requests, 0);
    device.logIn();
    device.send();
    auto changes = server.changes();
    ASSERT_EQ(changes.count(), 1) << "exp had nothing to lose";
    int time = changes[0]["apply_time"].asInt();
    EXPECT_GT(time, 1'600'000'000);
    // Pins down the exact text that goes to the server. The time can't be known beforehand, so it
    // is taken from the change itself after a rough check.
    EXPECT_EQ(server.lastReceived(),
              R"([ {"device_id":")" + DeviceIDHelper::get() +
                  R"(", "id":1, "model_name":"gold", "model_type":"Resources", "field_name":"count", )"
                  R"("field_value":"", "field_delta":"5", "apply_time":)" +
                  Text::toText(time) + R"(, "is_string":false} ])");
}

TEST_F(SyncTest, aServerThatComesLaterLearnsAll) {
    {
        Device device(phone);
        device.manager->applyUDModifications({device.more("gold", 5), device.pref("name", "Ann")});
        for (int i = 0; i < 1200; i++)
            device.manager->applyUDModifications({device.pref(Text::toText(i).c_str(), "x")});
    }
    // Without a server no list of changes is kept, or it would grow for nothing. When a server
    // does come, it has to be told the progress itself.
    EXPECT_EQ(Files::read(phone / "ud.json")->find("device_id"), std::string::npos);
    {
        Device device(phone, server.url());
        device.logIn();
        device.send();
    }
    Device other(tablet, server.url());
    other.logIn();
    other.fetch();
    EXPECT_EQ(other.count("gold"), 5);
    EXPECT_EQ(other.pref("name"), "Ann");
    // The last of the 1200 names, to show that a large progress arrives whole.
    EXPECT_EQ(other.pref("1199"), "x");
}

TEST_F(SyncTest, whatAnOlderCopyOfTheFolderLacksComesBack) {
    playAndPutBackAnOlderCopy();
    Device device(phone, server.url());
    EXPECT_EQ(device.count("gold"), 5);
    // The copy knows nothing of the 3 gold and of the number their change had. The new change must
    // not be taken for that one: 5 + 3 + 1 = 9, and no conflict.
    device.manager->applyUDModifications({device.more("gold", 1)});
    device.logIn();
    device.send();
    device.fetch();
    EXPECT_EQ(device.count("gold"), 9);
    EXPECT_EQ(goldOnServer(), 9);
    // Fetching once more must not add the regained change a second time.
    device.fetch();
    EXPECT_EQ(device.count("gold"), 9);
    EXPECT_EQ(server.conflicts, 0);
}

// Many changes of one thing are merged before they are sent, so the server doesn't know all numbers.
TEST_F(SyncTest, whatAnOlderCopyDoesAnewReachesTheOtherDevices) {
    // One whole run of a device: it plays, logs in, sends, fetches and is closed. The names are
    // many changes of one preference, which use up change numbers.
    auto goldOn = [&](const std::filesystem::path& folder, int more, int names = 0) {
        Device device(folder, server.url());
        if (more) device.manager->applyUDModifications({device.more("gold", more)});
        for (int i = 0; i < names; i++)
            device.manager->applyUDModifications({device.pref("name", Text::toText(i).c_str())});
        device.logIn();
        device.send();
        device.fetch();
        return device.count("gold");
    };
    goldOn(phone, 5);
    std::filesystem::copy(phone, folder / "backup", std::filesystem::copy_options::recursive);
    goldOn(phone, 0, 1200);
    // The tablet now has seen the phone's changes up to a high number.
    EXPECT_EQ(goldOn(tablet, 0), 5);
    std::filesystem::remove_all(phone);
    std::filesystem::rename(folder / "backup", phone);
    // The copy goes on from its low number. The gold it wins has to reach the tablet nevertheless,
    // which has seen far higher ones from this phone.
    EXPECT_EQ(goldOn(phone, 1), 6);
    EXPECT_EQ(goldOn(tablet, 0), 6);
}

TEST_F(SyncTest, whatAnOlderCopyLacksComesBackThoughItsNewChangesWereMerged) {
    auto play = [&](int gold, int namesUpTo) {
        Device device(phone, server.url());
        if (gold) device.manager->applyUDModifications({device.more("gold", gold)});
        // Changes the name until the next change number is above namesUpTo. With 0 there is
        // nothing to do, as the first number is higher already.
        for (int i = 0; device.storage->data()["nextModificationKey"].asInt() <= namesUpTo; i++)
            device.manager->applyUDModifications({device.pref("name", Text::toText(i).c_str())});
        device.logIn();
        device.send();
        device.fetch();
        return device.count("gold");
    };
    // The gold is change 1 and the names go up to 248, so the backup is about to use number 249.
    // The run after it gives that number to the 3 gold.
    play(5, 248);
    std::filesystem::copy(phone, folder / "backup", std::filesystem::copy_options::recursive);
    EXPECT_EQ(play(3, 0), 8);
    std::filesystem::remove_all(phone);
    std::filesystem::rename(folder / "backup", phone);
    // The restored copy uses 249 and 250 for names and merges them. The server's change 249, the 3
    // gold, still has to be noticed as missing here: 5 + 3 = 8.
    EXPECT_EQ(play(0, 250), 8) << "the changes 249 and 250 are one";
}

TEST_F(SyncTest, anOlderCopySendsNothingUntilItKnowsWhatTheServerHas) {
    playAndPutBackAnOlderCopy();
    Device device(phone, server.url());
    device.manager->applyUDModifications({device.more("gold", 1)});
    // The log-in succeeds but the changes come back unusable, so the copy can't tell which numbers
    // were used. 500 frames of 0.05 seconds give it 25 seconds in which it could send too early.
    server.fault = Fault::WrongChanges;
    device.logIn();
    for (int frame = 0; frame < 500; ++frame) device.frame(0.05);
    EXPECT_EQ(server.conflicts, 0);
    server.fault = Fault::None;
    // Now it learns of the 3 gold, and its own change may go out: 5 + 3 + 1.
    device.fetch();
    device.send();
    EXPECT_EQ(device.count("gold"), 9);
    EXPECT_EQ(goldOnServer(), 9);
    EXPECT_EQ(server.conflicts, 0);
}

TEST_F(SyncTest, anOlderCopyOfTheProgressGainsAndLosesNothing) {
    // One run with or without the server, which returns the gold at its end. The amounts have
    // different numbers of digits, so a wrong sum shows which of them is missing or doubled.
    auto play = [&](int gold, bool isOnline) {
        Device device(phone, isOnline ? server.url() : "");
        device.manager->applyUDModifications({device.more("gold", gold)});
        if (!isOnline) return device.count("gold");
        device.logIn();
        device.send();
        device.fetch();
        return device.count("gold");
    };
    play(5, true);
    play(1, false);
    std::filesystem::copy(phone, folder / "backup", std::filesystem::copy_options::recursive);
    // 5 + 1 + 20. The 1 was won offline and is sent here, but the backup still has it as unsent.
    EXPECT_EQ(play(20, true), 26);
    std::filesystem::remove_all(phone);
    std::filesystem::rename(folder / "backup", phone);
    EXPECT_EQ(play(300, false), 306);
    // 5 + 1 + 20 + 300 + 4000: the 20 come back from the server, the 300 were won on the copy, and
    // the 1 isn't counted twice though the copy sends it again.
    EXPECT_EQ(play(4000, true), 4326);
    EXPECT_EQ(play(0, true), 4326) << "also later";
    EXPECT_EQ(goldOnServer(), 4326);
    EXPECT_EQ(server.conflicts, 0);
}

// Gives 300 gold under a fixed name. The name stands for the gift on whatever device it is given,
// so giving it again adds nothing.
static void give(Device& device) {
    device.manager->applyUDModifications(
        Gift::of(*device.resource("gold")->resourceUserData(), 300, "start"));
}

TEST_F(SyncTest, aGiftWhoseArrivalWasNotToldCountsOnceAsWhatFollowsIt) {
    {
        Device device(phone, server.url());
        device.logIn();
        device.fetch();
        server.fault = Fault::CutConnection;
        give(device);
        device.manager->applyUDModifications({device.more("gold", 7)});
        // The server has the changes and the answer is lost, so the device still takes them for
        // unsent when it is closed.
        device.until([&] { return goldOnServer() == 307; });
    }
    server.fault = Fault::None;
    // The first run sends again what had arrived, and the next ones must not find anything to add:
    // 300 + 7 stays 307.
    for (int run = 0; run < 3; run++) {
        Device device(phone, server.url());
        device.logIn();
        device.fetch();
        EXPECT_EQ(device.count("gold"), 307);
    }
    EXPECT_EQ(goldOnServer(), 307);
}

TEST_F(SyncTest, aGiftCountsOnceOnHoweverManyDevices) {
    {
        Device device(phone); // before there is a server
        give(device);
        give(device);
        EXPECT_EQ(device.count("gold"), 300);
        // Spends the gift, so that a second one would show as 300 instead of 0.
        device.manager->applyUDModifications({device.more("gold", -300)});
    }
    // The tablet has met nobody yet and rightly shows its gift. Then the phone tells that the same
    // gift was spent, which brings the third device and later the tablet to 0.
    for (auto& [name, gold] : {std::pair(tablet, 300), {phone, 0}, {folder / "third", 0}, {tablet, 0}}) {
        Device device(name, server.url());
        give(device);
        device.logIn();
        device.fetch();
        device.send();
        EXPECT_EQ(device.count("gold"), gold) << name;
    }
    EXPECT_EQ(goldOnServer(), 0);
    EXPECT_EQ(server.conflicts, 0);
}

TEST_F(SyncTest, giftsFromBeforeThereWasAServerCountOnceAlsoIfAnEarlierVersionHasKeptThem) {
    // A saved progress in which 300 of the 305 gold are a gift that was applied but not told to a
    // server yet. The other 5 have no change of their own.
    Files::replace(phone / "ud.json", R"({"resources": {"gold": {"count": "305"}},
        "latestAppliedMods": {"gift:start:gold": "1"}, "untoldGifts": [{"device_id": "gift:start:gold",
        "id": "1", "model_name": "gold", "model_type": "Resources", "field_name": "count", "field_value": "",
        "field_delta": "300", "apply_time": "0", "is_string": "false"}]})");
    // The phone first runs without a server, then tells it the gift and the rest, and the tablet
    // has to come to the same 305 though it is given the gift as well.
    for (auto& [folder, url] :
         {std::pair(phone, std::string()), {phone, server.url()}, {tablet, server.url()}}) {
        Device device(folder, url);
        give(device);
        if (!url.empty()) {
            device.logIn();
            device.fetch();
            device.send();
        }
        EXPECT_EQ(device.count("gold"), 305) << folder;
    }
    EXPECT_EQ(goldOnServer(), 305);
}

// The server has "gift:start:gold", later another device's "gift:second:gold" as well.
TEST_F(SyncTest, aServerIsToldTheNamesOfGiftsOnlyWhereItComesToAnotherSum) {
    constexpr unsigned sumOfOne = 2215943131, sumOfTwo = 484192334;
    // Plays one run against a server that reports this sum, and returns whether a request of this
    // run named a gift. Requests of earlier runs are left out by starting at their count.
    auto meet = [&](unsigned sum) {
        server.giftSum = sum;
        size_t before = server.asked().size();
        Device device(phone, server.url());
        give(device);
        device.logIn();
        device.fetch();
        device.send();
        device.manager->applyUDModifications({device.pref("name", "Ann")}); // and that is saved
        std::string all;
        for (size_t i = before; i < server.asked().size(); i++) all += server.asked()[i];
        EXPECT_EQ(device.count("gold"), goldOnServer());
        return all.find("gift:") != all.npos;
    };
    EXPECT_TRUE(meet(0)) << "an older server knows no sum";
    // The device comes to the same sum as the server, so the names needn't be sent.
    EXPECT_FALSE(meet(sumOfOne));
    // Another device's gift comes in. The phone's sum covers one gift and the server's two, so the
    // names are exchanged once, and after that both agree again.
    server.add(JSONNode::parse(R"({"device_id": "gift:second:gold", "id": 1, "model_name": "gold",
        "model_type": "Resources", "field_name": "count", "field_value": "", "field_delta": "7",
        "apply_time": 0, "is_string": false})"));
    EXPECT_TRUE(meet(sumOfTwo)) << "one is new here";
    EXPECT_FALSE(meet(sumOfTwo));
    // 300 from one gift and 7 from the other, in spite of four runs that each gave the first.
    EXPECT_EQ(goldOnServer(), 307);
}

TEST_F(SyncTest, giftsThatAServerHasLostArePartOfNoSumAndAreNotGivenAgain) {
    Device device(phone, server.url());
    give(device);
    device.manager->applyUDModifications({device.more("gold", 5)});
    device.logIn();
    device.fetch();
    device.send();
    FileModificationsStorage changes(device.storage);
    EXPECT_NE(changes.sumOfGifts(), 0u);
    // From here on the gifts are no longer among what the server is taken to have, so the sum is
    // 0. That they were applied on this device is still known, and giving once more leaves 300 +
    // 5.
    EXPECT_TRUE(changes.stay());
    EXPECT_EQ(changes.sumOfGifts(), 0u);
    give(device);
    EXPECT_EQ(device.count("gold"), 305);
}

TEST_F(SyncTest, whatTwoDevicesOverspentIsForgivenOnce) {
    // An offline run returns before the log-in, so its change waits in the folder for the next
    // run.
    auto play = [&](const std::filesystem::path& folder, int gold, bool isOnline = true) {
        Device device(folder, server.url());
        device.manager->applyUDModifications({device.more("gold", gold)});
        if (!isOnline) return device.count("gold");
        device.logIn();
        device.send();
        device.fetch();
        return device.count("gold");
    };
    play(phone, 10);
    play(tablet, 0);
    EXPECT_EQ(play(phone, -8, false), 2);
    EXPECT_EQ(play(tablet, -8), 2);
    // Both spent 8 of the same 10, which makes 10 - 8 - 8 = -6. The player sees 0.
    EXPECT_EQ(play(phone, 0), 0);
    EXPECT_EQ(play(tablet, 0), 0);
    // The 6 too many are forgiven: what is won afterwards counts from 0 and not from -6, or the
    // player would earn 5 and still have nothing. The server's own sum is -1 and stays that way.
    EXPECT_EQ(play(phone, 5), 5);
    EXPECT_EQ(play(tablet, 0), 5);
    EXPECT_EQ(goldOnServer(), 10 - 8 - 8 + 5) << "nothing but what the player did";
}

// Each part is taken in by a run of its own, as after a kill.
TEST_F(SyncTest, theSameChangesMakeTheSameAmountInWhateverOrderTheyCome) {
    uint64_t seed = chanceSeed();
    // The seed is shown with a failure, so the same run can be repeated.
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    Device device(phone);
    std::vector<int> changes;
    for (int i = 0; i < 100; i++) changes.push_back(random.range(-30, 28));
    int sum = std::accumulate(changes.begin(), changes.end(), 0);
    // With a sum of -80 the last change is +73 or +87, and the total is -7 or 7. The device has to
    // show 0 or 7.
    for (int missing : {sum + 7, sum - 7}) { // it ends above nothing, and below
        std::vector<int> order = changes;
        order.push_back(-missing);
        for (int i = 0; i < 500; i++) {
            device.manager->resetLocalProgress();
            random.shuffle(order);
            for (size_t next = 0; next < order.size();) {
                UDModifications part;
                // Takes 1 to 60 changes at a time, so that the borders between the parts fall
                // elsewhere in each of the 500 rounds.
                for (int count = random.range(1, 60); count > 0 && next < order.size(); count--) {
                    part.push_back(device.more("gold", order[next++]));
                    // These are handed in as if they came from the server, so they must not be
                    // queued for sending.
                    part.back()->doNotSync = true;
                }
                device.manager->applyUDModifications(part, {.sync = false, .serverSync = true});
                device.manager->load();
            }
            ASSERT_EQ(device.count("gold"), std::max(0, sum - missing));
            device.manager->applyUDModifications({device.more("gold", 5)});
            // A debt of 7 must be settled by now: 0 + 5 is 5, and not still 0.
            ASSERT_EQ(device.count("gold"), std::max(0, sum - missing) + 5) << "what is earned then counts";
        }
    }
}

TEST_F(SyncTest, changesOfWhatIsntHereYetWaitForIt) {
    {
        Device device(phone, server.url());
        device.add("pearl", 3);
        device.manager->addOrUpdateModels({{&Type::of<ResourceModel>(), {device.resource("pearl")}}}, {});
        device.manager->applyUDModifications({device.more("pearl", 7)});
        device.logIn();
        device.send();
    }
    for (int run = 0; run < 3; run++) {
        Device other(tablet, server.url());
        other.logIn();
        other.fetch();
        // In the first run the tablet has no pearl, so its change can't be applied and has to be
        // kept in the folder.
        if (run == 0) continue;
        other.add("pearl", 3);
        other.manager->addOrUpdateModels({{&Type::of<ResourceModel>(), {other.resource("pearl")}}}, {});
        EXPECT_EQ(other.count("pearl"), 7);
        // The last run starts from what is saved here. If the change were still waiting then, it
        // would count twice and give 14.
        other.manager->saveAllUserDatas();
    }
}

TEST_F(SyncTest, aTextOfSeveralThingsHasThoseOfAllDevices) {
    for (auto [folder, letters] : {std::pair(&phone, "b"), {&tablet, "a"}}) {
        Device device(*folder, server.url());
        device.manager->applyUDModifications({device.pref("letters", letters)});
    }
    std::string read;
    // The phone comes first and is alone. The tablet joins its "a" with the "b", the phone then
    // gets "ab", and so does a device that starts with an empty folder.
    for (auto& folder : {phone, tablet, phone, this->folder / "new"}) {
        Device device(folder, server.url());
        // Reads the text at the moment the news is announced, so that a listener already finds the
        // joined one and not the other device's.
        device.manager->changesReceived.add(Action<>([&] { read = device.pref("letters"); }));
        device.logIn();
        device.fetch();
        device.send();
        if (folder == phone && read.empty()) continue; // it is alone yet
        EXPECT_EQ(read, "ab") << folder;
        EXPECT_EQ(device.pref("letters"), "ab") << folder;
    }
    // Joining must come to an end. If devices answered each other's joined text with a new change,
    // the list would grow with each visit.
    EXPECT_LE(server.changes().count(), 6) << "each device tells it once at most";
}

TEST_F(SyncTest, theIdsOfThePlayersOtherDevicesStayOutOfReports) {
    server.add(JSONNode::parse(R"({"device_id": "tablet-4711", "id": 1, "model_name": "gold",
        "model_type": "Resources", "field_name": "count", "field_value": "", "field_delta": "3",
        "apply_time": 1700000000, "is_string": false})"));
    {
        Device device(phone, server.url());
        device.logIn();
        device.fetch();
        EXPECT_EQ(device.count("gold"), 3);
        EXPECT_EQ(PrivateTexts::remove("from tablet-4711"), "from ***");
    }
    // The list of private texts belongs to the process and still knows the first id. Under a new
    // name the id can be known just from reading the saved file.
    std::string progress = Text::replace(*Files::read(phone / "ud.json"), "tablet-4711", "laptop-0815");
    for (const char* name : {"ud.json", "ud.json.copy"}) Files::replace(phone / name, progress);
    Device device(phone);
    EXPECT_EQ(PrivateTexts::remove("from laptop-0815"), "from ***") << "it is known from an earlier run";
}

TEST_F(SyncTest, anyFaultOfTheServerIsMadeUpFor) {
    for (Fault fault : {Fault::ErrorStatus, Fault::OldSession, Fault::WrongAnswer, Fault::CutConnection,
                        Fault::Silence, Fault::Slow}) {
        int before = goldOnServer();
        // Within the loop the folder and the server stay the same, so the gold grows by 3 per
        // fault and the sums are compared with the state before.
        Device device(phone, server.url());
        int started = 0;
        std::vector<bool> results;
        device.manager->modificationsSyncStarted().add([&] { ++started; });
        device.manager->modificationsSyncCompleted().add(
            [&](bool isAllSent) { results.push_back(isAllSent); });
        device.logIn();
        device.fetch();
        device.send();
        // The syncs of the log-in went well and don't count, so the first result is one under the
        // fault.
        results.clear();
        started = 0;
        server.fault = fault;
        for (int i = 0; i < 3; i++) {
            device.manager->applyUDModifications({device.more("gold", 1)});
            // 500 frames of 0.05 seconds are 25 seconds after each change, time for a request to
            // fail and be tried again.
            for (int frame = 0; frame < 500; frame++) device.frame(0.05);
        }
        server.fault = Fault::None;
        device.send();
        // Whatever goes wrong, a sync that was announced as started is also announced as
        // completed, or a listener would wait for good.
        EXPECT_EQ(results.size(), size_t(started));
        // A new log-in or some patience gets over these two, so their first sync may succeed. The
        // others have to report a failure first.
        bool isPassable = fault == Fault::OldSession || fault == Fault::Slow;
        EXPECT_TRUE(isPassable || !results.front()) << int(fault);
        EXPECT_TRUE(results.back());
        EXPECT_EQ(goldOnServer(), before + 3) << int(fault);
        EXPECT_EQ(goldOnServer(), device.count("gold"));
        EXPECT_EQ(server.conflicts, 0);
    }
}

// Also when files are damaged.
TEST_F(SyncTest, twoDevicesComeToTheSameProgress) {
    uint64_t seed = chanceSeed();
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    DateTime now = DateTimeProvider::utcNow();
    // A minute between the steps gives changes different times, so it is clear which of two values
    // is the later.
    auto passTime = [&] { DateTimeProvider::setUtcNow(now += std::chrono::minutes(1)); };
    for (auto& folder : {phone, tablet}) { // so little that they spend the same again and again
        Device device(folder, server.url());
        if (folder == phone)
            device.manager->applyUDModifications({device.more("gold", 100), device.more("exp", 100)});
        device.logIn();
        device.send();
        device.fetch();
    }
    for (int round = 0; round < 12; round++) {
        passTime();
        bool isOnline = random.range(0, 2);
        // Spoils the main file while no device is open. The copy beside it stays, and with it the
        // progress.
        if (random.range(0, 5) == 0) Files::replace((random.range(0, 2) ? phone : tablet) / "ud.json", "{");
        Device device(random.range(0, 2) ? phone : tablet, isOnline ? server.url() : "");
        if (isOnline) device.logIn();
        for (int i = 0; i < 30; i++) {
            passTime();
            const char* resource = random.range(0, 2) ? "gold" : "exp";
            // Sets a value instead of adding to it, so that both kinds of change meet on the same
            // field.
            auto number = [&](const char* field, int value) {
                return UDModification::createUDModification<ResourceModel>(resource, field, {.value = value});
            };
            switch (random.range(0, 6)) {
            case 0:
                device.manager->applyUDModifications(
                    {number("count", device.count(resource) + random.range(-50, 50))});
                break;
            case 1:
                device.manager->applyUDModifications({number("max", random.range(0, 2'000'000))});
                break;
            case 2:
                device.manager->applyUDModifications({number("increment", random.range(0, 9))});
                break;
            case 3: {
                std::string text = Text::toText(random.range(0, 99));
                device.manager->applyUDModifications({device.pref(resource, text.c_str())});
                break;
            }
            case 4:
                if (isOnline) device.fetch();
                break;
            default:
                device.manager->applyUDModifications({device.more(resource, random.range(-50, 50))});
            }
        }
    }
    std::map<std::filesystem::path, std::set<std::string>> progress;
    // Three visits per device: what one sends on a visit reaches the other on its next one, and
    // joining may cause changes that have to travel back. Just the last state of each is kept.
    for (auto& folder : {phone, tablet, phone, tablet, phone, tablet}) {
        passTime();
        Device device(folder, server.url());
        device.logIn();
        device.fetch();
        device.send();
        progress[folder] = device.progress();
    }
    EXPECT_EQ(progress[phone], progress[tablet]);
    EXPECT_EQ(server.conflicts, 0);
}

// Every step gives one gold and one exp, so that half a step shows.
[[noreturn]] static void playUntilKilled(const std::filesystem::path& folder, const std::string& server) {
    Device device(folder, server);
    // A child process has none of its parent's threads, so it starts workers of its own.
    Workers::start(3);
    // The log-in isn't waited for, so that the end may also come in the middle of it.
    device.session()->login(false);
    for (;;) {
        device.manager->applyUDModifications({device.more("gold", 1), device.more("exp", 1)});
        device.game.frames(1);
        usleep(100);
    }
}

TEST_F(SyncTest, anEndAtAnyMomentLosesNoChangeAndRepeatsNone) {
    uint64_t seed = chanceSeed();
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    int gold = 0;
    for (int i = 0; i < 200; i++) {
        pid_t child = fork();
        // The child stays in there until it is killed, so it never gets to the checks below.
        if (child == 0) playUntilKilled(phone, server.url());
        // Some get as far as sending, also on a busy machine: that's the third request.
        for (int tries = 0, before = server.requests;
             i % 20 == 0 && server.requests < before + 3 && tries < 5000; ++tries)
            usleep(1000);
        // Up to 25 milliseconds more, so that the end falls on a different moment of saving or
        // sending.
        usleep(random.range(0, 25'000));
        kill(child, SIGKILL);
        // Waits until the child is really gone, as it could still write to the folder that is
        // opened next.
        waitpid(child, nullptr, 0);

        // Opened without a server, so it shows what the folder alone has kept.
        Device device(phone);
        // Compares with the gold of the round before and keeps the new amount for the next round.
        EXPECT_GE(device.count("gold"), std::exchange(gold, device.count("gold")));
        // A step gives one of each, so a difference would mean that half a step was saved.
        ASSERT_EQ(device.count("exp"), gold);
        std::map<std::string, std::string> changes;
        // Collects the changes by device and number. One that is on the server and still waits
        // here is counted once, but both texts have to be the same.
        auto collect = [&](const JSONNode& change) {
            std::string text = change.toString();
            auto [known, isNew] = changes.emplace(change["device_id"].value() + change["id"].value(), text);
            ASSERT_EQ(known->second, text) << "one number for two changes";
        };
        for (auto& change : server.changes().childs()) collect(change);
        for (auto& change : device.storage->data()["unsynced"].childs()) collect(change);
        int sum = 0;
        for (auto& [id, text] : changes) sum += JSONNode::parse(text)["field_delta"].asInt();
        // Ten steps are 10 gold and 10 exp, a sum of 20. A lost change makes the sum smaller than
        // the progress, and one that was saved without its effect makes it larger.
        ASSERT_EQ(sum, gold * 2);
    }
    EXPECT_EQ(server.conflicts, 0);
    // Makes sure that the test saw something: some children got as far as sending, and some steps
    // were saved.
    EXPECT_GT(server.changes().count(), 0);
    EXPECT_GT(gold, 0);
}

TEST_F(SyncTest, aLongTimeOfflineLeavesFewChangesToSend) {
    Device device(phone, server.url());
    for (int i = 0; i < 5000; i++)
        device.manager->applyUDModifications(
            {device.more("gold", 3), device.pref("name", i % 2 ? "b" : "a")});
    // 10,000 changes were made. Merging keeps the list short, and the gold of all 5000 steps has
    // to survive it: 5000 * 3.
    EXPECT_LT(device.storage->data()["unsynced"].count(), 300);
    device.logIn();
    device.send();
    EXPECT_EQ(goldOnServer(), 15'000);
}

TEST_F(SyncTest, aTextThatWasTooLongForTheServerHoldsNothingUpOnceItIsShort) {
    Device device(phone);
    FileModificationsStorage changes(device.storage);
    changes.keep();
    // With 1,000,000 characters stored, the first change to send still has 200,000. The short text
    // that follows has to come to the front instead of waiting behind one that is too long.
    for (auto [length, sent] : {std::pair(200'000, 200'000), {1'000'000, 200'000}, {1, 1}}) {
        changes.storeModification(*device.pref("name", std::string(size_t(length), 'a').c_str()));
        EXPECT_EQ(changes.takeForSending()[0]["field_value"].value().size(), size_t(sent));
    }
}

TEST_F(SyncTest, twoProgressesBecomeOneOnlyAsAWhole) {
    {
        Device other(tablet, server.url());
        other.manager->applyUDModifications({other.more("gold", 70), other.pref("name", "Ann")});
        other.logIn();
        other.send();
    }
    // Makes the server ask for the two progresses to be made one.
    server.mergeRank = 9;
    {
        Device device(phone, server.url());
        device.manager->applyUDModifications({device.more("gold", 1), device.more("exp", 1)});
        for (Fault fault : {Fault::ErrorStatus, Fault::WrongAnswer, Fault::CutConnection, Fault::EmptyAnswer,
                            Fault::WrongChanges, Fault::HalfAnswer}) {
            server.fault = fault;
            device.session()->login(false);
            // The session may still be closed from the try before, so this try gets a second to
            // start.
            device.game.seconds(1);
            device.until([&] { return device.session()->currentSessionState() == SessionState::Closed; });
            // A failed or half answer must not leave a part of the other progress behind, such as
            // 70 or 71 gold.
            EXPECT_EQ(device.count("gold"), 1) << int(fault);
        }
        // Played between the failed tries and the good one, and it has to be part of the
        // comparison: 1 + 200.
        device.manager->applyUDModifications({device.more("exp", 200)});
    }
    server.fault = Fault::None;
    // The device has to remember from its folder that the merging is still to be done, as the
    // server doesn't say it again.
    server.mergeRank = 0; // it was told already
    Device device(phone, server.url());
    device.logIn();
    EXPECT_EQ(device.count("exp"), 201) << "the larger amount, with what the player did meanwhile";
    EXPECT_EQ(device.count("gold"), 70) << "not that of a device on which nothing was won";
    EXPECT_EQ(device.pref("name"), "Ann");
    device.manager->applyUDModifications({device.more("gold", 1)});
    device.send();
    device.fetch();
    EXPECT_EQ(device.count("gold"), 71);
    // 70 + 1. The single gold from before the merging isn't sent, or the server would have 72.
    EXPECT_EQ(goldOnServer(), 71) << "what was before is never sent";

    auto copies = FileUtils::getFiles(phone, {"ud.json.2*"});
    // One copy of the progress from before, although there were six failed tries. It is made when
    // something is really replaced.
    ASSERT_EQ(copies.size(), 1u);
    JSONNode copy = JSONNode::parse(*Files::read(copies[0]));
    EXPECT_EQ(copy["resources"]["exp"]["count"].asInt(), 201);
}

// The game asks for news by itself, such as when the player comes back to it.
TEST_F(SyncTest, twoProgressesBecomeOneOnceThoughTheFirstTryFails) {
    {
        Device other(tablet, server.url());
        other.manager->applyUDModifications({other.more("exp", 70)});
        other.logIn();
        other.send();
    }
    server.mergeRank = 9;
    server.fault = Fault::ErrorStatus;
    Device device(phone, server.url());
    device.manager->applyUDModifications({device.more("exp", 200)});
    int before = server.requests;
    device.session()->login(false);
    // Waits for several requests, so that the failure has been met and no sync is running when the
    // server recovers.
    device.until([&] { return server.requests > before + 2 && !device.manager->isServerSyncInProgress(); });
    server.fault = Fault::None;
    // Stands for the game's own request. It has to finish the pending merging and not treat the
    // server's changes as ordinary news.
    device.manager->doModificationsSyncFromServer(false);
    device.until([&] { return device.session()->currentSessionState() == SessionState::Opened; });
    device.send();
    device.fetch();
    // 200 is the larger of 200 and 70. A sum of 270 would mean that the 70 were added as a change.
    EXPECT_EQ(device.count("exp"), 200) << "the larger amount";
}

TEST_F(SyncTest, aShorterProgressOfTheServerReplacesNothing) {
    Device device(phone, server.url());
    device.logIn();
    for (const char* level : {"1", "2"}) device.storage->data()["lvls"][level]["state"] = 3;
    // Adds one finished level to the server, has the device fetch, and returns how many copies of
    // a replaced progress there are. The number serves as the change's id and as the level's name,
    // so the second call makes two levels.
    auto askFor = [&](int levels) {
        JSONClass change;
        change["device_id"] = "tablet";
        change["id"] = levels;
        change["model_name"] = levels;
        change["model_type"] = "Levels";
        change["field_name"] = "state";
        change["field_value"] = "3";
        change["field_delta"] = "";
        change["apply_time"] = 1'700'000'000;
        change["is_string"] = false;
        server.add(change);
        device.manager->doModificationsSyncFromServer(true);
        device.until([&] { return !device.manager->isServerSyncInProgress(); });
        return FileUtils::getFiles(phone, {"ud.json.2*"}).size(); // copies of what was replaced
    };
    // The server has one level and the device two, so nothing is replaced and no copy is made.
    // With two on both sides the server's progress is taken.
    EXPECT_EQ(askFor(1), 0u);
    EXPECT_FALSE(device.manager->isServerProgressExpected()) << "the one here is sent on";
    EXPECT_EQ(device.storage->data()["lvls"].count(), 2);
    EXPECT_EQ(askFor(2), 1u);
}

TEST_F(SyncTest, aServerInTroubleGetsWhatWaitsOnlyNowAndThen) {
    Device device(phone, server.url());
    device.logIn();
    device.send();
    server.fault = Fault::ErrorStatus;
    // Requests are counted from here, after the log-in and the first sending.
    int before = server.requests, pings = 2;
    for (int second = 0; second < 60; second++) {
        device.manager->applyUDModifications({device.more("gold", 1)});
        // 20 frames of 0.05 seconds are one second, so one change per second waits to be sent.
        for (int frame = 0; frame < 20; frame++) device.frame(0.05);
    }
    // A request per change would make 60. Apart from two pings, three tries in a minute are
    // allowed.
    EXPECT_LE(server.requests - before, 3 + pings);
    server.fault = Fault::None;
    device.fetch(); // a good answer
    // At most 200 * 0.01 = 2 seconds of game time: after a good answer the waiting changes go out
    // soon and not after the long pause between the tries.
    for (int frame = 0; frame < 200 && !device.manager->isAllSent(); frame++) {
        device.game.frames(1, 0.01);
        Web::wait(10); // however busy the machine is
    }
    EXPECT_EQ(goldOnServer(), 60);
}

// It may give the same number to another player, and a change may find it out, or a ping.
TEST_F(SyncTest, aServerThatForgetsThePlayerInTheMiddleIsToldAll) {
    // The new player's number is 2 or again 1, and the loss is noticed by a change that is sent or
    // just by a ping. With the same number the device can't tell it from the number alone.
    for (auto [userId, isPlaying] : {std::pair(2, false), {2, true}, {1, false}, {1, true}}) {
        SCOPED_TRACE(std::to_string(userId) + (isPlaying ? " by a change" : " by a ping"));
        std::filesystem::remove_all(phone);
        server.forget();
        server.userId = 1;
        int gold = 5;
        {
            Device device(phone, server.url());
            device.storage->data()["lvls"]["1"]["state"] = 3;
            device.manager->applyUDModifications({device.more("gold", gold)});
            device.logIn();
            device.send();
            // The device has sent everything by now and takes it for known, so it has to find out
            // that it must tell it again.
            server.forget();
            server.userId = userId;
            if (isPlaying) device.manager->applyUDModifications({device.more("gold", 1)});
            // Adds 1 if a change was made, so the server must reach 6 or 5.
            gold += isPlaying;
            int logIns = server.logIns;
            // A new log-in alone isn't enough, the gold from before has to arrive as well.
            device.until([&] { return server.logIns > logIns && goldOnServer() == gold; });
            device.manager->applyUDModifications({device.more("gold", 1)});
            device.send();
            device.fetch();
            EXPECT_EQ(device.count("gold"), ++gold);
        }
        Device device(phone, server.url());
        device.logIn();
        device.fetch();
        // A later run must not find the changes a second time: the gold stays what it was.
        EXPECT_EQ(device.count("gold"), gold);
        EXPECT_EQ(goldOnServer(), gold);
        EXPECT_TRUE(FileUtils::getFiles(phone, {"ud.json.2*"}).empty()) << "nothing was replaced";
    }
}

TEST_F(SyncTest, whatArrivedBeforeTheServersProgressCameStays) {
    {
        Device device(phone, server.url());
        device.manager->applyUDModifications({device.more("gold", 5)});
        device.logIn();
        device.send();
        // From here on the server's progress is expected to replace the one on the device.
        device.manager->chooseProgress(ServerProgress::Replaces, false, {});
        device.manager->applyUDModifications({device.more("gold", 3)});
        server.fault = Fault::CutConnection;
        // The server has the 3 gold, but the device isn't told, so it still takes them for unsent
        // in the next run.
        device.until([&] { return goldOnServer() == 8; });
    }
    Device device(phone, server.url());
    server.fault = Fault::Stranger;
    device.session()->login(false);
    device.game.seconds(20);
    // 5 + 3, also while the server can't be used. Neither may the 3 be lost, which gives 5, nor
    // counted again, which gives 11.
    EXPECT_EQ(device.count("gold"), 8);
    server.fault = Fault::None;
    device.logIn();
    device.send();
    EXPECT_EQ(device.count("gold"), 8);
    EXPECT_EQ(goldOnServer(), 8);
}

// Of three changes the server has two, and has told of one.
TEST_F(SyncTest, whatWaitsForSomebodyElseCountsOnceThoughTheDeviceHasAnotherIdByThen) {
    std::vector<JSONNode> onServer;
    JSONNode left;
    {
        Device device(phone);
        FileModificationsStorage changes(device.storage);
        changes.keep();
        changes.setPlayer("ann");
        changes.stay();
        for (int gold : {1, 2, 4}) changes.storeModification(*device.more("gold", gold));
        JSONArray sent = changes.takeForSending();
        // The server has the changes of 1 and 2 gold. The change of 4 never got there.
        onServer = {sent[0], sent[1]};
        // Removed from the back, so that the positions of the others stay right. What is left is
        // the change of 1, the one the device is told about.
        sent.remove(2);
        sent.remove(1);
        changes.deleteModificationsFromStorage(sent);
        changes.setPlayer("bob");
        changes.startAnewFrom({});
        // With another player logged in, the changes of 2 and 4 gold wait for the first one. They
        // are kept without the device's id, as the id may be another one when that player returns.
        left = changes.ofOthers();
        EXPECT_EQ(left.toString().find(DeviceIDHelper::get()), std::string::npos);
    }
    Files::replace(tablet / "ud.json", left.toString());
    Device device(tablet);
    FileModificationsStorage changes(device.storage);
    changes.keep();
    // A change made before the first player is back. It has no part in the sum of gold below.
    changes.storeModification(*device.more("exp", 8));
    changes.setPlayer("ann");
    int sum = 0;
    for (auto& change : changes.startAnewFrom(onServer))
        if (change["model_name"].value() == "gold") sum += change["field_delta"].asInt();
    // 1 and 2 come from the server and 4 from those that waited. The waiting 2 has to be
    // recognised as the server's, or the sum would be 9.
    EXPECT_EQ(sum, 7);
    auto unsent = changes.takeForSending().childs();
    ASSERT_EQ(unsent.size(), 1u);
    EXPECT_EQ(unsent[0]["field_delta"].asInt(), 4);
    // The change that still has to be sent gets the id this device has now.
    EXPECT_EQ(unsent[0]["device_id"].value(), DeviceIDHelper::get());
    EXPECT_FALSE(changes.ofOthers().isObject());
}

TEST_F(SyncTest, waitingForTheServerHasAnEnd) {
    { // no server, and none that answers the log-in
        Device device(phone);
        // There is nothing to wait for, so the operation has to be over at once, or whoever waits
        // for it would be stuck.
        EXPECT_TRUE(WaitForSyncOperation().execute().hasEnded());
    }
    Device device(phone, server.url());
    // There is a server now, but nobody is logged in, which is no reason to wait either.
    EXPECT_TRUE(WaitForSyncOperation().execute().hasEnded());
    device.logIn();
    server.fault = Fault::Silence;
    // Empties the list, so that a notice found below comes from the waiting.
    Toast::takeNews();
    // Measured in real time, as the player would feel it, and not in the game's time, which the
    // tests can run faster.
    double start = Time::real();
    device.fetch();
    EXPECT_LT(Time::real() - start, 45) << "the one of the log-in, and the next";
    EXPECT_TRUE(Toast::takeNews().newLogs.empty()) << "no notice stays";
    device.manager->applyUDModifications({device.more("gold", 1)});
    // After giving up on the server the game goes on and takes changes as before.
    EXPECT_EQ(device.count("gold"), 1);
}

}
