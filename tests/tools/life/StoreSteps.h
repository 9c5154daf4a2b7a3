// A purchase in the toy store, step by step: it keeps the player's folder as it was before each call that changed a file, so
// that the game can start again from each of them.
//
//   steps.watch(); … buy … int count = steps.end();
//   int paid = StoreSteps::startFromEach(root, count, [](auto& copy, bool hasPaid) { … });
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Files.h"
#include "goods/billing/ToyStore.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"

namespace game {

class StoreSteps {
public:
    StoreSteps(std::filesystem::path root, std::filesystem::path folder)
        : root_(std::move(root)), folder_(std::move(folder)) {}

    void watch() {
        FaultyDisk::watch(folder_);
        FaultyDisk::beforeCall = [this] { keep(); };
    }
    int end() { // how many there are: root/0, root/1, …
        FaultyDisk::beforeCall = {};
        keep();
        return count_;
    }

    static std::vector<JSONNode> sales(const std::filesystem::path& folder) {
        return JSONNode::parse(Files::read(folder / ToyStore::fileName).value_or("{}"))["sold"].childs();
    }

    // The check is told whether the store had sold anything by then, and runs in a process of its own. Gives how often it had.
    template<class Check>
    static int startFromEach(const std::filesystem::path& root, int count, Check check) {
        int paid = 0;
        for (int i = 0; i < count; i++) {
            SCOPED_TRACE(i);
            auto copy = root / std::to_string(i);
            bool hasPaid = !sales(copy).empty();
            paid += hasPaid;
            EXPECT_EQ(runInProcess([&] { check(copy, hasPaid); }), End::Normal);
        }
        return paid;
    }

private:
    void keep() {
        std::lock_guard lock(turn_);
        std::string now;
        for (auto& file : {folder_ / "ud.json", folder_ / ToyStore::fileName})
            now += Files::read(file).value_or("") + "\n";
        if (std::exchange(last_, now) != now) PlayedGame::copy(folder_, root_ / std::to_string(count_++));
    }

    const std::filesystem::path root_, folder_;
    int count_ = 0;
    std::string last_;
    std::mutex turn_; // the log is written beside the game
};

}
