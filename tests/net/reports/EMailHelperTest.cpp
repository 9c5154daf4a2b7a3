/*
 * Sends mails through a kit that just keeps subject and folder, and then reads the files which the
 * helper has put there for the mail.
 */
#include "net/reports/EMailHelper.h"
#include "core/settings/DeviceIDHelper.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

struct LastMail : MailSdk {
    // Static, because the kit is handed over to Sdk and the test still has to read what it was
    // given.
    static inline std::string subject;
    static inline std::filesystem::path folder;
    void send(const std::string&, const std::string& subject, const std::string&,
              const std::filesystem::path& folder) override {
        LastMail::subject = subject;
        LastMail::folder = folder;
    }
};

TEST(EMailHelperTest, aMailBringsTheFilesThatTellOfAFaultAndNotTheKeyOfTheLogIn) {
    TestGame game;
    Sdk::set(std::make_unique<LastMail>());
    std::string id = DeviceIDHelper::get();
    auto file = [](const std::string& name) { return Device::dataFolder() / name; };
    // The file contains the device id as the game's own data would, and the copy in the mail must
    // have three stars in its place.
    Files::replace(file("ud.json"), R"({"device": ")" + id + "\"}");
    for (const char* log : {"log.txt", "log1.txt", "log4.txt"}) Files::replace(file(log), log);

    EMailHelper::sendEMail("", "Feedback");
    EXPECT_TRUE(LastMail::folder.empty()) << "nobody to write to";
    EMailHelper::sendEMail("help@game.example", "Feedback");
    EXPECT_EQ(LastMail::subject, "(" + DeviceIDHelper::getAnonymous() + ") Feedback");
    EXPECT_EQ(Files::read(LastMail::folder / "ud.json"), R"({"device": "***"})");
    // Each log holds its own name as text, so this shows that the third log, log4.txt, travels as
    // log2.txt: the gap in the numbers is closed.
    EXPECT_EQ(Files::read(LastMail::folder / "log2.txt"), "log4.txt");

    std::filesystem::remove(file("log4.txt"));
    EMailHelper::sendEMail("help@game.example", "Feedback");
    // Two logs are left now, so a log2.txt could only be a remainder in the folder.
    EXPECT_FALSE(Files::read(LastMail::folder / "log2.txt")) << "of the last mail";
    // Takes the test's kit out again, as Sdk keeps what it was given beyond this test.
    Sdk::set(std::make_unique<MailSdk>());
}

}
